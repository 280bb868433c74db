/*
 * Draws the marks round one seat's portrait from the player that is handed to Refresh. Initialize
 * must come first: it finds tokens and titles by their node names and connects clicks and hover
 * notes; until then Refresh only remembers the owner. Each refresh then sets the slip, role,
 * health, titles, suits and status tokens from the player's present state. Clicks and hover notes
 * read the owner when they happen, so they follow the panel to another seat. A click first tries
 * to pick the seat, and only otherwise opens a pile or the seat's details.
 */
namespace Pelwick.Gameplay;

/// <summary>
/// Everything round a seat's portrait that tells what state the general is in: name, faction, role, health, armour,
/// titles, glows, and one small token for each status.
/// </summary>
public sealed partial class ExpansionGeneralMarks : Component
{
    /// <summary>
    /// A maximum of 5 is still drawn as pips; from 6 on RefreshHealth writes numbers.
    /// </summary>
    private const int MostPips = 5;

    private static readonly Color FullPip = new(0.25f, 0.86f, 0.42f);
    private static readonly Color EmptyPip = new(0.19f, 0.26f, 0.23f);
    private static readonly Color RestingTitle = new(0.62f, 0.62f, 0.62f);

    /// <summary>Names in the form in which they stand on the slip.</summary>
    private static readonly Dictionary<(GeneralId, string), string> VerticalNames = [];

    /// <summary>
    /// The order here is the order on the sign, whatever order the suits were collected in.
    /// </summary>
    private static readonly (CardSuit Suit, string Text)[] DriveSuits =
    [
        (CardSuit.Heart, "<color=#FF7676>♥</color>"),
        (CardSuit.Diamond, "<color=#FF7676>♦</color>"),
        (CardSuit.Spade, "<color=#FFFFFF>♠</color>"),
        (CardSuit.Club, "<color=#FFFFFF>♣</color>"),
    ];

    public bool authoredView;

    /// <summary>The portrait; its height is the room for name and health.</summary>
    public Node authoredFrame = null!;
    public Node authoredHealth = null!;
    public Node authoredShield = null!;
    public Node authoredNameplate = null!;
    public Text authoredHpText = null!;
    public Text authoredShieldText = null!;
    public Text authoredRoleText = null!;
    public Text authoredFactionText = null!;
    public Text authoredNameText = null!;
    public Text authoredPreviousText = null!;
    /// <summary>
    /// Its parent is the sign's ground, which is switched on and off and sized to this text.
    /// </summary>
    public Text authoredDriveSuits = null!;
    public HudShapeGraphic authoredRoleDisc = null!;
    public PortraitAuraGraphic authoredCold = null!;
    public PortraitAuraGraphic authoredWine = null!;
    public PortraitAuraGraphic authoredTrain = null!;
    public PortraitAuraGraphic authoredLink = null!;
    /// <summary>
    /// The first entry is the first point, and also the single pip beside a written number. It
    /// needs MostPips entries for every point to be drawn.
    /// </summary>
    public HudShapeGraphic[] authoredHpPips = null!;
    public Node authoredGuard = null!;
    public Node authoredPrevious = null!;

    /// <summary>One for each status, called "Mark_" and its key.</summary>
    public Node[] authoredTokens = null!;

    /// <summary>One for each title, called "Title_" and its name.</summary>
    public Image[] authoredTitles = null!;

    /// <summary>
    /// Values below 1 count as 1. The yin token is not counted, and the "more" token is.
    /// </summary>
    public int authoredVisibleMarkLimit = 10;

    /// <summary>
    /// Filled by Initialize alone, by the node name without its prefix: "Mark_poison" becomes
    /// "poison".
    /// </summary>
    private readonly Dictionary<string, Token> tokens = [];
    private readonly List<(ZodazevTitle Title, Image Icon, Outline Edge)> titles = [];
    /// <summary>
    /// Set by each refresh and read later by click and hover handlers and by StatusSummary.
    /// </summary>
    private Player? owner;

    /// <summary>
    /// Ask this before calling Initialize, because a second run would add keys that are already
    /// there, and that throws.
    /// </summary>
    public bool IsInitialized => tokens.Count > 0;

    public Node ShieldAnchor => authoredShield;

