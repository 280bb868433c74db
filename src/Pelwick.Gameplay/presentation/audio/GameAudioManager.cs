namespace Pelwick.Gameplay;

/// <summary>Music, voices and sounds of the whole process.</summary>
public class GameAudioManager : Singleton<GameAudioManager>
{
    /// <summary>The audio manager, created on first use and kept for the process.</summary>
    public static GameAudioManager EnsureExists()
    {
        if (Instance is { } existing)
            return existing;
        var node = new Node("GameAudioManager");
        node.Keep();
        return node.Add<GameAudioManager>();
    }

    public virtual IEnumerator PrepareBattleVoices(IEnumerable<Player> players)
    {
        yield break;
    }

    public virtual void PlayUiClick()
    {
    }

    public virtual void PlayDraw(Player? owner)
    {
    }

    public virtual void PlayCardDiscard(Player? owner)
    {
    }

    public virtual void PlayCardPlayed(Player? player)
    {
    }

    public virtual void PlayCardVoice(Card? card, Player? user)
    {
    }

    public virtual void PlayEquipmentEffect(EquipmentKey key)
    {
    }

    public virtual void PlayTrickEffect(CardType type)
    {
    }

    public virtual void PlayDeathVoice(Player player)
    {
    }

    public virtual void PlayKillVoice(Player player)
    {
    }
}
