namespace Pelwick.Gameplay;

/// <summary>Lets an image show one general, and follow when the player chooses another skin for it.</summary>
public sealed class GeneralPortraitBinding : Component
{
    private GeneralId? general;
    private bool isOthers;

    public void Bind(GeneralId general, bool isOthers)
    {
        (this.general, this.isOthers) = (general, isOthers);
        Refresh(general);
    }

    protected override void OnEnable()
    {
        ProfileService.SkinChanged += Refresh;
        if (general is { } bound)
            Refresh(bound);
    }

    protected override void OnDisable() => ProfileService.SkinChanged -= Refresh;

    private void Refresh(GeneralId changed)
    {
        if (changed == general)
            BattlePortraits.FillFrame(Node.Get<Image>(), BattlePortraits.GetForGeneral(changed, isOthers), fitInside: false);
    }
}
