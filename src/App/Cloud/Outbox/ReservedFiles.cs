namespace NV.Cloud;

/// <summary>
/// Files that can be written even when the disk is full. Each begins as a spare file, which has taken its room on the disk before. If the
/// program is killed while it writes, the file has either the old content or the new one, with blanks after it.
/// </summary>
/// <param name="count">Spare files.</param>
/// <param name="length">The length of each file. Longer contents get as much room as there is.</param>
class ReservedFiles(string folder, int count, int length)
{
    readonly DirectoryInfo _spares = new(Path.Combine(folder, "spare"));

    /// <summary>Makes the spare files, as far as there is room for them.</summary>
    public void Reserve()
    {
        _spares.Create();
        var whole = 0;
        foreach (var spare in _spares.EnumerateFiles())
            if (spare.Length < length) spare.Delete();
            else whole++;
        for (; whole < count; whole++)
        {
            var spare = Path.Combine(_spares.FullName, $"{Guid.NewGuid():N}");
            try { File.WriteAllBytes(spare, new byte[length]); }
            catch (IOException)
            {
                File.Delete(spare);
                return;
            }
        }
    }

    /// <param name="survivesPowerCut">Takes much longer. Use it for things that can't be had again.</param>
    public void Write(string file, byte[] content, bool survivesPowerCut)
    {
        Reserve();
        var spare = _spares.EnumerateFiles().FirstOrDefault() ?? throw new IOException("The disk is full.");
        using (var stream = spare.OpenWrite())
        {
            stream.Write(content);
            var rest = new byte[Math.Max(stream.Length - stream.Position, 0)];
            Array.Fill(rest, (byte)' ');
            stream.Write(rest);
            stream.Flush(survivesPowerCut);
        }
        File.Move(spare.FullName, file, overwrite: true);
        Reserve(); // at once, before something else takes the room of the old file
    }

    public void Delete(string file)
    {
        File.Delete(file);
        Reserve();
    }
}
