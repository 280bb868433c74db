using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// The seats as skills see them, and how a skill makes itself known.
public static partial class Expansion16Controller
{
    /// <summary>All seats in turn order. A new list, so that seats may come and go while it is walked.</summary>
    public static List<Player> Players => TurnManager.Instance is { } turns ? [.. turns.players] : [];

    public static List<Player> Living
    {
        get
        {
            var living = new List<Player>();
            if (TurnManager.Instance is { } turns)
            {
                foreach (var seat in turns.players)
                {
                    if (seat.Exists() && seat.IsAlive)
                        living.Add(seat);
                }
            }
            return living;
        }
    }

    /// <summary>Whether the seat that decides trusts the other one. While roles are hidden, trust need not be mutual.</summary>
    public static bool Allied(Player? decider, Player? other)
        => ReferenceEquals(decider, other) || (TurnManager.Instance is { } turns && turns.AreAllies(decider, other));

    /// <summary>The targets around the table from the start seat on, by default from the seat whose turn it is.</summary>
    public static List<Player> InSeatOrder(IEnumerable<Player> targets, Player? start)
    {
        var turns = TurnManager.Instance;
        var first = start.OrNone() ?? turns?.ResolvingTurnPlayer.OrNone() ?? turns?.CurrentPlayer.OrNone();
        var pivot = first?.seatIndex ?? 0;
        return [.. targets.Where(seat => seat.Exists()).Distinct().OrderBy(seat => seat.seatIndex < pivot).ThenBy(seat => seat.seatIndex)];
    }

    /// <summary>The person at the screen decides for this seat.</summary>
    public static bool Human([NotNullWhen(true)] Player? p)
        => p.Exists() && !p.isAI && UI_MainPanel.Instance is not null
            && TurnManager.Instance is { } turns && ReferenceEquals(turns.LocalPlayer, p);

    public static bool CanTarget(Player? from, [NotNullWhen(true)] Player? to)
        => to.Exists() && to.IsAlive && (ReferenceEquals(from, to) || (!to.pack.frozen && !to.IsLionForm));

    /// <summary>The seat can neither use nor play its hand.</summary>
    public static bool HandBlocked(Player? p) => p.Exists() && (p.pack.frozen || p.pack.sealedBy.Exists());

    /// <summary>An equal card that leaves the game when it is discarded.</summary>
    public static Card Clone(Card c)
    {
        var copy = c is NamedEquipmentCard equipment ? CloneEquipment(equipment) : CardFactory.Create(c.type, c.suit, c.rank);
        copy.DestroyOnDiscard = true;
        return copy;
    }

    public static void Log(Player? p, string message) => UI_MainPanel.Instance?.AddLog(p.OrNone()?.playerName + message);

    /// <summary>Announces the use of a skill on the table and in the log.</summary>
    public static void Flash(Player p, string skill, string? voiceCue = null, bool playVoice = true)
    {
        SkillPresentation.Activate(p, skill, AnnouncementColor, voiceCue, playVoice);
        Log(p, $"发动【{skill}】");
    }

    /// <summary>None while one effect goes through several seats: an arrow for each hit would bury the table.</summary>
    public static void TargetArrow(Player? from, params IEnumerable<Player> targets)
    {
        if (healthTargetDepth == 0 && from.Exists())
            BattleVfxController.Instance?.PlayTargetArrows(from, targets);
    }

    private static NamedEquipmentCard CloneEquipment(NamedEquipmentCard c)
    {
        var slot = c.Slot!.Value;
        var text = c.ShortDescription;
        // A weapon puts its range before the text that it is given.
        var range = $"范围{c.AttackRange}；";
        if (slot == EquipmentSlot.Weapon && text.StartsWith(range, StringComparison.Ordinal))
            text = text[range.Length..];
        return new(c.Key, c.DisplayName, text, slot, c.AttackRange, c.suit, c.rank);
    }

    public static bool InOwnPlayPhase(Player p) => TurnManager.Instance is { } turns && turns.IsInOwnPlayPhase(p);
}
