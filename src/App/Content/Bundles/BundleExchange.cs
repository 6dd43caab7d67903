using NV.Network;

namespace AssetBundles;

/// <summary>
/// Brings a bundle: from the cache, from the content folder, or from a media server. Only a whole bundle with the content that the manifest
/// promises arrives and is kept; anything else is a failed attempt. A server that is still making the bundle answers with status 202 and
/// the percentage that is there, and is asked again.
/// </summary>
sealed class BundleExchange(string url, string hash) : WebExchange("GET", url)
{
    const int InTheMaking = 202, AskAgain = 150; // milliseconds

    static readonly PerRun<Progress> _progress = new(() => new());

    readonly Progress _shown = _progress.Value;
    readonly BundleCache _cache = BundleCache.OfThisRun;
    readonly string _content = Path.GetFullPath(Run.Current.Options.ContentFolder + "/");

    /// <summary>
    /// The bundle that has come; null when the attempt failed, also where the server sent something else in good order: then there is a
    /// <see cref="Fault"/>.
    /// </summary>
    public Bundle? Bundle { get; private set; }

    public string Fault { get; private set; } = "";

    /// <summary>
    /// The percentage that is there of a bundle for which this run waits while the server makes it; -1 when there is none.
    /// </summary>
    public static int Percent => _progress.Value.Percent;

    public bool IsCached => _cache.Has(hash);

    protected override async Task Carry()
    {
        if ((Bundle = _cache.Find(hash)) is not null) return;
        var address = new Uri(Url);
        if (address.IsFile) await ReadFile(address.LocalPath);
        else
        {
            await base.Carry();
            if (Status is InTheMaking) await AskUntilMade();
            if (Status is not 200) return;
        }
        try
        {
            var bundle = Bundle.Read(Bytes, Url);
            BundleFile.Verify(Bytes);
            if (hash != "" && bundle.Hash != hash) throw new InvalidDataException("its content is not what the manifest says");
            if (!address.IsFile) _cache.Keep(hash, Bytes);
            Bundle = bundle;
        }
        catch (InvalidDataException exception) { Fault = exception.Message; }
    }

    async Task AskUntilMade()
    {
        try
        {
            while (Status is InTheMaking)
            {
                GiveTime();
                _shown.Percent = int.TryParse(Text, out var percent) ? percent : 0;
                await Task.Delay(AskAgain, GivenUp);
                await base.Carry();
            }
        }
        finally { _shown.Percent = -1; }
    }

    async Task ReadFile(string path)
    {
        if (!Path.GetFullPath(path).StartsWith(_content, StringComparison.Ordinal))
            throw new InvalidDataException($"'{path}' is not in the content folder.");
        Bytes = await File.ReadAllBytesAsync(path);
    }

    sealed class Progress { public volatile int Percent = -1; }
}
