using System.Globalization;
using Question = NV.Activities.ReadingComprehensionPractice.ReadingComprehensionPractice.ReadingComprehensionPracticeQuestionData;
using Script = NV.Activities.ReadingComprehensionPractice.ReadingComprehensionPractice;

namespace NV.Baker.English;

static class ReadingComprehensionPracticeScene
{
    const int Each = 8, LongestAnswer = 22;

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
            return Stage.Play(s, picture.Mascot, picture.Answers("answer", Stage.FallDown).Spoken()
                .AskAbout(s, picture.Thing("balloon", size: 36), Stage.ReferencePage(246, 130)).In(picture));
        }).About(SpokenLanguage.English, asked.Select(set =>
            set.SelectMany(asked => Stage.PagesFor(asked.Text, asked.Book, asked.Question.AnswerOnPage))));
    }

    static Question Record((BookText Text, int Book, BookQuestion Question) asked) => new()
    {
        SkillName = "Reading comprehension", Bookshelf = "Books", BookNumber = asked.Book.ToString(CultureInfo.InvariantCulture),
        BookCoverAltText = asked.Text.Title, Question = asked.Question.Question, Correct = asked.Question.Right,
        Distractor1 = asked.Question.Wrong[0], Distractor2 = asked.Question.Wrong[1],
        ReferencePageNumber = asked.Question.AnswerOnPage.ToString(CultureInfo.InvariantCulture),
    };
}
