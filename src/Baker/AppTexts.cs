using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace NV.Baker;

/// <summary>The texts in the application's code, and the names of its fields: so scripts know variables.</summary>
static class AppTexts
{
    static readonly Lazy<HashSet<string>> _all = new(Read);

    /// <summary>Whether a script may write a variable of that name: it may be put together of several texts.</summary>
    public static bool MayMake(string name) => _all.Value.Contains(name)
        || _all.Value.Any(text => text.Length > 3 && (name.StartsWith(text, StringComparison.Ordinal)
            || name.EndsWith(text, StringComparison.Ordinal)));

    static HashSet<string> Read()
    {
        using var file = new PEReader(File.OpenRead(typeof(DatasetScript).Assembly.Location));
        var code = file.GetMetadataReader();
        var texts = new HashSet<string>();
        for (var text = MetadataTokens.UserStringHandle(1); !text.IsNil; text = code.GetNextHandle(text))
            texts.Add(code.GetUserString(text));
        texts.UnionWith(code.FieldDefinitions.Select(field => code.GetString(code.GetFieldDefinition(field).Name)));
        return texts;
    }
}
