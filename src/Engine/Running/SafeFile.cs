namespace NV.Engine;

/// <summary>Writes whole files, so that a kill at any moment leaves the old content or the new.</summary>
public static class SafeFile
{
    /// <param name="survivesPowerCut">False is much faster, for what can be had again and shows when it is damaged.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool survivesPowerCut = true)
    {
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
