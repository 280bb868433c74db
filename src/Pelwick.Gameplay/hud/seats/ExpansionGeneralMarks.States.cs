/*
 * Works out which status tokens a seat shows, in which order and with which text. RefreshStates
 * starts afresh each time: the Mark methods append the keys that apply to visible and write their
 * labels, urgent keys move to the front, summary copies the texts, and only then is the row cut to
 * its limit and switched on. That order matters, because StatusSummary has to list marks that the
 * row leaves out. Initialize must have filled tokens before any of this runs.
 */
namespace Pelwick.Gameplay;

// The tokens of the seat's states: which there are, in which order, and how many find room.
public sealed partial class ExpansionGeneralMarks
{
    private static readonly Color Red = new(1, 0.50f, 0.50f);
    private static readonly Color Wine = new(1, 0.48f, 0.50f);
    private static readonly Color Ice = new(0.50f, 0.90f, 1);
    private static readonly Color Violet = new(0.90f, 0.72f, 1);

    /// <summary>What nobody should miss; the last comes first.</summary>
    private static readonly string[] Urgent = ["wine", "frozen", "poison", "cry", "sealed", "suppressed", "revive"];

    /// <summary>Longer names of copied skills would reach over the edge of the seat; its details show them whole.</summary>
    private const float WidestMark = 131;

    /// <summary>Keys of the tokens shown, in their order.</summary>
    private readonly List<string> visible = [];

    /// <summary>All marks, also those that find no room.</summary>
    private readonly List<string> summary = [];
    /// <summary>
    /// Filled by FindLinked at the start of RefreshStates; the link glow and the duel mark both
    /// read it.
    /// </summary>
    private readonly List<Player> linked = [];

    /// <summary>All marks of the seat in one line, and the titles that it was given.</summary>
    public string StatusSummary
    {
        get
        {
            // Marks and guard sign are as the last refresh left them; the titles are asked for
            // anew.
            var held = ZodazevController.TitlesOf(owner);
            var titles = ZodazevState.GivenTitles.Where(title => held.HasFlag(title)).Select(title => $"{title}");
            return string.Join(" · ", summary.Concat(authoredGuard.Active ? ["护祥"] : []).Concat(titles));
        }
    }

    private void RefreshStates(Player p)
    {
        FindLinked(p);
        // Death puts out all four glows, even where the flags behind them are still set.
        authoredCold.Node.Active = !p.IsDead && p.pack.frozen;
        authoredWine.Node.Active = !p.IsDead && p.pack.wine;
        authoredTrain.Node.Active = p is { IsDead: false, generalId: GeneralId.Korrimund, korrimAwakened: true }
            && KorrimundController.Forms.GetValueOrDefault(p) == KorrimundForm.Train;
        authoredLink.Node.Active = !p.IsDead && linked.Count > 0;

        visible.Clear();
        MarkPiles(p);
        MarkGeneral(p);
        MarkAttacks(p);
        MarkBonds(p);
        // Each key found goes to the very front, so with wine and poison both shown, poison ends
        // up before wine.
        foreach (var key in Urgent)
            MoveToFront(key);
        // Comes after the loop, so that lost skills stand even before a revival.
        if (HasNoSkills(p))
            MoveToFront("personal");

        // Must come before yin is taken out and the row is cut, since both shorten visible.
        summary.Clear();
        foreach (var key in visible)
            summary.Add(tokens[key].Label.Content);
        // 阴 and 阳 always find room.
        var hasBalance = visible.Remove("yin");
        FitIntoRow();
        ShowTokens(p, hasBalance);
    }

