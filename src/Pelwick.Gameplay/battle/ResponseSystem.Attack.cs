/*
 * Leads one attack on one target through a shared Attack object, which the steps fill in and later
 * steps read. ResolveSha collects the bonuses, then runs FindWhatCannotBeParried, MeetArmor,
 * AskForDodges and Strike. Armour can end it early, and so can a full set of dodges, unless
 * ResolveDodgedSha reports that it hits all the same. The order carries meaning: ignoresArmor must
 * be set before armour or 八卦阵 is consulted, and the nature must be final before 藤甲 judges it.
 */
namespace Pelwick.Gameplay;

// 杀 from the moment it finds its target to the damage: the steps of ResolveSha are the order of the rules.
public partial class ResponseSystem
{
    /// <summary>In seconds, between the use and its first consequence.</summary>
    private const float AttackPause = 0.5f;

    private static readonly Color ForceViolet = new(0.65f, 0.3f, 0.9f);

    /// <summary>One attack on one target.</summary>
    private sealed class Attack(Card sha, Player attacker, Player target, FiveTigerRules.ShaEffect effect)
    {
        public readonly Card sha = sha;
        public readonly Player attacker = attacker;
        public readonly Player target = target;

        /// <summary>What skills made of the attack when it found its target.</summary>
        public readonly FiveTigerRules.ShaEffect effect = effect;

        /// <summary>
        /// Taken from the card, Normal for one that is no ShaCard; MeetArmor may still turn it into
        /// Fire.
        /// </summary>
        public DamageNature nature = (sha as ShaCard)?.Nature ?? DamageNature.Normal;
        /// <summary>
        /// Holds only what comes on top of the basic 1; the bonus in effect is kept apart and added
        /// in Strike.
        /// </summary>
        public int damageBonus;
        public bool ignoresArmor;
        public bool cannotDodge;
        public bool stoppedByArmor;
        public bool dodged;
    }

    private IEnumerator ResolveSha(Card sha, Player attacker, Player target, int? shaDamageBonus)
    {
        // Leaves before anything is spent: no use is marked and the attacker's stored bonus stays.
        if (!target.IsAlive || !(attacker.IsAlive || MayStrikeFromTheGrave(attacker)))
            yield break;

        var attack = new Attack(sha, attacker, target, EffectOn(target));
        if (Expansion16Controller.CountSha(attacker, sha))
            attacker.MarkShaUsed(sha);
        // A given bonus, even 0, replaces the stored one, which then is not consumed; only null
        // draws on it.
        attack.damageBonus = shaDamageBonus ?? attacker.ConsumeShaDamageBonus();
        var contestBonus = 0;
        yield return Guarded(Expansion16Controller.Pindian(attacker, target, sha, won => contestBonus = won));
        attack.damageBonus += contestBonus;
        yield return Wait.Seconds(AttackPause);

        if (attacker.HasEquipment(EquipmentKey.CiXiongShuangGuJian) && attacker.gender != target.gender)
            yield return ResolveCiXiong(attacker, target);
        yield return FindWhatCannotBeParried(attack);
        yield return MeetArmor(attack);
        if (attack.stoppedByArmor)
            yield break;

        yield return AskForDodges(attack);
        if (attack.dodged)
        {
            // An attack made through 武圣 offers its user a card when dodged, provided the user
            // still lives and has the skill.
            if (sha.SkillOrigin == "武圣" && attacker.IsAlive && Expansion16Controller.Has(attacker, "武圣"))
                yield return Expansion16Controller.OptionalDraw(attacker, "武圣", 1);
            // Stays false unless a skill or weapon overrules the dodge; then the attack goes on to
            // Strike as if undodged.
            var hitsAllTheSame = false;
            yield return ResolveDodgedSha(attacker, target, () => hitsAllTheSame = true);
            if (!hitsAllTheSame)
                yield break;
        }
        yield return Strike(attack);
    }

    /// <summary>Dazirod still attacks while its death is being resolved.</summary>
    private static bool MayStrikeFromTheGrave(Player attacker)
        => attacker.generalId == GeneralId.Dazirod && Expansion16Controller.DefersVictory;

    /// <summary>
    /// Effects are kept per target in the current card use; a target without an entry gets a fresh
    /// one with the defaults.
    /// </summary>
    private static FiveTigerRules.ShaEffect EffectOn(Player target)
        => Expansion16Controller.Current is { } use && use.shaEffects.TryGetValue(target, out var effect) ? effect : new();

