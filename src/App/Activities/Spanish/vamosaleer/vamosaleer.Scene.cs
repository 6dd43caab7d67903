using NV.Baker.English;
using NV.Activities.vamosaleer;

namespace NV.Baker.Spanish;

static class vamosaleerScene
{
    const string Name = "vamosaleer";

    /// <summary>The child reads a book or a comic with a voice at its side, and learns what its new words mean.</summary>
    [Recipe("1-3", Trains.Books)]
    static Activity Vamosaleer() => ReadingBooks.ReadBooks(new vamosaleer(), "treehouse", Name,
        BuiltBooks.Glossaries<vamosaleerQuestionData>("es"), ScreenReaderLanguages.Spanish);

    [Recipe]
    static Activity Books() => BuiltBooks.Shelf(Name, "es");
}
