namespace AssetBundles;

/// <summary>
/// Downloaded bundles, kept over restarts by the hash of their content: the same content is not fetched twice, whichever server or
/// version folder it lies in. Any thread may use it.
/// </summary>
/// <param name="leastFree">Room on the disk that is left to what children do: bundles can be fetched again.</param>
sealed class BundleCache(string folder, long leastFree = 1L << 28)
{
    const int HashLength = 32;
    const long MostBytes = 1L << 30;

    public static BundleCache OfThisRun => new(Run.Current.Options.DataFolder is { Length: > 0 } data ? Path.Combine(data, "bundles") : "");

    public bool Has(string hash) => File.Exists(FileOf(hash));

    /// <summary>A damaged file is removed, and counts as missing.</summary>
    public Bundle? Find(string hash)
    {
        if (FileOf(hash) is not { } file || !Has(hash)) return null;
        try
        {
            var bundle = Bundle.Read(file);
            if (bundle.Hash == hash)
            {
                File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
                return bundle;
            }
        }
        catch (InvalidDataException) { }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { return null; }
        Remove(file);
        return null;
    }

    /// <summary>Stores a bundle. If there is no room, it will be downloaded again next time.</summary>
    public void Keep(string hash, byte[] bytes)
    {
        if (FileOf(hash) is not { } file || Free() < leastFree) return;
        try { SafeFile.Write(file, bytes); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>Removes the bundles that haven't been used for the longest time. This happens while the program runs.</summary>
    public void Trim()
    {
        if (Directory.Exists(folder)) Task.Run(RemoveOldest);
    }

    void RemoveOldest()
    {
        var (size, files) = (0L, new DirectoryInfo(folder).GetFiles());
        var most = Math.Min(MostBytes, files.Sum(file => file.Length) + Free() - leastFree);
        foreach (var file in files.OrderByDescending(file => file.LastWriteTimeUtc))
            if ((size += file.Length) > most || file.Name.Length != HashLength) Remove(file.FullName);
    }

    /// <summary>How many bytes are free on the disk; plenty where nobody knows.</summary>
    long Free()
    {
        try { return new DriveInfo(Path.GetDirectoryName(folder)!).AvailableFreeSpace; }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException) { return 1L << 50; }
    }

    /// <summary>The file for a hash; null for a text that is none, or without a folder.</summary>
    string? FileOf(string hash) => folder != "" && hash.Length == HashLength && hash.All(char.IsAsciiHexDigitLower)
        ? Path.Combine(folder, hash) : null;

    static void Remove(string file)
    {
        try { File.Delete(file); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { }
    }
}
