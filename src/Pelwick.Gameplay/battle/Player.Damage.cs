namespace Pelwick.Gameplay;

// Every health point that a seat loses or regains passes through here.
public partial class Player
{
    private static readonly Color ShieldBlue = new(0.55f, 0.82f, 1);
    private static readonly Color FrostBlue = new(0.65f, 0.86f, 1);

    /// <summary>One damage on its way through the seat.</summary>
    private sealed class Hit
    {
        public required Player? source;
        public required DamageNature nature;
        public required bool ignoreArmor;

        /// <summary>The card in use that is credited with the damage.</summary>
        public required Card? card;

        // The seat as it was struck; the rules ask for these after many waits.
        public required int beforeHp;
        public required bool wasDying;
        public required Player? oldPartner;

        /// <summary>What is left of the damage; the shield's share is still part of it.</summary>
        public required int actual;

        public int absorbed;
        public int hpDamage;

        /// <summary>The damage was prevented or somebody else takes it.</summary>
        public bool spared;

        public bool findFault;
        public bool leopardInRange;
    }

    /// <summary>
    /// Damage to this seat, with everything that prevents, moves, softens or answers it. The order of the steps is the
    /// rule. <paramref name="onDamageApplied"/> hears false at the start and true once nothing can prevent the damage
    /// any more. <paramref name="passedOnBy"/> are the seats that have handed this very damage on before.
    /// </summary>
    public IEnumerator TakeDamageAndWait(
        int amount,
        Player? source = null,
        bool ignoreArmor = false,
        DamageNature nature = DamageNature.Normal,
        bool skipXiangGaga = false,
        bool skipElbowBoost = false,
        Action<bool>? onDamageApplied = null,
        bool noDamageCard = false,
        List<Player>? passedOnBy = null)
    {
        onDamageApplied?.Invoke(false);
        if (IsDead || IsLionForm || pack.frozen || amount < 1)
            yield break;

        var hit = new Hit
        {
            source = source.OrNone(),
            nature = nature,
            ignoreArmor = ignoreArmor,
            card = noDamageCard ? null : Expansion16Controller.Current?.card,
            beforeHp = currentHP,
            wasDying = IsDying && currentHP < 1,
            oldPartner = Expansion16Controller.Has(this, "Ostravel") ? pack.confrontation : null,
            actual = amount,
        };

        if (IsPermanentHp)
        {
            yield return Guarded(NewGeneralsController.TryXiangGagaDraw(this, hit.beforeHp));
            yield break;
        }

        yield return FindWhoIsHit(hit, skipXiangGaga, skipElbowBoost, passedOnBy);
        if (hit.spared)
        {
            yield return Guarded(NewGeneralsController.TryXiangGagaDraw(this, hit.beforeHp));
            yield break;
        }
        if (hit.actual > 0)
            onDamageApplied?.Invoke(true);

        yield return LoseHpTo(hit);
        yield return AnswerDamage(hit);
        RefreshUI();

        yield return FollowUpDamage(hit);
    }

    /// <summary>The source may strengthen the damage; then everything that can spare this seat, in order.</summary>
    private IEnumerator FindWhoIsHit(Hit hit, bool skipXiangGaga, bool skipElbowBoost, List<Player>? passedOnBy)
    {
        if (!skipElbowBoost && hit.source is not null)
            yield return Guarded(BeskornController.TryElbowBoost(hit.source, this, hit.actual, hit.ignoreArmor, boosted => hit.actual = boosted));
        hit.actual = Math.Max(0, hit.actual);

        if (!skipXiangGaga && hit.actual > 0 && passedOnBy?.Contains(this) != true && Expansion16Controller.Has(this, "咕咕嘎嘎"))
        {
            yield return Guarded(NewGeneralsController.TryXiangGuguGaga(
                this, hit.actual, hit.source, hit.ignoreArmor, hit.nature, transferred => hit.spared = transferred, hit.card is null, passedOnBy));
            if (hit.spared)
                yield break;
        }

        if (hit.actual > 0 && juMark > 0)
        {
            SpendOrange();
            hit.spared = true;
            yield break;
        }

        if (!hit.ignoreArmor && hit.actual > 1 && HasEquipment(EquipmentKey.BaiYinShiZi))
        {
            GameAudioManager.Instance?.PlayEquipmentEffect(EquipmentKey.BaiYinShiZi);
            hit.actual = 1;
            if (UI_MainPanel.Instance is { } hud)
            {
                hud.AddLog("【白银狮子】发动：伤害限制为1点");
                yield return hud.ShowEffectPrompt("【白银狮子】发动：此次伤害最多为1点", 0.7f);
            }
        }

        if (generalId == GeneralId.NiuLai && huMark && mamaOwner.OrNone() is { IsAlive: true } mama)
        {
            yield return HideBehind(mama, hit);
            hit.spared = true;
            yield break;
        }

        yield return Guarded(ZodazevController.TrySacrifice(
            this, hit.actual, hit.source, hit.nature, hit.ignoreArmor, hit.card, taken => hit.spared = taken));
        if (hit.spared)
            yield break;

        yield return Guarded(Expansion16Controller.BeforeDamage(
            this, hit.actual, hit.source, hit.nature, hit.ignoreArmor, prevented => hit.spared = prevented));
    }

