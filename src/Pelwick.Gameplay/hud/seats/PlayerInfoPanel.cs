using System.Text;

namespace Pelwick.Gameplay;

/// <summary>The details of one seat: its general, skills, state and the cards before it. It gives way as soon as the
/// battle needs the player.</summary>
public sealed class PlayerInfoPanel : Singleton<PlayerInfoPanel>
{
    private const string LandlordRule = "【跋扈】准备阶段摸一张牌，出牌阶段可多使用一张杀。\n【飞扬】判定阶段开始时，可弃置两张手牌，弃置自己判定区的一张牌。\n";
    private const string FarmerRule = "农民队友阵亡时，可选择摸两张牌或回复一点体力。";

    private static readonly Color NoPortrait = new(0.16f, 0.18f, 0.17f);

    public Node overlay = null!;
    public Image portraitImage = null!;
    public Image portraitGround = null!;
    public Text titleText = null!;
    public Text statsText = null!;
    public Text skillText = null!;
    public ScrollView skillScroll = null!;
    public Text factionText = null!;
    public Text generalText = null!;
    public Node equipmentRoot = null!;
    public Node equipmentEmpty = null!;
    public Node judgmentRoot = null!;
    public Node judgmentEmpty = null!;
    public ReadOnlyCardView cardTemplate = null!;
    public Button close = null!;
    public Image timeLeft = null!;

    /// <summary>The battle waits for the player, or shows something that must not be covered.</summary>
    public static bool HasRequiredInteraction
        => Expansion16UI.IsOpen || HarvestChoicePanel.IsOpen
            || UI_MainPanel.Instance is { IsLocalPlayerPrompted: true } or { IsJudgmentVisible: true };

    public void BindSavedReferences() => close.Clicked = Hide;

    public void Show(Player? player)
    {
        if (!player.Exists())
            return;
        if (HasRequiredInteraction)
        {
            Hide();
            return;
        }
        var general = player.General;
        titleText.Content = $"武将详情  ·  {player.seatIndex}号位  ·  {player.playerName}";
        generalText.Content = general.Name;
        factionText.Content = general.Faction;
        factionText.Color = portraitGround.Color = FactionCatalog.ColorOf(general.Faction);
        var portrait = BattlePortraits.Get(player);
        BattlePortraits.FillFrame(portraitImage, portrait, fitInside: false);
        if (portrait is null)
            portraitImage.Color = NoPortrait;

        statsText.Content = $"<color=#D8B875>体力</color>  {Math.Max(player.currentHP, 0)} / {player.maxHP}"
            + $"     <color=#D8B875>护甲</color>  {player.shieldValue}"
            + $"     <color=#D8B875>手牌</color>  {player.handCards.Count}     {StateOf(player)}";
        skillText.Content = Describe(player);
        ShowCards(equipmentRoot, equipmentEmpty, player.GetDisplayedEquipmentCards());
        ShowCards(judgmentRoot, judgmentEmpty, player.judgeCards);
        ShowTime();
        overlay.Active = true;
        Canvas.ForceUpdate();
        skillScroll.NormalizedPosition = Vector2.One;
    }

    public void Hide() => overlay.Active = false;

    protected override void Frame()
    {
        if (!overlay.Active)
            return;
        ShowTime();
        if (HasRequiredInteraction || Keys.WasPressed(Key.Escape))
            Hide();
    }

    /// <summary>The window covers the bar that shows the local player's time.</summary>
    private void ShowTime()
    {
        var left = BattleVfxController.FindPanel(TurnManager.Instance?.LocalPlayer)?.TimeLeft ?? 0;
        timeLeft.Node.Parent!.Active = left > 0;
        GameUiTheme.SetBarProgress(timeLeft, left);
    }

    private static string StateOf(Player player)
        => player.IsDead ? "<color=#AAA896>已阵亡</color>"
            : player.IsDying ? "<color=#F38C76>濒死</color>"
            : "<color=#9CCBA0>存活</color>";

    private string Describe(Player player)
    {
        var text = new StringBuilder();
        var skills = Expansion16Controller.DisplaySkills(player);
        var links = DerivedSkillLinks.Bind(skillText, skills);
        // Another seat's skill may have left a mark; a click on its name tells what it does.
        if (BattleVfxController.FindPanel(player)?.authoredMarks.StatusSummary is { Length: > 0 } marks)
            text.Append($"当前标记：{links.Describe(new("", marks, isActive: false))}\n\n");
        foreach (var skill in skills)
            text.Append($"<color=#F8D498>【{skill.Name}】</color>  <color=#BEB9A8>{skill.TypeLabel}</color>\n{links.Describe(skill)}\n\n");
        if (skills.Count == 0)
            text.Append("无技能说明");

        if (player.role is Role.Landlord or Role.Farmer)
        {
            text.Append($"\n斗地主 · {RoleRules.RoleName(player.role)}\n{RoleRules.RoleGoalText(player.role)}\n\n");
            text.Append(player.role == Role.Landlord ? LandlordRule + FarmerRule : FarmerRule);
        }
        if (Expansion16Controller.Status(player) is { Length: > 0 } status)
            text.Append("\n当前状态：" + status);
        // Lines without text would only make it scroll.
        return text.ToString().TrimEnd();
    }

    private void ShowCards(Node root, Node empty, List<Card> cards)
    {
        foreach (var old in root.Children.ToArray())
            old.Destroy();
        empty.Active = cards.Count == 0;
        foreach (var card in cards)
        {
            var shown = cardTemplate.Copy(root);
            shown.Node.Active = true;
            shown.Bind(card);
        }
    }
}
