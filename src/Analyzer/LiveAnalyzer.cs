using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace NV.Analyzer;

/// <summary>
/// Refuses null tests that take a destroyed engine object for a living one: <c>?.</c>, <c>??</c>, <c>??=</c>, <c>is null</c>,
/// <c>is { }</c>, and <c>==</c> through an interface. Only what is kept over time can have been destroyed meanwhile, so results of
/// look-ups are left alone.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LiveAnalyzer : DiagnosticAnalyzer
{
    public const string Id = "NV0001";

    static readonly DiagnosticDescriptor _rule = new(Id, "Null test that misses destroyed objects",
        "'{0}' may have been destroyed, which '{1}' doesn't notice: test '{0}.Live'", "Engine", DiagnosticSeverity.Warning,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [_rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(static start =>
        {
            if (start.Compilation.GetTypeByMetadataName("NV.Engine.EngineObject") is not { } engineObject) return;
            var types = new EngineTypes(start.Compilation, engineObject);
            start.RegisterOperationAction(operation => Check(operation, types),
                OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment, OperationKind.IsPattern,
                OperationKind.Binary);
        });
    }

    static void Check(OperationAnalysisContext context, EngineTypes types)
    {
        var (tested, sign) = context.Operation switch
        {
            IConditionalAccessOperation access => (access.Operation, "?."),
            ICoalesceOperation coalesce => (coalesce.Value, "??"),
            ICoalesceAssignmentOperation assignment => (assignment.Target, "??="),
            IIsPatternOperation test when IsNullTest(test.Pattern) => (test.Value, "is"),
            IBinaryOperation { OperatorKind: BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals, OperatorMethod: null } comparison =>
                (IsNull(comparison.RightOperand) ? comparison.LeftOperand : IsNull(comparison.LeftOperand) ? comparison.RightOperand : null,
                    "=="),
            _ => default,
        };
        while (tested is IConversionOperation { IsImplicit: true } conversion) tested = conversion.Operand;
        if (tested?.Type == null || !types.Contains(tested.Type) || !Storage.IsKept(tested)) return;
        context.ReportDiagnostic(Diagnostic.Create(_rule, tested.Syntax.GetLocation(), tested.Syntax, sign));
    }

    static bool IsNullTest(IPatternOperation pattern) => pattern switch
    {
        INegatedPatternOperation negated => IsNullTest(negated.Pattern),
        IConstantPatternOperation constant => IsNull(constant.Value),
        IRecursivePatternOperation recursive => SymbolEqualityComparer.Default.Equals(recursive.MatchedType, recursive.InputType)
            && !AsksForDestroyed(recursive),
        _ => false,
    };

    static bool AsksForDestroyed(IRecursivePatternOperation pattern) =>
        pattern.PropertySubpatterns.Any(static part => part.Member is IPropertyReferenceOperation { Property.Name: "IsDestroyed" });

    static bool IsNull(IOperation operation)
    {
        while (operation is IConversionOperation conversion) operation = conversion.Operand;
        return operation.ConstantValue is { HasValue: true, Value: null };
    }
}