    private static IEnumerator FindWhatCannotBeParried(Attack attack)
    {
        var (attacker, target) = (attack.attacker, attack.target);
        var hasSword = target.ArmorIsIgnoredBy(attacker);
        // Armour is ignored through the attacker or through the card itself. Both count the same
        // from here on; only the message differs, and it appears only if armour is worn.
        attack.ignoresArmor = hasSword || attack.sha is ShaCard { IgnoreArmor: true };
        if (hasSword && target.armor is not null)
            yield return Announce(EquipmentKey.QingGangJian, $"【青釭剑】无视{target.playerName}的防具", "【青釭剑】发动：此杀无视目标防具");
        else if (attack.ignoresArmor && target.armor is not null)
            UI_MainPanel.Instance?.AddLog($"【Ostravel憾地掌】无视{target.playerName}的防具");

        // One of the three reasons is enough; AskForDodges then asks for nothing and dodged stays
        // false.
        attack.cannotDodge = attack.effect.cannotDodge || attacker.fishShaNoDistance
            || Expansion16Controller.CardCannotBeRespondedTo(attacker, attack.sha);
        if (attacker.fishShaNoDistance)
        {
            Expansion16Controller.Log(attacker, "因【喂食】获得的效果，此杀无距离限制且强命");
            SkillPresentation.Activate(attacker, "喂食", Player.FeedingBlue);
        }
    }

    /// <summary>仁王盾 and 藤甲 stop an attack; 朱雀羽扇 may set it on fire in between.</summary>
    private static IEnumerator MeetArmor(Attack attack)
    {
        var (attacker, target) = (attack.attacker, attack.target);
        // Judged before the fire offer, since colour decides here and a change of nature would not
        // help a black attack.
        if (!attack.ignoresArmor && target.HasEquipment(EquipmentKey.RenWangDun) && attack.sha.Color == CardColor.Black)
        {
            attack.stoppedByArmor = true;
            yield return Announce(EquipmentKey.RenWangDun, "【仁王盾】令黑色杀无效", "【仁王盾】发动：黑色杀无效");
            yield break;
        }

        // Must precede the check of 藤甲: a Normal attack made Fire here passes that armour, while a
        // declined offer leaves it to be stopped.
        if (attack.nature == DamageNature.Normal && attacker.HasEquipment(EquipmentKey.ZhuQueYuShan))
        {
            var ignites = false;
            yield return Offer(
                attacker,
                "【朱雀羽扇】：是否将这张普通杀改为火杀",
                () => !AiStrategy.Spares(attacker, target) && !AiStrategy.WouldChainToAlly(attacker, target),
                yes => ignites = yes);
            if (ignites)
            {
                attack.nature = DamageNature.Fire;
                yield return Announce(EquipmentKey.ZhuQueYuShan, "【朱雀羽扇】将普通杀转化为火杀", "【朱雀羽扇】发动：普通杀改为火杀");
            }
        }

        if (!attack.ignoresArmor && target.HasEquipment(EquipmentKey.TengJia) && attack.nature == DamageNature.Normal)
        {
            attack.stoppedByArmor = true;
            yield return Announce(EquipmentKey.TengJia, "【藤甲】令普通杀无效", "【藤甲】发动：普通杀无效");
        }
    }

    private static IEnumerator AskForDodges(Attack attack)
    {
        if (attack.cannotDodge)
            yield break;

        var (attacker, target) = (attack.attacker, attack.target);
        var required = attack.effect.requiredShan;
        if (Expansion16Controller.Has(attacker, "神力"))
        {
            var empowered = false;
            yield return Expansion16Controller.OfferSkill(attacker, "神力", "是否令此杀需要两张闪抵消", yes => empowered = yes);
            if (empowered)
            {
                // Raises the demand to two rather than adding to it: 1 becomes 2, but 3 stays 3.
                required = Math.Max(required, 2);
                SkillPresentation.Activate(attacker, "神力", ForceViolet);
                Expansion16Controller.Log(attacker, "发动【神力】");
            }
        }

        bool IsDodge(Card card) => card.type == CardType.Shan || target.CanConvertToShan(card);
        // A dodge that the others do not follow is thrown away.
        bool CanBring(int dodges)
            => target.handCards.Count(IsDodge) >= dodges || (!attack.ignoresArmor && target.HasEquipment(EquipmentKey.BaGuaZhen));

        // Dodges are asked for one after another, and the first one missing ends it with dodged
        // still false; those already played are spent.
        for (var number = 1; number <= required; number++)
        {
            var met = false;
            // 八卦阵 gets a new try for each dodge, and only when it fails is a card asked for.
            if (!attack.ignoresArmor)
                yield return TryBaGuaShan(target, number, required, () => met = true);
            if (!met)
            {
                Card? shan = null;
                // A computer seat plays a dodge only if it can bring all that are still due: with
                // two required, it needs two fitting hand cards at number 1 and one at number 2,
                // or 八卦阵 instead. The damage passed along is what is known so far; Strike may add
                // more.
                yield return ChooseAnswer(
                    target,
                    CardType.Shan,
                    IsDodge,
                    $"打出第 {number}/{required} 张闪（可转化），取消则受到伤害",
                    () => CanBring(required - number + 1) ? FindShanCard(target) : null,
                    card => shan = card,
                    damage: 1 + attack.damageBonus + attack.effect.damageBonus);
                yield return target.UseShanResponseAndWait(shan, () => met = true);
            }
            if (!met)
                yield break;
        }
        attack.dodged = true;
    }