    /// <summary>The shield takes its share, health the rest.</summary>
    private IEnumerator LoseHpTo(Hit hit)
    {
        hit.absorbed = Math.Min(shieldValue, hit.actual);
        shieldValue -= hit.absorbed;
        if (hit.absorbed > 0)
        {
            BattleVfxController.Instance?.PlayShieldHit(this, hit.absorbed, broken: shieldValue == 0);
            if (generalId == GeneralId.WoDeDaoDun)
                SkillPresentation.Activate(this, "比比拉布", ShieldBlue);
        }
        hit.hpDamage = hit.actual - hit.absorbed;
        // Written before any skill answers, some of which do so before health goes.
        UI_MainPanel.Instance?.AddLog(
            $"{playerName}受到{hit.actual}点伤害{(hit.absorbed > 0 ? $"（其中{hit.absorbed}点由护甲承受）" : "")}，体力：{currentHP - hit.hpDamage}");

        // Both compare the seats as they stand before the blow lands.
        hit.findFault = hit.source is not null && Expansion16Controller.Has(hit.source, "找茬") && currentHP >= hit.source.currentHP;
        hit.leopardInRange = hit.source is not null && hit.source != this
            && TurnManager.Instance is { } referee && referee.GetDistance(hit.source, this) == 1;

        if (hit.actual > 0)
            yield return Guarded(NewFiveController.OnDamage(this, hit.source, hit.wasDying));

        currentHP -= hit.hpDamage;
        if (hit.hpDamage > 0)
            BattleVfxController.Instance?.PlayDamage(this, hit.hpDamage, hit.nature);
        BeskornController.RecordBasketballDamage(hit.source, hit.card, hit.actual);
        if (hit.hpDamage > 0)
            lastDamageSource = hit.source;
    }

    /// <summary>What the seats involved do at once, before anybody falls dying.</summary>
    private IEnumerator AnswerDamage(Hit hit)
    {
        if (hit.actual <= 0)
            yield break;
        var source = hit.source;

        if (hit.findFault)
            yield return Guarded(Expansion16Controller.FindFault(source!));

        if (source is { himRageTriggered: false })
        {
            source.himRageTriggered = true;
            yield return Guarded(OfferRage(source));
        }

        if (Expansion16Controller.Has(this, "吞食"))
            SpitSwallowedCards(source);

        if (generalId == GeneralId.WoDeDaoDun && hit.absorbed > 0)
            yield return HealBehindShield(hit.absorbed);

        NewGeneralsController.RecordDamage(this, source);
        if (source is not null && source != this)
            yield return Guarded(OfferHiss(source));

        if (generalId == GeneralId.NiuLai)
            yield return Guarded(MamaController.OnNiuLaiDamaged(this, source));
        if (hit.hpDamage > 0)
            CombatFeedbackController.PlayDamageFeedback(hit.hpDamage);
        if (source is not null && source != this)
            yield return Guarded(OfferCourage(source));
    }

