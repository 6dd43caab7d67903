using NV.Activities.bookbreakcomprehension;

namespace NV.Baker.English;

static class BookBreakComprehensionScene
{
    const int Each = 10, LongestAnswer = 25;

    /// <summary>
    /// After a break with a book the child tells the cat what happened in it. Who doesn't know any more sees and hears the page again.
    /// </summary>
    [Recipe("K-2", Trains.Texts, after: "BookBreak")]
    static Activity BookBreakComprehension()
    {
        var asked = DecodableBooksScene.EnglishBooks.Select(book => (Text: BookText.Of(book.Text), book.Dataset))
            .SelectMany(book => Asked(book.Text).Select(question => (book.Text, book.Dataset, Question: question))).Chunk(Each).ToList();
        var activity = Stage.Activity<BookBreakComprehension>(questions: Questionnaire.OfDatasets(asked.Select(set => set.Select(Record)
            .ToList())), play: s =>
        {
            var picture = new Sketch();
            Var<string> title = s.Text(q => q.BookTitle), feedback = s.Text(q => q.FirstIncorrectFeedback),
                question = s.Text(q => q.Question);
            var shown = new NV.Activities.WordPicture { _picture = new Sprite { Size = Stage.Units(180, 180), Order = 1 },
                _word = new Label("") { IsOn = false } };
            var page = Paper.Card(204, 204, 28, new SceneObject("Picture") { shown._picture }, new SceneObject("Word") { shown._word })
                .At(1010, 160);
            page.LocalAngle = -3;
            page.Add(shown);
            var exercise = picture.Answers("answer", Motions.Becomes("pillow-word-happy"), Motions.Swing).Spoken()
                .Ask(s, picture.Mascot.Asks("…", most: 480), "", es: "", s.Text(q => q.SkillName), question,
                    right: s.Text(q => q.CorrectAnswer), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2));
            exercise.AfterShow(Call(shown, p => p.Show(title)));
            exercise.AfterHelps(Call(shown, p => p.Tell(feedback)));
            return Stage.Play(s.InOrder(), picture.Mascot, exercise.In(picture, page));
        });
        foreach (var (i, set) in asked.Index())
        {
            var pictures = new ContentBundle($"{i + 1}");
            foreach (var (text, _, question) in set)
            {
                pictures.AddPicture(text.Title, text.PictureOf(0), radius: 20, width: 180);
                pictures.AddPicture(text.PageOf(question), text.PictureOf(question.AnswerOnPage), radius: 20, width: 180);
            }
            activity.Add(pictures);
        }
        return activity;
    }

    /// <summary>Answers that can be read on a pillow.</summary>
    static IEnumerable<BookQuestion> Asked(BookText text) => text.Questions.Middle.Concat(text.Questions.End)
        .Where(question => question.Wrong.Append(question.Right).All(answer => answer.Length <= LongestAnswer));

    static BookBreakComprehension.BookBreakComprehensionQuestionData Record((BookText Text, int Dataset, BookQuestion Question) asked)
    {
        var (text, dataset, question) = asked;
        return new()
        {
            Grade = 1, SkillName = "Story details", BookTitle = text.Title, BookDataset = dataset, Question = question.Question,
            StartingPageNum = question.AnswerOnPage, CorrectAnswer = question.Right, Distractor1 = question.Wrong[0],
            Distractor2 = question.Wrong[1], FirstIncorrectFeedback = text.PageOf(question),
        };
    }
}
