using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace NV.Analyzer;

/// <summary>Refuses lines that nobody can read beside another file. A long text may go on: it isn't code.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LineLengthAnalyzer : DiagnosticAnalyzer
{
    public const string Id = "NV0002";

    /// <summary>Characters of a line, and of a text that may make it longer.</summary>
    const int Longest = 140, LongText = 40;

    static readonly DiagnosticDescriptor _rule = new(Id, "Long line", "The line has {0} characters: break it before column 140", "Style",
        DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [_rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterSyntaxTreeAction(Check);
    }

    static void Check(SyntaxTreeAnalysisContext context)
    {
        var text = context.Tree.GetText(context.CancellationToken);
        var root = context.Tree.GetRoot(context.CancellationToken);
        foreach (var line in text.Lines)
        {
            if (line.Span.Length <= Longest) continue;
            var isText = root.DescendantNodes(line.Span).Any(node => node.Span.Length > LongText && IsText(node));
            if (!isText) context.ReportDiagnostic(Diagnostic.Create(_rule, Location.Create(context.Tree, line.Span), line.Span.Length));
        }
    }

    static bool IsText(SyntaxNode node) => node is InterpolatedStringExpressionSyntax || node.IsKind(SyntaxKind.StringLiteralExpression);
}
