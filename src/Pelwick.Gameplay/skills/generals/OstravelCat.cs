namespace Pelwick.Gameplay;

// Ostravel猫: its partner shares damage and healing; 嚼口香糖 answers damage; 化作沥青 suffers from every horse.
public static partial class Expansion16Controller
{
    /// <summary>Offers the holder a partner; without one it stays unbound.</summary>
    public static IEnumerator BindCat(Player p)
    {
        using var resolution = ResponsePauseTracker.TrackResolution(p, "【Ostravel】：选择对峙角色");

        var accepted = false;
        if (!TurnManager.Instance!.IsDecided)
            yield return OfferSkill(p, "Ostravel", "是否选择一名对峙角色", answer => accepted = answer, ai: PossiblePartners(p).Count > 0);
        Player? partner = null;
        if (accepted)
            yield return PickPlayer(p, PossiblePartners(p), "【Ostravel】：选择对峙角色", seat => partner = seat);
        p.pack.confrontation = partner;
        p.RefreshUI();
        if (!partner.Exists())
            yield break;
        Flash(p, "Ostravel");
        Log(p, $"与{partner.playerName}对峙");
    }

    /// <summary>A computer cat leaves other cats alone: bound to each other, two share every wound and every heal, and fight for
    /// hours. Its only enemy it binds only if he falls no later than itself, since its own blows wound both.</summary>
    private static List<Player> PossiblePartners(Player p)
    {
        if (Human(p))
            return Living.FindAll(seat => seat != p);
        var enemies = Living.FindAll(seat => !Allied(p, seat));
        return enemies.FindAll(seat => !Has(seat, "Ostravel")
            && (enemies.Count > 1 || seat.currentHP + seat.shieldValue <= p.currentHP + p.shieldValue));
    }

    /// <summary>Ostravel: whoever is bound to the seat, and whoever it was bound to, suffers the same.</summary>
    private static IEnumerator DamagePartners(Player p, int amount, Player? source, DamageNature nature, Player? oldPartner)
    {
        var partners = Living.FindAll(seat => seat != p && IsBoundTo(seat, p));
        if (oldPartner.Exists() && !oldPartner.IsDead)
            partners.Add(oldPartner);
        if (partners.Count == 0)
            yield break;

        yield return PassOn(sharedDamage, ResolveHealthTargets(partners, p, seat =>
        {
            Log(seat, $"与{p.playerName}对峙，受到同样的伤害");
            return seat.TakeDamageAndWait(amount, source, nature: nature);
        }));
    }

    public static bool IsBoundTo(Player cat, Player partner) => cat.pack.confrontation == partner && Has(cat, "Ostravel");

    /// <summary>Ostravel: partners heal together. The mirrored heal is not mirrored again.</summary>
    public static void OnHeal(Player p, int amount)
    {
        if (amount <= 0 || syncingHeal)
            return;
        syncingHeal = true;
        HashSet<Player> healed = [];
        try
        {
            foreach (var holder in Living)
            {
                var partner = holder.pack.confrontation;
                if (!partner.Exists() || !Has(holder, "Ostravel"))
                    continue;
                var mirrored = holder == p ? partner : partner == p ? holder : null;
                // Two cats can be bound to each other.
                if (!mirrored.Exists() || mirrored.IsDead || !healed.Add(mirrored))
                    continue;
                TargetArrow(p, mirrored);
                if (mirrored.currentHP < mirrored.maxHP)
                    Log(mirrored, $"与{p.playerName}对峙，一同回复体力");
                mirrored.Heal(amount);
            }
        }
        finally
        {
            syncingHeal = false;
        }
    }

    private static IEnumerator ChewGum(Player p)
    {
        var accepted = false;
        yield return Ask(p, "【嚼口香糖】：是否判定？", answer => accepted = answer);
        if (!accepted)
            yield break;

        Flash(p, "嚼口香糖");
        Card? judged = null;
        yield return Judge(p, "嚼口香糖", card => judged = card, "红色：回复1点体力；黑色：摸一张牌", Describe);
        if (judged is null)
            yield break;
        if (judged.Color == CardColor.Red)
            p.Heal(1);
        else
            yield return p.DrawCardsAndWait(1);

        string Describe(Card card)
        {
            if (card.Color != CardColor.Red)
                return "黑色，摸一张牌";
            return p.currentHP < p.maxHP ? "红色，回复1点体力" : "红色，回复1点体力（已满体力）";
        }
    }

    private static IEnumerator TurnToAsphalt(Player seat)
    {
        Flash(seat, "化作沥青");
        yield return SkillDamage(seat, 1, null, DamageNature.Normal);
        if (seat.generalId == GeneralId.ChouJu && seat.IsAlive)
            yield return seat.DrawCardsAndWait(1);
    }
}

public sealed partial class Expansion16State
{
    /// <summary>The partner of Ostravel.</summary>
    public Player? confrontation;
}
