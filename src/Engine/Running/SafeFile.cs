namespace NV.Engine;

/// <summary>Writes whole files, and their folders, so that a kill at any moment leaves the old content or the new.</summary>
public static class SafeFile
{
    /// <param name="survivesPowerCut">Takes much longer: for what can't be had again.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool survivesPowerCut = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var draft = $"{path}.{Guid.NewGuid():N}.new";
        try
        {
            using (var stream = new FileStream(draft, FileMode.CreateNew))
            {
                stream.Write(content);
                stream.Flush(survivesPowerCut);
            }
            File.Move(draft, path, overwrite: true);
        }
        catch
        {
            File.Delete(draft);
            throw;
        }
    }
}
