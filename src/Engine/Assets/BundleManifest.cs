namespace NV.Engine;

/// <summary>What belongs to one activity: its bundles, with their variants, dependencies and hashes.</summary>
public sealed class BundleManifest : Asset
{
    readonly Dictionary<string, BundleRecord> _bundles = [];

    internal BundleManifest(IEnumerable<BundleRecord> bundles)
    {
        foreach (var bundle in bundles) _bundles.Add(bundle.Name, bundle);
    }

    public IReadOnlyList<string> Names => [.. _bundles.Keys];

    /// <summary>The bundles that exist in variants, with the ending that tells the variant: <c>words.spanish_1</c>.</summary>
    public IReadOnlyList<string> NamesWithVariants => [.. _bundles.Keys.Where(name => Path.GetExtension(name) != "")];

    /// <summary>Everything that a bundle needs, also indirectly, in order.</summary>
    public IReadOnlyList<string> DependenciesOf(string name)
    {
        var found = new List<string>();
        Collect(name);
        found.Remove(name);
        return found;

        void Collect(string from)
        {
            if (!_bundles.TryGetValue(from, out var bundle)) return;
            foreach (var needed in bundle.DependsOn)
            {
                if (found.Contains(needed)) continue;
                found.Add(needed);
                Collect(needed);
            }
        }
    }

    /// <summary>The hash of a bundle's content, as <see cref="Bundle.Hash"/> has it; empty for one that is not listed.</summary>
    public string HashOf(string name) => _bundles.TryGetValue(name, out var bundle) ? bundle.Hash : "";

    internal static BundleManifest Read(string name, ReadOnlyMemory<byte> data)
    {
        var reader = new DataReader(data);
        var bundles = new BundleRecord[reader.Count()];
        for (var i = 0; i < bundles.Length; i++)
        {
            var (bundle, hash) = (reader.Text(), reader.Text());
            var dependsOn = new string[reader.Count()];
            for (var j = 0; j < dependsOn.Length; j++) dependsOn[j] = reader.Text();
            bundles[i] = new(bundle, hash, dependsOn);
        }
        return new(bundles) { Name = name };
    }

    internal byte[] Write()
    {
        var data = new DataBuffer();
        data.Count(_bundles.Count);
        foreach (var bundle in _bundles.Values)
        {
            data.Text(bundle.Name);
            data.Text(bundle.Hash);
            data.Count(bundle.DependsOn.Count);
            foreach (var needed in bundle.DependsOn) data.Text(needed);
        }
        return data.Written.ToArray();
    }
}

/// <param name="DependsOn">Only what it needs itself.</param>
sealed record BundleRecord(string Name, string Hash, IReadOnlyList<string> DependsOn);
