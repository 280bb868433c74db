/*
 * Drives the real battle screen through a Stage and measures each frame. Loop.Input calls Begin,
 * which notes the time and the bytes allocated so far, and Loop.Draw calls Draw, which paints and
 * adds a Frame to the shared list. Each measurement opens a battle, clears the list of what
 * loading left there, lets things move and then reports from the list. An instance stays hooked to
 * Loop, so its frames are recorded from the constructor on.
 */
using System.Diagnostics;
using Pelwick.Launcher;
using Pelwick.Tests;

namespace Pelwick.Bench;

/// <summary>Battles on the screen, which a newcomer plays with a mouse. Every frame is drawn as soon as the last one is.</summary>
internal sealed class HudPlay
{
    private const float Hour = 3600;
    private const int Battles = 20;
    private const int Scenes = 3;
    private const float FlightSeconds = 0.5f;
    private const int LogLines = 1270;
    private const int MostKills = 7;
    private const float BannerSeconds = 1.3f;

    /// <summary>How much of a hand card the next one leaves free.</summary>
    private const float CardEdge = 0.15f;

    private readonly Stage stage = new();
    private readonly Window window;
    private readonly List<Frame> frames = [];
    private long start;
    private long allocated;

    public HudPlay(Window window)
    {
        this.window = window;
        Preferences.SetString("LastAnnouncementVersion", ReleaseBuildInfo.Version);
        ProfileService.CreateSlot(0, "墨白");
        ProfileService.CompleteStoryOpening();
        Loop.Input += Begin;
        Loop.Draw += Draw;
    }

    /// <summary>
    /// The order matters in one place: FillLog opens no battle of its own and writes to the panel
    /// that ClickCards leaves open.
    /// </summary>
    public void Run()
    {
        PlayAtFullTable();
        PlaySkillScenes();
        PlayBanners();
        ClickCards();
        FillLog();
        PlayOnAndOn();
    }

    private void PlayAtFullTable()
    {
        Open(GameMode.JunZheng);
        frames.Clear();
        new Newcomer(stage).Play(Hour);

        ReportSpeed("eight seats, cards and effects");
        // The middle of the sorted values, index 500 of 1001 frames, so a few frames that allocate
        // much do not shift it.
        Report("bytes allocated in a frame, median", frames.ConvertAll(frame => frame.Bytes).Order().ElementAt(frames.Count / 2));
    }

    /// <summary>A scene over the whole table, while a kill is announced and cards fly below it.</summary>
    private void PlaySkillScenes()
    {
        var table = OpenPlayPhase(GameMode.JunZheng);
        var players = TurnManager.Instance!.players;
        frames.Clear();
        for (var scene = 0; scene < Scenes; scene++)
        {
            players[scene].generalId = GeneralId.NaiNiuMao;
            CombatFeedbackController.PlayKillFeedback(1 + scene);
            SkillPresentation.BeginSpecial(players[scene], "赴阉", Color.White);
            // New cards are sent off every half second for as long as the scene lasts, so that
            // flights go on beneath it.
            while (SpecialSkillCinematicController.IsBusy)
            {
                foreach (var player in players)
                    table.PlayDrawAnimation(player, [.. player.handCards.Take(2)]);
                stage.Wait(FlightSeconds);
            }
        }
        ReportSpeed("a skill scene over a banner and cards in flight");
    }

    /// <summary>The most that moves at once: a banner, and cards that fly to every seat.</summary>
    private void PlayBanners()
    {
        var table = OpenPlayPhase(GameMode.JunZheng);
        frames.Clear();
        for (var kills = 1; kills <= MostKills; kills++)
        {
            CombatFeedbackController.PlayKillFeedback(kills);
            foreach (var seat in TurnManager.Instance!.players)
                table.PlayDrawAnimation(seat, seat.handCards.Take(2).ToList());
            stage.Wait(BannerSeconds);
        }
        ReportSpeed("a kill's banner and a card to every seat");
    }

    private void ClickCards()
    {
        // The cards are listed once, before any click, and the slowest answer is reported.
        var answers = OpenPlayPhase(GameMode.Duel).CardItemParent.All<UI_CardItem>().ConvertAll(FramesUntilRaised);
        Report("frames from a click on a card to its answer, at most", answers.Max());
    }

    private int FramesUntilRaised(UI_CardItem card)
    {
        // Points at the strip on the left that the next card does not cover; the middle could hit
        // the neighbour.
        stage.Point(card.Node, CardEdge);
        Pointer.Down();
        stage.Step(4);
        Pointer.Up();
        // Counting starts after the release, so the four frames of holding the button are left
        // out.
        var before = frames.Count;
        // At least one frame passes, so the best answer is 1. A card that does not rise ends the
        // loop after 60 frames instead of hanging the bench.
        do
            stage.Step();
        while (!card.IsSelect && frames.Count < before + 60);
        return frames.Count - before;
    }

