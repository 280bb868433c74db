/*
 * Asks the owner to give one melon to each of several seats and reports the pairs, or null,
 * through done. AssignMelons filters the seats, opens the window and waits; MelonHandOut fills it
 * and turns clicks into the assigned dictionary, and Redraw brings texts, colours and buttons into
 * line after each click. Melons and seats can change meanwhile, so validity is tested on
 * confirming and again when the result is read. Only the choice is made here: owner.pack.melons is
 * read and not changed.
 */
namespace Pelwick.Gameplay;

// The melons of one general, handed out to others.
public static partial class Expansion16UI
{
    private static readonly Color GivenCaption = new(1, 0.83f, 0.36f);
    private static readonly Color GivenArt = new(1, 0.88f, 0.57f);
    private static readonly Color FreeArt = new(0.82f, 0.79f, 0.66f);

    public static bool CanReceiveMelon(Player? owner, Player? target)
        => owner.Exists() && target != owner && Expansion16Controller.CanTarget(owner, target);

    /// <summary>Every recipient gets a melon of its own, or nobody gets any: then the answer is none.</summary>
    public static IEnumerator AssignMelons(Player? owner, List<Player> recipients, Action<Dictionary<Player, Card>?> done)
    {
        var targets = recipients.Distinct().Where(seat => CanReceiveMelon(owner, seat)).ToList();
        // Opening the window stands last, so none appears when the request is refused: 2 melons
        // for 3 seats give null at once.
        if (!owner.Exists() || targets.Count == 0 || owner.pack.melons.Count < targets.Count
            || UI_MainPanel.Instance is not { } hud || BattleWindows.Open<AuthoredPileInspectorView>("PileInspector") is not { } view)
        {
            done(null);
            yield break;
        }

        TurnManager.Instance?.ResetHumanPlayTimer();
        var handOut = new MelonHandOut(owner, targets, view);
        BattleWindows.Fill(view, handOut.Fill);
        yield return hud.AskInWindow(owner, view.Node, view.Timer, () => handOut.IsFinished);
        done(handOut.Result);
    }

    /// <summary>Who gets which melon, as the player clicks them.</summary>
    private sealed class MelonHandOut
    {
        private readonly Player owner;
        private readonly List<Player> targets;
        private readonly AuthoredPileInspectorView view;
        /// <summary>
        /// Toggle keeps this one to one: a melon that has a holder must be released before it can
        /// go to another seat.
        /// </summary>
        private readonly Dictionary<Player, Card> assigned = [];
        private readonly Dictionary<Card, AuthoredCardFaceView> faces = [];
        private bool isConfirmed;

        public MelonHandOut(Player owner, List<Player> targets, AuthoredPileInspectorView view)
        {
            (this.owner, this.targets, this.view) = (owner, targets, view);
        }

        public void Fill()
        {
            view.Show("卖瓜 · 分配瓜", "", grid: true, asks: true);
            view.Close.Node.Find<Text>()!.Content = "取消";
            view.Confirm.Node.Find<Text>()!.Content = "确认给瓜";
            view.Close.OnClick(() => IsFinished = true);
            view.Confirm.OnClick(() =>
            {
                // IsFinished is tested as well, so that a confirm after a cancel cannot set
                // isConfirmed.
                if (!IsFinished && IsValid)
                    IsFinished = isConfirmed = true;
            });

            view.FitGrid(owner.pack.melons.Count);
            foreach (var melon in owner.pack.melons)
            {
                var face = CardFace(view.Cards, melon, true).Get<AuthoredCardFaceView>()!;
                face.Button.Clicked = () => Toggle(melon);
                face.PointedAt = Explain;
                faces[melon] = face;
            }
            Redraw();
        }

        public bool IsFinished { get; private set; }

        /// <summary>
        /// Null after a cancel, after a wait that ended without a confirm, and when a chosen melon
        /// or a seat has dropped out since the confirm.
        /// </summary>
        public Dictionary<Player, Card>? Result => isConfirmed && IsValid ? assigned : null;

        /// <summary>Melons and seats may go while the player still thinks.</summary>
        private bool IsValid
            => targets.TrueForAll(seat => assigned.TryGetValue(seat, out var melon) && CanReceiveMelon(owner, seat) && owner.pack.melons.Contains(melon));

        /// <summary>
        /// Goes by the order of targets, not of clicks: with A, B and C, taking back A's melon
        /// after A and B were served makes A next again, before C.
        /// </summary>
        private Player? Next => targets.Find(seat => !assigned.ContainsKey(seat));

        private void Toggle(Card melon)
        {
            // Such a click may give a melon but not take one back, so that a quick second click
            // does not undo the first.
            if (Pointer.IsSecondHalf && HolderOf(melon) is not null)
                return;
            GameAudioManager.Instance?.PlayUiClick();
            if (HolderOf(melon) is { } holder)
                assigned.Remove(holder);
            else if (Next is { } next)
                assigned[next] = melon;
            Redraw();
        }

        private Player? HolderOf(Card melon) => targets.Find(seat => assigned.GetValueOrDefault(seat) == melon);

        /// <summary>Tells what the melon under the pointer does and who gets it; without one, what is left to do.</summary>
        private void Explain(Card? melon)
        {
            var receiver = melon is null ? Next : HolderOf(melon) ?? Next;
            view.Help.Content = melon is not null ? (receiver is null ? "" : $"给{receiver.playerName}：") + UI_MainPanel.NoteOn(melon).Replace("\n", "  ")
                : receiver is not null ? $"给{receiver.playerName}选择一张瓜 · {assigned.Count + 1}/{targets.Count}"
                : $"已分配 {assigned.Count} 张瓜 · 点击已分配的瓜可重选";
        }

        private void Redraw()
        {
            Explain(null);
            // Worked out at each redraw only; the click handler tests IsValid anew, because a
            // melon may have gone since.
            view.Confirm.Interactable = IsValid;
            foreach (var (melon, face) in faces)
            {
                var holder = HolderOf(melon);
                face.ShowChoice(isChosen: holder is not null);
                // With 2 seats and 5 melons, the other 3 faces are shut once two are given, while
                // the given ones are left alone so that they can be taken back.
                if (holder is null && Next is null)
                    face.SetClickable(false);
                face.Caption!.Content = $"{melon.GetTopLeftText()}\n{(holder is not null ? $"→ {holder.seatIndex}号位" : melon.DisplayName)}";
                face.Caption.Color = holder is not null ? GivenCaption : Color.White;
                face.Art!.Color = holder is not null ? GivenArt : FreeArt;
            }
        }
    }
}
