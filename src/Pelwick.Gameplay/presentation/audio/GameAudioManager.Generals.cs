/*
 * Chooses recorded lines and music for a general's skills, kills and death from the entries of
 * GeneralVoiceLibrary. For a skill, each entry is scored against the normalised name and cue, and
 * only the best lines and the best music go on, to Say and PlaySpecialMusic. A player's hash code
 * identifies the speaker, and the times kept for each speaker, skill and cue suppress quick
 * repeats. Voices may be decoded ahead of time; ForgetVoices releases them and clears the state
 * kept about speakers.
 */
using System.Text;

namespace Pelwick.Gameplay;

// What the generals say, and the music that some of them bring along.
public partial class GameAudioManager
{
    private const float SkillRepeatInterval = 0.12f;
    private const float KillMusicSeconds = 12;

    /// <summary>A line recorded for exactly this moment wins over every line that only fits the skill's name.</summary>
    private const int CueScore = 10;
    /// <summary>
    /// An exact name must score above a mere common beginning, and both below CueScore, or a line
    /// made for the moment could lose to a general one.
    /// </summary>
    private const int SameNameScore = 3;
    private const int SimilarNameScore = 1;

    private readonly Dictionary<(int Actor, string Skill, string? Cue), float> lastSkillCueTimes = [];

    /// <summary>Decoded for this scene.</summary>
    private readonly HashSet<Sound> preparedVoices = [];

    public virtual void PlayGeneralSkill(Player? player, string? skillName, string? voiceCue = null)
    {
        if (!player.Exists())
            return;
        // Without animations no scene speaks them.
        var areLastWords = player.IsDead
            && SpecialSkillCinematicController.TryDescribe(player, skillName, out var kind, out _) && kind == SpecialSkillKind.Death;
        // The hash code is the same speaker key that PlayKillVoice and PlayDeathVoice hand to Say,
        // so the three must change together.
        PlayGeneralSkillSnapshot(
            player.generalId, player.GetHashCode(), skillName, voiceCue, areLastWords ? DeathVoicePriority : GeneralSkillVoicePriority);
    }

    /// <summary>Takes values instead of a seat: a scene speaks for the general who began it, whoever sits there by now.</summary>
    public void PlayGeneralSkillSnapshot(
        GeneralId general, int actorKey, string? skillName, string? voiceCue = null, int priority = GeneralSkillVoicePriority)
    {
        // Lines and music compete separately, so a line that fits its cue with 20 does not push
        // out music, which can reach 3 at most.
        List<GeneralVoiceLibrary.Entry> lines = [], music = [];
        var (bestLine, bestMusic) = (0, 0);
        foreach (var (entry, score) in FindSkillAudio(general, skillName, voiceCue))
        {
            if (entry.kind == "bgm")
                AddBestMatch(music, ref bestMusic, entry, score);
            else
                AddBestMatch(lines, ref bestLine, entry, score);
        }
        // Leaving here keeps the index below valid and records no time for a skill without any
        // recording.
        if (lines.Count + music.Count == 0)
            return;

        // The name comes from the chosen entry, not from the caller. Two spellings that lead to
        // the same entry thus share one repeat limit.
        var skill = NormalizeSkill((lines.Count > 0 ? lines : music)[0].skill);
        var key = (actorKey, skill, voiceCue);
        if (Clock.RealTime - lastSkillCueTimes.GetValueOrDefault(key, float.NegativeInfinity) < SkillRepeatInterval)
            return;
        // Such lines are not begun again while one of the chosen ones is still playing. Music
        // starts regardless of this.
        var letsFinish = (general == GeneralId.King && skill == "啤酒洗礼") || lines.Exists(line => line.avoidOverlap);
        if (!letsFinish || !IsVoiceAlreadyPlaying(lines))
            Say(actorKey, lines, priority);
        if (music.Count > 0)
            PlaySpecialMusic(PickAny(music).resourcePath, SpecialMusicDuration(general, skill));
        // Noted even if the line was held back above, so the next 0.12 s are closed to the same
        // speaker, skill and cue either way.
        lastSkillCueTimes[key] = Clock.RealTime;
    }

