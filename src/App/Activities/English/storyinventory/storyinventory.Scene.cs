using System.Globalization;
using NV.Activities.storyinventory;

namespace NV.Baker.English;

static class storyinventoryScene
{
    /// <summary>On a meadow the child collects who is in a story, where it happens, what goes wrong, and how it ends.</summary>
    [Recipe("K-2", Trains.Texts, after: "LetsRead")]
    static Activity storyinventory() => Stage.Activity<StoryInventory>(play: s =>
    {
        var picture = new Sketch();
        return Stage.Play(s.InOrder(), picture.Mascot, picture.Answers("answer", Motions.Leap(90), Motions.Swing).Spoken()
            .AskAbout(s, picture.Mascot.Asks("…", most: 480), Books.ReferencePage(1010, 130), es: "Toca la respuesta.").In(picture));
    }).About(SpokenLanguage.English, Table.Beside("questions").Datasets().Select(rows => rows.SelectMany(row =>
        Books.PagesFor(BookText.Of($"en-book-{row["BookNumber"]}"), Number(row["BookNumber"]), Number(row["ReferencePageNumber"])))));

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
