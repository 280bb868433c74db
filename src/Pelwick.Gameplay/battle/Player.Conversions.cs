using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// Cards that a seat uses as another kind (武圣, 龙胆, 丈八蛇矛), and attacks that a skill or weapon grants.
public partial class Player
{
    /// <summary>What skills turn into attacks and dodges. For each of the two only the first that a seat has counts: with 武圣
    /// it makes attacks of red cards only, even if it has 龙胆 too.</summary>
    public static readonly List<Conversion> Conversions =
    [
        new("武圣", card => card.Color == CardColor.Red, CardType.Sha),
        new("龙胆", card => card.type == CardType.Shan, CardType.Sha),
        new("龙胆", card => Card.IsSha(card.type), CardType.Shan),
    ];

    private static readonly Color ConversionGold = new(0.9f, 0.7f, 0.3f);

    /// <param name="Takes">Asked of hand cards and of worn equipment.</param>
    public sealed record Conversion(string Skill, Predicate<Card> Takes, CardType Becomes);

    public Card? GetAnySha() => handCards.Find(card => Card.IsSha(card.type));

    /// <summary>The card that a computer seat would use as an attack: a real one, else the cheapest that a skill converts.</summary>
    public Card? GetShaCardOrConversion()
    {
        if (Expansion16Controller.HandBlocked(this))
            return null;
        if (GetAnySha() is { } sha)
            return sha;
        foreach (var (skill, takes, becomes) in Conversions)
        {
            if (becomes == CardType.Sha && Expansion16Controller.Has(this, skill)
                && (AiStrategy.ChooseSkillCost(this, handCards.FindAll(takes)) ?? GetEquipmentCards().Find(takes)) is { } card)
                return card;
        }
        return null;
    }

    public bool CanConvertToSha(Card? card) => CanConvert(card, CardType.Sha);

    public bool CanConvertToShan(Card? card) => CanConvert(card, CardType.Shan);

    private bool CanConvert(Card? card, CardType type)
        => card is not null && !pack.frozen && NonLockedSkillsEnabled
            && !(Expansion16Controller.HandBlocked(this) && handCards.Contains(card))
            && ConversionTo(type)?.Takes(card) == true;

    public Conversion? ConversionTo(CardType type)
    {
        foreach (var conversion in Conversions)
        {
            if (conversion.Becomes == type && Expansion16Controller.Has(this, conversion.Skill))
                return conversion;
        }
        return null;
    }

    public bool CanUseConvertedSha(Card? sourceCard, Player? target, bool ignorePlayPhaseLimit)
    {
        if (!MayStrike(target) || !HoldsOrWears(sourceCard) || !CanConvertToSha(sourceCard) || TurnManager.Instance is null)
            return false;
        if (IsInUnrestrictedPlay)
            return true;

        // 诸葛连弩 does not lift the limit for the attack that it becomes itself.
        var unlimited = HasUnlimitedShaBySkill || (HasEquipment(EquipmentKey.ZhuGeLianNu) && sourceCard != weapon);
        var counts = hasUsedShaThisTurn && !ignorePlayPhaseLimit && !unlimited && !NewFiveController.BottleAllowsExtraSha(this);
        return (!counts || extraShaUses > 0) && ReachesWithSha(sourceCard, target);
    }

