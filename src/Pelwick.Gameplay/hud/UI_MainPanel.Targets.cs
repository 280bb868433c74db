namespace Pelwick.Gameplay;

// Which seats a card may be played at, the picking of them, and why a card may not be played.
public partial class UI_MainPanel
{
    /// <summary>Picked for the player, who may click on it all the same: the first click agrees, and only the next takes it back.</summary>
    private Player? proposedTarget;

    /// <summary>What the card was used as for which seats were last picked.</summary>
    private CardType aimedAs;

    /// <summary>Seats are being picked for a card, and a click on one of them belongs here.</summary>
    public bool HasActiveTargetSelection
        => playPhaseActive && !interactionBusy && !IsAsked
            && Asked is Question.Play or Question.CardPair or Question.Conversion && CardToAim is not null;

    /// <summary>The picked card needs a seat.</summary>
    internal bool IsAiming => HasActiveTargetSelection && (generalSkillActive || CardToAim!.RequiresTarget);

    /// <summary>The card that targets are picked for; two cards that serve as an attack count as that attack.</summary>
    private Card? CardToAim => zhangBaSkillActive && skillCardIndices.Count == 2 ? zhangBaSha : GetSelectedCard();

    public bool IsTargetSelected(Player? player)
    {
        if (!player.Exists())
            return false;
        return nativeTargets ? nativeChosenPlayers.Contains(player)
            : frogTargetSelection ? frogTargets.Contains(player)
            : HasActiveTargetSelection && selectedPlayTargets.Contains(player);
    }

    /// <summary>The picked card may be used on the seat.</summary>
    public bool IsLegalCurrentTarget(Player? player)
        => player.Exists() && HasActiveTargetSelection && IsLegalTarget(CardToAim!, player);

    /// <summary>A click picks the seat or takes it back.</summary>
    internal bool TakesClickOn(Player player)
        => (IsLegalCurrentTarget(player) || (HasActivePlayerSelection && IsLegalPlayerSelection(player)))
            && (IsTargetSelected(player) || !HasPickedAllSeats);

    /// <summary>One more is not taken. Where only one can be picked, the next takes its place.</summary>
    private bool HasPickedAllSeats
        => nativeTargets ? nativeMax > 1 && nativeChosenPlayers.Count == nativeMax
            : frogTargetSelection ? frogTargets.Count == frogTargetMax
            : HasActiveTargetSelection && selectedPlayTargets.Count >= Math.Max(2, currentPlayer!.MostTargets(CardToAim!));

    public List<Player> GetLegalTargets(Card? card) => SeatsWhere(card, IsLegalPlayTarget);

    public List<Player> GetLegalConversionTargets(Card? source) => SeatsWhere(source, IsLegalConversionTarget);

    private static List<Player> SeatsWhere(Card? card, Func<Card, Player, bool> isLegal)
        => card is not null && TurnManager.Instance is { } turns ? turns.players.FindAll(seat => isLegal(card, seat)) : [];

    private bool IsLegalTarget(Card card, Player player)
        => generalSkillActive ? IsLegalConversionTarget(card, player) : IsLegalPlayTarget(card, player);

    private bool IsLegalPlayTarget(Card card, Player player)
    {
        if (!currentPlayer.Exists() || !card.RequiresTarget)
            return false;
        // First the holder of the weapon, then whom the holder shall attack.
        if (card.type == CardType.JieDaoShaRen && selectedPlayTargets.FirstOrDefault() is { } holder)
            return player == holder || currentPlayer.CanUseBorrowedSword(holder, player);
        return currentPlayer.CanPlayCard(card, player);
    }

    /// <summary>The rules let the player use the hand card on anybody, as itself or as another. It can also be worth recasting,
    /// which is not part of a single play.</summary>
    private bool IsPlayable(Card card)
    {
        if (!currentPlayer.Exists() || TurnManager.Instance is not { } turns)
            return false;
        var me = currentPlayer;
        return (card.type == CardType.TieSuoLianHuan && !singleCardPlayActive) || OtherWayToPlay(card) is not null || turns.players.Exists(seat
            => (card.RequiresTarget || seat == me) && me.CanPlayCard(card, seat)
                && (card.type != CardType.JieDaoShaRen || turns.players.Exists(victim => me.CanUseBorrowedSword(seat, victim))));
    }

    /// <summary>The skill that makes another card of it, or 丈八蛇矛, which takes it as half of an attack.</summary>
    private string? OtherWayToPlay(Card card)
    {
        var isDuel = Expansion16Controller.Has(currentPlayer, "双雄");
        // A single play offers no button for 双雄.
        if (!(isDuel && singleCardPlayActive) && GetLegalConversionTargets(card).Count > 0)
            return isDuel ? "双雄" : currentPlayer!.ConversionTo(CardType.Sha)!.Skill;
        return TurnManager.Instance!.players.Exists(currentPlayer!.CanUseZhangBaAsSha) ? "丈八蛇矛" : null;
    }

