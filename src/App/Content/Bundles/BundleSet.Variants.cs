using System.Text.RegularExpressions;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace AssetBundles;

/// <summary>Which of the variants of a bundle is loaded: <c>words.spanish_3</c> is that for Spanish and dataset 3.</summary>
public sealed partial class BundleSet
{
    /// <summary>
    /// Adds a bundle and all that it needs, in the variants for the student's language and the dataset; only those that exist.
    /// </summary>
    void LoadDependencies(BundleManifest manifest, string name, List<string> found)
    {
        if (found.Contains(name)) return;
        found.Add(name);
        var language = ActiveLanguage();
        foreach (var needed in manifest.DependenciesOf(name))
        {
            if (language == "" && needed.Contains("_lang.")) continue;
            if (!needed.Contains('.')) LoadDependencies(manifest, needed, found);
            else if (_dsLangRegex.Replace(needed, match => ActiveVariantMapper(match, language)) is var variant
                && manifest.NamesWithVariants.Contains(variant))
                LoadDependencies(manifest, variant, found);
        }
    }

    /// <summary>The language in which the student is helped; empty if that is the product's own.</summary>
    static string ActiveLanguage()
    {
        var language = SessionData.Instance.SupportLanguage;
        return language == Language.None || language == ProductSetting.Instance.DefaultLanguage ? "" : language.ToString()
            .ToLowerInvariant();
    }

    string ActiveVariantMapper(Match match, string language)
    {
        switch (match.Groups["lang"].Length > 0, match.Groups["ds"].Length > 0)
        {
            case (true, true): return $".{language}_{Dataset}";
            case (false, true): return "." + Dataset;
            case (true, false): return "." + language;
            default:
                Log.Warning($"Unknown variant: {match.Value}");
                return "";
        }
    }

    [GeneratedRegex(@"\.(?<lang>\D+?)?_?(?<ds>\d+)?$")]
    private static partial Regex _dsLangRegex { get; }

    [GeneratedRegex(@"^\w[\w.-]*$")]
    private static partial Regex FolderName { get; }
}
