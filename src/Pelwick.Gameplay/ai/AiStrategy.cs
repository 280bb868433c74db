namespace Pelwick.Gameplay;

/// <summary>What computer seats play, answer, keep and pay.</summary>
public static partial class AiStrategy
{
    /// <summary>One play: the card, how it is used and at whom.</summary>
    public sealed class Decision
    {
        public required Card Card { get; init; }

        /// <summary>In order; for 借刀杀人 the holder of the weapon first, its victim second.</summary>
        public List<Player> Targets { get; init; } = [];

        public bool IsConvertedSha { get; init; }

        public bool IsZhangBaSha { get; init; }

        public bool IsRecast { get; init; }

        public bool IsFembrillDuel { get; init; }

        public Card? SecondCard { get; init; }

        public int Score { get; set; }
    }

    public static Decision? ChoosePlayAction(Player ai, HashSet<Card>? excluded) => FirstChoice.Play(ai, excluded);

    public static Card? ChooseAreaCard(Player ai, Player? target, bool gain) => FirstChoice.AreaCard(target);

    public static List<Card> ChooseDiscards(Player ai) => ai.handCards.Take(Math.Max(0, ai.handCards.Count - ai.HandLimit)).ToList();

    public static Card? ChooseHarvestCard(Player? player, List<Card> cards) => cards.FirstOrDefault();

    public static Card? ChooseRecastCard(Player player) => player.handCards.FirstOrDefault();

    public static Card? ChooseSkillCost(Player player, List<Card> cards) => cards.FirstOrDefault();

    public static int KeepValue(Player? owner, Card? card) => 0;

    public static int SkillCost(Player player, Card? card) => card is null ? int.MaxValue : 0;

    public static bool ShouldUseActiveSkill(Player player, string skill) => true;

    public static bool ShouldUseIceSword(Player ai, Player target, int damage, DamageNature nature, bool ignoreArmor) => false;

    public static int IceSwordDiscardScore(Player ai, Player target, Card card) => 0;

    public static bool WouldChainToAlly(Player ai, Player target) => false;
}
