/*
 * Compares the game's catalogs, content files and compiled code with each other and gives one line
 * for each gap; List puts the checks together and is empty when they find nothing. The overloads
 * of Of take one general, card type or equipment key, others compare names in texts and files with
 * Names, and the rest search the bytes of compiled methods, where a call or field is known by its
 * metadata token. Such a search tries each offset without telling instructions from operands, so
 * bytes can match by chance. Deck, Names, GameCode and Forgetful are made once and then reused.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Pelwick.Gameplay;

namespace Pelwick.Tests;

/// <summary>What generals, cards and pages still lack, one line each.</summary>
public static partial class Unfinished
{
    /// <summary>Cards that only skills make.</summary>
    private static readonly CardType[] SkillMade = [CardType.WaiMai, CardType.Potato, CardType.ChengJiSiJi];
    private static readonly EquipmentKey[] SkillMadeEquipment = [EquipmentKey.LanQiu, EquipmentKey.BingHongCha];

    /// <summary>
    /// Stands for what CardCatalog deals: a card or piece of equipment missing here is reported
    /// unless its SkillMade list names it.
    /// </summary>
    private static readonly List<Card> Deck = CardCatalog.CreateStandardDuelDeck();

    /// <summary>A general without an entry comes alone: the glossary holds all of them, and most checks ask it.</summary>
    public static List<string> List() => WithoutEntry() is { Count: > 0 } first ? first :
    [
        .. Assets.CheckAll(),
        .. Enum.GetValues<GeneralId>().SelectMany(Of),
        .. Enum.GetValues<CardType>().SelectMany(Of),
        .. Enum.GetValues<EquipmentKey>().SelectMany(Of),
        .. new object[] { new Player(), new Expansion16State(), new NewFiveState() }.SelectMany(LeftAfterForgetting),
        .. SkillsAskedFor().Except(SkillsThatExist()).Select(skill => $"【{skill}】: the code asks for this skill, and nobody has it"),
        .. Expansion16Controller.LegacyCopies.Concat(Expansion16Catalog.Special).Except(SkillsThatExist())
            .Select(skill => $"【{skill}】: 偷取 knows this skill, and nobody has it"),
        .. OldNamesOnCards(),
        .. OldNamesInTexts(),
        .. OldNamesOfGenerals(),
        .. ContentFolder.Files("*.scene").Select(Path.GetFileNameWithoutExtension).Except(SceneShellBootstrap.ManagedScenes)
            .Select(scene => $"{scene}: not in SceneShellBootstrap.ManagedScenes"),
        .. HalfMarks(),
        .. NeverSet().Select(field => $"{field.Name}: is forgotten in time, but nothing sets it"),
        .. new[] { typeof(Player), typeof(Component) }.SelectMany(type => ThrownAway(type.Assembly)),
    ];

    /// <summary>
    /// One of the two catalogs is enough. The result is a finished list, not a lazy query, because
    /// List asks for its Count before it decides whether the other checks run.
    /// </summary>
    private static List<string> WithoutEntry()
        => [.. from general in Enum.GetValues<GeneralId>()
               where !GeneralCatalog.Definitions.ContainsKey(general) && !Expansion16Catalog.Contains(general)
               select $"{general}: no entry in Expansion16Catalog"];

    /// <summary>A routine that is called like a method builds without a warning, and its steps are never taken.</summary>
    public static IEnumerable<string> ThrownAway(Assembly assembly)
    {
        // The pattern is six bytes long: a call, its token of four bytes and a pop, which drops
        // the result. A routine that is yielded or handed to another method is stored or passed
        // on, so no pop follows its call.
        const byte Call = 0x28, CallOfObject = 0x6F, Pop = 0x26;
        foreach (var method in MethodsOf(assembly))
        {
            var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
            for (var at = 0; at + 6 <= code.Length; at++)
            {
                // The bytes are compared first, so that a token is resolved only where the pattern
                // fits. Only the plain IEnumerator counts; a method that returns the generic one
                // is not reported.
                if (code[at] is Call or CallOfObject && code[at + 5] == Pop && CalledBy(method, BitConverter.ToInt32(code, at + 1)) is { } called
                    && called.ReturnType == typeof(IEnumerator))
                    yield return $"{method.DeclaringType}.{method.Name}: calls {called.Name} and throws its routine away; yield return is missing";
            }
        }
    }

    private static IEnumerable<string> Of(GeneralId general)
    {
        var faction = FactionCatalog.For(general);
        if (faction != "人" && FactionCatalog.ColorOf(faction) == FactionCatalog.ColorOf("人"))
            yield return $"{general}: there is no faction {faction}";
        // The empty text stands for the general without a form, so one that GeneralForm does not
        // list is still asked for one portrait, and one with two forms for three.
        foreach (var form in GeneralForm.All.Where(known => known.General == general).Select(known => known.Form).Prepend(""))
        {
            if (BattlePortraits.GetDefaultForGeneral(general, form) is null)
                yield return $"{general}: no portrait {BattlePortraits.ArtOf(general, form)}";
        }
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
        // Each part of a skill is tested like a skill, under its own name: one skill with two
        // parts passes through the loop three times.
        foreach (var skill in GeneralCatalog.GetSkills(general).SelectMany(skill => skill.SubSkills.Prepend(skill)))
        {
            // This one only describes what 殉情 has become.
            if (skill.Name != "强化殉情" && !GameAudioManager.HasSkillAudio(general, skill.Name))
                yield return $"{general}: no line for 【{skill.Name}】 in GeneralVoiceCatalog.json";
            // 双雄 makes a duel, which needs no row.
            var hasRow = Expansion16Controller.HasButton(skill.Name) || Player.Conversions.Exists(conversion => conversion.Skill == skill.Name);
            // Unequal means that just one of the two holds: active without a row, or a row for a
            // skill that is not active. Both or neither pass.
            if (skill.IsActive != hasRow && skill.Name != "双雄")
                yield return $"{general}: 【{skill.Name}】 is active in the catalog or has a row in ActiveSkills or Player.Conversions, but not both";
            // A description with 出牌阶段限一次 needs a field whose attribute names the same skill, sign
            // by sign; whether anything sets that field is for NeverSet to tell.
            if (Limit().IsMatch(skill.Description) && !Forgetful.Contains(skill.Name))
                yield return $"{general}: 【{skill.Name}】 has a limit, and no field marked [ThisTurn(\"{skill.Name}\")] that counts its uses";
        }
    }

    private static IEnumerable<string> Of(CardType type)
    {
        var card = CardFactory.Create(type, CardSuit.Spade, 1);
        if (card.type != type)
            yield return $"{type}: no card in CardFactory";
        if (!Deck.Exists(card => card.type == type) && !SkillMade.Contains(type))
            yield return $"{type}: no row in CardCatalog";
        // The name of the enum member itself counts as no name, so a display name must differ from
        // it.
        if (Card.GetDisplayName(type) == type.ToString())
            yield return $"{type}: no name in Card.GetDisplayName";
        if (card.IsDelayedTrick && !DerivedSkillLinks.TextOf("延时锦囊").Contains(card.DisplayName))
            yield return $"{type}: not among the 延时锦囊 of DerivedSkillLinks";
        if (card.category == CardCategory.Trick && Expansion16Controller.DamageCard(card) && !DerivedSkillLinks.TextOf("伤害锦囊").Contains(card.DisplayName))
            yield return $"{type}: not among the 伤害锦囊 of DerivedSkillLinks";
        if (GameplayAssets.Load<Picture>($"Cards/{type}") is null)
            yield return $"{type}: no picture Cards/{type}";
        // A type without a voice needs no sounds, and the method ends here for it: a check that
        // concerns all types must stand above this line.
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
        if (!Deck.Exists(card => Player.IsEquipment(card, key)) && !SkillMadeEquipment.Contains(key))
            yield return $"{key}: no row in CardCatalog";
        foreach (var address in new[] { $"Cards/{key}", $"Pieces/gear-{key}" })
        {
            if (GameplayAssets.Load<Picture>(address) is null)
                yield return $"{key}: no picture {address}";
        }
        var sound = $"Audio/Effects/{GameAudioManager.EffectOf(key)}";
        if (GameplayAssets.Load<Sound>(sound) is null)
            yield return $"{key}: no sound {sound}";
    }

    private static IEnumerable<string> SkillsThatExist()
        => from skills in GeneralCatalog.Skills.Values.Concat(Expansion16Catalog.Skills.Values)
           from skill in skills
           from part in skill.SubSkills.Prepend(skill)
           select part.Name;

    /// <summary>The name on a card is drawn, so that no search finds it; tools/cards.cs has noted it.</summary>
    private static IEnumerable<string> OldNamesOnCards()
        => from file in ContentFolder.Files("Cards/*.svg")
           let note = CardNote().Match(File.ReadAllText(file)).Groups[1].Value
           where note != ""
           let name = string.Concat(note.Split(' ').Select(sign => (char)int.Parse(sign, NumberStyles.HexNumber)))
           where !Names.Contains(name)
           select $"{Path.GetRelativePath(ContentFolder.Root, file)}: bears the name {name}, and no card does; dotnet run tools/cards.cs draws it anew";

    /// <summary>Only the news may say what something was called before.</summary>
    private static IEnumerable<string> OldNamesInTexts()
        => TextsOfCode().Except([GameUpdateService.CurrentReleaseNotes])
            .Concat(new[] { "*.scene", "*.template", "*.json" }.SelectMany(ContentFolder.Files).Select(File.ReadAllText))
            .SelectMany(text => NameInText().Matches(text)).Select(found => found.Groups[1].Value).Distinct().Where(name => !Names.Contains(name))
            .Select(name => $"【{name}】: texts call something so, and nothing bears this name");

    /// <summary>What pages and skills are called does not pass through <see cref="ContentProfile"/>.</summary>
    private static IEnumerable<string> OldNamesOfGenerals()
        => new[] { "*.scene", "*.template" }.SelectMany(ContentFolder.Files).SelectMany(file => QuotedText().Matches(File.ReadAllText(file)))
            .Select(found => found.Groups[1].Value).Concat(SkillsThatExist()).Distinct().Where(text => ContentProfile.Scrub(text) != text)
            .Select(text => $"{text}: a page or skill is called so, and ContentProfile has another name for this general");

    /// <summary>All that a card may bear, and texts may put between 【 and 】.</summary>
    private static HashSet<string> Names { get; } =
    [
        .. DerivedSkillLinks.Catalog.Select(target => target.Name),
        .. Enum.GetValues<CardType>().Select(Card.GetDisplayName),
        .. DerivedSkillLinks.BlockerNames,
        .. NameInText().Matches(LandlordRules.Skills).Select(found => found.Groups[1].Value),
        // Only heads a question.
        "额外目标",
    ];

    private static IEnumerable<string> TextsOfCode()
    {
        // Reads the assembly's file, whose user-string heap holds the literals that methods load.
        // Arguments of attributes are kept elsewhere, so a skill named only in an attribute does
        // not turn up.
        using var file = new PEReader(File.OpenRead(typeof(Player).Assembly.Location));
        var reader = file.GetMetadataReader();
        for (var text = MetadataTokens.UserStringHandle(0); !(text = reader.GetNextHandle(text)).IsNil;)
            yield return reader.GetUserString(text);
    }

    /// <summary>Every text that the game's code hands to <see cref="Expansion16Controller.Has"/>: a misspelt one costs the whole skill.</summary>
    private static HashSet<string> SkillsAskedFor()
    {
        // A match needs ten bytes: the load with its token, then at once the call with the token
        // of Has. A skill name is therefore found only when it is a literal and the last argument;
        // one passed through a variable is not seen.
        const byte LoadText = 0x72;
        const byte Call = 0x28;
        // Has must stay a single public method, as GetMethod finds no private one and throws on
        // overloads. Its token holds only within its own module, so the searched code has to be of
        // the same assembly.
        var has = typeof(Expansion16Controller).GetMethod(nameof(Expansion16Controller.Has))!.MetadataToken;
        var found = new HashSet<string>();
        foreach (var code in GameCode)
        {
            for (var at = 0; at + 10 <= code.Length; at++)
            {
                if (code[at] == LoadText && code[at + 5] == Call && BitConverter.ToInt32(code, at + 6) == has)
                    found.Add(typeof(Player).Module.ResolveString(BitConverter.ToInt32(code, at + 1)));
            }
        }
        return found;
    }

    /// <summary>A mark without a row stops the panel of its seat. The keys are what <see cref="ExpansionGeneralMarks"/> hands to itself first.</summary>
    private static IEnumerable<string> HalfMarks()
    {
        // Looks for this followed by a literal. Token 0x70000123 is stored as 23 01 00 70, so its
        // last byte, five places after this, must be 0x70, which sorts out chance matches.
        const byte This = 0x02, LoadText = 0x72, Text = 0x70;
        List<string> shown = [..
            from method in MethodsOf(typeof(Player).Assembly)
            where method.DeclaringType == typeof(ExpansionGeneralMarks) && !method.IsStatic
            let code = method.GetMethodBody()!.GetILAsByteArray()!
            from at in Enumerable.Range(0, code.Length)
            where code[at] == This && code.ElementAtOrDefault(at + 1) == LoadText && code.ElementAtOrDefault(at + 5) == Text
            select "Mark_" + method.Module.ResolveString(BitConverter.ToInt32(code, at + 2))];
        var rows = MarkRow().Matches(File.ReadAllText(Path.Combine(ContentFolder.Root, "UI/BattlePlayerPanel.template"))).Select(row => row.Value);
        // Compares both ways: with A and B shown and rows for B and C, A and C are reported.
        // Except also makes a repeated mark count once.
        return shown.Except(rows).Concat(rows.Except(shown))
            .Select(mark => $"{mark}: is shown by ExpansionGeneralMarks or has a row in BattlePlayerPanel.template, but not both");
    }

    /// <summary>A limit that is never counted.</summary>
    private static IEnumerable<FieldInfo> NeverSet()
    {
        // A store is five bytes, the instruction and the field's token. Chance matches only add
        // tokens to set, so they can hide an unset field but not accuse one that is set.
        const byte SetField = 0x7D;
        var set = new HashSet<int>();
        foreach (var code in GameCode)
        {
            for (var at = 0; at + 5 <= code.Length; at++)
            {
                if (code[at] == SetField)
                    set.Add(BitConverter.ToInt32(code, at + 1));
            }
        }
        // MethodsOf leaves constructors out, so a value from an initializer does not count as
        // setting. Readonly fields are passed over, since no ordinary method can assign them.
        return typeof(Player).Assembly.GetTypes().SelectMany(FieldsOf)
            .Where(field => field.IsDefined(typeof(SkillMemoryAttribute)) && !field.IsInitOnly && !set.Contains(field.MetadataToken));
    }

    /// <summary>What the compiler has made of every method.</summary>
    private static List<byte[]> GameCode { get; } = [.. MethodsOf(typeof(Player).Assembly)
        .Select(method => method.GetMethodBody()?.GetILAsByteArray()).OfType<byte[]>()];

    /// <summary>
    /// DeclaredOnly gives each method once, under the type that declares it, and not again under
    /// its subclasses. GetTypes includes nested types, where the bodies of routines and of many
    /// lambdas stand.
    /// </summary>
    private static IEnumerable<MethodInfo> MethodsOf(Assembly assembly) => assembly.GetTypes()
        .SelectMany(type => type.GetMethods(
            BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly));

    private static MethodInfo? CalledBy(MethodInfo method, int token)
    {
        try
        {
            // A token inside a generic type or method may refer to its type parameters, so both
            // lists of arguments go along. A constructor resolves too, but is no MethodInfo and
            // becomes null.
            return method.Module.ResolveMethod(token, method.DeclaringType!.GetGenericArguments(), method.GetGenericArguments()) as MethodInfo;
        }
        catch (ArgumentException)
        {
            // These bytes only look like a call.
            return null;
        }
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

    /// <summary>
    /// Matches 出牌阶段限一次, and also words in between, as long as no 。 or ； parts them; the number is
    /// one sign long.
    /// </summary>
    [GeneratedRegex("(出牌阶段|每回合)[^。；]*限.次")]
    private static partial Regex Limit();

    /// <summary>
    /// name 6740 95EA gives 杀闪: signs as hexadecimal codes, parted by blanks. A drawing without
    /// such a note leaves the group empty and is passed over.
    /// </summary>
    [GeneratedRegex("<!-- name ([0-9A-F ]+) -->")]
    private static partial Regex CardNote();

    /// <summary>A part of a skill stands behind a point, as in 【双绷·阳】.</summary>
    [GeneratedRegex(@"【([\w（）/+-]+)[·】]")]
    private static partial Regex NameInText();

    [GeneratedRegex("\"([^\"\n]+)\"")]
    private static partial Regex QuotedText();

    /// <summary>
    /// The prefix is part of the match, which is why HalfMarks puts Mark_ before the names it reads
    /// from the code.
    /// </summary>
    [GeneratedRegex(@"\bMark_\w+")]
    private static partial Regex MarkRow();
}
