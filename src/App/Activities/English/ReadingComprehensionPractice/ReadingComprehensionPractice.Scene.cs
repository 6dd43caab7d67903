using System.Globalization;
using Question = NV.Activities.ReadingComprehensionPractice.ReadingComprehensionPractice.ReadingComprehensionPracticeQuestionData;
using Script = NV.Activities.ReadingComprehensionPractice.ReadingComprehensionPractice;

namespace NV.Baker.English;

static class ReadingComprehensionPracticeScene
{
    const int Each = 8, LongestAnswer = 22;
    const float Lowest = 628;

    /// <summary>
    /// With each question about a book that the child answers, a sandbag drops and the balloon rises. Whoever doesn't know opens the
    /// book again.
    /// </summary>
    [Recipe("1-2", Trains.Texts, after: "LetsRead")]
    static Activity ReadingComprehensionPractice()
    {
        var asked = DecodableBooksScene.EnglishBooks.SelectMany(book => BookText.Of(book.Text) is var text
            ? text.Questions.Middle.Concat(text.Questions.End).Select(question => (Text: text, Book: book.Dataset, Question: question))
                : [])
            .Where(asked => asked.Question.Wrong.Append(asked.Question.Right).All(answer => answer.Length <= LongestAnswer)).Chunk(Each)
            .Where(set => set.Length == Each).ToList();
        return Stage.Activity<Script>(questions: Questionnaire.OfDatasets(asked.Select(set => set.Select(Record).ToList())), play: s =>
        {
            var picture = new Sketch();
            return Stage.Play(s.InOrder(), picture.Mascot, picture.Answers("answer", Drop).Spoken()
                .AskAbout(s, picture.Thing("balloon", size: 36), Books.ReferencePage(246, 130, top: 228, bottom: 596),
                    es: "Toca la respuesta.").In(picture));
        }).About(SpokenLanguage.English, asked.Select(set =>
            set.SelectMany(asked => Books.PagesFor(asked.Text, asked.Book, asked.Question.AnswerOnPage))));
    }

    /// <summary>Lets a bag slip off its rope. It can still be read above the bar.</summary>
    static IEnumerable<ClipKeys> Drop(Moving bag)
    {
        var way = Math.Clamp(Lowest - bag.Feet.Y, 10, 54) / Stage.PixelsPerUnit;
        var (home, low) = (bag.Body.LocalPosition, bag.Body.LocalPosition - new Vector3(0, way, 0));
        return
        [
            new PositionKeys(bag.Body, (0, home), (0.1f, home), (0.45f, low)) { Ease = Ease.InSine },
            new AngleKeys(bag.Body, (0, 0), (0.1f, 4), (0.45f, -7), (0.7f, -4)),
        ];
    }

    static Question Record((BookText Text, int Book, BookQuestion Question) asked) => new()
    {
        SkillName = "Reading comprehension", Bookshelf = "Books", BookNumber = asked.Book.ToString(CultureInfo.InvariantCulture),
        BookCoverAltText = asked.Text.Title, Question = asked.Question.Question, Correct = asked.Question.Right,
        Distractor1 = asked.Question.Wrong[0], Distractor2 = asked.Question.Wrong[1],
        ReferencePageNumber = asked.Question.AnswerOnPage.ToString(CultureInfo.InvariantCulture),
    };
}
