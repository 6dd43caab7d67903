using static NV.Baker.Stage;

namespace NV.Baker.Spanish;

/// <summary>The ship of the parrot that learns new words, for both activities about them.</summary>
static class Flags
{
    /// <summary>A sail with a passage; what tells the meaning of a word is hoisted beside it.</summary>
    public static Reading On(Sketch picture)
    {
        var finds = Finds(Hoisted(134, 352), Hoisted(134, 352, 496), Hoisted(112, 330, 446, 562));
        return picture.Reading((510, 72, 700, 108), finds, LabelsBeside(950, 248));

        static IEnumerable<SceneObject> Hoisted(float height, params float[] places) =>
            places.Select(y => Find(Art("signal-flag-place", height), "signal-flag", height, 965, y));
    }
}
