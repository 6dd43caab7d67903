using System.Globalization;
using NV.Activities.comprensiondelecturag3to5;

namespace NV.Baker.Spanish;

static class ComprensionDeLecturaG3to5Scene
{
    const int Each = 8, LongestAnswer = 26;

    /// <summary>The texts. Those at the end are the latest: their questions make datasets of their own, two texts in each.</summary>
    static readonly string[] _passages = ["es-g23-01", "es-g23-02", "es-g23-03", "es-g23-04", "es-g23-05", "es-g45-01", "es-g45-02",
        "es-g45-03", "es-g45-04", "es-g45-05", "es-g45-07", "es-g45-14", "es-g45-08", "es-g45-17", "es-g45-09", "es-g45-18", "es-g45-10",
        "es-g45-16", "es-g45-11", "es-g45-15", "es-g45-12", "es-g45-13", "es-g23-06", "es-g45-06"];

    /// <summary>
    /// The cable car with the answer rides up to the mountain. Whoever doesn't know opens the text again, at the page that helps.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity ComprensionDeLecturaG3to5()
    {
        var asked = _passages.SelectMany((passage, i) => Table.Of("passage-questions").Where(row => row["id"] == passage)
            .Select(row => (Row: row.WithAnswersUpTo(LongestAnswer), Book: i + 1, Pages: Books.PagesOf(passage))))
            .Select(asked => (asked.Row, asked.Book, asked.Pages, Page: asked.Row.PageIn(asked.Pages) + 1))
            .OrderBy(asked => asked.Row.Addition).Chunk(Each).Where(set => set.Length == Each).ToList();
        return Stage.Activity<ComprensionDeLecturaG3to5>(questions: Questionnaire.OfDatasets(asked.Select(set => set
            .Select(asked => new comprensiondelecturag3to5QuestionData
            {
                SkillName = "Comprensión de lectura", Bookshelf = "Textos", BackgroundAltText = "Un teleférico sube sobre una ciudad.",
                BookCoverAltText = Table.Of("passages").First(row => row["id"] == asked.Row["id"])["title"],
                StrategyHintAltText = "Toca para leer el texto.",
                BookNumber = asked.Book.ToString(CultureInfo.InvariantCulture), Question = asked.Row["question"], QuestionType = "Text",
                Correct = asked.Row["right"], Distractor1 = asked.Row["wrong_1"],
                Distractor2 = asked.Row["wrong_2"], ReferencePageNumber = asked.Page.ToString(CultureInfo.InvariantCulture),
            }).ToList())), play: s =>
        {
            var picture = new Sketch();
            var cars = picture.Answers("answer", Motions.Becomes("cable-car-on"), Motions.Swing).Spoken();
            var exercise = cars.AskAbout(s, picture.Mascot.Asks("…", most: 520),
                Books.ReferencePage(1000, 508, 106, top: 44, bottom: 464), say: "Tap the answer.").In(picture, // above the question
                Stage.Group("Hint", Paper.Card(220, 44, 16), Texts.Of("Toca para leer", 28))
                .At(1000, 585));
            var home = cars.Object.LocalPosition;
            exercise.BeforeShow(new MoveTo { Target = cars.Object, Position = home, IsLocal = true });
            exercise.AfterTell(new MoveTo { Target = cars.Object, IsLocal = true, Seconds = 1.8f, Ease = Ease.InCubic,
                Position = home + new Vector3(1150, 53, 0) / Stage.PixelsPerUnit }); // along the cable
            return Stage.Play(s.InOrder() with
            {
                Review =
                [
                    new("Ride back") { new MoveTo { Target = cars.Object, Position = home, IsLocal = true, Seconds = 1 }, Then("End") },
                ],
            }, picture.Mascot, exercise);
        }).About(SpokenLanguage.Spanish, asked.Select(set => set.SelectMany(asked => new AskedPage[]
        {
            new(asked.Book, 0, asked.Row["id"], ""), new(asked.Book, asked.Page, asked.Row["id"], asked.Pages[asked.Page - 1]),
        })));
    }
}
