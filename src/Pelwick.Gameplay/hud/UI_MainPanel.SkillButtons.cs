/*
 * Decides which buttons stand beside the hand, whether each can be pressed and where it goes.
 * UpdateSkillButtons works all of this out afresh from the player's state: it shows, labels and
 * enables the buttons, then lays them out, and last scrolls to one that has newly become useful.
 * Places in generalSkillButtons carry meaning: first the displayed skills in order, then feeding,
 * and the rest stay hidden. The click handler and the notes read an index in the same way, so all
 * of them must change together. Between updates only shownSpearUse and skillViewOrigin are
 * remembered here.
 */
namespace Pelwick.Gameplay;

// The buttons beside the hand: the general's skills, feeding, 丈八蛇矛 and recasting.
public partial class UI_MainPanel
{
    private static readonly Color ActiveSkillColor = new(0.65f, 0.12f, 0.08f, 0.96f);
    private static readonly Color PassiveSkillColor = new(0.25f, 0.27f, 0.26f, 0.96f);
    private static readonly Color FeedingColor = new(0.08f, 0.42f, 0.68f, 0.96f);

    /// <summary>
    /// The widest gap; LayoutSkillButtons narrows it down to 0 when room is short.
    /// </summary>
    private const float SkillButtonGap = 12;

    /// <summary>The button of 丈八蛇矛, where the others go by the place of their skill.</summary>
    private const int Spear = -1;

    /// <summary>The parts of the local seat beside which there is room for buttons.</summary>
    private static readonly string[] SeatParts = ["GeneralCard", "FactionNameplate"];

    /// <summary>What the button of 丈八蛇矛 is there for. Beside it the player may scroll as he likes.</summary>
    private enum SpearUse
    {
        /// <summary>
        /// The order counts: ShowSpear scrolls only when the value rises, so going from Play to
        /// Answer scrolls and going back does not.
        /// </summary>
        None,
        Play,
        Answer,
    }

    /// <summary>
    /// Lags behind on purpose while the button is due but cannot be pressed yet, see ShowSpear.
    /// </summary>
    private SpearUse shownSpearUse;

    /// <summary>Where the scene has put the buttons.</summary>
    private Vector2? skillViewOrigin;

    /// <summary>
    /// The three questions form one pattern, so both conditions before it apply to each of them.
    /// That is why CanActivateGeneralSkill may read the value of handCardSelectionResponseAs
    /// afterwards.
    /// </summary>
    private bool IsConversionAsked
        => handCardSelectionActive && handCardSelectionResponseAs is not null && Asked is Question.CardPair or Question.Conversion or Question.HandCard;

    public void UpdateSkillButtons()
    {
        // Without skill buttons the spear and recast buttons are left as they are too.
        if (generalSkillButtons.Count == 0)
            return;
        // Shown as long as the weapon is equipped, also outside the play phase; only pressing it
        // depends on the moment.
        Show(authoredZhangBa, currentPlayer.Exists() && currentPlayer.HasEquipment(EquipmentKey.ZhangBaSheMao), CanEnterZhangBaMode);
        // Read before Show overwrites it, so that the end of the method can tell a button that has
        // just appeared from one that was there already.
        var couldRecast = authoredRecast.Node.Active;
        Show(authoredRecast, !singleCardPlayActive && playPhaseActive && !zhangBaSkillActive && GetSelectedCard() is { type: CardType.TieSuoLianHuan },
            () => !IsPlayInteractionInProgress);

        // With no player the list is empty and canFeed is false, so the loop hides every button.
        var skills = currentPlayer.Exists() ? Expansion16Controller.DisplaySkills(currentPlayer) : [];
        var canFeed = currentPlayer.Exists() && FindLivingFish() is not null;
        for (var i = 0; i < generalSkillButtons.Count; i++)
        {
            var button = generalSkillButtons[i];
            if (i < skills.Count)
            {
                var skill = skills[i];
                Show(button, true, () => IsUsable(skill));
                // The colour tells whether the skill is one to click at all, not whether it can be
                // used now.
                Label(button, NewFiveController.SkillLabel(currentPlayer!, skill.Name), skill.IsActive ? ActiveSkillColor : PassiveSkillColor);
            }
            else
            {
                // With two skills and a living fish, buttons 0 and 1 are the skills, 2 feeds and 3
                // onwards are hidden.
                var feeds = i == skills.Count && canFeed;
                Show(button, feeds, () => CanFeedFish);
                if (feeds)
                    Label(button, "喂食", FeedingColor);
            }
        }
        if (pointedSkill is { } explained)
            PointAtSkill(explained, true);
        // The layout precedes the scrolling below, which needs the buttons in their new places.
        LayoutSkillButtons(Node.Above<ReleaseViewport>() is { IsResponsive: true });
        // They come and go with cards and stand last, where nobody would scroll for them.
        ShowSpear();
        if (!couldRecast && authoredRecast.Node.Active)
            BringIntoView(authoredRecast);
    }

