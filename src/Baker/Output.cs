namespace NV.Baker;

static class Output
{
    /// <summary>Whole or not at all, also when the build is stopped meanwhile.</summary>
    public static void Write(string file, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var draft = $"{file}.{Guid.NewGuid():N}";
        File.WriteAllBytes(draft, content);
        File.Move(draft, file, overwrite: true);
    }
}
