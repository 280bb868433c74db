using System.Reflection;

namespace Pelwick.Platform;

/// <summary>A public field or property of a component that a content file can set.</summary>
internal sealed class Member
{
    private static readonly Dictionary<Type, Dictionary<string, Member>> Known = [];

    private readonly MemberInfo info;
    private Action<object, object?>? set;
    private bool? isRequired;

    private Member(MemberInfo info, Type type)
    {
        this.info = info;
        Type = type;
        Element = Values.ElementOf(type);
        IsReference = IsSceneObject(Element ?? type);
        Count = info.GetCustomAttribute<CountAttribute>()?.Count;
    }

    public string Name => info.Name;

    public Type Type { get; }

    /// <summary>What a list or array holds; none for anything else.</summary>
    public Type? Element { get; }

    /// <summary>Whether it names other objects of the tree.</summary>
    public bool IsReference { get; }

    /// <summary>How many objects it must name, where that is fixed.</summary>
    public int? Count { get; }

    /// <summary>Whether code relies on its being set: the type does not admit null.</summary>
    public bool IsRequired => isRequired ??= !Type.IsValueType && Nullability().WriteState == NullabilityState.NotNull;

    /// <summary>Every member of a component type by name. Fields marked NonSerialized belong to the running game.</summary>
    public static Dictionary<string, Member> Of(Type type)
    {
        if (Known.TryGetValue(type, out var members))
            return members;
        members = [];
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
        {
            if (!field.IsInitOnly && !field.IsDefined(typeof(NonSerializedAttribute)))
                members.TryAdd(field.Name, new(field, field.FieldType));
        }
        foreach (var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public))
        {
            if (property.SetMethod is { IsPublic: true } && property.GetIndexParameters().Length == 0)
                members.TryAdd(property.Name, new(property, property.PropertyType));
        }
        return Known[type] = members;
    }

    /// <summary>By its name, whose first letter may be small in a file.</summary>
    public static Member? Find(Type type, string name)
    {
        var members = Of(type);
        return members.GetValueOrDefault(name) ?? members.GetValueOrDefault(char.ToUpperInvariant(name[0]) + name[1..]);
    }

    public object? Get(object target)
        => info is FieldInfo variable ? variable.GetValue(target) : ((PropertyInfo)info).GetValue(target);

    public void Set(object target, object? value) => (set ??= MakeSetter())(target, value);

    /// <summary>Whether everything that it must name is there.</summary>
    public bool IsComplete(object target) => !IsReference || !IsRequired || Get(target) switch
    {
        SceneObject thing => thing.Exists(),
        IReadOnlyCollection<SceneObject> things => things.Count == (Count ?? things.Count) && things.All(thing => thing.Exists()),
        _ => false,
    };

    private NullabilityInfo Nullability()
    {
        var context = new NullabilityInfoContext();
        return info is FieldInfo variable ? context.Create(variable) : context.Create((PropertyInfo)info);
    }

    private static bool IsSceneObject(Type type) => typeof(SceneObject).IsAssignableFrom(type);

    private Action<object, object?> MakeSetter()
    {
        if (info is FieldInfo field)
            return field.SetValue;
        var setter = ((PropertyInfo)info).SetMethod!;
        // A typed delegate: the general call by reflection would first compile a stub for every property.
        var wrap = typeof(Member).GetMethod(nameof(Wrap), BindingFlags.Static | BindingFlags.NonPublic)!;
        return (Action<object, object?>)wrap.MakeGenericMethod(setter.DeclaringType!, Type).Invoke(null, [setter])!;
    }

    private static Action<object, object?> Wrap<TTarget, TValue>(MethodInfo setter)
    {
        var set = setter.CreateDelegate<Action<TTarget, TValue>>();
        return (target, value) => set((TTarget)target, (TValue)value!);
    }
}