    private void ShowSpear()
    {
        var use = !authoredZhangBa.Node.Active ? SpearUse.None : IsAnsweringWithSha ? SpearUse.Answer : playPhaseActive ? SpearUse.Play : SpearUse.None;
        if (use > shownSpearUse)
        {
            // Returns without storing the use, so the rise is still noticed by a later update in
            // which the button can be pressed.
            if (!authoredZhangBa.Interactable)
                return;
            BringIntoView(authoredZhangBa);
        }
        // A fall is stored as well; otherwise the next rise would not scroll.
        shownSpearUse = use;
    }

    private static void BringIntoView(Button button)
    {
        // The desktop layout turns the scroll view off while everything fits, and then there is
        // nothing to reveal.
        if (button.Node.Above<ScrollView>() is { Enabled: true } scroll)
            scroll.Reveal(button.Node);
    }

    /// <summary>Stacks the buttons beside the hand, between its lower edge and the top of the local seat. The gaps
    /// close before anything has to scroll.</summary>
    internal void LayoutSkillButtons(bool mobile)
    {
        if (Node.At("SkillButtonStack") is not { } stack || stack.At("Content")?.Get<Column>() is not { } column)
            return;
        if (mobile)
        {
            LayoutMobileSkillButtons(stack);
            return;
        }
        var shown = 0;
        var total = column.Padding.Top + column.Padding.Bottom;
        foreach (var button in column.Node.Children)
        {
            if (!button.Active)
                continue;
            total += button.Height;
            shown++;
        }
        stack.Active = shown > 0;
        if (shown == 0)
            return;

        var (lower, upper) = SkillButtonRegion();
        var room = Math.Max(upper - lower, 1);
        // Three buttons of 64 in a room of 280, without padding, leave 88 for two gaps: 44 each,
        // cut to 12. Four leave 24 for three gaps, 8 each. Five need 320, so the gap is 0 and the
        // stack scrolls.
        column.Spacing = Math.Clamp((room - total) / Math.Max(shown - 1, 1), 0, SkillButtonGap);
        total += column.Spacing * (shown - 1);
        var height = Math.Min(total, room);
        // Kept from the first time, because the position is overwritten below and each layout
        // would otherwise start from the last one.
        var origin = skillViewOrigin ??= stack.Position;
        // The height of the stack's anchor above the panel's lower edge; it converts between
        // anchored positions and the heights of the region.
        var foot = Node.Height * stack.AnchorMin.Y;
        // The stack hangs down from where the scene put it and is pushed back into the region.
        // With that top at 260 and a height of 216 the bottom is 44; a height of 280 would give
        // -20 and is raised to lower. The inner Max keeps the upper bound from falling below the
        // lower one, on which Clamp would throw.
        var bottom = Math.Clamp(origin.Y + foot - height, lower, Math.Max(lower, upper - height));
        stack.Height = height;
        stack.Position = new(origin.X, bottom + height * stack.Pivot.Y - foot);

        // The tolerance keeps rounding from turning scrolling on.
        var overflows = total > height + 0.1f;
        if (stack.Get<ScrollView>() is { } scroll)
        {
            // Once off, it no longer keeps what it shows in place.
            if (scroll.Enabled && !overflows)
                scroll.NormalizedPosition = Vector2.UnitY;
            scroll.Enabled = scroll.Vertical = overflows;
        }
        if (stack.Get<Graphic>() is { } ground)
            ground.CatchesPointer = overflows;
    }

