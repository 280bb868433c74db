namespace Pelwick.Gameplay;

/// <summary>
/// Plays the scenes of great skills one after another, each of which covers the whole table. It also keeps the clock of
/// decisions, which stands still from the first scene asked for until none is left: nobody runs out of time behind them.
/// </summary>
public sealed partial class SpecialSkillCinematicController : Singleton<SpecialSkillCinematicController>
{
    private const string StageAddress = "UI/SpecialSkillCinematic";

    // The clock is that of the process: deadlines outlive the scene that a controller belongs to.
    private static float pausedSeconds;
    private static float pauseStarted;
    private static bool clockPaused;

    public AuthoredSkillCinematicView authoredStage = null!;

    private readonly Queue<Ticket> queue = new();
    private Ticket? active;
    private bool working;

    /// <summary>Game time without the time spent in skill scenes; every deadline of a decision is a point on it.</summary>
    public static float DecisionTime => (clockPaused ? pauseStarted : Clock.Time) - pausedSeconds;

    public static bool IsBusy => Instance is { } stage && (stage.active is not null || stage.queue.Count > 0);

    public int PlayedCount { get; private set; }

    /// <summary>Asks for a skill's scene. A skill that has none, or none that can be shown now, is announced at its seat,
    /// and there is no ticket to wait for.</summary>
    public static Ticket? Enqueue(Player? player, string skill, Color accent, string? voiceCue = null)
    {
        if (CreateTicket(player, skill, voiceCue) is not { } ticket || StageFor(BattleVfxController.Instance?.Node.Parent) is not { } stage)
        {
            SkillPresentation.Activate(player, skill, accent, voiceCue);
            return null;
        }
        UI_MainPanel.Instance?.NotifyPlaySkillCommitted(player);
        stage.queue.Enqueue(ticket);
        if (!clockPaused)
            (clockPaused, pauseStarted) = (true, Clock.Time);
        if (!stage.working)
            stage.Run(stage.PlayQueue());
        return ticket;
    }

    /// <summary>Reads what the scenes of these players would show, so that the first one does not stutter.</summary>
    public static void LoadAhead(IEnumerable<Player> players)
    {
        if (BattleVfxController.Instance is null)
            return;
        GameplayAssets.Load<Template>(StageAddress)?.Warm();
        foreach (var player in players)
        {
            foreach (var skill in GeneralCatalog.GetSkills(player.generalId))
            {
                if (!TryDescribe(player, skill.Name, out _, out var path) || BattlePortraits.LoadSprite(path) is not { } art)
                    continue;
                // It enters smaller than it stands.
                art.Prepare(Screen.Scale);
                art.Prepare(ArtScale * Screen.Scale);
            }
        }
    }

    public static IEnumerator Wait(Ticket? ticket)
    {
        while (ticket is { Completed: false } && IsBusy)
            yield return null;
    }

    public static IEnumerator WaitForIdle()
    {
        while (IsBusy)
            yield return null;
    }

    /// <summary>Whether a skill has a scene, of which kind, and with which picture. The rule text's first word decides.</summary>
    public static bool TryDescribe(Player? player, string? skill, out SpecialSkillKind kind, out string? path)
    {
        kind = SpecialSkillKind.Limited;
        path = null;
        if (!player.Exists() || string.IsNullOrEmpty(skill))
            return false;
        var name = NameOf(skill);
        if (name == SkillPresentation.Ritual)
        {
            kind = SpecialSkillKind.Ritual;
            path = Cutout("ToyokawaSakiko");
            return true;
        }

        var definition = GeneralCatalog.GetSkills(player.generalId).Find(known => known.Name == name);
        if (name == "重组Zodazev")
            definition ??= Expansion16Controller.DisplaySkills(player).Find(known => known.Name == name);
        if (definition is null || KindOf(definition.Description) is not { } found)
            return false;
        kind = found;
        path = GeneralSkinCatalog.Find(PlayerAppearance.SelectedSkin(player))?.ArtPath ?? Cutout(ArtOf(player));
        return true;
    }

    protected override void OnDisable()
    {
        StopAll();
        Cancel();
    }

