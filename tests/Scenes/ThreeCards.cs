namespace NV.Baker.Tests;

static class ThreeCards
{
    /// <summary>Tap the picture whose word rhymes with the one you hear.</summary>
    [Recipe]
    static ProgramScene Build()
    {
        return new("ThreeCards")
        {
            Stage.Background("meadow"),
            Stage.PictureCard("fish").At(332, 368),
            Stage.PictureCard("bear").At(640, 368),
            Stage.PictureCard("sun").At(948, 368),
        };
    }
}