    /// <summary>What the moment offers stands above the general's own skills, and the note on a card gives way to it.</summary>
    private void LayoutMobileSkillButtons(Node stack)
    {
        // The same split by index as in UpdateSkillButtons: what follows the skills, such as
        // feeding, counts as extra.
        var count = currentPlayer.Exists() ? Expansion16Controller.DisplaySkills(currentPlayer).Count : 0;
        var own = generalSkillButtons.Take(count).Where(button => button.Node.Active).ToList();
        var extra = generalSkillButtons.Skip(count).Append(authoredZhangBa).Append(authoredRecast).Where(button => button.Node.Active).ToList();
        stack.Active = own.Count + extra.Count > 0;
        if (!stack.Active)
            return;
        // A caller that passes mobile as true must have a ReleaseViewport above the panel;
        // UpdateSkillButtons does so only when it has found one.
        Node.Above<ReleaseViewport>()!.LayoutMobileSkills(this, own, extra);
        // From the fifth on, the general's own reach up to the note as well.
        KeepNoteBeside(extra.Count > 0 || own.Count > 4 ? stack : null);
    }

    /// <summary>Heights above the panel's lower edge.</summary>
    private (float Lower, float Upper) SkillButtonRegion()
    {
        // Used when there is no HandFrame; the parts of the seat can only widen the range.
        var (lower, upper) = (20f, 300f);
        if (Node.At("HandFrame") is { } frame)
            (lower, upper) = Span(frame);
        if (BattleVfxController.FindPanel(currentPlayer) is { } seat)
        {
            foreach (var name in SeatParts)
            {
                if (seat.Node.Named(name) is not { } part)
                    continue;
                var (low, high) = Span(part);
                (lower, upper) = (Math.Min(lower, low), Math.Max(upper, high));
            }
        }
        return (Math.Max(lower, 8), upper);

        (float, float) Span(Node part)
        {
            var rect = part.WorldRect;
            var edge = Node.Rect.Y;
            // Local heights count from the node's origin, so its lower edge is subtracted: with
            // the edge at -540, a local -520 becomes 20.
            return (Node.ToLocal(new(rect.X, rect.Y)).Y - edge, Node.ToLocal(new(rect.X, rect.Top)).Y - edge);
        }
    }

    private static void Show(Button button, bool isShown, Func<bool> isUsable)
    {
        button.Node.Active = isShown;
        // The check runs only for a shown button, so it may rely on what showing requires.
        // CanEnterZhangBaMode, for one, uses currentPlayer without testing it.
        button.Interactable = isShown && isUsable();
    }

    private static void Label(Button button, string text, Color color)
    {
        if (button.Node.Find<Text>() is { } label)
            label.Content = text;
        if (button.Node.Get<Image>() is { } face)
            face.Color = color;
    }

    private bool CanEnterZhangBaMode()
    {
        if (zhangBaSkillActive || interactionBusy)
            return false;
        if (IsAnsweringWithSha)
            return currentPlayer!.CanRespondWithZhangBa;
        // A single play may go on while an interaction is in progress, but interactionBusy has
        // refused both kinds above. Some seat must also be open to the attack.
        return playPhaseActive && (singleCardPlayActive || !IsPlayInteractionInProgress)
            && TurnManager.Instance is { } turns && turns.players.Exists(seat => currentPlayer!.CanUseZhangBaAsSha(seat));
    }

