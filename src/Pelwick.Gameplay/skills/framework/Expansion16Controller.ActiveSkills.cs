using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// Skills that their holder starts in its own play phase: a person with a button, a computer seat when it wants to.
public static partial class Expansion16Controller
{
    /// <summary>The skills with a button, by their names.</summary>
    private static readonly Dictionary<string, SkillButton> ActiveSkills = new()
    {
        ["天皇征讨"] = new(CanConquer, Conquest, WantsToConquer),
        ["天皇诏令"] = new(CanDecree, Decree, WantsToDecree),
        ["味真足"] = new(CanTaste, Taste, WantsToTaste),
        ["求玩"] = new(CanBeg, Beg, WantsToBeg),
        ["啤酒洗礼"] = new(CanPourBeer, Beer, AiStrategy.HasBeerPlan),
        ["糖答"] = new(CanAskForSugar, Sugar, WantsToAskForSugar),
        ["偷取"] = new(CanSteal, Steal, WantsToSteal),
        ["做鸡"] = new(CanCook, Cook),
        ["制作成吉思鸡"] = new(CanCraftChicken, CraftChicken, WantsToCraftChicken),
        ["武士斩"] = new(CanSlash, SamuraiSlash),
        ["理塘"] = new(CanUseLitang, UseLitang, AiStrategy.WantsLitang, BeginsAtOnce: true),
        ["势拼"] = new(CanUseShiPin, UseShiPin, ShouldAiUseShiPin),
        ["卖瓜"] = new(CanSellMelons, SellMelon, WantsToSellMelons, BeginsAtOnce: true),
        ["重组Zodazev"] = new(ZodazevController.CanReassemble, ZodazevController.Reassemble, BeginsAtOnce: true),
        ["烂姜"] = new(NewFiveController.CanThrowGinger, NewFiveController.ThrowGinger, NewFiveController.WantsToThrowGinger, BeginsAtOnce: true),
        ["赴阉"] = new(NewFiveController.CanUseFuyan, NewFiveController.UseFuyan, BeginsAtOnce: true),
        ["凶悍"] = new(NewFiveController.CanBeFierce, NewFiveController.BeFierce, p => !AiStrategy.IsAtLastHealth(p), BeginsAtOnce: true),
    };

    /// <summary>Those of the oldest generals, up to 蓝色大肥鱼.</summary>
    private static readonly Dictionary<string, SkillButton> LegacySkills = new()
    {
        ["众宾欢也"] = new(VerEzController.CanUseJoy, VerEzController.InviteGuests, AiWants: _ => false),
        ["八嘎呀楼"] = new(NewGeneralsController.CanRestoreShield, NewGeneralsController.RestoreShield, NewGeneralsController.WantsShield),
        ["送橘"] = new(DovuController.CanUseSendOrange, DovuController.UseSendOrange, DovuController.WantsToSendOrange),
        ["外卖"] = new(MeituanMouseController.CanProduce, MeituanMouseController.Produce, MeituanMouseController.WantsToProduce),
        ["蛊惑"] = new(NewGeneralsController.CanUseCouPenguin, NewGeneralsController.UseCouPenguin, NewGeneralsController.WantsToUseCouPenguin),
    };

    /// <summary>How a skill is started by hand.</summary>
    /// <param name="IsLit">Asked only of a living seat that has the skill and is free to act.</param>
    /// <param name="AiWants">Whether a computer seat presses it; always, where nothing is said.</param>
    /// <param name="BeginsAtOnce">A computer seat spends something before its first thought.</param>
    private sealed record SkillButton(
        Func<Player, bool> IsLit, Func<Player, IEnumerator> Press, Func<Player, bool>? AiWants = null, bool BeginsAtOnce = false);

    public static bool HasButton(string skill) => ActiveSkills.ContainsKey(skill) || LegacySkills.ContainsKey(skill);

    /// <summary>The skill's button is lit.</summary>
    public static bool CanActivate([NotNullWhen(true)] Player? p, string name)
        => p.Exists() && p.IsAlive && !p.pack.frozen && !p.pack.busy
            && (Has(p, name) || (name == "制作成吉思鸡" && Has(p, "做鸡")))
            && (ActiveSkills.TryGetValue(name, out var button) ? button.IsLit(p) : CanLegacyActive(p, name));

    private static bool CanLegacyActive(Player p, string name) => LegacySkills.TryGetValue(name, out var button) && button.IsLit(p);

    /// <summary>Starts the skill; until it ends the seat can start no other.</summary>
    public static IEnumerator Activate(Player p, string name)
    {
        if (!CanActivate(p, name))
            yield break;
        var pack = p.pack;
        pack.busy = true;
        try
        {
            yield return ActiveSkills.TryGetValue(name, out var button) ? button.Press(p) : ActivateLegacy(p, name);
            yield return Guarded(PardovenController.ResolvePending());
        }
        finally
        {
            pack.busy = false;
            p.RefreshUI();
        }
    }

    private static IEnumerator ActivateLegacy(Player p, string name) => LegacySkills[name].Press(p);

    /// <summary>A computer seat tries each of its active skills once.</summary>
    public static IEnumerator AiAct(Player? p)
    {
        if (!p.Exists() || !p.IsAlive || p.pack.busy)
            yield break;

        foreach (var skill in DisplaySkills(p))
        {
            if (!skill.IsActive)
                continue;
            if (!p.IsAlive || !p.isAI || !InOwnPlayPhase(p))
                yield break;
            if (CanActivate(p, skill.Name) && AiStrategy.ShouldUseActiveSkill(p, skill.Name))
                yield return AiActivate(p, skill.Name);
        }

        // A copy lists 制作成吉思鸡 before 做鸡, which may only now have made it possible.
        if (p.isAI && Has(p, "做鸡") && CanActivate(p, "制作成吉思鸡") && AiWants(p, "制作成吉思鸡"))
            yield return AiActivate(p, "制作成吉思鸡");
    }

    public static bool AiWants(Player p, string name) => (ActiveSkills.GetValueOrDefault(name) ?? LegacySkills[name]).AiWants?.Invoke(p) ?? true;

    private static IEnumerator AiActivate(Player p, string name)
    {
        var turns = TurnManager.Instance!;
        // Whoever has pressed autoplay by mistake has time to take over.
        if (p == turns.LocalPlayer && ActiveSkills.GetValueOrDefault(name) is { BeginsAtOnce: true })
            yield return NewGeneralsController.WaitForAiDecision(p);
        if (p.isAI)
            yield return turns.ResolveAiSkill(p, Activate(p, name));
    }

    private static bool CanPay(Player p) => p.GetDiscardableCards().Count > 0;

    private static bool AnyOther(Player p, Func<Player, bool> test)
    {
        foreach (var seat in Living)
        {
            if (!ReferenceEquals(seat, p) && test(seat))
                return true;
        }
        return false;
    }
}
