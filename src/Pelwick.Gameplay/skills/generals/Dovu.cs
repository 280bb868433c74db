namespace Pelwick.Gameplay;

/// <summary>The oranges of Dovu.</summary>
public static class DovuController
{
    public static bool CanUseSendOrange(Player? player) => false;

    public static bool WantsToSendOrange(Player p) => p.currentHP > 2 || (p.juMark > 0 && p.currentHP < p.maxHP);

    public static IEnumerator UseSendOrange(Player player)
    {
        yield break;
    }
}

public partial class Player
{
    private static readonly Color OrangePeel = new(1, 0.55f, 0.08f);

    /// <summary>More orange marks than these count neither for the hand limit nor for the draw.</summary>
    private const int MostOrangesCounted = 3;
    public int juMark;
    public bool dovuSendUsedThisTurn;

    /// <summary>橘: marks for which the seat draws and keeps one card more each.</summary>
    public int OrangesThatCount => Math.Min(juMark, MostOrangesCounted);

    /// <summary>One mark goes in place of the whole damage.</summary>
    private void SpendOrange()
    {
        juMark--;
        if (generalId == GeneralId.Dovu)
            SkillPresentation.Activate(this, "怀橘", OrangePeel);
        UI_MainPanel.Instance?.AddLog($"{playerName}移去1个【橘】标记，防止受到伤害（剩余{juMark}）");
        RefreshUI();
    }
}