    public bool HasSkillAudio(Player? player, string? skillName, string? voiceCue = null)
        => player.Exists() && HasSkillAudio(player.generalId, skillName, voiceCue);

    internal static bool HasSkillAudio(GeneralId general, string? skillName, string? voiceCue = null)
        => FindSkillAudio(general, skillName, voiceCue).Any();

    /// <summary>Loads what <see cref="PlayGeneralSkillSnapshot"/> may need a moment later.</summary>
    public void PrepareGeneralSkillSnapshot(GeneralId general, string? skillName, string? voiceCue = null)
    {
        // Takes every match, not just the best, and music entries too.
        foreach (var (entry, _) in FindSkillAudio(general, skillName, voiceCue))
            PrepareVoice(entry);
    }

    /// <summary>One general each frame.</summary>
    public virtual IEnumerator PrepareBattleVoices(IEnumerable<Player> players)
    {
        HashSet<GeneralId> prepared = [];
        foreach (var player in players)
        {
            // Empty seats and generals already prepared are passed over without costing a frame,
            // since the yield comes only after a general's entries.
            if (!player.Exists() || !prepared.Add(player.generalId))
                continue;
            foreach (var entry in GeneralVoiceLibrary.GetEntries(player.generalId))
            {
                if (entry.kind != "bgm")
                    PrepareVoice(entry);
            }
            yield return null;
        }
    }

    public virtual void PlayKillVoice(Player? player)
    {
        if (!player.Exists())
            return;
        Say(player.GetHashCode(), FindKind(player.generalId, "kill"), KillVoicePriority);
        // The entry must be filed under exactly this name once normalised, while music for a death
        // needs only to contain one of two words.
        PlayMusicOf(player.generalId, skill => skill == "击杀", KillMusicSeconds);
    }

    public virtual void PlayDeathVoice(Player? player)
    {
        if (!player.Exists())
            return;
        // Recorded before the line is requested, whether or not the general has one, and kept
        // until ForgetVoices.
        fallen[player.GetHashCode()] = player;
        Say(player.GetHashCode(), FindKind(player.generalId, "death"), DeathVoicePriority);
        PlayMusicOf(player.generalId, IsDeathCue, SpecialMusicDuration(player.generalId, "阵亡"));
    }

    /// <summary>The name without white space and the signs by which names are joined and set off.</summary>
    internal static string NormalizeSkill(string? text)
    {
        var kept = new StringBuilder();
        foreach (var letter in text ?? "")
        {
            // Full-width signs count like their plain forms, so "A（B）" and "A + B" both become
            // "AB". Letter case is kept.
            if (!char.IsWhiteSpace(letter) && !"()+,-/·（）＋，【】".Contains(letter))
                kept.Append(letter);
        }
        return kept.ToString();
    }

    /// <summary>All lines and music that could answer, with how well they fit.</summary>
    private static IEnumerable<(GeneralVoiceLibrary.Entry Entry, int Score)> FindSkillAudio(
        GeneralId general, string? skillName, string? voiceCue)
    {
        var skill = NormalizeSkill(SkillLookupName(general, skillName));
        // Without a name nothing matches, even if a cue was given. The check also keeps an empty
        // name from counting as the beginning of every other.
        if (skill.Length == 0)
            yield break;
        var cue = NormalizeSkill(voiceCue);
        foreach (var entry in GeneralVoiceLibrary.GetEntries(general))
        {
            if (entry.kind is not ("skill" or "other" or "bgm"))
                continue;
            var filedUnder = NormalizeSkill(entry.skill);
            var score = ScoreSkillMatch(skill, filedUnder);
            // A cue replaces the score by name instead of adding to it. An entry with that cue
            // gets 20 whatever skill it is filed under, one filed under the cue as its name gets
            // 10, and the rest keep 3, 1 or 0. Music is judged by name alone.
            if (cue.Length > 0 && entry.kind != "bgm")
            {
                if (NormalizeSkill(entry.cue) == cue)
                    score = 2 * CueScore;
                else if (filedUnder == cue)
                    score = CueScore;
            }
            if (score > 0)
                yield return (entry, score);
        }
    }