    /// <summary>
    /// Like the anchors below it, this throws before Initialize has run. The node may be switched
    /// off, as tokens without a status are.
    /// </summary>
    public Node SwallowedAnchor => TokenOf("swallowed").Node;

    public Node PersonalAnchor => TokenOf("personal").Node;

    public Node DuzuAnchor => TokenOf("duzu").Node;

    public Node MelonAnchor => TokenOf("melon").Node;

    public Node PileAnchor(bool hidden) => TokenOf(hidden ? "hidden" : "food").Node;

    /// <summary>
    /// Runs once for each view. It throws when the view is not authored, when two tokens have the
    /// same key, or when a title's node name fits no ZodazevTitle.
    /// </summary>
    public void Initialize()
    {
        if (!authoredView)
            throw new InvalidOperationException("General marks require their editor-authored view.");
        foreach (var token in authoredTokens)
        {
            var key = token.Name["Mark_".Length..];
            tokens.Add(key, new(token, token.Find<Text>()!));
            token.Get<Button>()!.Clicked = () => Inspect(key);
        }
        foreach (var icon in authoredTitles)
            titles.Add((Enum.Parse<ZodazevTitle>(icon.Node.Name["Title_".Length..]), icon, icon.Node.Get<Outline>()!));
        foreach (var sign in authoredTitles.Select(icon => icon.Node).Append(authoredGuard))
        {
            // A title passes its whole node name, which fits no pile in Inspect, so a click on it
            // opens the seat's details.
            sign.Add<Button>().Clicked = () => Inspect(sign.Name);
            Explain(sign, sign == authoredGuard ? "护祥" : sign.Name);
        }
        Explain(authoredPrevious, "主唱");
        Explain(authoredDriveSuits.Node.Parent!, "驱车");
    }

    /// <summary>Shows the seat as it is now; runs in every frame.</summary>
    public void Refresh(Player p)
    {
        // Set even before Initialize has run, so the owner is known from the first refresh on.
        owner = p;
        if (!IsInitialized)
            return;
        var general = p.General;
        authoredFactionText.Content = general.Faction;
        authoredFactionText.Color = FactionCatalog.ColorOf(general.Faction);
        authoredNameText.Content = VerticalName(p.generalId, general.Name);
        RefreshRole(p);
        RefreshHealth(p);
        RefreshTitles(p);
        RefreshDriveSuits(p);
        RefreshStates(p);
        authoredGuard.Active = ZodazevController.ShowGuardMark(p, TurnManager.Instance?.LocalPlayer);
        RefreshPreviousCard(p);
    }

    /// <summary>
    /// The word is fixed when this is called, but the general is looked up when the pointer comes,
    /// so the note fits whoever sits there then. When the pointer leaves, an empty note takes the
    /// old one away.
    /// </summary>
    private void Explain(Node sign, string mark)
        => sign.GetOrAdd<HoverNote>().Follow(
            isPointed => UI_MainPanel.Instance?.PointAtMark(isPointed ? DerivedSkillLinks.NoteOn(WordOf(mark), owner!.General) : ""));

    /// <summary>One title changes its meaning, but not its mask.</summary>
    private string WordOf(string mark)
        => mark == "Title_Veviravuzu" && ZodazevController.StateOf(owner) is { VeviravuzuEnhanced: true } ? "强化Veviravuzu" : mark;

    /// <summary>A pile shows its cards; everything else is explained among the seat's details.</summary>
    private void Inspect(string key)
    {
        // While a seat is being looked for, the click means the seat, and no window opens.
        if (BattlePlayerPanel.TryPick(owner))
            return;
        BattleAppearanceMenu.Instance?.Close();
        // Before the first turn every pile is empty, and its window would outlast the exchange of the opening hand.
        switch (BattleMenuController.OpeningChoiceActive ? "" : key)
        {
            // One window serves both piles; the key tells which of them is shown.
            case "food" or "hidden":
                Expansion16UI.InspectPile(owner, concealed: key == "hidden");
                break;
            case "swallowed":
                Expansion16UI.InspectSwallowed(owner);
                break;
            case "duzu":
                Expansion16UI.InspectDuzuPile(owner);
                break;
            case "melon":
                Expansion16UI.InspectMelons(owner);
                break;
            default:
                // Only the click sound depends on this; the details open either way.
                if (!PlayerInfoPanel.HasRequiredInteraction)
                    GameAudioManager.Instance?.PlayUiClick();
                PlayerInfoPanel.Instance?.Show(owner);
                break;
        }
    }

