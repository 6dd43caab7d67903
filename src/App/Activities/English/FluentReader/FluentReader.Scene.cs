using NV.Activities.FluentReader;

namespace NV.Baker.English;

static class FluentReaderScene
{
    /// <summary>The child reads a page of a story aloud to a whale, hears itself and reads again, and sends what its teacher will hear.</summary>
    [Recipe("2-5", Trains.Books)]
    static Activity FluentReader() => Stage.Activity<FluentReader>("whale-bay", s => Stage.ReadAloud(s,
        Stage.LiveMascot().With("whale", 300, 330, 500, hasShadow: false), "Read this aloud.",
        s.Text(q => q.SkillName), s.Text(q => q.BookTitle), s.Text(q => q.ReadingPassage)));
}
