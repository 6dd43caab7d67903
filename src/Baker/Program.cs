using NV.Baker;

if (args is not [var contentFolder])
{
    Console.Error.WriteLine("Usage: NV.Baker CONTENT-FOLDER");
    return 2;
}
return new Bakery(Path.GetFullPath(contentFolder), Recipe.FindAll(typeof(Stage).Assembly)).Bake() ? 0 : 1;
