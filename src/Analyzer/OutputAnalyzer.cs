using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace NV.Analyzer;

/// <summary>Refuses actions that write a variable of the scene without saying so: its field has to be marked <c>[Output]</c>.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class OutputAnalyzer : DiagnosticAnalyzer
{
    public const string Id = "NV0003";

    static readonly DiagnosticDescriptor _rule = new(Id, "Output without its mark",
        "The action writes the variable '{0}': mark the field [Output]", "Engine", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [_rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterOperationAction(Check, OperationKind.SimpleAssignment, OperationKind.CompoundAssignment,
            OperationKind.CoalesceAssignment, OperationKind.Increment, OperationKind.Decrement, OperationKind.Invocation);
    }

    static void Check(OperationAnalysisContext context)
    {
        var variable = context.Operation switch
        {
            IAssignmentOperation { Target: IPropertyReferenceOperation target } => target.Instance,
            IIncrementOrDecrementOperation { Target: IPropertyReferenceOperation target } => target.Instance,
            IInvocationOperation { TargetMethod.Name: "Take" } call => call.Instance,
            _ => null,
        };
        if (variable is IConditionalAccessInstanceOperation)
        {
            var access = variable.Parent;
            while (access is not (null or IConditionalAccessOperation)) access = access.Parent;
            variable = (access as IConditionalAccessOperation)?.Operation;
        }
        if (variable is IFieldReferenceOperation { Field: { DeclaredAccessibility: not Accessibility.Private } field }
            && IsOrDerives(field.Type, "Var") && IsOrDerives(field.ContainingType, "MachineAction")
            && !field.GetAttributes().Any(static mark => mark.AttributeClass?.Name == "OutputAttribute"))
            context.ReportDiagnostic(Diagnostic.Create(_rule, variable.Syntax.GetLocation(), field.Name));
    }

    static bool IsOrDerives(ITypeSymbol? type, string name)
    {
        for (; type != null; type = type.BaseType)
            if (type.Name == name && type.ContainingNamespace?.ToDisplayString() == "NV.Engine") return true;
        return false;
    }
}