    private IEnumerator Strike(Attack attack)
    {
        var (attacker, target) = (attack.attacker, attack.target);
        var optionalBonus = 0;
        // Not offered when the attacker spares the target; the bonus then stays 0.
        if (!AiStrategy.Spares(attacker, target))
            yield return Guarded(FiveTigerRules.OptionalShaBonus(attacker, attack.sha, extra => optionalBonus = extra));
        // With a stored bonus of 1 and nothing else this gives 1 + 1 = 2.
        var damage = 1 + attack.damageBonus + attack.effect.damageBonus + optionalBonus
            + FiveTigerRules.DamageBonus(attacker, target);

        // Offered only if there is something to discard. Accepting replaces the damage altogether,
        // so 古锭刀 and 麒麟弓 do not get their turn either.
        if (attacker.HasEquipment(EquipmentKey.HanBingJian) && target.GetDiscardableCards(attacker).Count > 0)
        {
            var freezes = false;
            yield return Offer(
                attacker, "【寒冰剑】：是否防止此伤害并弃置目标两张牌",
                () => AiStrategy.ShouldUseIceSword(attacker, target, damage, attack.nature, attack.ignoresArmor), yes => freezes = yes);
            if (freezes)
            {
                yield return DiscardInsteadOfDamage(attacker, target);
                yield break;
            }
        }

        // The hand is counted at the moment of the hit, so a 闪 played in vain as the last card
        // makes this apply.
        if (attacker.HasEquipment(EquipmentKey.GuDingDao) && target.handCards.Count == 0)
        {
            damage++;
            yield return Announce(EquipmentKey.GuDingDao, "【古锭刀】发动：伤害+1", "【古锭刀】发动：目标无手牌，伤害+1");
        }
        yield return DealDamageAndWait(target, damage, attacker, attack.nature, attack.ignoresArmor);
        if (attacker.HasEquipment(EquipmentKey.QiLinGong))
            yield return ShootHorse(attacker, target);
    }

    private static IEnumerator DiscardInsteadOfDamage(Player attacker, Player target)
    {
        GameAudioManager.Instance?.PlayEquipmentEffect(EquipmentKey.HanBingJian);
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.ShowEffectPrompt("【寒冰剑】发动：防止伤害并弃置目标牌", PromptSeconds));
        UI_MainPanel.Instance?.AddLog("【寒冰剑】防止伤害并弃置目标至多两张牌");
        yield return Expansion16Controller.DiscardTargetBatch(attacker, target, 2, "寒冰剑");
    }

    private static IEnumerator ShootHorse(Player attacker, Player target)
    {
        var horse = target.GetHorseCards().FirstOrDefault();
        // The last test binds computer attackers only: they leave a horse alone whose loss would
        // profit the target.
        if (horse is null || !BeskornController.CanDiscardFromArea(target, horse, attacker) || AiStrategy.Spares(attacker, target)
            || (attacker.isAI && AiStrategy.GainsByLosing(target, horse)))
            yield break;

        yield return NewGeneralsController.WaitForAiDecision(attacker);
        if (Expansion16Controller.Human(attacker))
        {
            // Cleared so that a selection without a pick ends below; otherwise the horse found
            // above would be discarded while still worn.
            horse = null;
            // The picked one has been taken already.
            yield return Guarded(UI_MainPanel.Instance!.WaitForHorseSelection(target, card => horse = card));
        }
        else
        {
            // Takes the horse off the seat and keeps the card really removed, which is the one
            // discarded and named below.
            horse = target.RemoveHorse();
        }
        if (horse is null)
            yield break;

        GameAudioManager.Instance?.PlayEquipmentEffect(EquipmentKey.QiLinGong);
        yield return DiscardTaken(horse, target);
        UI_MainPanel.Instance?.AddLog($"【麒麟弓】弃置{target.playerName}的坐骑【{horse.DisplayName}】");
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.ShowEffectPrompt($"【麒麟弓】发动：弃置【{horse.DisplayName}】", PromptSeconds));
    }

    /// <summary>Discards a card that has just been taken from a seat.</summary>
    public static IEnumerator DiscardTaken(Card card, Player owner)
    {
        // The card belongs to no area of the seat any more, so the finally block must place it
        // even if the animation throws or the coroutine is disposed early; otherwise it would be
        // in no pile.
        try
        {
            if (UI_MainPanel.Instance is { } hud)
                yield return Guarded(hud.AnimateDiscardedCard(card, owner, -1));
        }
        finally
        {
            owner.MoveToDiscard(card);
        }
    }
}
