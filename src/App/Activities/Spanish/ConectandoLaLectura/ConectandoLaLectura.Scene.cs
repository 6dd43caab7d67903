using NV.Activities.ConectandoLaLectura;

namespace NV.Baker.Spanish;

static class ConectandoLaLecturaScene
{
    /// <summary>The child listens to a book, and connects its beginning with its end: what came from what.</summary>
    [Recipe("K-2", Trains.Books)]
    static Activity ConectandoLaLectura()
    {
        string[] books = ["es-book-05", "es-book-06", "es-book-07", "es-book-08"];
        Story[] stories = [.. books.Select(Books.Story)];
        return Stage.Activity<ConectandoLaLectura>("train-station", s =>
        {
            var (book, first) = (s.Text(q => q.Book), s.FirstQuestion);
            var story = Books.StoryCard(stories);
            return Books.TellAndAsk(s, Cast.Mascot().With("fox", 200, 80, 612), story,
                pages => [Call(s, s => s.SetupQuestion(first)), Call(story, t => t.OpenTitle(book), pages)], books,
                s._gameplayFSM.Bool("SkipTargetAudio"), s.Text(q => q.SkillName),
                s.Text(q => q.QuestionText), s.Text(q => q.Target), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2));
        }, Questionnaire.OfDatasets(books.Select(Questions)).Telling(stories));
    }

    static List<ConectandoLaLecturaQuestionData> Questions(string book)
    {
        var text = BookText.Of(book);
        return [.. text.Questions.Middle.Concat(text.Questions.End).Select(question => new ConectandoLaLecturaQuestionData
        {
            Book = text.Title, QuestionText = question.Question, SkillName = "Conexiones", Target = question.Right,
            Distractor1 = question.Wrong[0], Distractor2 = question.Wrong[1],
        })];
    }
}