    /// <summary>Uses a hand card or worn equipment as an attack.</summary>
    public IEnumerator UseConvertedShaAndWait(Card? sourceCard, Player? target, bool ignorePlayPhaseLimit = false, ShaCard? suppliedSha = null)
    {
        if (sourceCard is null || !target.Exists() || !CanUseConvertedSha(sourceCard, target, ignorePlayPhaseLimit))
            yield break;
        var sha = suppliedSha ?? new ShaCard(sourceCard.suit, sourceCard.rank);
        sha.SkillOrigin = ConversionTo(CardType.Sha)!.Skill;
        sha.IgnoreUsageLimit = ignorePlayPhaseLimit;
        sha.PhysicalSubcards.Clear();
        sha.PhysicalSubcards.Add(sourceCard);

        var place = handCards.IndexOf(sourceCard);
        if (!TakeForConversion(sourceCard, $"发动【{sha.SkillOrigin}】，将【{sourceCard.DisplayName}】当【杀】使用{AimedAt(target)}"))
            yield break;
        SkillPresentation.Activate(this, sha.SkillOrigin, ConversionGold);
        yield return ResolveAttack(sha, sha.PhysicalSubcards, place, target);
        yield return NotifyCardPlayed(sha, used: true);
    }

    public bool CanRespondWithZhangBa
        => IsAlive && handCards.Count >= 2 && !Expansion16Controller.HandBlocked(this) && HasEquipment(EquipmentKey.ZhangBaSheMao);

    /// <summary>The attack that two hand cards make in answer to a demand. It takes suit and rank from the first.</summary>
    public ShaCard? CreateZhangBaResponse(Card? first, Card? second)
    {
        if (!CanRespondWithZhangBa || !IsPairInHand(first, second))
            return null;
        var sha = new ShaCard(first.suit, first.rank) { SkillOrigin = "丈八蛇矛", IgnoreUsageLimit = true };
        sha.PhysicalSubcards.AddRange([first, second]);
        return sha;
    }

    public bool CanUseZhangBaAsSha(Player? target)
        => handCards.Count >= 2 && HasEquipment(EquipmentKey.ZhangBaSheMao) && CanPlayCard(new ShaCard(CardSuit.Spade, 1), target);

    /// <summary>丈八蛇矛: uses two hand cards as one attack.</summary>
    public IEnumerator UseZhangBaAsShaAndWait(Card? first, Card? second, Player? target, bool ignoreUsageLimit = false, ShaCard? suppliedSha = null)
    {
        if (!target.Exists() || !IsPairInHand(first, second) || !HasEquipment(EquipmentKey.ZhangBaSheMao))
            yield break;
        var sha = suppliedSha ?? new ShaCard(first.suit, first.rank);
        sha.IgnoreUsageLimit = ignoreUsageLimit;
        sha.PhysicalSubcards.Clear();
        sha.PhysicalSubcards.AddRange([first, second]);
        // A skill that brings the attack has seen to its limits.
        if (suppliedSha is null && !CanPlayCard(sha, target))
            yield break;

        ShowShaUseCueAtCommit(sha);
        var place = TakePair(first, second, $"发动【丈八蛇矛】，将【{first.DisplayName}】【{second.DisplayName}】当【杀】使用{AimedAt(target)}");
        yield return ResolveAttack(sha, sha.PhysicalSubcards, place, target);
        yield return NotifyCardPlayed(sha, used: true);
    }

    /// <summary>Distance aside, an attack that a skill or weapon grants may find the target. A computer seat must
    /// want it, too.</summary>
    public bool MayAimSha(Card sha, Player target)
        => MayStrike(target) && (!isAI || AiStrategy.WantsToStrike(this, sha, target));

    /// <summary>A further attack that a skill or weapon grants. It does not count against the limit.</summary>
    public IEnumerator UseTriggeredShaAndWait(Card? card, Player? target, string sourceSkill)
    {
        // This skill brings an attack of its own and knows no distance.
        var supplied = sourceSkill == "Ostravel憾地掌";
        if (card is not ShaCard sha || !(supplied || handCards.Contains(sha))
            || !Expansion16Controller.CanTarget(this, target) || PardovenController.Protected(target)
            || !(supplied || ReachesWithSha(sha, target)))
            yield break;

        var place = handCards.IndexOf(sha);
        handCards.Remove(sha);
        Expansion16Controller.Log(this, $"发动【{sourceSkill}】，继续使用【{sha.DisplayName}】{AimedAt(target)}");
        PardovenController.ObserveHand(this);
        NewGeneralsController.OnCardCommitted(this);
        GameAudioManager.Instance?.PlayCardVoice(sha, this);

        var hadNoLimit = sha.IgnoreUsageLimit;
        try
        {
            sha.IgnoreUsageLimit = true;
            yield return ResolveAttack(sha, supplied ? [] : [sha], place, target);
        }
        finally
        {
            sha.IgnoreUsageLimit = hadNoLimit;
        }
        yield return NotifyCardPlayed(sha, used: true);
    }

