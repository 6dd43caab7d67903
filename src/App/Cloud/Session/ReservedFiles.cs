using System.Text;

namespace NV.Cloud;

/// <summary>
/// Small files that are written even when the disk is full: each begins as a spare one, whose room was taken before. A kill at any
/// moment leaves the old text or the new, with blanks after it.
/// </summary>
class ReservedFiles(string folder)
{
    /// <summary>Enough for a school day without a connection; almost all texts are shorter.</summary>
    const int Count = 32, Length = 64 * 1024;

    readonly DirectoryInfo _spares = new(Path.Combine(folder, "spare"));

    /// <summary>Takes the room as far as there is any.</summary>
    public void Reserve()
    {
        _spares.Create();
        var whole = 0;
        foreach (var spare in _spares.EnumerateFiles())
            if (spare.Length < Length) spare.Delete();
            else whole++;
        for (; whole < Count; whole++)
        {
            var spare = Path.Combine(_spares.FullName, $"{Guid.NewGuid():N}");
            try { File.WriteAllBytes(spare, new byte[Length]); }
            catch (IOException)
            {
                File.Delete(spare);
                return;
            }
        }
    }

    /// <param name="survivesPowerCut">Takes much longer: for what can't be had again.</param>
    public void Write(string file, string text, bool survivesPowerCut)
    {
        Reserve();
        var spare = _spares.EnumerateFiles().FirstOrDefault() ?? throw new IOException("The disk is full.");
        using (var stream = spare.OpenWrite())
        {
            stream.Write(Encoding.UTF8.GetBytes(text));
            var rest = new byte[Math.Max(stream.Length - stream.Position, 0)];
            Array.Fill(rest, (byte)' ');
            stream.Write(rest);
            stream.Flush(survivesPowerCut);
        }
        File.Move(spare.FullName, file, overwrite: true);
        Reserve(); // at once, before others take the room of the old file
    }

    public void Delete(string file)
    {
        File.Delete(file);
        Reserve();
    }
}