    /// <summary>The skills that look at a finished damage; between them the seat's death or its fight against it.</summary>
    private IEnumerator FollowUpDamage(Hit hit)
    {
        var source = hit.source;
        if (hit.actual > 0)
            yield return Guarded(ZodazevController.OnDamage(this, source, hit.card));
        yield return Guarded(ZodazevController.ResolvePending());

        if (hit.actual > 0 && !IsDead)
        {
            if (generalId == GeneralId.VerEz)
                yield return Guarded(VerEzController.OnDamaged(this));
            if (generalId == GeneralId.Him && Expansion16Controller.Has(this, "神躯"))
                yield return Guarded(Expansion16Controller.OptionalDraw(this, "神躯", 1));
        }
        if (hit.hpDamage > 0)
            yield return Guarded(Expansion16Controller.QuennetOnHpLost(this));
        if (hit.actual > 0)
        {
            Expansion16Controller.RecordPlossenDamage(this, source);
            yield return Guarded(Expansion16Controller.MelonAfterDamage(this, hit.actual, source));
        }

        if (IsDead)
            yield return Expansion16Controller.ResolveDeaths();
        else if (hit.actual > 0)
            yield return Guarded(NewFiveController.AfterDamage(this));

        if (!IsDead && currentHP < 1 && TurnManager.Instance is { } referee)
            yield return referee.ResolveDying(this, allowTrevallicLion: true);

        yield return Guarded(Expansion16Controller.AfterDamage(
            this, hit.actual, source, hit.nature, hit.card, hit.oldPartner, hit.leopardInRange));
        if (hit.actual > 0)
            yield return Guarded(ZodazevController.AfterDamage(source));
        yield return Guarded(ZodazevController.ResolvePending());
        yield return Guarded(NewGeneralsController.TryXiangGagaDraw(this, hit.beforeHp));
        yield return Guarded(NewGeneralsController.ResolveBites());
        yield return Guarded(NewFiveController.ResolvePending());
    }

    /// <summary>Health lost without being damaged: poison, the price of a skill. No damage rule answers to it.</summary>
    public IEnumerator LoseHpAndWait(int amount, Player? source = null)
    {
        if (amount <= 0 || IsDead || IsLionForm || IsPermanentHp || pack.frozen)
            yield break;

        if (Expansion16Controller.Has(this, "冰霜行者"))
        {
            SkillPresentation.Activate(this, "冰霜行者", FrostBlue);
            yield break;
        }

        BattleVfxController.Instance?.PlayHpLoss(this, amount);
        // Whoever lies at 0 already falls to the one who has struck him down.
        if (currentHP > 0)
            lastDamageSource = null;
        currentHP -= amount;
        UI_MainPanel.Instance?.AddLog($"{playerName}失去{amount}点体力，体力：{currentHP}");
        RefreshUI();

        yield return Guarded(Expansion16Controller.QuennetOnHpLost(this));
        if (currentHP <= 0 && TurnManager.Instance is { } referee)
            yield return referee.ResolveDying(this, allowTrevallicLion: true);
        yield return Guarded(ZodazevController.ResolvePending());
    }

    /// <summary>Healing clears poison first; only what is left of it restores health.</summary>
    public void Heal(int amount)
    {
        if (IsDead || IsPermanentHp)
            return;

        if (amount > 0 && poison > 0)
        {
            var cleared = Math.Min(amount, poison);
            poison -= cleared;
            amount -= cleared;
            UI_MainPanel.Instance?.AddLog($"{playerName}清除{cleared}层中毒，未回复体力");
            RefreshUI();
            if (amount == 0)
                return;
        }
        RestoreHp(amount);
    }

    public void HealToFull()
    {
        if (!IsPermanentHp)
            RestoreHp(maxHP - currentHP);
    }

    /// <summary>Health that comes back past the poison.</summary>
    internal void RestoreHp(int amount)
    {
        if (IsDead)
            return;

        var before = currentHP;
        currentHP = Math.Min(maxHP, before + Math.Max(0, amount));
        var gain = currentHP - before;
        if (gain > 0)
        {
            UI_MainPanel.Instance?.AddLog($"{playerName}回复{gain}点体力，体力：{currentHP}");
            if (currentHP > 0 && newFive.sustainedDying)
                LeaveDyingState();
            Expansion16Controller.OnHeal(this, gain);
            ZodazevController.OnHeal(this);
            BattleVfxController.Instance?.PlayHeal(this, gain);
        }
        RefreshUI();
    }

    public void EnterDyingState()
    {
        if (IsDead)
            return;
        if (!IsDying)
        {
            hukeRescuersThisDying.Clear();
            pack.quennetDyingDrawn = false;
        }
        IsDying = true;
        RefreshUI();
    }

    public void LeaveDyingState()
    {
        newFive.sustainedDying = false;
        IsDying = false;
        RefreshUI();
    }

    /// <summary>Marks the seat dead; its cards, rewards and death skills are the referee's business.</summary>
    public void MarkDead()
    {
        newFive.sustainedDying = false;
        IsDying = false;
        IsLionForm = false;
        IsDead = true;
        NewFiveController.OnDeath(this);
        RefreshUI();
    }

    public void ReviveForNewLife(int hp)
    {
        if (maxHP <= 0)
        {
            currentHP = 0;
            MarkDead();
            return;
        }

        newFive.sustainedDying = false;
        IsDying = false;
        IsDead = false;
        IsLionForm = false;
        currentHP = hp <= 0 ? 1 : Math.Min(hp, maxHP);
        RefreshUI();
    }
}
