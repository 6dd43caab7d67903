using NV.Activities.ComprendiendoLaLectura;

namespace NV.Baker.Spanish;

static class ComprendiendoLaLecturaScene
{
    const int Datasets = 4, MostBooks = 8;

    /// <summary>The child listens to a book, answers questions about it, and learns to remember what happened and why.</summary>
    [Recipe("K-1", Trains.Books)]
    static Activity ComprendiendoLaLectura()
    {
        string[] books = [.. Enumerable.Range(1, MostBooks).Select(book => $"es-book-0{book}")];
        Story[] stories = [.. books.Select(Books.Story)];
        return Stage.Activity<ComprendiendoLaLectura>("forest", s =>
        {
            var (book, story) = (s.Number(q => q.BookId), Books.StoryCard(stories));
            return Books.TellAndAsk(s, Cast.Mascot().With("owl", 190, 80, 612), story,
                pages => [Call(story, t => t.Open(book), pages)], books,
                s.Text(q => q.SkillName), s.Text(q => q.Question), s.Text(q => q.QuestionTarget), s.Text(q => q.Distractor1),
                s.Text(q => q.Distractor2));
        }, Questionnaire.OfDatasets(Enumerable.Range(1, Datasets).Select(book => Questions(book).ToList())).Telling(stories));
    }

    static IEnumerable<ComprendiendoLaLecturaQuestionData> Questions(int book)
    {
        var asked = BookText.Of($"es-book-0{book}").Questions;
        return asked.Middle.Concat(asked.End).Select(question => new ComprendiendoLaLecturaQuestionData
        {
            SkillName = "Comprensión", Question = question.Question, QuestionTarget = question.Right, Distractor1 = question.Wrong[0],
            Distractor2 = question.Wrong[1], BookActivity = "DecodableBooks", BookId = book,
        });
    }
}
