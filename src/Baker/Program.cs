using NV.Baker;

if (args is ["Art", var sheet, .. var words])
{
    var count = ArtSheet.Draw(sheet, words);
    Console.WriteLine(count > 0 ? $"{count} drawings are in '{sheet}'." : "There is no such drawing.");
    return count > 0 ? 0 : 1;
}
if (args is not [var contentFolder, .. var window] || window.Length > 1)
{
    Console.Error.WriteLine("""
        Usage: NV.Baker CONTENT-FOLDER [PROCESS]
        With the number of a process, its window may open once there is a file ".baking"; the rest is baked meanwhile.
               NV.Baker Art FILE.png [WORD…]
        Shows all drawings, or those with such words in their names.
        """);
    return 2;
}
var (folder, begun) = (Path.GetFullPath(contentFolder), DateTime.UtcNow);
var waiting = window is [var process] ? new WaitingWindow(folder, int.Parse(process)) : null;
if (!new Bakery(folder, Recipe.FindAll(typeof(Stage).Assembly), waiting).Bake()) return 1;
File.Delete(Path.Combine(folder, ".baking")); // of one that was killed
var mark = Path.Combine(folder, ".baked");
File.WriteAllText(mark, "");
File.SetLastWriteTimeUtc(mark, begun); // an edit made meanwhile counts as new
return 0;