    private IEnumerator PlayQueue()
    {
        working = true;
        try
        {
            while (queue.TryDequeue(out active))
            {
                yield return Animate(active);
                active.Completed = true;
                PlayedCount++;
            }
        }
        finally
        {
            Cancel();
        }
    }

    /// <summary>Lets go of everybody who waits, and lets the clock go on.</summary>
    private void Cancel()
    {
        working = false;
        if (authoredStage.Exists())
            authoredStage.Node.Active = false;
        if (active is not null)
            active.Completed = true;
        active = null;
        foreach (var ticket in queue)
            ticket.Completed = true;
        queue.Clear();
        if (!clockPaused || Instance != this)
            return;
        pausedSeconds += Clock.Time - pauseStarted;
        clockPaused = false;
    }

    private static Ticket? CreateTicket(Player? player, string skill, string? voiceCue)
    {
        if (!TryDescribe(player, skill, out var kind, out var path))
            return null;
        // Without animation only the ritual has its scene: it says who is being summoned.
        if (!BattleVfxController.HasMotion && kind != SpecialSkillKind.Ritual)
            return null;
        if (BattlePortraits.LoadSprite(path) is { } art)
            return new(player!.generalId, player.General.Name, player.GetHashCode(), NameOf(skill), kind, art, voiceCue);
        Log.Error($"[SkillCinematic] Missing transparent original art: {path}");
        return null;
    }

    /// <summary>Scenes lie beside the effects, over the table. A battle without effects has none.</summary>
    private static SpecialSkillCinematicController? StageFor(Node? host)
    {
        if (Instance is null && host.Exists())
            GameplayAssets.Create<SpecialSkillCinematicController>(StageAddress, host);
        return Instance is { IsRunning: true } stage ? stage : null;
    }

    private static string NameOf(string skill) => skill.Split('·')[0];

    private static SpecialSkillKind? KindOf(string description)
    {
        return Begins("觉醒技") ? SpecialSkillKind.Awakening
            : Begins("亡计") || Begins("亡技") ? SpecialSkillKind.Death
            : Begins("限定技") || Begins("主公技，限定技") ? SpecialSkillKind.Limited
            : null;

        bool Begins(string word) => description.StartsWith(word, StringComparison.Ordinal);
    }

    private static string Cutout(string name) => "Generals/SkillCutouts/" + name;

    private static string ArtOf(Player player) => player.generalId switch
    {
        GeneralId.Sorrendt => "SorrendtExpanded",
        GeneralId.VerEz => "VerEzAwakened",
        GeneralId.Plossen => "PlossenAwakened",
        GeneralId.Korrimund => KorrimundController.Forms.GetValueOrDefault(player) switch
        {
            KorrimundForm.Sprite => "KorrimundSprite",
            KorrimundForm.Qiaolezi => "KorrimundQiaolezi",
            _ => "KorrimundTrain",
        },
        GeneralId.Quennet when player.pack.quennetRevived => "QuennetRevived",
        var other => other.ToString(),
    };

    /// <summary>One scene that was asked for. Somebody else may sit there by the time it plays.</summary>
    public sealed record Ticket(
        GeneralId General, string GeneralName, int ActorKey, string Skill, SpecialSkillKind Kind, Picture Art, string? VoiceCue)
    {
        /// <summary>What the general says is listed under this name.</summary>
        public string SpokenSkill => Kind == SpecialSkillKind.Awakening && Skill == "心跳加速" ? "心跳加速·觉醒" : Skill;

        /// <summary>It has been played, or there is nobody left to see it.</summary>
        public bool Completed { get; internal set; }
    }

    // Nothing here calls what follows.
    /// <summary>What a countdown on that clock loses in this frame.</summary>
    public static float DecisionDelta => IsBusy ? 0 : Clock.Delta;

    public string? ActiveSkill => active?.Skill;
}

/// <summary>The skills that have a scene of their own.</summary>
public enum SpecialSkillKind
{
    Awakening = 0,
    Limited = 1,
    Death = 2,
    Ritual = 3,
}
