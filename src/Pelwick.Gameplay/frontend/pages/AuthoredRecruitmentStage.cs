/*
 * Play resets the state and starts one coroutine, which runs the single or the ten sequence. Frame
 * advances elapsed in real time, and both sequences take their poses from that one clock. A single
 * reveal finishes by itself, while ten cards wait for the accept button. Both end in Finish, which
 * hides the stage and calls back to the page.
 */
namespace Pelwick.Gameplay;

/// <summary>Reveals who has been recruited: a single general rises out of the token, ten are dealt and turned over.</summary>
public sealed class AuthoredRecruitmentStage : Component
{
    /// <summary>
    /// The times of the single reveal count from Play: the general starts to rise at 1.02 seconds
    /// and all is over at 2.85. The other two are lengths, for the entrance of the ten cards and
    /// for each flip.
    /// </summary>
    private const float SingleSeconds = 2.85f;
    private const float TokenSeconds = 1.02f;
    private const float EntranceSeconds = 0.55f;
    private const float FlipSeconds = 0.48f;

    private static readonly Color Dark = new(0.005f, 0.009f, 0.01f);
    private static readonly Color Light = new(1, 0.94f, 0.8f);
    private static readonly Color Flash = new(1, 0.88f, 0.63f);

    public Image backdrop = null!;
    public AuthoredProgressionAtmosphere atmosphere = null!;

    public Node single = null!;
    public Image ticket = null!;
    public Node portraitFrame = null!;
    public Image portrait = null!;
    public Image flare = null!;
    public Text singleHeading = null!;
    public Text singleName = null!;

    public Node ten = null!;
    public RecruitRevealView cardTemplate = null!;
    public Node cards = null!;
    public Text summary = null!;
    public Text totalShards = null!;
    public Node totalShardsIcon = null!;
    public Button accept = null!;

    private CopiedRows<RecruitRevealView>? views;
    /// <summary>
    /// Held from Play until Finish, which takes it out so that it runs once for each reveal.
    /// </summary>
    private Action? completed;
    /// <summary>
    /// True only once all ten cards are open; until then Accept does nothing.
    /// </summary>
    private bool accepting;
    private float elapsed;

    public void Play(List<ProfileService.RecruitResult> drawn, Action complete)
    {
        // Ends a reveal still running, which would otherwise go on moving the same nodes by the
        // new clock.
        StopAll();
        completed = complete;
        accepting = false;
        elapsed = 0;
        Node.Active = true;
        Node.Index = int.MaxValue;
        // Only a count of exactly one takes the single layout; the rest of the class asks
        // single.Active which of the two is running.
        single.Active = drawn.Count == 1;
        ten.Active = !single.Active;
        accept.OnClick(Accept);
        // Strength 0 makes halo, rays and sparks transparent. For ten cards Frame doesn't animate
        // them, so they stay that way.
        Call(() => atmosphere.Animate(0, 0));
        Run(Reveal(drawn));
    }

    protected override void Frame()
    {
        // The sequences only read this and never advance it. The atmosphere reaches full strength
        // after 1 / 2.8, or about 0.36 seconds.
        elapsed += Clock.RealDelta;
        // Ten cards would hide it, and be drawn anew whenever it moves.
        if (single.Active)
            atmosphere.Animate(elapsed, Math.Min(2.8f * elapsed, 1));
    }

    private IEnumerator Reveal(List<ProfileService.RecruitResult> drawn)
    {
        yield return Guarded(single.Active ? SingleSequence(drawn[0]) : TenSequence(drawn));
        // The single reveal has faded out by now and closes without a click.
        if (single.Active)
            Finish();
        else
            accept.Node.Active = accepting = true;
    }

    private IEnumerator SingleSequence(ProfileService.RecruitResult result)
    {
        var art = result.Portrait;
        if (art is not null)
            BattlePortraits.FillFrame(portrait, art, fitInside: false);
        // The resting poses, from which each frame is worked out. They are put back at the end, so
        // that the next reveal doesn't start from a moved or scaled one.
        var (framePlace, frameScale) = (portraitFrame.Position, portraitFrame.Scale);
        var (ticketAngle, ticketScale) = (ticket.Node.Angle, ticket.Node.Scale);
        try
        {
            while (elapsed < SingleSeconds)
            {
                ShowToken(ticketAngle, ticketScale);
                ShowGeneral(result, framePlace, frameScale, hasArt: art is not null);
                yield return null;
            }
        }
        finally
        {
            (portraitFrame.Position, portraitFrame.Scale) = (framePlace, frameScale);
            (ticket.Node.Angle, ticket.Node.Scale) = (ticketAngle, ticketScale);
        }
    }

