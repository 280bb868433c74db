namespace Pelwick.Gameplay;

/// <summary>
/// Before the first turn the local player may pay luck cards for a fresh opening hand, while the computer seats get
/// ready one after another. It counts real time: no skill scene and no pause holds it up.
/// </summary>
public sealed class OpeningHandPhase(List<Player> seats, Player? local)
{
    public const float Duration = 15;
    public const int MaxSwaps = 3;

    /// <summary>Of that time the last seconds belong to the decision: nothing may cover it any longer.</summary>
    private const float SecondsToDecide = 5;

    private const float FirstReadySeconds = 0.5f;
    private const float ReadySecondsPerSeat = 0.08f;

    private readonly List<Player> players = seats.FindAll(seat => seat.Exists() && seat.IsAlive);
    private readonly HashSet<Player> ready = [];
    private int swaps;
    private float started;
    private AuthoredOpeningHandView? overlay;

    public bool Active { get; private set; }

    public bool AllReady => ready.Count == players.Count;

    public float SecondsLeft => Math.Max(0, started + Duration - Clock.RealTime);

    public bool IsEnding => Active && SecondsLeft <= SecondsToDecide;

    public IEnumerator Run()
    {
        Begin();
        try
        {
            ShowOverlay();
            while (Active && SecondsLeft > 0 && !AllReady)
            {
                foreach (var seat in players)
                {
                    if (seat.isAI && Clock.RealTime - started >= FirstReadySeconds + ReadySecondsPerSeat * seat.seatIndex)
                        ready.Add(seat);
                }
                RefreshOverlay();
                yield return null;
            }
            ready.UnionWith(players);
        }
        finally
        {
            Cancel();
        }
    }

    /// <summary>Opens the window without showing it.</summary>
    public void Begin()
    {
        Active = true;
        started = Clock.RealTime;
    }

    public bool TrySwap(Player? player)
    {
        if (!MaySwap || player != local
            || CardManager.Instance is not { } piles || player!.handCards.Count == 0 || piles.drawPile.Count < player.handCards.Count
            || !ProfileService.TryConsumeItem(InventoryItemId.LuckCard))
            return false;

        piles.ReplaceOpeningHand(player);
        swaps++;
        GameAudioManager.Instance?.PlayUiClick();
        if (swaps == MaxSwaps)
            ready.Add(player);
        RefreshOverlay();
        return true;
    }

    public void Confirm(Player? player)
    {
        if (Active && player.Exists() && players.Contains(player))
            ready.Add(player);
        RefreshOverlay();
    }

    public void Cancel()
    {
        Active = false;
        overlay?.Node.Destroy();
    }

    private bool MaySwap => Active && SecondsLeft > 0 && local.Exists() && players.Contains(local) && !ready.Contains(local) && swaps < MaxSwaps;

    /// <summary>Without a screen the window is open all the same.</summary>
    private void ShowOverlay()
    {
        overlay = BattleWindows.Open<AuthoredOpeningHandView>("OpeningHand");
        if (overlay is null)
            return;
        // Whatever was opened beside the player's role would lie over it.
        AppearanceOverlayGuard.MakeRoom();
        PlayerInfoPanel.Instance?.Hide();
        Scenes.Find<BattleSocialController>()?.CloseModal();
        overlay.Swap.Clicked += () =>
        {
            // Another click means the new hand, and who clicks twice has not seen that yet.
            if (TrySwap(local))
                Pointer.Renew(overlay.Swap.Node);
        };
        overlay.Keep.OnClick(() => Confirm(local));
    }

    private void RefreshOverlay()
    {
        if (!overlay.Exists())
            return;
        var isReady = local.Exists() && ready.Contains(local);
        var luckCards = ProfileService.ItemCount(InventoryItemId.LuckCard);
        overlay.Countdown.Content = $"开局换牌 · {MathF.Ceiling(SecondsLeft)}秒";
        overlay.Supply.Content = $"手气卡 × {luckCards}    已换 {swaps}/{MaxSwaps} 次";
        overlay.Status.Content = $"已就绪 {ready.Count}/{players.Count} 人 · {(isReady ? "等待其他玩家完成" : "查看下方起始手牌，完成或超时后开始游戏")}";
        overlay.Note.Content = UI_MainPanel.Instance?.CardNote ?? "";
        overlay.Note.Node.Parent!.Active = overlay.Note.Content != "";
        overlay.Swap.Interactable = MaySwap && luckCards > 0;
        overlay.Keep.Interactable = Active && !isReady;
    }

    // Nothing here calls what follows.
    /// <summary>Only the local seat can swap.</summary>
    public int SwapCount(Player? player) => player.Exists() && player == local ? swaps : 0;
}