    private void MarkPiles(Player p)
    {
        var pack = p.pack;
        Mark("suppressed", "非锁定技失效", p is { IsDead: false, AllSkillsEnabled: true, NonLockedSkillsEnabled: false }, new(1, 0.45f, 0.35f));
        Count("poison", "中毒 ", p.poison, new(0.56f, 1, 0.53f));
        Count("food", "食材 ", pack.ingredients.Count, new(0.69f, 0.95f, 0.57f));
        Count("hidden", "暗置 ", pack.concealed.Count, new(0.57f, 0.82f, 1));
        // Stands at 0 as well when the seat has one of the skills that HasDuzuPile asks for,
        // unlike the piles shown through Count.
        Mark("duzu", SeatTexts.Join(SeatTexts.Join(SeatTexts.Join("终结 ", pack.duzuPile.Count), "/"), Expansion16Controller.DuzuPileSize),
            HasDuzuPile(p), Violet);
        Count("melon", "瓜 ", pack.melons.Count, new(0.62f, 0.95f, 0.45f));
        Mark("plossen", "绳法已觉醒", pack.plossenAwakened, new(1, 0.65f, 0.38f));
        Mark("cry", "下次·诚哭", pack.sincereCryPending, Violet);
        // Only for the dead: with revival in round 7 and round 5 running it reads "复活 2轮", and it
        // stops at 0 once the round is reached. A negative revival round means that none is due.
        Mark("revive", SeatTexts.Join(SeatTexts.Join("复活 ", Math.Max(0, pack.quennetReviveRound - Expansion16Controller.RoundNumber)), "轮"),
            p.IsDead && pack.quennetReviveRound >= 0, Ice);
        Count("swallowed", "吞食 ", p.SwallowedCount);
    }

    private void MarkGeneral(Player p)
    {
        Count("elbow", "肘力 ", p.elbowPoints);
        Count("frog", "蛙志 ", p.frogWill);
        // This mark and the next three depend on the general alone, so they also show a 0, which
        // Count would drop.
        Mark("bite", SeatTexts.Join("撕咬 ", p.dogDamageEvents), p.generalId == GeneralId.DaGouJiao);
        Mark("charge", SeatTexts.Join("蓄力 ", p.dogCharge), p.generalId == GeneralId.DaGouJiaoJiao);
        Mark("hiss", SeatTexts.Join("哈气 ", p.maoHaqi), p.generalId == GeneralId.MaoDie);
        Mark("lives", SeatTexts.Join("余命 ", p.maoLives), p.generalId == GeneralId.MaoDie);
        Count("orange", "橘 ", p.juMark, new(1, 0.76f, 0.25f));
        Mark("guard", "护子", p.huMark && p.mamaOwner.OrNone() is { IsDead: false });
    }

    private void MarkAttacks(Player p)
    {
        var pack = p.pack;
        Mark("sha", SeatTexts.Join("杀伤+", p.ShaDamageBonusAmount), p.HasShaDamageBonus, new(1, 0.65f, 0.48f));
        // fishShaNoDistance gives both this mark and the next; mamaNoDistance gives only this one.
        Mark("range", "杀无距", p.fishShaNoDistance || p.mamaNoDistance);
        Mark("hit", "杀强命", p.fishShaNoDistance);
        Count("permanent", "杀次数+", pack.permanentSha + p.newFive.fuyanSha);
        // Without a colour the text comes out as black, but then the mark is not shown.
        Mark("litang", pack.litangColor == CardColor.Red ? "红牌强命" : "黑牌强命", pack.litangColor is not null);
        Mark("shiPin", pack.shiPinUsed ? "势拼已用" : "势拼可用", Expansion16Controller.Has(p, "势拼"));
        Count("shiPinRange", "范围+", pack.shiPinRangeBonus + p.newFive.contemptRange, new(0.62f, 0.86f, 1));
    }

    private void MarkBonds(Player p)
    {
        var pack = p.pack;
        Mark("sealed", "手牌封锁", pack.sealedBy.Exists(), Red);
        if (!string.IsNullOrEmpty(pack.copiedSkill))
            Mark("copy", SeatTexts.Join("复制·", pack.copiedSkill), true);
        // One token serves two meanings: lost skills take the place of the pile count, which adds
        // draw and discard pile.
        if (HasNoSkills(p))
            Mark("personal", "技能失效", true, new(1, 0.48f, 0.38f));
        else
            Mark("personal", SeatTexts.Join("逍遥 ", p.personalDrawPile.Count + p.personalDiscardPile.Count), p.UsesPersonalDrawPile, Color.White);
        if (linked.Count > 0)
            Mark("duel", LinkedSeats(), true, new(0.87f, 0.65f, 1));
        Mark("frozen", "冷藏", pack.frozen, Ice);
        Mark("wine", "醉酒", pack.wine, Wine);
        Mark("cou", "蛊惑", p.couPenguinMarks >= 1);

        // A seat with 凶悍 reads its own flag, even if it has 双绷 too; the side decides both text and
        // tint.
        var isFierce = Expansion16Controller.Has(p, "凶悍");
        var yang = isFierce ? p.newFive.teddyYang : pack.bearYang;
        Mark("yin", yang ? "阳" : "阴", isFierce || Expansion16Controller.Has(p, "双绷"), yang ? new(1, 0.83f, 0.39f) : new(0.68f, 0.75f, 1));
        // Shares its key with the revival countdown in MarkPiles. One asks for a dead seat and the
        // other for a living one, so the key enters visible only once.
        Mark("revive", NewFiveController.Sustained(p) ? "濒死存活" : "赴阉明牌", p.newFive.fuyanActive && !p.IsDead, new(0.65f, 0.90f, 1));
    }

