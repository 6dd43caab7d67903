using NV.Activities.FluentReaderEsp;

namespace NV.Baker.Spanish;

static class FluentReaderEspScene
{
    /// <summary>
    /// The child reads a page of a Spanish story aloud, hears itself and reads again, and sends what its teacher will hear.
    /// </summary>
    [Recipe("2-5", Trains.Books)]
    static Activity FluentReaderEsp() => Stage.Activity<FluentReaderEsp>("stage", s => Stage.ReadAloud(s, "Lee en voz alta.",
        s.Text(q => q.SkillName), s.Text(q => q.BookTitle), s.Text(q => q.ReadingPassage),
        ("Una bicicleta y tres opiniones", "es-g23-01"),
        ("El perro que sabía qué día era", "es-g23-02"),
        ("Jardineras bajo la tierra", "es-g23-03"),
        ("El árbol número dos", "es-g45-01"),
        ("El sastre de los espantapájaros", "es-g45-02"),
        ("El animal que no quiso crecer", "es-g45-03")));
}
