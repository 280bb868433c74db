using System.Reflection;

namespace Pelwick.Gameplay;

/// <summary>
/// On a field in which a skill remembers something for a while: what is not so marked lasts until its skill ends it. What is
/// forgotten is 0, false, none or empty, so a field counts the uses that were made, and not those that are left.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public abstract class SkillMemoryAttribute(string skill) : Attribute
{
    private static readonly Dictionary<(Type Owner, Type Mark), FieldInfo[]> marked = [];

    public string Skill => skill;

    /// <summary>Empties the fields that bear this mark.</summary>
    public static void Forget<TMark>(params ReadOnlySpan<object> owners) where TMark : SkillMemoryAttribute
    {
        foreach (var owner in owners)
        {
            foreach (var field in Marked(owner.GetType(), typeof(TMark)))
            {
                if (field.IsInitOnly)
                    field.FieldType.GetMethod("Clear")!.Invoke(field.GetValue(owner), null);
                else
                    field.SetValue(owner, null);
            }
        }
    }

    private static FieldInfo[] Marked(Type owner, Type mark)
    {
        if (!marked.TryGetValue((owner, mark), out var fields))
        {
            fields = [.. owner.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(field => field.IsDefined(mark))];
            marked[(owner, mark)] = fields;
        }
        return fields;
    }
}

/// <summary>Forgotten on every seat when a turn begins, whoever's it is.</summary>
public class ThisTurnAttribute(string skill) : SkillMemoryAttribute(skill);

/// <summary>Forgotten when a play phase of the seat begins, extra ones included, and with the turn.</summary>
public sealed class ThisPlayPhaseAttribute(string skill) : ThisTurnAttribute(skill);

/// <summary>Lasts from one turn of the seat to its next.</summary>
public sealed class UntilOwnTurnAttribute(string skill) : SkillMemoryAttribute(skill);
