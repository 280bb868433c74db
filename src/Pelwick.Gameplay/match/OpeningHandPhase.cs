namespace Pelwick.Gameplay;

/// <summary>Before the first turn each seat may swap its opening hand.</summary>
public sealed class OpeningHandPhase(List<Player> seats, Player? local)
{
    private readonly List<Player> players = seats;
    private readonly Player? local = local;

    public bool Active { get; private set; }

    public IEnumerator Run()
    {
        yield break;
    }

    public void Cancel() => Active = false;
}
