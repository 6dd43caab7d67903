using static NV.Baker.Stage;

namespace NV.Baker.Spanish;

/// <summary>The ship of the parrot that learns new words, for both activities about them.</summary>
static class Flags
{
    /// <summary>A sail with a passage; what tells the meaning of a word is hoisted beside it.</summary>
    public static Reading On(Sketch picture)
    {
        const float height = 112;
        return picture.Reading((510, 72, 700, 108), Finds("signal-flag-place", "signal-flag", height, [(965, 330), (965, 446), (965, 562)]),
            LabelsBeside(965, 248));
    }
}
