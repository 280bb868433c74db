namespace Pelwick.Gameplay;

/// <summary>What a general on offer can do, beside the offers for as long as the pointer is over him.</summary>
public sealed class GeneralSkillsView : Component
{
    public Text title = null!;
    public Text meta = null!;
    public Text texts = null!;

    public void Show(GeneralId? general)
    {
        Node.Active = general is not null;
        if (general is not { } shown)
            return;
        var definition = GeneralCatalog.Get(shown);
        title.Content = definition.Name;
        meta.Content = $"{definition.Faction} · {definition.MaxHp} 体力";
        texts.Content = definition.Preface + string.Join('\n', GeneralCatalog.GetSkills(shown).Select(skill => $"<color=#F8D498>【{skill.Name}】</color>{skill.Description}"));
    }
}
