using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Operations;

namespace NV.Analyzer;

/// <summary>Tells what is kept over time from what was looked up just now.</summary>
static class Storage
{
    public static bool IsKept(IOperation operation) => operation switch
    {
        IFieldReferenceOperation => true,
        IPropertyReferenceOperation property => IsStorage(property.Property),
        ILocalReferenceOperation local => IsKeptOverWait(local.Syntax, local.Local),
        IParameterReferenceOperation parameter => IsKeptOverWait(parameter.Syntax, parameter.Parameter),
        _ => false,
    };

    /// <summary>
    /// Properties that hold or hand out a field. Those of other assemblies answer for themselves, unless they give a reference to
    /// the field itself. Arguments of events are gone before anything is destroyed.
    /// </summary>
    static bool IsStorage(IPropertySymbol property)
    {
        if (property.ReturnsByRef) return true;
        if (property.IsIndexer || property.ContainingType.BaseType?.Name == "EventArgs") return false;
        foreach (var reference in property.DeclaringSyntaxReferences)
        {
            if (reference.GetSyntax() is not PropertyDeclarationSyntax declaration) continue;
            if (declaration.ExpressionBody?.Expression is IdentifierNameSyntax field)
                return property.ContainingType.GetMembers(field.Identifier.Text).Any(static member => member is IFieldSymbol);
            return declaration.AccessorList?.Accessors.All(static accessor => accessor is { Body: null, ExpressionBody: null }) ?? false;
        }
        return false;
    }

    /// <summary>A routine waits between the last writing of the variable and this use, or in a loop around the use.</summary>
    static bool IsKeptOverWait(SyntaxNode use, ISymbol variable)
    {
        SyntaxNode? body = use.FirstAncestorOrSelf<SyntaxNode>(static node => node is BaseMethodDeclarationSyntax
            or LocalFunctionStatementSyntax or AnonymousFunctionExpressionSyntax);
        if (body == null || variable.DeclaringSyntaxReferences.FirstOrDefault() is not { } declaration) return false;
        var waits = body.DescendantNodes(node => node == body
            || node is not (LocalFunctionStatementSyntax or AnonymousFunctionExpressionSyntax))
            .Where(static node => node is YieldStatementSyntax or AwaitExpressionSyntax).ToList();
        if (waits.Count == 0) return false;

        var written = declaration.Span.End;
        foreach (var assignment in body.DescendantNodes().OfType<AssignmentExpressionSyntax>())
            if (assignment.Span.End < use.SpanStart && assignment.Left is IdentifierNameSyntax name
                && name.Identifier.Text == variable.Name)
                written = Math.Max(written, assignment.Span.End);
        var loop = use.Ancestors().TakeWhile(node => node != body).LastOrDefault(node =>
            node is WhileStatementSyntax or DoStatementSyntax or ForStatementSyntax or CommonForEachStatementSyntax
                && node.SpanStart >= written);
        return waits.Any(wait => (wait.SpanStart >= written && wait.Span.End <= use.SpanStart)
            || (loop?.Span.Contains(wait.Span) ?? false));
    }
}
