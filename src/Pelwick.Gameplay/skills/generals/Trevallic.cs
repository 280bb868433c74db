namespace Pelwick.Gameplay;

// 霖止: time stands still, then it rains, and in the rain every card pays him; dying in another's turn he may leave as a lion.
public static class TrevallicController
{
    private const float FreezeSeconds = 3;
    internal const float RainDuration = 15;
    private const string Storm = "Generals/雷雨交加（游戏背景）";

    private static readonly Color FrozenBlue = new(0.55f, 0.85f, 1);
    private static readonly Color RainBlue = new(0.25f, 0.75f, 1);
    private static readonly Color LionGold = new(1, 0.55f, 0.2f);

    public static readonly Dictionary<Player, TrevallicForm> Forms = [];

    /// <summary>For each lion the seat whose turn he sits out.</summary>
    private static readonly Dictionary<Player, Player> LionReturnTurns = [];

    private static Routine? rainRoutine;
    private static Player? rainOwner;

    /// <summary>In seconds.</summary>
    private static float rainRemaining;

    /// <summary>The ground under the storm, as it will look afterwards.</summary>
    private static (Image Board, Picture? Picture, Color Color)? savedGround;

    public static bool IsRaining => FormOf(rainOwner) == TrevallicForm.Rain;

    /// <summary>What its portrait says when it takes on another form.</summary>
    public static string FormEffectName(Player player) => FormOf(player) switch
    {
        TrevallicForm.TimeFreeze => "时间定格",
        TrevallicForm.Rain => "雨中跳舞",
        TrevallicForm.Lion => "狮身人",
        _ => "恢复原形",
    };

    public static void Reset()
    {
        rainRoutine?.Stop();
        rainRoutine = null;
        Forms.Clear();
        LionReturnTurns.Clear();
    }

    /// <summary>时间定格, before the first card of the play phase.</summary>
    public static IEnumerator OnPlayPhaseStart(Player player)
    {
        if (player.generalId != GeneralId.Trevallic || !player.IsAlive)
            yield break;
        Change(player, TrevallicForm.TimeFreeze);
        UI_MainPanel.Instance?.AddLog($"【时间定格】{player.playerName}暂停{FreezeSeconds}秒");
        SkillPresentation.Activate(player, "时间定格", FrozenBlue);
        yield return Wait.Seconds(FreezeSeconds);

        if (player.IsAlive)
            StartRain(player);
        else
            Change(player, TrevallicForm.None);
    }

    /// <summary>The rain goes on beside the battle; there is only one at a time.</summary>
    private static void StartRain(Player owner)
    {
        rainRoutine?.Stop();
        Change(owner, TrevallicForm.Rain);
        UI_MainPanel.Instance?.AddLog($"【时间定格】进入{RainDuration}秒雨天场景");
        (rainOwner, rainRemaining) = (owner, RainDuration);
        rainRoutine = TurnManager.Instance?.RunInMatch(Rain(owner));
    }

    private static IEnumerator Rain(Player owner)
    {
        var weather = BattleWindows.Open<RainWeather>("RainWeather");
        CoverGround();
        try
        {
            while (rainRemaining > 0)
            {
                weather?.Show(rainRemaining, RainDuration);
                yield return null;
                if (!IsHeldUp(owner))
                    rainRemaining -= Clock.Delta;
            }
        }
        finally
        {
            rainOwner = null;
            if (FormOf(owner) == TrevallicForm.Rain)
                Change(owner, TrevallicForm.None);
            UncoverGround();
            weather?.Node.Destroy();
        }
    }

    /// <summary>The rain is his time: it waits for the answers of others and for everything that is only shown.</summary>
    private static bool IsHeldUp(Player owner)
        => SpecialSkillCinematicController.IsBusy || ResponsePauseTracker.IsWaitingForOtherThan(owner)
            || (UI_MainPanel.Instance is { } hud && (hud.IsJudgmentVisible || hud.IsWaitingForOtherResponder(owner)));

    private static void CoverGround()
    {
        if (BattleBackgroundController.FindBoard() is not { } board || GameplayAssets.Load<Picture>(Storm) is not { } storm)
            return;
        savedGround = (board, board.Picture, board.Color);
        (board.Picture, board.Color) = (storm, Color.White);
    }

    private static void UncoverGround()
    {
        if (savedGround is ({ } board, var picture, var color) && board.Exists())
            (board.Picture, board.Color) = (picture, color);
        savedGround = null;
    }

