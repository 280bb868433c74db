using System.Linq.Expressions;
using System.Reflection;

namespace Pelwick.Gameplay;

/// <summary>
/// On a field in which a skill remembers something for a while: what is not so marked lasts until its skill ends it. What is
/// forgotten is 0, false, none or empty, so a field counts the uses that were made, and not those that are left.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public abstract class SkillMemoryAttribute(string skill) : Attribute
{
    private static readonly Dictionary<(Type Owner, Type Mark), Action<object>> forgetting = [];

    public string Skill => skill;

    /// <summary>Empties the fields that bear this mark.</summary>
    public static void Forget<TMark>(params ReadOnlySpan<object> owners) where TMark : SkillMemoryAttribute
    {
        foreach (var owner in owners)
        {
            var key = (owner.GetType(), typeof(TMark));
            if (!forgetting.TryGetValue(key, out var forget))
                forgetting[key] = forget = CompileForgetting(owner.GetType(), typeof(TMark));
            forget(owner);
        }
    }

    /// <summary>Every turn empties some fifty fields of every seat: one by one, reflection takes twenty times as long.</summary>
    private static Action<object> CompileForgetting(Type owner, Type mark)
    {
        var marked = owner.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(field => field.IsDefined(mark));
        var memory = Expression.Parameter(typeof(object));
        var steps = new List<Expression> { Expression.Empty() };
        foreach (var field in marked)
        {
            var place = Expression.Field(Expression.Convert(memory, owner), field);
            steps.Add(field.IsInitOnly ? Expression.Call(place, "Clear", null) : Expression.Assign(place, Expression.Default(field.FieldType)));
        }
        return Expression.Lambda<Action<object>>(Expression.Block(steps), memory).Compile();
    }
}

/// <summary>Forgotten on every seat when a turn begins, whoever's it is.</summary>
public class ThisTurnAttribute(string skill) : SkillMemoryAttribute(skill);

/// <summary>Forgotten when a play phase of the seat begins, extra ones included, and with the turn.</summary>
public sealed class ThisPlayPhaseAttribute(string skill) : ThisTurnAttribute(skill);

/// <summary>Lasts from one turn of the seat to its next.</summary>
public sealed class UntilOwnTurnAttribute(string skill) : SkillMemoryAttribute(skill);