    private bool IsLegalConversionTarget(Card source, Player player)
        => currentPlayer.Exists() && (Expansion16Controller.Has(currentPlayer, "双雄")
            ? NewGeneralsController.CanUseFembrillDuel(currentPlayer, source, player)
            : currentPlayer.CanUseConvertedSha(source, player, false));

    /// <summary>凶悍 makes a duel of any card. That lights none, or the whole hand would be lit.</summary>
    private string? FierceWayToPlay(Card card)
        => !singleCardPlayActive && Expansion16Controller.CanActivate(currentPlayer, "凶悍")
            && TurnManager.Instance!.players.Exists(seat => currentPlayer.CanPlayCard(new JueDouCard(card.suit, card.rank), seat)) ? "凶悍" : null;

    /// <summary>What the card is used as.</summary>
    private Card UsedAs(Card card)
        => !generalSkillActive ? card
            : Expansion16Controller.Has(currentPlayer, "双雄") ? new JueDouCard(card.suit, card.rank)
            : new ShaCard(card.suit, card.rank);

    /// <summary>A card was picked to be played: picks the target that the player most likely means, and says what to do.</summary>
    private void PrepareTargets()
    {
        var before = selectedPlayTargets.FirstOrDefault();
        selectedPlayTargets.Clear();
        proposedTarget = null;
        if (!playPhaseActive || CardToAim is not { } card)
            return;
        var used = UsedAs(card);
        var isSameUse = used.type == aimedAs || (Card.IsSha(used.type) && Card.IsSha(aimedAs));
        aimedAs = used.type;
        var legal = generalSkillActive ? GetLegalConversionTargets(card) : GetLegalTargets(card);
        var hasInstruction = used.type is CardType.JieDaoShaRen or CardType.HuoGong or CardType.TieSuoLianHuan;
        var open = WithoutArmored(used, legal);
        // Another card of the same kind is still meant for the same seat.
        if (isSameUse && !hasInstruction && before is not null && open.Contains(before))
            proposedTarget = before;
        // 火攻 may also burn whoever plays it, but nobody means that.
        else if (generalSkillActive || hasInstruction ? legal is [var only] && only != currentPlayer : legal.Count > 0)
            proposedTarget = Propose(used, open);
        if (proposedTarget is not null)
            selectedPlayTargets.Add(proposedTarget);

        SetResponsePrompt(generalSkillActive ? CurrentTargets(used) : AimingPrompt(card));
    }

    private Player? Propose(Card card, List<Player> legal)
        => Expansion16Controller.HelpfulCard(card)
            ? legal.Find(seat => seat == currentPlayer) ?? legal.Find(seat => !IsKnownEnemy(seat))
            // 外卖 may do anybody good.
            : legal.Find(IsKnownEnemy) ?? legal.Find(seat => card.type == CardType.WaiMai || !IsKnownFriend(seat));

    /// <summary>An enemy whose armour stops the attack is not meant, as long as another one is open to it.</summary>
    private List<Player> WithoutArmored(Card card, List<Player> legal)
    {
        if (!Card.IsSha(card.type))
            return legal;
        var open = legal.FindAll(seat => !IsKnownEnemy(seat) || AiStrategy.PassesArmor(currentPlayer!, card, seat));
        return open.Exists(IsKnownEnemy) ? open : legal;
    }

    /// <summary>Where roles are hidden, nobody is.</summary>
    private bool IsKnownEnemy(Player seat) => TurnManager.Instance is { } turns && !turns.IsIdentityMatch() && turns.IsEnemy(currentPlayer, seat);

    private bool IsKnownFriend(Player seat) => TurnManager.Instance is { } turns && turns.IsKnownFriend(currentPlayer!, seat);

    private string AimingPrompt(Card card)
    {
        if (!currentPlayer!.MayUseOn(card, GetSelectedPlayTargets(card)) && GetLegalTargets(card).Count == 0)
            return GetCannotPlayReason(card, null) + ((OtherWayToPlay(card) ?? FierceWayToPlay(card)) is { } way ? $"（可发动【{way}】）" : "");
        return card.type switch
        {
            _ when Expansion16Controller.IsConfusedUse(currentPlayer, card) => CurrentTargets(card),
            CardType.TieSuoLianHuan => "铁索连环：选择1至2名目标，可同时选择我方和敌方",
            _ when currentPlayer!.MostTargets(card) == 3 => "方天画戟：此杀为最后一张手牌，可额外指定至多两名目标",
            CardType.JieDaoShaRen => "借刀杀人：先选择有武器的角色，再选择其攻击范围内的出杀目标",
            CardType.HuoGong => "火攻：选择一名有手牌的目标，可选择我方或敌方",
            _ => card.RequiresTarget ? CurrentTargets(card) : PlayPrompt,
        };
    }

    private string CurrentTargets(Card card)
        => Expansion16Controller.IsConfusedUse(currentPlayer, card)
            ? $"{card.DisplayName}：受【蛊惑】影响，目标随机{(CanConfirm(Asked) ? "" : "；仍须选择目标")}"
            : $"{card.DisplayName}：当前目标 {(selectedPlayTargets.Count > 0 ? string.Join('、', selectedPlayTargets.Select(seat => seat.playerName)) : "未选择")}";

