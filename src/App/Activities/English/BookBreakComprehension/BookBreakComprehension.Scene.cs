using NV.Activities.bookbreakcomprehension;

namespace NV.Baker.English;

static class BookBreakComprehensionScene
{
    const int LongestAnswer = 25;

    const string LookInBook = "Let’s look in the book.";

    /// <summary>
    /// After a break with a book the child tells the cat what happened in it. Whoever doesn't know any more opens the book again, at the
    /// page that tells.
    /// </summary>
    [Recipe("K-2", Trains.Texts, after: "BookBreak")]
    static Activity BookBreakComprehension()
    {
        // About the book of the same dataset, which has just been read.
        var asked = DecodableBooksScene.EnglishBooks.Select(book => (Text: BookText.Of(book.Text), book.Dataset))
            .Select(book => Asked(book.Text).Select(question => (book.Text, book.Dataset, Question: question)).ToArray()).ToList();
        return Stage.Activity<BookBreakComprehension>(questions: Questionnaire.OfDatasets(asked.Select(set => set.Select(Record)
            .ToList())).For([.. asked.Select(set => set[0].Text.Grades)]), play: s =>
        {
            var (picture, book) = (new Sketch(), Books.ReferencePage(1010, 130, 160, top: 228, bottom: 612));
            Var<string> title = s.Text(q => q.BookTitle);
            var exercise = picture.Answers("answer", Motions.Becomes("pillow-word-happy"), Motions.Swing).Spoken()
                .Ask(s, picture.Mascot.Asks("…", most: 480), "", es: "Toca la respuesta.", s.Text(q => q.SkillName),
                    s.Text(q => q.Question), right: s.Text(q => q.CorrectAnswer), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2))
                .OpensAt(s._gameplayFSM, book, s.Number(q => q.BookDataset), s.Number(q => q.StartingPageNum),
                    s.Text(q => q.FirstIncorrectFeedback));
            exercise.AfterShow(Call(book, b => b.Describe("", title, "Open the book")));
            return Stage.Play(s.InOrder(), picture.Mascot, exercise.In(picture));
        }).About(SpokenLanguage.English, asked.Select(set =>
            set.SelectMany(asked => Books.PagesFor(asked.Text, asked.Dataset, asked.Question.AnswerOnPage))))
            .HelpsIn(SpokenLanguage.Spanish, (LookInBook, "Vamos a mirar en el libro."));
    }

    /// <summary>The questions in the order of the story, with answers that can be read on a pillow.</summary>
    static IEnumerable<BookQuestion> Asked(BookText text) => text.Questions.Middle.Concat(text.Questions.End).Concat(text.Questions.More)
        .Where(question => question.Wrong.Append(question.Right).All(answer => answer.Length <= LongestAnswer))
        .OrderBy(question => question.AnswerOnPage);

    static BookBreakComprehension.BookBreakComprehensionQuestionData Record((BookText Text, int Dataset, BookQuestion Question) asked)
    {
        var (text, dataset, question) = asked;
        return new()
        {
            Grade = 1, SkillName = "Story details", BookTitle = text.Title, BookDataset = dataset, Question = question.Question,
            StartingPageNum = question.AnswerOnPage, CorrectAnswer = question.Right, Distractor1 = question.Wrong[0],
            Distractor2 = question.Wrong[1], FirstIncorrectFeedback = LookInBook,
        };
    }
}