    /// <summary>Uses a hand card or worn equipment as a duel, through a skill that has made itself known.</summary>
    public IEnumerator UseAsDuelAndWait(Card sourceCard, Player target, string skill)
    {
        var place = handCards.IndexOf(sourceCard);
        if (!TakeForConversion(sourceCard, $"发动【{skill}】，将【{sourceCard.DisplayName}】当【决斗】使用{AimedAt(target)}"))
            yield break;
        var duel = new JueDouCard(sourceCard.suit, sourceCard.rank) { SkillOrigin = skill, PhysicalSubcards = { sourceCard } };
        yield return ResolveAttack(duel, duel.PhysicalSubcards, place, target);
        yield return NotifyCardPlayed(duel, used: true);
    }

    /// <summary>Nobody under 蛊惑, which has yet to draw the targets, and then names them and points at them.</summary>
    public List<Player> KnownTargets(List<Player> targets) => Expansion16Controller.IsConfused(this) ? [] : targets;

    public string AimedAt(Player target) => Expansion16Controller.IsConfused(this) ? "" : $"，目标：{target.playerName}";

    /// <summary>Resolves an attack or a duel and puts the real cards away that were paid for it.</summary>
    private IEnumerator ResolveAttack(Card sha, List<Card> paid, int place, Player target)
    {
        var claims = paid.ConvertAll(card => card.ClaimVersion);
        try
        {
            yield return ShowPlayedCard(sha, place, KnownTargets([target]));
            foreach (var card in paid)
                CardManager.Instance?.MoveToProcessing(card);
            yield return Expansion16Controller.ResolveUse(this, sha, [target]);
        }
        finally
        {
            for (var i = 0; i < paid.Count; i++)
                PutAway(paid[i], claims[i]);
        }
    }

    private bool HoldsOrWears([NotNullWhen(true)] Card? card)
        => card is not null && (handCards.Contains(card) || Wears(card));

    private bool IsPairInHand([NotNullWhen(true)] Card? first, [NotNullWhen(true)] Card? second)
        => first is not null && second is not null && first != second && handCards.Contains(first) && handCards.Contains(second);

    /// <summary>Takes a card out of the hand or its slot; false when it is no longer there.</summary>
    /// <param name="line">The log tells what is done before it tells what that costs.</param>
    private bool TakeForConversion(Card card, string line)
    {
        if (!HoldsOrWears(card))
            return false;
        Expansion16Controller.Log(this, line);
        if (handCards.Remove(card))
            PardovenController.ObserveHand(this);
        else
            RemoveSpecificCardFromArea(card);
        NewGeneralsController.OnCardCommitted(this);
        return true;
    }

    /// <summary>Takes the two cards that 丈八蛇矛 makes an attack of; the place of the first in the hand.</summary>
    private int TakePair(Card first, Card second, string line)
    {
        var place = handCards.IndexOf(first);
        handCards.Remove(first);
        handCards.Remove(second);
        Expansion16Controller.Log(this, line);
        // One card flies to the table for both, and only the first is taken off the screen by it.
        RefreshUI();
        NewGeneralsController.OnCardCommitted(this);
        GameAudioManager.Instance?.PlayEquipmentEffect(EquipmentKey.ZhangBaSheMao);
        return place;
    }

    // Nothing here calls what follows.
    public bool HasAnySha() => GetAnySha() is not null;
}