    /// <summary>The role as the local player knows it, or the side where no roles are dealt.</summary>
    public static string IdentityLabel(Player p, Player? local, bool identity)
    {
        // These two roles are open to everybody, so they are named before the kind of match is
        // asked for.
        if (p.role is Role.Landlord or Role.Farmer)
            return p.role == Role.Landlord ? "主" : "农";
        if (!identity)
            return p == local || TurnManager.Instance?.AreAllies(p, local) == true ? "友" : "敌";
        // The lord is known from the start, the local player knows their own role, and all others
        // stay "?" until they are revealed or the result is shown.
        var known = p.role == Role.Lord || p == local || p.roleRevealed || UI_GameOverPanel.IsShowingResult;
        return !known ? "?" : p.role switch
        {
            Role.Lord => "主",
            Role.Loyalist => "忠",
            Role.Rebel => "反",
            Role.Spy => "内",
            _ => "?",
        };
    }

    /// <summary>Two generals have a shorter name here. Only letters, digits and slashes stand on the slip, each on a line.</summary>
    public static string VerticalName(GeneralId id, string name)
    {
        // Asked for in every frame, so the finished form is kept. The name is part of the key, so
        // a general whose name changes gets a new entry.
        if (VerticalNames.TryGetValue((id, name), out var known))
            return known;
        var shown = id switch
        {
            GeneralId.FembrillTollaver => ContentProfile.Scrub("石柯双杰"),
            GeneralId.Dazirod => ContentProfile.Scrub("堇刃"),
            _ => name,
        };
        // "A-1/B" becomes A, 1, / and B on four lines; the hyphen is dropped.
        return VerticalNames[(id, name)] = string.Join('\n', shown.Where(letter => char.IsLetterOrDigit(letter) || letter == '/'));
    }

    /// <summary>The seat has a pile for 终结, or may get one.</summary>
    public static bool HasDuzuPile(Player p)
        => p.pack.duzuPile.Count > 0 || Expansion16Controller.Has(p, "终结") || Expansion16Controller.Has(p, "真伪");

    private void RefreshRole(Player p)
    {
        var turns = TurnManager.Instance;
        var identity = turns.Exists() && turns.IsIdentityMatch();
        var label = IdentityLabel(p, turns?.LocalPlayer, identity);
        authoredRoleText.Content = label;
        // The colour follows the label and not the role, so the disc of an unknown seat stays grey
        // and does not give the role away.
        authoredRoleDisc.Color = label switch
        {
            "友" => new(0.15f, 0.50f, 0.30f),
            "敌" => new(0.64f, 0.20f, 0.18f),
            "?" => new(0.30f, 0.34f, 0.40f),
            _ => RoleRules.RoleColor(p.role),
        };
    }