    private bool IsUsable(GeneralSkillDefinition skill)
        => skill.IsActive && !interactionBusy && !zhangBaSkillActive && CanActivateGeneralSkill(skill);

    private static bool IsConversion(GeneralSkillDefinition skill) => Player.Conversions.Exists(conversion => conversion.Skill == skill.Name);

    /// <summary>Whether a click on the skill's button would start something now.</summary>
    public bool CanActivateGeneralSkill(GeneralSkillDefinition skill)
    {
        if (!currentPlayer.Exists() || (singleCardPlayActive && !IsConversion(skill)))
            return false;
        // Comes before the tests for questions and the play phase, so a question that wants a
        // converted card can be answered outside that phase too. One suitable card is enough.
        if (IsConversionAsked)
            return skill.IsActive && IsConversion(skill) && !generalSkillActive
                && Convertible(card => CanConvertForResponse(currentPlayer, card, handCardSelectionResponseAs!.Value));
        if (IsAsked || cardResolutionActive || Expansion16UI.IsOpen)
            return false;
        if (Expansion16Controller.HasButton(skill.Name))
            return playPhaseActive && !interactionBusy && Expansion16Controller.CanActivate(currentPlayer, skill.Name);
        // Without a button of its own the skill converts a card, so some card must have a legal
        // target at some seat.
        return currentPlayer.NonLockedSkillsEnabled && skill.IsActive && playPhaseActive && !generalSkillActive
            && Convertible(card => TurnManager.Instance is { } turns && turns.players.Exists(seat => IsLegalConversionTarget(card, seat)));
    }

    private bool Convertible(Func<Card, bool> converts)
        => currentPlayer!.handCards.Exists(card => converts(card)) || currentPlayer.GetEquipmentCards().Exists(card => converts(card));

    /// <summary>A long press on a skill's button: what the skill does.</summary>
    public void ShowGeneralSkillDescription(int skillIndex)
    {
        if (!currentPlayer.Exists())
            return;
        var skills = Expansion16Controller.DisplaySkills(currentPlayer);
        // A one-character name is passed over, as it could occur in a description by chance.
        // Feeding and the spear have no entry in the list and go on to the short note.
        var needsMoreRoom = skills.ElementAtOrDefault(skillIndex) is { } skill && (skill.SubSkills.Count > 0
            || skills.Exists(other => other != skill && other.Name.Length > 1 && skill.Description.Contains(other.Name)));
        if (needsMoreRoom && PlayerInfoPanel.Instance is { } details)
        {
            details.Show(currentPlayer);
            return;
        }
        // A finger that has gone still counts as resting there.
        PointAtSkill(skillIndex, false);
        SetCardDescription(NoteOnSkill(skillIndex));
        explainsSkill = true;
    }

    private string NoteOnSkill(int skillIndex)
    {
        if (skillIndex == Spear)
            return NoteOn(currentPlayer.OrNone()?.weapon);
        var skills = currentPlayer.Exists() ? Expansion16Controller.DisplaySkills(currentPlayer) : [];
        if (skillIndex == skills.Count && FindLivingFish() is not null)
            return "【喂食】\n出牌阶段限一次，将一张手牌交给蓝色大肥鱼吞食。若为锦囊牌，你摸两张牌；若为装备牌，你本回合使用杀无距离限制且强命。";
        if (skills.ElementAtOrDefault(skillIndex) is not { } skill)
            return "";
        // The first match wins: a skill both locked and derived is described as locked.
        var kind = skill.IsLocked ? "锁定技：满足条件时强制发动"
            : skill.IsActive ? "非锁定主动技：点击发动"
            : skill.IsDerived ? "派生技：随所属技能结算"
            : skill.IsMandatory ? "特殊技：满足条件时强制结算"
            : "非锁定触发技：可以选择是否发动";
        return $"【{skill.Name}】\n{skill.Description}\n{kind}";
    }
}
