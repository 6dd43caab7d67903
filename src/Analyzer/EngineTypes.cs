using Microsoft.CodeAnalysis;

namespace NV.Analyzer;

/// <summary>
/// Tells types whose objects can be destroyed: what derives from the engine's base class, and interfaces that such classes implement.
/// </summary>
sealed class EngineTypes
{
    readonly INamedTypeSymbol _base;
    readonly Lazy<HashSet<INamedTypeSymbol>> _interfaces;

    public EngineTypes(Compilation compilation, INamedTypeSymbol engineObject)
    {
        _base = engineObject;
        _interfaces = new(() =>
        {
            var found = new HashSet<INamedTypeSymbol>(SymbolEqualityComparer.Default);
            Collect(compilation.Assembly.GlobalNamespace, found);
            Collect(engineObject.ContainingAssembly.GlobalNamespace, found);
            return found;
        });
    }

    public bool Contains(ITypeSymbol type) => type switch
    {
        ITypeParameterSymbol parameter => parameter.ConstraintTypes.Any(Contains),
        { TypeKind: TypeKind.Interface } => IsOurs(type) && _interfaces.Value.Contains((INamedTypeSymbol)type.OriginalDefinition),
        _ => Derives(type),
    };

    bool Derives(ITypeSymbol? type)
    {
        for (; type != null; type = type.BaseType)
            if (SymbolEqualityComparer.Default.Equals(type, _base)) return true;
        return false;
    }

    void Collect(INamespaceOrTypeSymbol place, HashSet<INamedTypeSymbol> found)
    {
        foreach (var member in place.GetMembers())
        {
            if (member is INamedTypeSymbol { TypeKind: TypeKind.Class } type && Derives(type))
                foreach (var implemented in type.AllInterfaces) found.Add(implemented.OriginalDefinition);
            if (member is INamespaceOrTypeSymbol inner) Collect(inner, found);
        }
    }

    /// <summary>The runtime's own interfaces are mostly met on other things.</summary>
    static bool IsOurs(ITypeSymbol type)
    {
        var outermost = type.ContainingNamespace;
        while (outermost is { ContainingNamespace.IsGlobalNamespace: false }) outermost = outermost.ContainingNamespace;
        return outermost?.Name != "System";
    }
}