    /// <summary>Up to five points are counted out, more are written as a number.</summary>
    private void RefreshHealth(Player p)
    {
        // Decides between pips and text for the whole method; permanent health is written as "∞"
        // however low the maximum is.
        var counted = p.maxHP <= MostPips && !p.IsPermanentHp;
        var wide = p.maxHP > MostPips && Math.Max(p.maxHP, p.currentHP) >= 100;
        // Each pip takes 22 and the edge 4, so a maximum of 3 gives a height of 70. The lower
        // bound of 26 is the height for one point and matters only for a maximum of 0 or less.
        // Numbers of three digits get a width of 32.
        var size = p.IsPermanentHp ? new Vector2(wide ? 32 : 22, 28)
            : counted ? new(24, Math.Max(4 + 22 * Math.Max(0, p.maxHP), 26))
            : new(wide ? 32 : 22, 80);
        authoredHealth.SizeDelta = size;
        authoredShield.Position = new(0, size.Y + 16);
        // The slip takes the height that health and shield leave over. With a frame of 250 and a
        // maximum of 4 the health takes 92, which leaves 184 without a shield and 156 with one.
        // The bounds keep the slip between 128 and 232.
        authoredNameplate.SizeDelta = new(76, Math.Clamp(authoredFrame.Height + 30 - size.Y - (p.shieldValue >= 1 ? 32 : 4), 128, 232));

        authoredHpText.Node.Active = !counted;
        authoredHpText.Node.Position = new(0, p.IsPermanentHp ? 14 : 30);
        authoredHpText.Node.SizeDelta = new(size.X, 58);
        // Health below 0 is written as 0; 3 of 8 stands on three lines as 3, / and 8.
        authoredHpText.Content = p.IsPermanentHp ? "∞"
            : counted ? ""
            : SeatTexts.Join(SeatTexts.Join(Math.Max(p.currentHP, 0).ToString(), "\n/\n"), p.maxHP);
        for (var i = 0; i < authoredHpPips.Length; i++)
        {
            var pip = authoredHpPips[i];
            // Beside a written number only the first pip stays, as a sign; beside "∞" there is
            // none.
            pip.Node.Active = counted ? i < p.maxHP : i == 0 && !p.IsPermanentHp;
            pip.Node.SizeDelta = new(counted ? 18 : 12);
            pip.Node.Position = new(0, counted ? 13 + 22 * i : 70);
            // With 2 of 4 points the first two pips are green. The single pip beside a number
            // turns dark when health reaches 0.
            pip.Color = i < p.currentHP ? FullPip : EmptyPip;
        }
        authoredShield.Active = p.shieldValue >= 1;
        authoredShieldText.Content = p.shieldValue.ToString();
    }

    private void RefreshTitles(Player p)
    {
        var held = ZodazevController.TitlesOf(p);
        var triggered = ZodazevController.TriggeredTitlesOf(p);
        foreach (var (title, icon, edge) in titles)
        {
            // These two are in force all the time; the others light up when they have had their effect.
            var permanent = title is ZodazevTitle.Veviravuzu or ZodazevTitle.Zodazev;
            var lit = (triggered & title) != 0;
            // Only held decides whether a title is seen; one that was triggered but is no longer
            // held stays hidden.
            icon.Node.Active = (held & title) != 0;
            icon.Color = lit || permanent ? Color.White : RestingTitle;
            edge.Enabled = lit && !permanent;
        }
    }

    private void RefreshDriveSuits(Player p)
    {
        // Ready or pending shows all four suits, whichever have been collected; before that only
        // the collected ones stand there.
        var ready = p.newFive.drivingReady || p.newFive.drivingPending >= 1;
        var shown = p is { IsDead: false, generalId: GeneralId.ChouJu } && (ready || p.newFive.drivingSuits.Count > 0);
        authoredDriveSuits.Node.Parent!.Active = shown;
        if (!shown)
            return;
        var text = "";
        foreach (var (suit, symbol) in DriveSuits)
        {
            if (ready || p.newFive.drivingSuits.Contains(suit))
                text = text == "" ? symbol : SeatTexts.Join(SeatTexts.Join(text, " "), symbol);
        }
        authoredDriveSuits.Content = text;
        // Measured after the new text is set, since the width depends on it.
        authoredDriveSuits.Node.Parent.Width = authoredDriveSuits.PreferredSize().X + 12;
    }

    private void RefreshPreviousCard(Player p)
    {
        var hasCard = ZodazevController.TryGetUikaPreviousCard(p, out var text, out var red);
        // A dead seat hides its card, though text and colour are still written.
        authoredPrevious.Active = hasCard && !p.IsDead;
        authoredPreviousText.Content = text ?? "";
        authoredPreviousText.Color = red ? new(1, 0.54f, 0.54f) : Color.White;
    }

    /// <summary>
    /// Mark asks only for a status that applies, so a token missing from the view is first noticed
    /// when its status comes up; the message names the key.
    /// </summary>
    private Token TokenOf(string key)
        => tokens.TryGetValue(key, out var token) ? token : throw new InvalidOperationException("Missing authored general mark: " + key);

    /// <summary>
    /// Keeps the label that Initialize found, so that Mark need not search the node in every frame.
    /// </summary>
    private readonly record struct Token(Node Node, Text Label);

    // Nothing here calls what follows.
    public Node EffectAnchor => authoredFrame;
}