    private static bool HasNoSkills(Player p) => p.generalId == GeneralId.Cumbrelt && p.newFive.bottleDisabled;

    /// <summary>
    /// Zero and negative numbers show nothing; poison at 3 reads "中毒 3".
    /// </summary>
    private void Count(string key, string text, int number, Color? tint = null) => Mark(key, SeatTexts.Join(text, number), number >= 1, tint);

    /// <summary>
    /// Writes the token's label and appends its key to visible. The order of the calls is therefore
    /// the order of the row, and a key must not be added twice in one refresh, because MoveToFront
    /// takes out only one entry.
    /// </summary>
    private void Mark(string key, string text, bool show, Color? tint = null)
    {
        if (!show)
            return;
        var (token, label) = TokenOf(key);
        // Measuring and the hover note are only renewed for a new text. The note holds the text it
        // was given, so it has to be set again here.
        if (label.Content != text)
        {
            label.Content = text;
            label.Node.Get<LayoutElement>()!.PreferredWidth = Math.Min(label.PreferredSize().X, WidestMark);
            Explain(token, text);
        }
        // Set on every call, because the tint can change while the text stays.
        label.Color = tint ?? RuntimeUiFactory.Paper;
        visible.Add(key);
    }

    /// <summary>The seats that share their fate with this one: those that chose it, then the one it chose.</summary>
    private void FindLinked(Player p)
    {
        linked.Clear();
        foreach (var seat in TurnManager.Instance?.players ?? [])
        {
            if (seat.Exists() && seat != p && seat.IsAlive && seat.pack.confrontation == p)
                linked.Add(seat);
        }
        // Two seats that chose each other are listed once. If seats 2 and 4 chose this one and it
        // chose 2, the list is 2, 4 and the mark reads "对峙 2·4".
        if (p.pack.confrontation is { IsDead: false } partner && partner.Exists() && !linked.Contains(partner))
            linked.Add(partner);
    }

    private string LinkedSeats()
    {
        var text = "对峙 ";
        for (var i = 0; i < linked.Count; i++)
            text = SeatTexts.Join(i == 0 ? text : SeatTexts.Join(text, "·"), linked[i].seatIndex);
        return text;
    }

    private void MoveToFront(string key)
    {
        if (visible.Remove(key))
            visible.Insert(0, key);
    }

    /// <summary>
    /// Gives the last place to a "more" token when there are too many. With 13 marks and a limit of
    /// 10, hidden is 4: nine marks stay and the tenth place reads "+4 状态".
    /// </summary>
    private void FitIntoRow()
    {
        var limit = Math.Max(1, authoredVisibleMarkLimit);
        if (visible.Count <= limit)
            return;
        // The 1 is the mark that makes way for the "more" token itself.
        var hidden = visible.Count - limit + 1;
        visible.RemoveRange(limit - 1, hidden);
        Mark("more", SeatTexts.Join(SeatTexts.Join("+", hidden), " 状态"), true);
    }

    private void ShowTokens(Player p, bool hasBalance)
    {
        // Goes through all tokens, so those whose status has ended are switched off too. A dead
        // seat keeps only its revival.
        foreach (var (key, token) in tokens)
            token.Node.Active = (!p.IsDead || key == "revive") && (key == "yin" ? hasBalance : visible.Contains(key));
        // Going from the front, each token moved into place leaves those before it where they are.
        for (var i = 0; i < visible.Count; i++)
        {
            var token = tokens[visible[i]].Node;
            if (token.Index != i)
                token.Index = i;
        }
    }
}