    /// <summary>A seat was clicked while targets are being picked.</summary>
    public void SelectTargetBySeat(int seat) => TogglePlayTarget(SeatAt(seat));

    private static Player? SeatAt(int number) => TurnManager.Instance?.players.Find(seat => seat.Exists() && seat.seatIndex == number);

    public void TogglePlayTarget(Player? target)
    {
        if (!target.Exists() || !HasActiveTargetSelection || Expansion16UI.IsOpen)
            return;
        var source = CardToAim!;
        var card = UsedAs(source);
        if (!IsLegalTarget(source, target))
        {
            if (!card.RequiresTarget)
                return;
            // Whoever was picked before is not meant either, or Confirm would hit the wrong one. Only a card that hits
            // several seats keeps them, and 借刀杀人 the holder of the weapon.
            if (card.type == CardType.JieDaoShaRen)
                selectedPlayTargets.RemoveAll(seat => seat != selectedPlayTargets[0]);
            else if (currentPlayer!.MostTargets(card) == 1 || (selectedPlayTargets is [var only] && only == proposedTarget))
                selectedPlayTargets.Clear();
            SetResponsePrompt(WhyNot(card, target));
            UpdateConfirmState();
            return;
        }
        var isPicked = selectedPlayTargets.Contains(target);
        if (target == proposedTarget)
        {
            proposedTarget = null;
            // Beside other targets it is clicked to go; the holder of the weapon for 借刀杀人 stands beside his own.
            if (isPicked && (selectedPlayTargets.Count == 1 || card.type == CardType.JieDaoShaRen))
                return;
        }
        if (card.type == CardType.JieDaoShaRen)
        {
            // Without its holder the attack has no target either.
            if (isPicked && selectedPlayTargets[0] == target)
                selectedPlayTargets.Clear();
            else if (isPicked)
                selectedPlayTargets.Remove(target);
            else if (selectedPlayTargets.Count < 2)
                selectedPlayTargets.Add(target);
        }
        else if (isPicked)
        {
            // The only one possible is meant in any case, unless it is a friend.
            if (IsKnownFriend(target) || SeatsWhere(source, IsLegalTarget).Count > 1)
                selectedPlayTargets.Remove(target);
        }
        else
        {
            var most = currentPlayer!.MostTargets(card);
            if (most == 1)
                selectedPlayTargets.Clear();
            if (selectedPlayTargets.Count >= most)
                return;
            selectedPlayTargets.Add(target);
        }
        SetResponsePrompt(CurrentTargets(card));
        UpdateConfirmState();
    }

    /// <summary>The targets that Confirm would use.</summary>
    private List<Player> GetSelectedPlayTargets(Card card)
        => card.RequiresTarget ? [.. selectedPlayTargets]
            : currentPlayer.Exists() ? [currentPlayer]
            : [];

    /// <summary>A seat that is merely no target for the card leaves it playable: then the player reads who is.</summary>
    private string WhyNot(Card card, Player target)
    {
        // The second seat for 借刀杀人 is attacked.
        var isAttack = Card.IsSha(card.type) || (card.type == CardType.JieDaoShaRen && selectedPlayTargets.Count > 0);
        if ((isAttack || card.type == CardType.JueDou) && PardovenController.Protected(target))
            return $"{target.playerName}受【空城计】保护，不能成为{(isAttack ? "杀" : "决斗")}的目标";
        if (generalSkillActive)
            return GetCannotPlayReason(card, target);
        return target != currentPlayer && IsOutOfRange(card, target) ? GetCannotPlayReason(card, target) : AimingPrompt(card);
    }

    private bool IsOutOfRange(Card card, Player? target)
        => target.Exists() && currentPlayer.Exists() && (Card.IsSha(card.type)
            ? !currentPlayer.ReachesWithSha(card, target)
            : card.type is CardType.ShunShouQianYang or CardType.BingLiangCunDuan && !currentPlayer.ReachesWithTrick(card, target));

    private string GetCannotPlayReason(Card card, Player? target)
    {
        if (card.type is CardType.Shan or CardType.WuXieKeJi)
            return "这张牌只能在响应时使用";
        if (card.type == CardType.Tao && currentPlayer.Exists() && currentPlayer.currentHP >= currentPlayer.maxHP)
            return "体力已满，不能使用桃";
        if (Card.IsSha(card.type) && currentPlayer?.HasShaLeft(card) == false)
            return "本回合使用杀的次数已用完";
        if (card.type == CardType.Jiu && currentPlayer?.HasJiuLeft(card) == false)
            return "本回合使用酒的次数已用完";
        if (IsOutOfRange(card, target))
            return Card.IsSha(card.type) ? "目标不在攻击范围内" : "目标距离大于1";
        return target is null && card.RequiresTarget ? "当前没有合法目标" : "当前不能使用这张牌";
    }

    // Nothing here calls what follows.
    public void TogglePlayTargetBySeat(int seat) => SelectTargetBySeat(seat);
}
