namespace Pelwick.Gameplay;

public static partial class Expansion16Controller
{
    /// <summary>One card use in progress and what skills have made of it. Skill damage runs in an empty one.</summary>
    public sealed class UseFrame
    {
        public Player? user;
        public Card? card;

        /// <summary>Added to the damage of the card at every target.</summary>
        public int damageBonus;

        /// <summary>Whether the use counts against the attack limit has been settled.</summary>
        public bool shaCounted;

        public bool unrespondable;

        /// <summary>No skill may change or add targets.</summary>
        public bool fixedTarget;

        /// <summary>The targets that 蛊惑 has drawn; none for an ordinary use.</summary>
        public List<Player>? confusedTargets;

        /// <summary>The user has chosen whom the card finds. What goes through all seats is aimed at nobody, nor is what finds whom
        /// chance or another's skill has named: riders chase anybody, and a mother strikes whoever has hurt her.</summary>
        public bool IsAimed
            => confusedTargets is null && !GlobalCard(card) && card?.SkillOrigin is not ("乱战" or "求玩" or "哈气" or "濠梁之辩")
                && !(user is { generalId: GeneralId.Rider } && Card.IsSha(card!.type))
                && !(user is { isAI: true } && AiStrategy.HoldsGrudge(user));

        /// <summary>For 借刀杀人, whom the holder of the weapon is to strike.</summary>
        public Player? swordVictim;

        public readonly Dictionary<Player, FiveTigerRules.ShaEffect> shaEffects = [];

        /// <summary>Seats that fell dying during the use.</summary>
        public readonly HashSet<Player> dying = [];

        /// <summary>Seats whose targeting hooks have run.</summary>
        public readonly HashSet<Player> targeted = [];

        /// <summary>Extra play phases that begin when the use is over.</summary>
        public Queue<Player> deferredPlayPhases = new();

        public readonly List<NewFiveController.Wager> newFiveWagers = [];
    }

    /// <summary>The innermost card use in progress.</summary>
    public static UseFrame? Current => frames.Count > 0 ? frames[^1] : null;

    /// <summary>Uses end in reverse order, unless two seats play at the same time.</summary>
    private static void Close(UseFrame frame)
    {
        if (Current != frame && TurnManager.Instance is { IsGameRunning: true })
            Platform.Log.Error($"{frame.user?.playerName} uses {frame.card?.DisplayName ?? "a skill"} beside {Current?.user?.playerName}.");
        frames.Remove(frame);
    }
}
