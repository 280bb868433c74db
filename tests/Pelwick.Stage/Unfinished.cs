using System.Reflection;
using System.Text.RegularExpressions;
using Pelwick.Gameplay;

namespace Pelwick.Tests;

/// <summary>What generals and cards still lack, one line each.</summary>
public static partial class Unfinished
{
    /// <summary>Active skills without a button of their own: they change what a card is.</summary>
    private static readonly string[] Conversions = ["武圣", "龙胆", "双雄"];

    public static List<string> List() =>
    [
        .. Enum.GetValues<GeneralId>().SelectMany(Of),
        .. Enum.GetValues<CardType>().SelectMany(Of),
        .. Enum.GetValues<EquipmentKey>().SelectMany(Of),
        .. new object[] { new Player(), new Expansion16State(), new NewFiveState() }.SelectMany(LeftAfterForgetting),
    ];

    private static IEnumerable<string> Of(GeneralId general)
    {
        if (!GeneralCatalog.Definitions.ContainsKey(general) && !Expansion16Catalog.Contains(general))
        {
            yield return $"{general}: no entry in Expansion16Catalog";
            yield break;
        }
        if (BattlePortraits.GetDefaultForGeneral(general) is null)
            yield return $"{general}: no portrait {Expansion16Catalog.Portrait(general)}";
        if (!PortraitCropCatalog.Knows(general))
            yield return $"{general}: no frame in PortraitCrops.json, which tools/portraits/crops.py writes";
        if (string.IsNullOrEmpty(GeneralBios.For(general)))
            yield return $"{general}: no story in GeneralBios.json";

        var lines = GeneralVoiceLibrary.GetEntries(general);
        foreach (var kind in new[] { "kill", "death" })
        {
            if (!lines.Any(line => line.kind == kind))
                yield return $"{general}: no {kind} line in GeneralVoiceCatalog.json";
        }
        foreach (var line in lines)
        {
            if (GameplayAssets.Load<Sound>(line.resourcePath) is null)
                yield return $"{general}: no sound {line.resourcePath}";
        }
        foreach (var skill in GeneralCatalog.GetSkills(general).SelectMany(skill => skill.SubSkills.Prepend(skill)))
        {
            // This one only describes what 殉情 has become.
            if (skill.Name != "强化殉情" && !GameAudioManager.HasSkillAudio(general, skill.Name))
                yield return $"{general}: no line for 【{skill.Name}】 in GeneralVoiceCatalog.json";
            if (skill.IsActive != Expansion16Controller.HasButton(skill.Name) && !Conversions.Contains(skill.Name))
                yield return $"{general}: 【{skill.Name}】 is active in the catalog or has a row in ActiveSkills, but not both";
            if (Limit().IsMatch(skill.Description) && !Forgetful.Contains(skill.Name))
                yield return $"{general}: 【{skill.Name}】 has a limit, and no field marked [ThisTurn(\"{skill.Name}\")] that counts its uses";
        }
    }

    private static IEnumerable<string> Of(CardType type)
    {
        var card = CardFactory.Create(type, CardSuit.Spade, 1);
        if (card.type != type)
            yield return $"{type}: no card in CardFactory";
        if (Card.GetDisplayName(type) == type.ToString())
            yield return $"{type}: no name in Card.GetDisplayName";
        if (card.IsDelayedTrick && !DerivedSkillLinks.TextOf("延时锦囊").Contains(card.DisplayName))
            yield return $"{type}: not among the 延时锦囊 of DerivedSkillLinks";
        if (card.category == CardCategory.Trick && Expansion16Controller.DamageCard(card) && !DerivedSkillLinks.TextOf("伤害锦囊").Contains(card.DisplayName))
            yield return $"{type}: not among the 伤害锦囊 of DerivedSkillLinks";
        if (GameplayAssets.Load<Picture>($"Cards/{type}") is null)
            yield return $"{type}: no picture Cards/{type}";
        if (GameAudioManager.VoiceOf(type) is not { } voice)
            yield break;
        foreach (var address in new[] { $"Audio/Cards/{voice}_male", $"Audio/Cards/{voice}_female" })
        {
            if (GameplayAssets.Load<Sound>(address) is null)
                yield return $"{type}: no sound {address}";
        }
    }

    private static IEnumerable<string> Of(EquipmentKey key)
    {
        if (key == EquipmentKey.None)
            yield break;
        foreach (var address in new[] { $"Cards/{key}", $"Pieces/gear-{key}" })
        {
            if (GameplayAssets.Load<Picture>(address) is null)
                yield return $"{key}: no picture {address}";
        }
        var sound = $"Audio/Effects/{GameAudioManager.EffectOf(key)}";
        if (GameplayAssets.Load<Sound>(sound) is null)
            yield return $"{key}: no sound {sound}";
    }

    /// <summary>What is forgotten becomes 0, so it must also begin with that.</summary>
    private static IEnumerable<string> LeftAfterForgetting(object memory)
        => from field in FieldsOf(memory.GetType())
           where !field.IsInitOnly && field.IsDefined(typeof(SkillMemoryAttribute)) && field.GetValue(memory) is not (null or 0 or false)
           select $"{field.Name}: is forgotten to 0, and begins with {field.GetValue(memory)}";

    /// <summary>The skills that forget something before the battle ends.</summary>
    private static HashSet<string> Forgetful { get; } = [.. typeof(Player).Assembly.GetTypes()
        .SelectMany(FieldsOf).Select(field => field.GetCustomAttribute<SkillMemoryAttribute>()?.Skill).OfType<string>()];

    private static FieldInfo[] FieldsOf(Type type) => type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);

    [GeneratedRegex("(出牌阶段|每回合)[^。；]*限.次")]
    private static partial Regex Limit();
}
