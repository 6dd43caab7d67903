using NV.Activities.FluentReader;

namespace NV.Baker.English;

static class FluentReaderScene
{
    /// <summary>The child reads a page of a story aloud, hears itself and reads again, and sends what its teacher will hear.</summary>
    [Recipe("2-5", Trains.Books)]
    static Activity FluentReader() => Stage.Activity<FluentReader>("stage", s => Stage.ReadAloud(s, "Read this aloud.",
        s.Text(q => q.SkillName), s.Text(q => q.BookTitle), s.Text(q => q.ReadingPassage),
        ("The Goalie Who Watched Birds", "en-g23-01"),
        ("The Missing Word", "en-g23-02"),
        ("Three Hearts and No Bones", "en-g23-03"),
        ("A Kite to Say Sorry", "en-g45-01"),
        ("The Substitute Rooster", "en-g45-02"),
        ("Walking on the Ceiling", "en-g45-03")));
}