    /// <summary>The big dog's one skill is listed under another name.</summary>
    private static string? SkillLookupName(GeneralId general, string? skillName)
        => general == GeneralId.DaGouJiao && skillName == "大狗嚼" ? "撕咬" : skillName;

    /// <summary>
    /// The empty catalog name is ruled out first because every text starts with it. Otherwise "AB"
    /// against "AB" gives 3, "AB" against "A" or "ABC" gives 1, and "AB" against "B" gives 0.
    /// </summary>
    private static int ScoreSkillMatch(string eventSkill, string catalogSkill)
        => catalogSkill.Length == 0 ? 0
            : eventSkill == catalogSkill ? SameNameScore
            : eventSkill.StartsWith(catalogSkill, StringComparison.Ordinal)
                || catalogSkill.StartsWith(eventSkill, StringComparison.Ordinal) ? SimilarNameScore
            : 0;

    /// <summary>
    /// Keeps all entries that tie for the best score. Scores of 1, 3, 3, 1 leave the two with 3:
    /// the first is cleared away and the last refused. The caller starts bestScore at 0 with an
    /// empty list.
    /// </summary>
    private static void AddBestMatch(
        List<GeneralVoiceLibrary.Entry> choices, ref int bestScore, GeneralVoiceLibrary.Entry entry, int score)
    {
        if (score < bestScore)
            return;
        if (score > bestScore)
            choices.Clear();
        bestScore = score;
        choices.Add(entry);
    }

    private static List<GeneralVoiceLibrary.Entry> FindKind(GeneralId general, string kind)
        => [.. GeneralVoiceLibrary.GetEntries(general).Where(entry => entry.kind == kind)];

    /// <summary>
    /// Compares loaded clips, so it relies on LoadClip giving an equal Sound for the same path.
    /// </summary>
    private bool IsVoiceAlreadyPlaying(List<GeneralVoiceLibrary.Entry> choices)
        => choices.Exists(choice => LoadClip(choice.resourcePath) is { } clip && voices.IsPlaying(clip));

    private void PlayMusicOf(GeneralId general, Predicate<string> isWanted, float seconds)
    {
        var music = FindKind(general, "bgm").FindAll(entry => isWanted(NormalizeSkill(entry.skill)));
        if (music.Count > 0)
            PlaySpecialMusic(PickAny(music).resourcePath, seconds);
    }

    /// <summary>Not by the game's own chance: the same match takes the same course, whatever is heard.</summary>
    private static GeneralVoiceLibrary.Entry PickAny(List<GeneralVoiceLibrary.Entry> entries) => entries[Random.Shared.Next(entries.Count)];

    /// <summary>
    /// An upper limit in seconds, since SpecialMusicRoutine stops at the clip's own end if that
    /// comes first. Beskorn gets 30 for a death and otherwise falls through to 25.
    /// </summary>
    private static float SpecialMusicDuration(GeneralId general, string skill) => general switch
    {
        GeneralId.Trevallic => 18,
        GeneralId.Korrimund => 20,
        GeneralId.Beskorn when IsDeathCue(skill) => 30,
        _ => 25,
    };

    private static bool IsDeathCue(string skill) => skill.Contains("阵亡") || skill.Contains("死亡");

    /// <summary>The line, decoded until another scene comes.</summary>
    public Sound? PrepareVoice(GeneralVoiceLibrary.Entry entry)
    {
        var clip = LoadClip(entry.resourcePath);
        // Add is true only the first time, so a clip shared by several entries is prepared once. A
        // missing file gives null and leaves the set alone.
        if (clip is not null && preparedVoices.Add(clip))
            clip.Prepare();
        return clip;
    }

    /// <summary>All generals together would take a hundred megabytes.</summary>
    private void ForgetVoices()
    {
        lastSkillCueTimes.Clear();
        waitingLines.Clear();
        fallen.Clear();
        foreach (var clip in preparedVoices)
            clip.Forget();
        // Emptied only after each clip was told to forget. A clip left in the set would not be
        // prepared again when it is next needed.
        preparedVoices.Clear();
    }

    // Nothing here calls what follows.
    public void PlayGeneralSkill(Player? player)
    {
        if (player.Exists())
            PlayGeneralSkill(player, GeneralCatalog.Get(player.generalId).SkillName);
    }
}
