namespace Pelwick.Gameplay;

// Questions for an answer by card type, for yes or no, for one play and for one of several options.
public partial class UI_MainPanel
{
    /// <summary>Asks for a hand card of one of these types; playing it is the caller's business.</summary>
    /// <param name="trick">What the answer is about, where that is a trick.</param>
    public virtual IEnumerator WaitForCardResponse(Player? player, CardType[] allowedTypes, Action<CardType?> completed, string? prompt = null, bool manageTimer = true, Card? trick = null)
    {
        if (!IsHudSeat(player) || Expansion16Controller.HandBlocked(player) || !player.handCards.Exists(card => allowedTypes.Contains(card.type)))
        {
            completed(null);
            yield break;
        }

        responseActive = true;
        responseResolved = responseSucceeded = false;
        selectedResponseType = null;
        allowedResponseTypes.Clear();
        allowedResponseTypes.UnionWith(allowedTypes);
        yield return Ask(new()
        {
            Prompt = string.IsNullOrWhiteSpace(prompt) ? "需要响应：请打出" + NamesOf(allowedTypes) : prompt,
            Trick = trick,
            Waits = () => !responseResolved && IsThere(player),
            Close = () =>
            {
                responseActive = setAside.Response = false;
                allowedResponseTypes.Clear();
            },
            HasCountdown = manageTimer,
        });
        completed(responseResolved && responseSucceeded ? selectedResponseType : null);
    }

    internal static string NamesOf(CardType[] allowed) => string.Join("或", allowed.Select(type => $"【{Card.GetDisplayName(type)}】"));

    public virtual IEnumerator WaitForOptionalAction(string prompt, Action<bool> completed)
    {
        optionalActionActive = true;
        optionalActionResolved = optionalActionAccepted = false;
        yield return Ask(new()
        {
            Prompt = prompt,
            Waits = () => !optionalActionResolved && IsThere(currentPlayer),
            Close = () => optionalActionActive = false,
        });
        completed(optionalActionResolved && optionalActionAccepted);
    }

    /// <summary>Offers one play outside the play phase, by its rules and with its means.</summary>
    public virtual IEnumerator WaitForSingleCardPlay(Player? owner, string prompt, Action<AiStrategy.Decision?> done)
    {
        if (!IsHudSeat(owner) || singleCardPlayActive)
        {
            done(null);
            yield break;
        }

        SetQuestionsAside();
        var resumePlayPhase = SuspendPlayInteraction(false);
        singleCardPlayActive = playPhaseActive = true;
        singleCardPlayResolved = false;
        singleCardPlayResult = null;
        singleCardPlayPrompt = prompt;
        ResponsePauseTracker.Begin(owner, prompt);
        yield return Ask(new()
        {
            Prompt = prompt,
            OffersPlay = true,
            Waits = () => !singleCardPlayResolved && owner.Exists() && owner.IsAlive,
            Close = () =>
            {
                singleCardPlayActive = false;
                ResponsePauseTracker.End(owner);
                resumePlayPhase();
                TakeQuestionsUpAgain();
            },
        });
        done(owner.Exists() && owner.IsAlive ? singleCardPlayResult : null);
    }

    /// <summary>Answers the question for one play; without a play the player passes.</summary>
    public void CompleteSingleCardPlay(AiStrategy.Decision? action)
    {
        singleCardPlayResult = action;
        singleCardPlayResolved = true;
        UpdateConfirmState();
        UpdateSkillButtons();
    }

    /// <summary>Offers options in a window; the answer is the place of the chosen one, -1 without a choice.</summary>
    /// <param name="canCancel">The player may also choose nothing.</param>
    public virtual IEnumerator WaitForChoices(string prompt, List<string> options, Action<int> completed, bool canCancel = false)
    {
        var window = BattleWindows.Open<AuthoredSkillChoiceView>("SkillChoice")!;
        int? chosen = null;
        // Half filled it still closes when its time is up.
        Call(() =>
        {
            window.Prompt.Content = prompt;
            for (var i = 0; i < options.Count; i++)
            {
                var index = i;
                window.Add(options[i]).OnClick(() => chosen = index);
            }
            if (canCancel)
                window.AddCancel().OnClick(() => chosen = -1);
            window.RefreshWindowSize();
        });

        yield return Ask(new()
        {
            // The window bears the question, and the line keeps what it says.
            Prompt = null,
            Waits = () => chosen is null && window.Exists() && IsThere(currentPlayer),
            Close = window.Node.Destroy,
            ShowTime = left => window.Timer.FillAmount = left,
        });
        if (chosen is null && options.Count > 0 && IsThere(currentPlayer) && currentPlayer.isAI)
            chosen = 0;
        completed(chosen ?? -1);
    }

    // Nothing here calls what follows.
    /// <summary>A card is wanted in answer to another.</summary>
    public bool IsWaitingForResponse => responseActive || IsConversionAsked;

    public virtual IEnumerator WaitForShanResponse(Player? player, Action<bool> completed)
        => WaitForCardResponse(player, [CardType.Shan], type => completed(type == CardType.Shan));

    public virtual IEnumerator WaitForChoice(string prompt, string optionA, string optionB, Action<int> completed)
        => WaitForChoices(prompt, [optionA, optionB], completed);
}
