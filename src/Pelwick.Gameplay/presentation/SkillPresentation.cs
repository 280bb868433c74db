namespace Pelwick.Gameplay;

/// <summary>The one way in which a skill announces itself: notice, name plaque and voice.</summary>
public static class SkillPresentation
{
    public static void Activate(Player? user, string skillName, Color accent, string? voiceCue = null, bool playVoice = true)
        => BattleVfxController.Instance?.ShowSkillActivation(user, skillName, accent);

    public static void BeginSpecial(Player? user, string skillName, Color accent, string? voiceCue = null)
        => Activate(user, skillName, accent, voiceCue);

    public static IEnumerator PlaySpecialAndWait(Player? user, string skillName, Color accent, string? voiceCue = null)
    {
        BeginSpecial(user, skillName, accent, voiceCue);
        yield break;
    }

    public static IEnumerator WaitForSpecials()
    {
        yield break;
    }
}