    private void FillLog()
    {
        for (var i = 0; i < LogLines; i++)
            UI_MainPanel.Instance!.AddLog("敌方1号使用【顺手牵羊】，目标：本地玩家");
        // Takes in the whole bulk of lines before the timing starts, so each round below pays for
        // one new line only.
        stage.Step();
        var times = new List<double>();
        for (var i = 0; i < 50; i++)
        {
            var before = Stopwatch.GetTimestamp();
            UI_MainPanel.Instance!.AddLog("敌方1号获得本地玩家的【桃】");
            stage.Step();
            times.Add(Stopwatch.GetElapsedTime(before).TotalMilliseconds);
        }
        // The least of 50 rounds is the one least disturbed by other work on the machine.
        Report($"frame with a new line in a log of {LogLines}, ms", times.Min());
    }

    /// <summary>Always the same battle, so that whatever grows is not needed.</summary>
    private void PlayOnAndOn()
    {
        for (var battle = 1; battle <= Battles; battle++)
        {
            Open(GameMode.Duel);
            new Newcomer(stage).Play(Hour);
            UI_GameOverPanel.Instance!.BackToMenu();
            stage.Wait(2);
            // Empties the record of frames, so that the bench's own data does not pass for growth.
            frames.Clear();
            // The first five battles fill whatever is kept for good. Growth shows in the
            // difference between the figures after 5 and after 20.
            if (battle is not (5 or Battles))
                continue;
            // Collects garbage first, so that only objects still in use are counted, and the size
            // of the whole program is read after that.
            var managed = GC.GetTotalMemory(forceFullCollection: true);
            Report($"objects after {battle} battles, MB", managed / 1e6);
            Report($"whole program after {battle} battles, MB", Environment.WorkingSet / 1e6);
        }
    }

    private UI_MainPanel OpenPlayPhase(GameMode mode)
    {
        Open(mode);
        var newcomer = new Newcomer(stage);
        // Plays a single frame at a time, so the battle stops as soon as the prompt for the play
        // phase appears.
        while (UI_MainPanel.Instance?.authoredPrompt.Content != UI_MainPanel.PlayPhasePrompt)
            newcomer.Play(Stage.FrameSeconds);
        return UI_MainPanel.Instance;
    }

    private void ReportSpeed(string what)
    {
        // Speed is taken from frames with cards in flight only, so calm frames do not flatter it.
        // At least one is needed, since Average throws on an empty list.
        var flying = frames.FindAll(frame => frame.HasFlights).ConvertAll(frame => frame.Milliseconds).Order().ToList();
        Report($"{what}, frames a second", 1000 / flying.Average());
        // Of 200 sorted times this takes index 198, so only the slowest one lies beyond it.
        Report("99 of 100 such frames are drawn within, ms", flying[flying.Count * 99 / 100]);
        // Unlike the two figures above, this share is taken of all frames, with a limit of about
        // 16.7 ms.
        Report("frames too late for 60 a second, %", 100.0 * frames.Count(frame => frame.Milliseconds > 1000 / 60.0) / frames.Count);
    }

    private static void Report(string what, double value) => Console.WriteLine(FormattableString.Invariant($"{what}: {value:0.0}"));

    private void Open(GameMode mode)
    {
        GameSession.SelectedMode = mode;
        GameSession.HasGeneralSelection = false;
        GameSession.ForgetPreparations();
        // The seed is set before loading, so each battle of a mode starts from the same chance.
        Chance.Seed(6);
        GameSession.Load(GameSession.DuelScene);
        do
            stage.Step();
        while (GameplayScenes.IsBusy);
        // The last page still fades out over the table.
        stage.Wait(0.5f);
    }

    private void Begin()
    {
        start = Stopwatch.GetTimestamp();
        // Counts this thread only; what other threads allocate does not show up.
        allocated = GC.GetAllocatedBytesForCurrentThread();
    }

    private void Draw()
    {
        if (Painter.NeedsPaint)
            window.Paint();
        // Read after painting, so the time includes it, and a frame that needed no paint is
        // recorded too. The readings come before the list grows, which keeps that memory out of
        // the frame's bytes. Without an effects controller the comparison with null gives false.
        frames.Add(new(
            Stopwatch.GetElapsedTime(start).TotalMilliseconds,
            GC.GetAllocatedBytesForCurrentThread() - allocated,
            BattleVfxController.Instance?.overlay.Children.Count > 0));
    }

    private readonly record struct Frame(double Milliseconds, long Bytes, bool HasFlights);
}
