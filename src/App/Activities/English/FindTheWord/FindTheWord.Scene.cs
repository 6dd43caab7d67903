using System.Globalization;
using NV.Activities.FindTheWord;

namespace NV.Baker.English;

static class FindTheWordScene
{
    /// <summary>Questions in a dataset, from several books.</summary>
    const int Each = 10;

    const float Size = 37, LineHeight = 58, Width = 524;

    /// <summary>The child finds the words of a story that are explained to it, and gives them to the squirrel as acorns.</summary>
    [Recipe("1-3", Trains.Vocabulary)]
    static Activity FindTheWord() => Stage.Activity<FindTheWord>("autumn-tree", questions: Questions(out var pages), play: s =>
    {
        var (play, mascot) = (s._gameplayFSM, Cast.Mascot(138).At(234, 96));
        Var<string> skill = s.Text(q => q.SkillName), word = s.Text(q => q.GlossaryBaseWord), page = play.Text("Page"),
            clue = play.Text("Clue"), entry = play.Text("Entry");
        var picked = play.Thing("Picked");
        var words = Texts.Fitting(31, 700, 96);
        var asks = new NV.Activities.WordPicture { _word = words.Get<Label>()! };
        var bubble = Paper.Bubble("", 756, 112).At(722, 92);
        bubble.Add(words);
        bubble.Add(asks);

        var text = Texts.Fitting(Size, Width, 352);
        text.Get<Label>()!.LineSpacing = LineHeight / Size / FontFace.Reading.LineHeight;
        text.Get<Label>()!.Alignment = TextAlignment.Left;
        text.Add(new SmartText());
        var paper = Paper.Card(600, 400, 32, text).At(480, 376);
        var acorns = new FallingAcorns
        {
            _text = text, _rightSound = "right", _wrongSound = "wrong",
            _acorns = [.. new[] { (848, 562), (974, 568), (911, 488) }.Select(place => Prompts.Thing("acorn-word-found", 118, place.Item1,
                place.Item2))],
        };
        var heap = Stage.Group("Acorns", acorns._acorns.Select(acorn => acorn.Object));
        heap.Add(acorns);

        var exercise = new Exercise(skill)
        {
            Answers = text, AreNamed = true,
            Show = [Call(s, s => s.ShowPage(text, page)), Call(asks, a => a.Show(clue))],
            Ask = Voice.AsksWord(play, asks, "Tap the word that means:",
                es: "Toca la palabra que significa:"),
            Answer = [new WaitForAnyInput { ParentObject = text, StoreClickedGameObject = picked }],
            Judge = [new IsGameObjectCorrect { GameObject = picked, IsCorrect = play.Bool("IsRight") }],
            Wrong = [Call(acorns, a => a.ShowWrong(picked))], Tell = [Call(acorns, a => a.Fall())],
        };
        exercise.Knowing(page, entry, pages.Select(known => (known.Entry, known.Page)))
            .Knowing(clue, entry, pages.Select(known => (known.Entry, known.Clue)));
        exercise.BeforeShow(new Format(entry, "{0} {1}", play.Int("BookNumber"), word)); // two books may have a word
        return Stage.Play(s, mascot, exercise.In(bubble, paper, Art.Of("squirrel", 236).At(1040, 458), heap));
    });

    /// <summary>For each book the pages on which it explains a word, and what that means.</summary>
    static Questionnaire Questions(out List<(string Entry, string Page, string Clue)> pages)
    {
        var all = new List<(string Entry, string Page, string Clue)>();
        var datasets = DecodableBooksScene.EnglishBooks.SelectMany(book => Ask(BookText.Of(book.Text), book.Dataset)).Chunk(Each).ToList();
        pages = all;
        return Questionnaire.OfDatasets(datasets).With(all.Select(entry => entry.Clue));

        IReadOnlyList<FindTheWord.FindTheWordQuestionData> Ask(BookText book, int dataset)
        {
            var words = book.Glossary.Take(3).Select(entry => (Entry: entry, Page: Array.FindIndex(book.Pages, page => Stands(entry, page))
                + 1)).ToList();
            var text = string.Join(' ', words.Select(word => word.Page).Distinct().Order().SelectMany(page => book.Pages[page - 1].Lines));
            return [.. words.Select((word, i) =>
            {
                var kind = BuiltBooks.RowOf(book.Id, word.Entry.Word)["Part of speech"].ToLowerInvariant();
                all.Add(($"{dataset} {word.Entry.Word}", text, word.Entry.Definition));
                return new FindTheWord.FindTheWordQuestionData
                {
                    SkillName = "Vocabulary", Bookshelf = "Books", BookNumber = dataset.ToString(CultureInfo.InvariantCulture),
                    PageNumber = word.Page.ToString(CultureInfo.InvariantCulture), GlossaryBaseWord = word.Entry.Word,
                    GlossaryWordExplanation = word.Entry.Definition, GlossaryWordPartOfSpeech = kind,
                    GlossaryWordPermutations = [word.Entry.Word],
                    Distractors = [.. words.Where(other => other != word).Select(other => other.Entry.Word)],
                };
            })];
        }

        static bool Stands(BookWord entry, BookPage page) => string.Join(' ', page.Lines).WordOccurrenceCount(entry.Word) > 0;
    }
}
