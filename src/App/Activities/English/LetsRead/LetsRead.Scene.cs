using NV.Activities.letsread;

namespace NV.Baker.English;

static class LetsReadScene
{
    const string Name = "letsread";

    /// <summary>The child reads a book or a comic with a voice at its side, and learns what its new words mean.</summary>
    [Recipe("1-3", Trains.Books)]
    static Activity LetsRead() => ReadingBooks.ReadBooks(new LetsRead(), "library", Name,
        BuiltBooks.Glossaries<LetsRead.letsreadQuestionData>("en"));

    [Recipe]
    static Activity Books() => BuiltBooks.Shelf(Name, "en");
}
