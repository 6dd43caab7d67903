/*
 * Reads an expression tree without making the call in it, and builds a CallMethod from the
 * member's name and arguments. An argument that is itself a variable is kept as that variable, so
 * each later call reads its current value. Any other argument is evaluated once, here, and keeps
 * that value.
 */
using System.Linq.Expressions;

namespace NV.Engine;

/// <summary>Turns a call written in a recipe into data.</summary>
static class CallReader
{
    public static CallMethod Read(Component target, Expression call, Var? into)
    {
        while (call is UnaryExpression { NodeType: ExpressionType.Convert } conversion) call = conversion.Operand;
        // The member must be called on the lambda's parameter itself; a chain such as
        // x.Child.Run() is refused. Only the name is kept, and Callee picks the overload later
        // from the argument types.
        return call switch
        {
            MethodCallExpression { Object: ParameterExpression } method => new(target, method.Method.Name,
                [.. method.Arguments.Zip(method.Method.GetParameters(), (argument, parameter) =>
                    ReadArgument(argument, parameter.ParameterType))]) { Result = into },
            MemberExpression { Expression: ParameterExpression } property => new(target, property.Member.Name) { Result = into },
            _ => throw new ArgumentException($"'{call}' is no plain call of a method of {target.GetType().Name}."),
        };
    }

    static Var ReadArgument(Expression argument, Type type)
    {
        // Evaluating this expression yields the Var object, not the value in it.
        if (Variable(argument) is { } variable) return (Var)Evaluate(variable)!;
        if (VariableFinder.IsIn(argument))
            throw new ArgumentException($"'{argument}': a variable stands alone in a call; work it out in an action before.");
        return (Var)Activator.CreateInstance(typeof(Var<>).MakeGenericType(type), Evaluate(argument))!;
    }

    /// <summary>The variable under the conversions that made a value of it.</summary>
    static Expression? Variable(Expression argument)
    {
        while (argument is UnaryExpression { NodeType: ExpressionType.Convert } conversion) argument = conversion.Operand;
        return argument.Type.IsAssignableTo(typeof(Var)) ? argument : null;
    }

    /// <summary>
    /// The lambda has no parameters, so an argument that uses the recipe's own parameter can't be
    /// evaluated. Interpretation spares compiling code that runs once.
    /// </summary>
    static object? Evaluate(Expression expression) =>
        Expression.Lambda(expression).Compile(preferInterpretation: true).DynamicInvoke();

    /// <summary>
    /// Looks for a variable anywhere inside an argument. In score.Value + 1 it finds score, whose
    /// type derives from Var; evaluated here, the sum would stay at its first value.
    /// </summary>
    sealed class VariableFinder : ExpressionVisitor
    {
        bool _found;

        public static bool IsIn(Expression expression)
        {
            var finder = new VariableFinder();
            finder.Visit(expression);
            return finder._found;
        }

        public override Expression? Visit(Expression? node)
        {
            _found |= node?.Type.IsAssignableTo(typeof(Var)) ?? false;
            return base.Visit(node);
        }
    }
}
