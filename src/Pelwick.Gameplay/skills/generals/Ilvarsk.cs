namespace Pelwick.Gameplay;

// 寒步客: 偷取 copies a skill of another seat until its next turn; 冰霜行者 loses no health.
public static partial class Expansion16Controller
{
    /// <summary>All that 偷取 can take from the oldest generals, up to 蓝色大肥鱼. A copy ends as its holder's next turn begins,
    /// so none of them waits for that turn alone.</summary>
    internal static readonly HashSet<string> LegacyCopies =
    [
        "武圣", "龙胆", "烈弓", "穿杨", "铁骑", "蛙志", "神怒", "肘击", "大狗嚼", "我的刀盾", "八嘎呀楼", "送橘", "外卖", "帝王", "蛊惑",
        "飞脚", "咕咕嘎嘎", "咕嘎", "狂怒", "空城计",
    ];

    private static bool CanSteal(Player p) => CanPay(p) && p.pack.stealingUses <= 1 && SourcesFor(p).Count > 0;

    /// <summary>A computer seat takes from enemies only, and as long as it knows none it would announce a theft and steal nothing.</summary>
    private static bool WantsToSteal(Player p)
        => string.IsNullOrEmpty(p.pack.copiedSkill) && WeakestOfSide(p, SourcesFor(p), friendly: false).Any();

    private static List<Player> SourcesFor(Player p) => Living.FindAll(seat => seat != p && CanTarget(p, seat) && Copyable(seat).Count > 0);

    /// <summary>The skills that 偷取 can take from the seat, those among them that it has gained or copied itself.</summary>
    public static List<GeneralSkillDefinition> Copyable(Player p) => DisplaySkills(p).FindAll(skill
        => !skill.IsMandatory && skill.Name is not ("偷取" or "制作成吉思鸡" or "乱战" or "重组Zodazev") && !Expansion16Catalog.Special.Contains(skill.Name)
            && (Expansion16Catalog.Contains(p.generalId) || LegacyCopies.Contains(skill.Name)));

    public static IEnumerator Steal(Player p)
    {
        Flash(p, "偷取");
        Player? source = null;
        yield return PickPlayer(p, SourcesFor(p), "【偷取】：选择技能来源", seat => source = seat);
        if (!source.Exists())
            yield break;
        var names = Copyable(source).ConvertAll(skill => skill.Name);
        var chosen = -1;
        yield return Choice(p, "【偷取】：选择复制的技能", names, index => chosen = index, canCancel: true);
        if (chosen < 0)
            yield break;
        Card? cost = null;
        yield return PickCard(p, p.GetDiscardableCards(), "【偷取】：弃置一张牌", card => cost = card);
        if (cost is null)
            yield break;

        p.pack.stealingUses++;
        yield return Discard(p, cost);
        ReleaseCopy(p);
        p.pack.copiedSkill = names[chosen];
        Log(p, $"复制{source.playerName}的【{names[chosen]}】");
        p.pack.copiedQuennetEnhanced = names[chosen] == "殉情" && QuennetEnhanced(source);
        yield return BeginCopy(p);
    }

    /// <summary>Some skills would wait for a moment that has passed already.</summary>
    private static IEnumerator BeginCopy(Player p)
    {
        switch (p.pack.copiedSkill)
        {
            case "狂怒":
                p.mamaRageActive = true;
                break;
            case "空城计" when p.handCards.Count == 0:
                p.pendingEmptyHandRequests++;
                yield return PardovenController.ResolvePending();
                break;
            case "Ostravel":
                yield return BindCat(p);
                break;
        }
    }

    /// <summary>The copy goes, and with it whatever it has left on the seat.</summary>
    public static void ReleaseCopy(Player p)
    {
        var pack = p.pack;
        if (string.IsNullOrEmpty(pack.copiedSkill))
            return;

        var walksOnIce = p.IsAlive && Has(p, "冰霜行者");
        switch (pack.copiedSkill)
        {
            case "终结" or "真伪":
                DiscardPile(pack.duzuPile);
                pack.sincereCryPending = false;
                break;
            case "漂泊":
                DiscardPile(pack.concealed);
                break;
            case "做鸡":
                DiscardPile(pack.ingredients);
                break;
            case "Ostravel":
                pack.confrontation = null;
                break;
            case "狂怒":
                p.mamaRageActive = false;
                break;
            case "空城计":
                p.emptyCityActive = false;
                break;
            case "凶悍":
                p.newFive.teddyYang = true;
                break;
        }
        pack.copiedQuennetEnhanced = false;
        pack.copiedSkill = null;

        if (walksOnIce)
        {
            Flash(p, "冰霜行者");
            p.DrawCards(1, animate: true);
        }
    }

    private static void DiscardPile(List<Card> pile)
    {
        foreach (var card in pile)
            CardManager.Instance?.Discard(card);
        pile.Clear();
    }

    /// <summary>What the battle asks of the frog himself, it does not ask of his copy.</summary>
    private static IEnumerator CopiedAfterDamage(Player p)
    {
        if (p.NonLockedSkillsEnabled && p.pack.copiedSkill == "蛙志")
            yield return VerEzController.OnDamaged(p);
    }
}

public sealed partial class Expansion16State
{
    [ThisTurn("偷取")]
    public int stealingUses;

    // 偷取.
    public string? copiedSkill;
    public bool copiedQuennetEnhanced;
}