    /// <summary>While the rain has taken over the board, a ground that the player chooses waits until it is over.</summary>
    public static bool TryUpdateSavedBackground(Image board, Picture? picture, Color color)
    {
        if (savedGround?.Board != board)
            return false;
        savedGround = (board, picture, color);
        return true;
    }

    public static bool DancesInTheRain(Player player) => IsRaining && Expansion16Controller.Has(player, "雨中跳舞");

    /// <summary>雨中跳舞.</summary>
    public static IEnumerator OnCardPlayed(Player player, Card card)
    {
        if (!player.IsAlive || !DancesInTheRain(player))
            yield break;
        var club = card.suit == CardSuit.Club;
        if (club)
        {
            rainRemaining++;
            UI_MainPanel.Instance?.AddLog("【雨中跳舞】梅花牌令雨天延长1秒");
        }
        SkillPresentation.Activate(player, "雨中跳舞", RainBlue);
        yield return player.DrawCardsAndWait(1);
        Expansion16Controller.Log(player, "发动【雨中跳舞】，摸1张牌");
        if (!club)
            yield break;

        var struck = Expansion16Controller.Living.FindAll(seat => Expansion16Controller.CanTarget(player, seat));
        if (struck.Count == 0)
            yield break;
        var target = Chance.Pick(struck);
        UI_MainPanel.Instance?.AddLog($"【雨中跳舞】梅花牌随机对{target.playerName}造成1点雷电伤害");
        yield return target.TakeDamageAndWait(1, player, nature: DamageNature.Thunder, noDamageCard: true);
    }

    /// <summary>狮身人.</summary>
    public static IEnumerator OnTrevallicDyingDuringOtherTurn(Player dying)
    {
        // Another skill may have saved him already.
        if (dying.generalId != GeneralId.Trevallic || dying.IsDead || dying.IsLionForm || dying.currentHP > 0
            || TurnManager.Instance?.CurrentPlayer.OrNone() is not { } current || current == dying)
            yield break;
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(dying, "狮身人", "是否变身并移出游戏至当前回合结束", yes => accepted = yes);
        if (!accepted)
            yield break;
        SkillPresentation.Activate(dying, "狮身人", LionGold);
        LionReturnTurns[dying] = current;
        dying.EnterLionForm();
        Change(dying, TrevallicForm.Lion);
        Expansion16Controller.Log(dying, "发动【狮身人】，移出游戏至本回合结束");
    }

    /// <summary>The lions of this turn come back, and those whose turn will never come because its seat is gone.</summary>
    public static IEnumerator OnTurnEnd(Player endedPlayer)
    {
        if (LionReturnTurns.Count == 0 || TurnManager.Instance is not { } turns)
            yield break;
        foreach (var (lion, awaited) in LionReturnTurns.ToArray())
        {
            if (awaited != endedPlayer && turns.players.Contains(awaited))
                continue;
            if (!lion.IsDead)
                yield return Routine.Guarded(ResolveLionForm(turns, lion));
            // Whom an error has kept away comes back the next time.
            if (!lion.IsLionForm)
                LionReturnTurns.Remove(lion);
        }
        // Nobody could win while a lion was away.
        turns.TryFinishGame();
    }

    private static IEnumerator ResolveLionForm(TurnManager turns, Player lion)
    {
        var returns = false;
        if (lion.maxHP > 0)
        {
            yield return Expansion16Controller.Judge(
                lion, "狮身人", card => returns = card?.suit == CardSuit.Heart, "红桃：体力回复至1；其他花色：回到濒死状态",
                card => card.suit == CardSuit.Heart ? "红桃，体力回复至1" : "非红桃，回到濒死状态");
        }
        Forms.Remove(lion);
        if (returns)
        {
            lion.ReviveForNewLife(1);
            Expansion16Controller.Log(lion, "【狮身人】判定红桃，体力回复至1");
            BattleVfxController.Instance?.PlayRevive(lion, "狮身人·归来");
            yield break;
        }
        lion.LeaveLionForm();
        lion.currentHP = 0;
        lion.EnterDyingState();
        Expansion16Controller.Log(lion, "【狮身人】判定失败，回到濒死状态");
        yield return turns.ResolveDying(lion, allowTrevallicLion: false);
    }

    private static TrevallicForm FormOf(Player? player) => player.Exists() ? Forms.GetValueOrDefault(player) : TrevallicForm.None;

    private static void Change(Player player, TrevallicForm form)
    {
        Forms[player] = form;
        player.RefreshUI();
    }
}

public enum TrevallicForm
{
    None,
    TimeFreeze,
    Rain,
    Lion,
}
