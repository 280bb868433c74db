namespace Pelwick.Gameplay;

/// <summary>The one way in which a skill makes itself known: at its seat, or with a scene of its own.</summary>
public static class SkillPresentation
{
    /// <summary>The summoning, which takes its time even where no scene can be shown.</summary>
    internal const string Ritual = "Veviravuzu";

    private const float RitualSeconds = 0.8f;

    private static readonly HashSet<string> MissingAudioLogged = [];

    /// <summary>Tells of every skill that makes itself known: whose it is, and its name.</summary>
    public static event Action<Player, string>? Fired;

    public static void Activate(Player? user, string skillName, Color accent, string? voiceCue = null, bool playVoice = true)
    {
        if (!user.Exists() || string.IsNullOrWhiteSpace(skillName))
            return;
        Fired?.Invoke(user, skillName);
        UI_MainPanel.Instance?.NotifyPlaySkillCommitted(user);
        BattleVfxController.Instance?.ShowSkillActivation(user, skillName, accent);
        if (!playVoice)
            return;

        var audio = GameAudioManager.EnsureExists();
        // Nobody has recorded what a general only does with another's skill.
        if (!audio.HasSkillAudio(user, skillName, voiceCue) && IsInCatalog(user.generalId, skillName) && MissingAudioLogged.Add($"{user.generalId}:{skillName}:{voiceCue}"))
        {
            Log.Warning($"[SkillAudio] 缺少对应配音资源：{GeneralCatalog.Get(user.generalId).Name}【{skillName}】（{user.generalId}）"
                + "；完整清单见 Docs/SkillPresentationAudit.md");
        }
        audio.PlayGeneralSkill(user, skillName, voiceCue);
    }

    private static bool IsInCatalog(GeneralId general, string skillName)
        => DerivedSkillLinks.WithSubSkills(GeneralCatalog.GetSkills(general)).Any(skill => skill.Name == skillName);

    public static void BeginSpecial(Player? user, string skillName, Color accent, string? voiceCue = null)
        => EnqueueSpecial(user, skillName, accent, voiceCue);

    public static IEnumerator PlaySpecialAndWait(Player? user, string skillName, Color accent, string? voiceCue = null)
    {
        var ticket = EnqueueSpecial(user, skillName, accent, voiceCue);
        yield return SpecialSkillCinematicController.Wait(ticket);
        if (ticket is null && skillName == Ritual)
            yield return Wait.RealSeconds(RitualSeconds);
    }

    private static SpecialSkillCinematicController.Ticket? EnqueueSpecial(Player? user, string skillName, Color accent, string? voiceCue)
    {
        var ticket = SpecialSkillCinematicController.Enqueue(user, skillName, accent, voiceCue);
        // Without a scene the skill was announced at its seat, which has told of it.
        if (ticket is not null && user.Exists())
            Fired?.Invoke(user, skillName);
        return ticket;
    }

    public static IEnumerator WaitForSpecials() => SpecialSkillCinematicController.WaitForIdle();
}
