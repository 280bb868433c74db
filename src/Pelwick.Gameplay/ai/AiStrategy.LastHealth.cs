namespace Pelwick.Gameplay;

// Plays that are answered with a blow. Whom one more point of damage kills leaves them, unless they win the battle before it falls.
public static partial class AiStrategy
{
    /// <summary>An attack that a skill or weapon grants could hurt the target, and costs neither the seat, nor a friend's cat, nor the lord
    /// whom a spy needs, its life.</summary>
    public static bool WantsToStrike(Player ai, Card sha, Player target)
    {
        Decision play = new() { Card = sha, Targets = [target], IsConvertedSha = !Card.IsSha(sha.type) };
        return CanStrike(ai, sha, target) && !IsStruckDown(ai, play) && !KillsBoundCat(ai, play) && !KillsLordTooSoon(ai, play);
    }

    private static bool IsStruckDown(Player player, Decision play)
    {
        if (play.IsRecast || !IsAtLastHealth(player, play))
            return false;
        var targets = Expansion16Controller.Living.FindAll(seat => seat != player && IsAimedAt(play, seat));
        var enemies = targets.FindAll(seat => !Expansion16Controller.Allied(player, seat));
        return targets.Exists(seat => NewGeneralsController.IsHissedAt(player, seat))
            || enemies.Exists(seat => IsAnsweredWithPalm(player, play, seat) || IsPaidBack(player, play, seat))
            || (!player.pack.shiPinActive && MaySufferTheBlow(player, play, targets))
            || ((enemies.Exists(seat => MayLoseWager(player, play, seat)) || MayBeHitInTheRain(player, play)) && !Wins(player, play));
    }

    /// <summary>One more point of damage kills the seat, and nothing saves it that it still holds after the play.</summary>
    internal static bool IsAtLastHealth(Player player, Decision? play = null)
        => DeadlyDamage(player) == 1 && player.juMark == 0 && !KeepsRescue(player, play);

    private static bool IsAnsweredWithPalm(Player player, Decision play, Player monkey)
        => NewGeneralsController.MayAnswerWithPalm(monkey, player)
            && !player.handCards.Exists(card => !IsSpent(play, card) && (card.type == CardType.Shan || player.CanConvertToShan(card)));

    /// <summary>肥胆 strikes even when the mouse is dying of the play.</summary>
    private static bool IsPaidBack(Player player, Decision play, Player mouse)
        => mouse.MayPayBack(player) && ExpectedDamage(player, play, mouse) > 0;

    /// <summary>蛊惑 lets the card fly at anybody, 漂泊 turns damage back, and a cat hands it on to the seat to which it is bound.
    /// Whoever has paid for his attacks with his health, by 势拼, takes these risks.</summary>
    private static bool MaySufferTheBlow(Player player, Decision play, List<Player> targets)
        => Expansion16Controller.IsConfused(player)
            || (targets.Exists(seat => ExpectedDamage(player, play, seat) > 0
                && (Expansion16Controller.IsBoundTo(seat, player) || Expansion16Controller.MayReflect(seat, play.Card))) && !Wins(player, play));

    /// <summary>博弈 is settled when the card has taken effect. 桃园结义 has healed its user by then, unless it only cured his poison.</summary>
    private static bool MayLoseWager(Player player, Decision play, Player owner)
        => NewFiveController.MayWager(owner) && !(IsUsedAsItself(play)
            && (play.Card.IsDelayedTrick || (play.Card.type == CardType.TaoYuanJieYi && player.currentHP < player.maxHP && player.poison == 0)));

    /// <summary>After every club of the dancer lightning strikes somebody, and maybe himself. A peach he survives.</summary>
    private static bool MayBeHitInTheRain(Player player, Decision play)
        => play.Card is { suit: CardSuit.Club, type: not CardType.Tao } && TrevallicController.DancesInTheRain(player);
}