    /// <summary>How far the general has come out of the token.</summary>
    private float Risen => Ease.Share(elapsed, TokenSeconds, 1.56f);

    /// <summary>Everything fades at the end.</summary>
    private float Fade => 1 - Ease.Share(elapsed, 2.5f, SingleSeconds);

    private void ShowToken(float angle, Vector2 scale)
    {
        backdrop.Color = Dark.Alpha(0.93f * Fade);
        // The token shakes by up to 7 degrees either way until the general starts to rise, then
        // spins at 46 degrees a second.
        ticket.Node.Angle = angle + (elapsed < TokenSeconds ? 7 * MathF.Sin(16 * elapsed) : -46 * (elapsed - TokenSeconds));
        ticket.Node.Scale = scale * (1 + 0.09f * MathF.Sin(9 * elapsed));
        ticket.Color = Color.White.Alpha(Fade * (1 - Risen));
        // A flash around 1.14 seconds, fading to nothing 0.18 seconds to either side: at 1.05 it
        // has half its strength, an alpha of 0.41.
        flare.Color = Flash.Alpha(0.82f * Math.Clamp(1 - MathF.Abs(elapsed - 1.14f) / 0.18f, 0, 1));
    }

    private void ShowGeneral(ProfileService.RecruitResult result, Vector2 place, Vector2 scale, bool hasArt)
    {
        var eased = Ease.Land(Risen);
        // An eased value of 0 gives 0.44 of the resting size and an offset of 132; a value of 1
        // gives 1.07 and the resting place.
        portraitFrame.Scale = scale * (0.44f + 0.63f * eased);
        portraitFrame.Position = place - new Vector2(0, 132 * (1 - eased));
        // Without art the image is kept clear, as it would show as a blank white area.
        portrait.Color = hasArt ? Color.White.Alpha(Risen * Fade) : Color.Clear;

        // The words change shortly after the rise begins, the heading at 1.06 seconds and the name
        // at 1.17, so neither gives the result away early.
        singleHeading.Content = elapsed < 1.06f ? "将星召引" : result.IsNew ? "新武将归阵" : "将魂凝聚";
        singleName.Content = elapsed < 1.17f ? ""
            : result.IsNew ? $"{result.GeneralName} · 已加入名录"
            : $"{result.GeneralName} · 通用碎片 +{result.ShardsGained}";
        singleName.Color = Light.Alpha(Risen * Fade);
    }

    private IEnumerator TenSequence(List<ProfileService.RecruitResult> drawn)
    {
        backdrop.Color = Dark.Alpha(0.98f);
        summary.Content = "武将卡牌正在揭晓…";
        totalShards.Content = "";
        totalShardsIcon.Active = accept.Node.Active = false;
        views ??= new(cardTemplate, cards);
        views.Show(drawn, (card, result) => card.Prepare(result));

        while (elapsed < EntranceSeconds)
        {
            // Each card starts 0.018 seconds after the one before and takes 0.3. The tenth runs
            // from 0.162 to 0.462, within the 0.55 of the entrance.
            for (var i = 0; i < drawn.Count; i++)
                views.Rows[i].Enter(Ease.Share(elapsed, 0.018f * i, 0.018f * i + 0.3f));
            yield return null;
        }
        // The last frame may fall short of the end, so each card is set to its final place.
        foreach (var card in views.Rows)
            card.Enter(1);

        for (var i = 0; i < drawn.Count; i++)
        {
            summary.Content = $"正在揭晓 {i + 1} / {drawn.Count}";
            // Measured from the clock at the start of this card, so the cards turn one after
            // another, each for 0.48 seconds or slightly more.
            for (var start = elapsed; elapsed - start < FlipSeconds;)
            {
                views.Rows[i].Flip((elapsed - start) / FlipSeconds);
                yield return null;
            }
            // Completes the turn, which the loop leaves just before its end.
            views.Rows[i].Flip(1);
            GameAudioManager.Instance?.PlayUiClick();
        }

        var fresh = drawn.Count(result => result.IsNew);
        summary.Content = $"新武将 × {fresh}   重复武将 × {drawn.Count - fresh}";
        totalShards.Content = $"+{drawn.Sum(result => result.ShardsGained)}";
        totalShardsIcon.Active = true;
    }

    private void Accept()
    {
        if (!accepting)
            return;
        accepting = false;
        Finish();
    }

    private void Finish()
    {
        // Taken out before the call, so that a callback which starts a new reveal keeps the one it
        // sets.
        var complete = completed;
        completed = null;
        Node.Active = false;
        complete?.Invoke();
    }
}
