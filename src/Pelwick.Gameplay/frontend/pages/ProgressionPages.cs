/*
 * Holds the spoken lines of the opening and finds the picture of a general for them. A line names
 * its speaker only as text, so OpeningSpeaker matches that text against the catalog, and
 * StoryPortrait turns an id into a picture. Both texts of a line pass through ContentProfile.Scrub
 * once, when the type is initialised.
 */
namespace Pelwick.Gameplay;

/// <summary>The story that opens the game, and the pictures of those who take part in it.</summary>
public static partial class ProgressionPages
{
    public readonly record struct Line(string Speaker, string Text);

    public static readonly Line[] Opening =
    [
        Scrubbed("旁白", "烽烟压城。五虎将循着异响，在残城前遇见岑铁肘与奶蛙。"),
        Scrubbed("Tarnovel", "青龙偃月在此。二位若挡路，便请亮招。"),
        Scrubbed("岑铁肘", "五个人？正好，一并留下。"),
        Scrubbed("奶蛙", "别只顾着看刀，我这边也会出牌。"),
        Scrubbed("Brisdane", "二哥，俺先替你吼开他们的阵！"),
        Scrubbed("Drummet", "我护住后阵，诸位放手一战。"),
        Scrubbed("Selkavin", "敌虽只有二人，不可轻敌。"),
        Scrubbed("Olvercast", "老夫的箭已经搭上弦了。"),
        Scrubbed("旁白", "刀光与箭影同时掠过城门，战斗开始。"),
    ];

    /// <summary>The general who speaks; none for the narrator.</summary>
    public static GeneralId? OpeningSpeaker(string name)
        => GeneralCatalog.Definitions.Values.FirstOrDefault(general => general.Name == name)?.Id;

    /// <summary>
    /// Tries the story cutouts first, then the other art, and stops at the first picture found. Two
    /// generals have a framed cutout that goes before the plain one.
    /// </summary>
    public static Picture? StoryPortrait(GeneralId id)
        => (id is GeneralId.Beskorn or GeneralId.VerEz ? BattlePortraits.LoadSprite($"Generals/StoryCutouts/{id}Framed") : null)
            ?? BattlePortraits.LoadSprite($"Generals/StoryCutouts/{id}")
            ?? BattlePortraits.LoadSprite($"Generals/FullArt/{id}")
            ?? BattlePortraits.LoadSprite($"Generals/BattleArt/{id}")
            ?? BattlePortraits.GetForGeneral(id);

    public static Picture? StoryDialoguePortrait(GeneralId id) => StoryPortrait(id);

    private static Line Scrubbed(string speaker, string text) => new(ContentProfile.Scrub(speaker), ContentProfile.Scrub(text));
}
