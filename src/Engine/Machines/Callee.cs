using System.Collections.Concurrent;
using System.Reflection;

namespace NV.Engine;

/// <summary>
/// The method or property that a call by name leads to. Only members that components of the application and the engine declare themselves
/// can be called, not those that every object has, nor those by which the engine handles components.
/// </summary>
sealed class Callee
{
    static readonly ConcurrentDictionary<Call, Callee?> _known = new();

    readonly MethodInvoker _invoker;
    readonly Type[] _types;
    readonly object?[] _defaults;

    Callee(MethodInfo method)
    {
        var parameters = method.GetParameters();
        _invoker = MethodInvoker.Create(method);
        _types = [.. parameters.Select(parameter => parameter.ParameterType)];
        _defaults =
            [.. parameters.Select(parameter => parameter.HasDefaultValue ? parameter.DefaultValue : NoneOf(parameter.ParameterType))];
        Result = method.ReturnType;
    }

    public Type Result { get; }

    /// <summary>
    /// The method, or the property if there are no arguments, whose parameters are nearest to the given types; null stands for no value.
    /// </summary>
    public static Callee? Find(Type target, string name, Type?[] arguments) => _known.GetOrAdd(new(target, name, arguments), static call =>
    {
        MethodInfo? best = null;
        var bestDistance = int.MaxValue;
        // by name: the runtime keeps a description of each member that it was asked for
        foreach (var method in call.Target.GetMember(call.Name, MemberTypes.Method, BindingFlags.Instance | BindingFlags.Public)
            .Cast<MethodInfo>())
        {
            if (!method.DeclaringType!.IsSubclassOf(typeof(Component)) || method.IsGenericMethod
                || method.IsSpecialName) continue;
            // Of two that fit alike, the one nearer to the component's own class wins.
            if (Distance(method.GetParameters(), call.Arguments) is not { } distance || distance > bestDistance
                || (distance == bestDistance && !method.DeclaringType.IsSubclassOf(best!.DeclaringType!))) continue;
            (best, bestDistance) = (method, distance);
        }
        if (best == null && call.Arguments.Length == 0) best = Getter(call.Target, call.Name);
        return best == null ? null : new(best);
    });

    /// <summary>Calls it. The arguments in the span are replaced by converted ones.</summary>
    public object? Invoke(Component target, Span<object?> arguments)
    {
        for (var i = 0; i < arguments.Length; i++)
            arguments[i] = arguments[i] == null ? _defaults[i] : _types[i].IsInstanceOfType(arguments[i]) ? arguments[i]
                : Conversion.To(_types[i], arguments[i]);
        if (arguments.Length == _types.Length) return _invoker.Invoke(target, arguments);
        return _invoker.Invoke(target, (object?[])[.. arguments, .. _defaults.AsSpan(arguments.Length)]);
    }

    static MethodInfo? Getter(Type target, string name)
    {
        for (var type = target; type != null && type != typeof(object); type = type.BaseType)
            if (type.GetProperty(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)?.GetGetMethod()
                is { } getter) return getter;
        return null;
    }

    static int? Distance(ParameterInfo[] parameters, Type?[] arguments)
    {
        if (arguments.Length > parameters.Length) return null;
        var sum = 0;
        for (var i = 0; i < parameters.Length; i++)
        {
            var parameter = parameters[i];
            if (parameter.ParameterType.IsByRefLike || parameter.ParameterType.IsByRef) return null;
            if (i >= arguments.Length && !parameter.HasDefaultValue) return null;
            if ((i < arguments.Length ? Conversion.Distance(arguments[i], parameter.ParameterType) : 1) is not { } distance) return null;
            sum += distance;
        }
        return sum;
    }

    static object? NoneOf(Type type) => type.IsValueType ? Activator.CreateInstance(type) : null;

    readonly struct Call(Type target, string name, Type?[] arguments) : IEquatable<Call>
    {
        public readonly Type Target = target;
        public readonly string Name = name;
        public readonly Type?[] Arguments = arguments;

        public bool Equals(Call other) => Target == other.Target && Name == other.Name && Arguments.AsSpan().SequenceEqual(other.Arguments);
        public override bool Equals(object? other) => other is Call call && Equals(call);
        public override int GetHashCode() => HashCode.Combine(Target, Name, Arguments.Length, Arguments.Length > 0 ? Arguments[0] : null);
    }
}
