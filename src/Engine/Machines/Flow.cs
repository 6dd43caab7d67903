using System.Linq.Expressions;

namespace NV.Engine;

/// <summary>The words of a machine's recipe, for <c>using static</c>.</summary>
public static class Flow
{
    /// <summary>Leads to a state when all actions of this one have finished.</summary>
    public static Transition Then(string state) => new(Transition.Finished, state);

    public static Transition On(string eventName, string state) => new(eventName, state);

    /// <summary>
    /// Calls a method of a script: <c>Call(script, s => s.SetupQuestion(question))</c>. The call is read, not run; a variable
    /// stands in it like a value.
    /// </summary>
    public static CallMethod Call<T>(T target, Expression<Action<T>> call) where T : Component => CallReader.Read(target, call.Body, null);

    /// <summary>Calls a method of a script, or reads a property, and keeps the result.</summary>
    public static CallMethod Call<T, TResult>(T target, Expression<Func<T, TResult>> call, Var<TResult>? into = null) where T : Component =>
        CallReader.Read(target, call.Body, into);
}
