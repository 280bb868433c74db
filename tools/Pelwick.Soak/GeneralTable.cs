namespace Pelwick.Soak;

/// <summary>How often each general sat at a table and won, and how often each of his skills made itself known there.</summary>
public static class GeneralTable
{
    private sealed class Row
    {
        public int Played;
        public double Wins;

        /// <summary>The wins that a seat of that table and side has on average.</summary>
        public double Expected;

        public readonly Dictionary<string, int> Skills = [];
    }

    public static void Print(int matchesPerTable)
    {
        var rows = Enum.GetValues<GeneralId>().ToDictionary(general => general, _ => new Row());
        SkillPresentation.Fired += Note;
        // The story has a cast of its own.
        foreach (var table in Table.All.Where(table => table.Mode != GameMode.Prologue))
        {
            for (var seed = 0; seed < matchesPerTable; seed++)
            {
                var match = new HeadlessMatch(table, seed);
                if (match.Play() is not { } results)
                    continue;
                var average = results.Average(result => result.Won ? 1.0 : 0);
                foreach (var (seat, won) in results)
                {
                    if (!match.Generals.TryGetValue(seat, out var general))
                        continue;
                    var row = rows[general];
                    row.Played++;
                    row.Wins += won ? 1 : 0;
                    row.Expected += average;
                }
            }
        }
        SkillPresentation.Fired -= Note;

        Console.WriteLine("played   won  (against the table's average), skills fired in each match");
        foreach (var (general, row) in rows.OrderByDescending(row => (row.Value.Wins - row.Value.Expected) / Math.Max(1, row.Value.Played)))
        {
            var played = Math.Max(1, row.Played);
            var skills = GeneralCatalog.GetSkills(general).Select(skill => $"{skill.Name} {(double)row.Skills.GetValueOrDefault(skill.Name) / played:0.00}");
            var others = row.Skills.Keys.Where(name => GeneralCatalog.GetSkills(general).TrueForAll(skill => skill.Name != name))
                .Select(name => $"({name} {(double)row.Skills[name] / played:0.00})");
            Console.WriteLine($"{row.Played,6} {100 * row.Wins / played,5:0.0} % {100 * (row.Wins - row.Expected) / played,+6:+0.0;-0.0}  {(int)general,2} "
                + $"{GeneralCatalog.Get(general).Name}: {string.Join(", ", skills.Concat(others))}");
        }

        void Note(Player seat, string skill)
        {
            // Some announce which side or effect of the skill it is, and the dog calls its own by a shorter name.
            var name = skill == "撕咬" ? "大狗嚼" : skill.Split('·')[0];
            rows[seat.generalId].Skills[name] = rows[seat.generalId].Skills.GetValueOrDefault(name) + 1;
        }
    }
}
