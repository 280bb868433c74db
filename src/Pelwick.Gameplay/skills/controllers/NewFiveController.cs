namespace Pelwick.Gameplay;

/// <summary>Skills of the last wave of generals: 僵直, 追瓶, 烂姜, 驱车, 赴阉, 王之蔑视, 凶悍 and 博弈.</summary>
public static class NewFiveController
{
    /// <summary>One 博弈 wager of a card use.</summary>
    public sealed class Wager
    {
        public required Player owner;
        public required Player source;
        public bool sourceGuess;
        public bool ownerGuess;
        public bool responded;
        public bool finished;
    }

    public static void Reset()
    {
    }

    public static IEnumerator GameStart()
    {
        yield break;
    }

    public static void Observe(Player p)
    {
    }

    public static void NoteDiscard(Card c)
    {
    }

    public static IEnumerator ResolvePending()
    {
        yield break;
    }

    public static bool CanActivate(Player? p, string skill) => false;

    public static IEnumerator Activate(Player p, string skill)
    {
        yield break;
    }

    public static void OnEquipped(Player wearer, Card card, Queue<Player> horseEvents)
    {
    }

    public static IEnumerator OnTarget(Player source, Player target, Expansion16Controller.UseFrame frame)
    {
        yield break;
    }

    public static void NoteResponse(Player p, Card response, bool used)
    {
    }

    public static IEnumerator FinishWagers(Expansion16Controller.UseFrame frame, Player? target = null)
    {
        yield break;
    }

    public static IEnumerator AfterPlayed(Player actor, Card card)
    {
        yield break;
    }

    public static IEnumerator OnDamage(Player p, Player? source, bool wasDying)
    {
        yield break;
    }

    public static IEnumerator AfterDamage(Player p)
    {
        yield break;
    }

    public static IEnumerator SustainDying(Player p)
    {
        yield break;
    }

    public static void OnDeath(Player p)
    {
    }

    public static bool Sustained(Player? p) => p is { newFive: { sustainedDying: true, fuyanActive: true }, maxHP: > 0 };

    public static bool PublicHand(Player? p) => false;

    public static bool IgnoresDistance(Player? p, Card? c) => false;

    public static bool BottleAllowsExtraSha(Player? p) => false;

    public static string Status(Player p) => "";

    public static string SkillLabel(Player p, string skill) => skill;
}
