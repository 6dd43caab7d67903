using NV.Activities.FluentReaderEsp;

namespace NV.Baker.Spanish;

static class FluentReaderEspScene
{
    /// <summary>
    /// The child reads a page of a Spanish story aloud by a campfire, hears itself and reads again, and sends what its teacher will hear.
    /// </summary>
    [Recipe("2-5", Trains.Books)]
    static Activity FluentReaderEsp() => Stage.Activity<FluentReaderEsp>("campfire", s => Recordings.ReadAloud(s,
        Cast.Mascot(120).At(236, 205).With("fox", 250, 430, 500).With("owl", 180, 250, 500), "Lee en voz alta.",
        s.Text(q => q.SkillName), s.Text(q => q.BookTitle), s.Text(q => q.ReadingPassage)));
}
