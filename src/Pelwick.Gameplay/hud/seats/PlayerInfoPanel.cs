using System.Text;

namespace Pelwick.Gameplay;

/// <summary>The details of one seat: its general, skills, state and the cards before it. It gives way as soon as the
/// battle needs the player.</summary>
public sealed class PlayerInfoPanel : Singleton<PlayerInfoPanel>
{
    private const string IdentityRule = "杀死反贼者摸三张牌；主公杀死忠臣，弃置所有手牌和装备牌。";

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

    private Player? shown;

    /// <summary>The battle has gone on since the details were written.</summary>
    private bool isOutdated;

    // What was written. To find all links in the texts of skills takes time, and would close what a click has explained.
    private Numbers numbers;
    private DerivedSkillLinks links = null!;
    private List<string> rules = [];
    private string skillLines = "";
    private string marks = "";
    private string markLine = "";

    private readonly record struct Numbers(int Hp, int MostHp, int Armour, int Hand, bool IsDead, bool IsDying);

    /// <summary>The battle waits for the player, or shows something that must not be covered.</summary>
    public static bool HasRequiredInteraction
        => Expansion16UI.IsOpen || HarvestChoicePanel.IsOpen
            || UI_MainPanel.Instance is { IsLocalPlayerPrompted: true } or { HasModalDecisionTimer: true } or { IsJudgmentVisible: true }
            || BattleVfxController.Instance is { IsBoyiResultPlaying: true }
            || TurnManager.Instance is { OpeningHandPhase.IsEnding: true };

    public void BindSavedReferences() => close.OnClick(Hide);

    public void Show(Player? player)
    {
        if (!player.Exists())
            return;
        if (HasRequiredInteraction)
        {
            Hide();
            return;
        }
        shown = player;
        Write(player);
        overlay.Active = true;
        Canvas.ForceUpdate();
        skillScroll.NormalizedPosition = Vector2.One;
    }

    public void Hide() => overlay.Active = false;

    /// <summary>Something at the table has changed; open details follow.</summary>
    public void Renew() => isOutdated = true;

    protected override void Frame()
    {
        if (!overlay.Active)
            return;
        if (HasRequiredInteraction || !shown.Exists())
            Hide();
        // A card that is used leaves the hand long before the table is told.
        else if (isOutdated || numbers != NumbersOf(shown))
            Write(shown);
    }

    private void Write(Player player)
    {
        isOutdated = false;
        numbers = NumbersOf(player);
        var general = player.General;
        titleText.Content = $"武将详情  ·  {player.seatIndex}号位  ·  {player.playerName}";
        generalText.Content = general.Name;
        factionText.Content = general.Faction;
        factionText.Color = portraitGround.Color = FactionCatalog.ColorOf(general.Faction);
        var portrait = BattlePortraits.Get(player);
        BattlePortraits.FillFrame(portraitImage, portrait, fitInside: false);
        if (portrait is null)
            portraitImage.Color = NoPortrait;

        statsText.Content = $"<color=#D8B875>体力</color>  {numbers.Hp} / {numbers.MostHp}"
            + $"     <color=#D8B875>护甲</color>  {numbers.Armour}"
            + $"     <color=#D8B875>手牌</color>  {numbers.Hand}     {StateOf(player)}";
        skillText.Content = Describe(player);
        ShowCards(equipmentRoot, equipmentEmpty, player.GetDisplayedEquipmentCards());
        ShowCards(judgmentRoot, judgmentEmpty, player.judgeCards);
    }

    private static Numbers NumbersOf(Player player)
        => new(Math.Max(player.currentHP, 0), player.maxHP, player.shieldValue, player.handCards.Count, player.IsDead, player.IsDying);

    private static string StateOf(Player player)
        => player.IsDead ? "<color=#AAA896>已阵亡</color>"
            : player.IsDying ? "<color=#F38C76>濒死</color>"
            : "<color=#9CCBA0>存活</color>";

    private string Describe(Player player)
    {
        WriteSkills(Expansion16Controller.DisplaySkills(player));
        var seat = BattleVfxController.FindPanel(player)?.authoredMarks;
        // The seat itself may only see in this frame what has changed.
        seat?.Refresh(player);
        WriteMarks(seat?.StatusSummary ?? "");
        var text = new StringBuilder(markLine).Append(skillLines);
        if (player.role is Role.Landlord or Role.Farmer)
        {
            text.Append($"\n斗地主 · {RoleRules.RoleName(player.role)}\n{RoleRules.RoleGoalText(player.role)}\n\n");
            text.Append(player.role == Role.Landlord ? LandlordRules.Skills : LandlordRules.FarmersSolace);
        }
        if (TurnManager.Instance is { } turns && turns.IsIdentityMatch())
        {
            if (player == turns.LocalPlayer)
                text.Insert(0, $"{RoleRules.RoleName(player.role)} · {RoleRules.RoleGoalText(player.role)}\n\n");
            text.Append(IdentityRule);
        }
        if (Expansion16Controller.Status(player) is { Length: > 0 } status)
            text.Append("\n当前状态：" + status);
        // Lines without text would only make it scroll.
        return text.ToString().TrimEnd();
    }

    private void WriteSkills(List<GeneralSkillDefinition> skills)
    {
        var now = skills.ConvertAll(skill => skill.Description);
        if (links.Exists() && now.SequenceEqual(rules))
            return;
        rules = now;
        links = DerivedSkillLinks.Bind(skillText, skills);
        marks = markLine = "";
        skillLines = skills.Count == 0 ? "无技能说明\n\n"
            : string.Concat(skills.Select(skill => $"<color=#F8D498>【{skill.Name}】</color>  <color=#BEB9A8>{skill.TypeLabel}</color>\n{links.Describe(skill)}\n\n"));
    }

    /// <summary>Another seat's skill may have left a mark; a click on its name tells what it does.</summary>
    private void WriteMarks(string now)
    {
        if (now == marks)
            return;
        marks = now;
        markLine = now == "" ? "" : $"当前标记：{links.Describe(new("", now, isActive: false))}\n\n";
    }

    private void ShowCards(Node root, Node empty, List<Card> cards)
    {
        empty.Active = cards.Count == 0;
        if (root.All<ReadOnlyCardView>().Select(view => view.face.Card).SequenceEqual(cards))
            return;
        foreach (var old in root.Children.ToArray())
            old.Destroy();
        foreach (var card in cards)
        {
            var face = cardTemplate.Copy(root);
            face.Node.Active = true;
            face.Bind(card, () => links.Open(card));
        }
    }

    // Nothing here calls what follows.
    /// <summary>Takes the place of the panel that the scene has.</summary>
    public static PlayerInfoPanel Create(Node canvasRoot)
    {
        Instance?.Node.Destroy();
        var panel = GameplayAssets.Create<PlayerInfoPanel>("UI/PlayerInfo", canvasRoot);
        panel.BindSavedReferences();
        return panel;
    }
}
