using System.Globalization;
using NV.Activities.FindTheWord;

namespace NV.Baker.English;

static class FindTheWordScene
{
    /// <summary>How many questions a dataset has, from several books.</summary>
    const int Each = 10;

    const string Shelf = "Books";

    const float Size = 37, LineHeight = 58, Width = 524;

    /// <summary>The child finds the words of a story that are explained to it, and gives them to the squirrel as acorns.</summary>
    [Recipe("1-3", Trains.Vocabulary)]
    static Activity FindTheWord() => Stage.Activity<FindTheWord>("autumn-tree", questions: Questions(), play: s =>
    {
        var (play, mascot) = (s._gameplayFSM, Cast.Mascot(138).At(234, 96));
        Var<string> skill = s.Text(q => q.SkillName), page = play.Text("Page"), clue = s.Text(q => q.GlossaryWordExplanation),
            kind = s.Text(q => q.GlossaryWordPartOfSpeech), word = s.Text(q => q.GlossaryBaseWord);
        var pages = DecodableBooksScene.EnglishBooks.SelectMany(book => BookText.Of(book.Text).Pages.Select(page => (book.Dataset, page)))
            .ToList();
        s._books = [.. pages.Select(page => NV.Activities.FindTheWord.FindTheWord.BookOf(Shelf, $"{page.Dataset}"))];
        s._pages = [.. pages.Select(page => string.Join(' ', page.page.Lines))];
        var picked = play.Thing("Picked");
        var (words, kindOfWord) = (Texts.Fitting(31, 700, 80), Texts.Of("", 24, Colors.SoftInk).Beside(0, 40));
        kindOfWord.Add(new SmartText());
        var asks = new WordClue { _word = words.Get<Label>()!, _kind = kindOfWord.Get<Label>()! };
        var bubble = Paper.Bubble("", 756, 124).At(722, 90);
        bubble.Add(words.Beside(0, -14));
        bubble.Add(kindOfWord);
        bubble.Add(asks);

        var text = Texts.Fitting(Size, Width, 352);
        text.Get<Label>()!.LineSpacing = LineHeight / Size / FontFace.Reading.LineHeight;
        text.Get<Label>()!.Alignment = TextAlignment.Left;
        text.Add(new SmartText());
        var paper = Paper.Card(600, 400, 32, text).At(480, 376);
        var acorns = new FallingAcorns
        {
            _text = text, _acorns = [.. new[] { (848, 562), (974, 568), (911, 488) }.Select(place =>
                Prompts.Thing("acorn-word-found", 118, place.Item1, place.Item2))],
        };
        var heap = Stage.Group("Acorns", acorns._acorns.Select(acorn => acorn.Object));
        heap.Add(acorns);

        var exercise = new Exercise(skill)
        {
            Answers = text, AreNamed = true, Subject = page,
            Show =
            [
                Call(s, s => s.Page, page), Call(s, s => s.ShowPage(text, page)), Call(asks, a => a.Show(clue)),
                Call(kindOfWord.Get<SmartText>()!, t => t.SetText(kind, false)),
            ],
            Ask = Voice.AsksWord(play, asks, "Tap the word that means:",
                es: "Toca la palabra que significa:"),
            Answer = [new WaitForAnyInput { ParentObject = text, StoreClickedGameObject = picked }],
            Judge = [new IsGameObjectCorrect { GameObject = picked, IsCorrect = play.Bool("IsRight") }],
            Wrong = [Call(acorns, a => a.ShowWrong(picked))], Tell = [Call(acorns, a => a.Fall(word))],
        };
        return Stage.Play(s, mascot, exercise.In(bubble, paper, Art.Of("squirrel", 236).At(1040, 458), heap));
    });

    /// <summary>
    /// For each book the pages on which it explains a word, and what that means. Beside the word stand another that is explained, and two
    /// that never are, so that nobody finds the last one by what was right before.
    /// </summary>
    static Questionnaire Questions()
    {
        var asked = Table.Beside("words").Datasets().ToDictionary(rows => rows[0]["Book"]);
        return Questionnaire.OfDatasets(DecodableBooksScene.EnglishBooks.SelectMany(book => asked[book.Text]
            .Select(row => Ask(BookText.Of(book.Text), book.Dataset, row["Word"], row.All("Wrong")))).Chunk(Each));

        FindTheWord.FindTheWordQuestionData Ask(BookText book, int dataset, string word, string[] others) => new()
        {
            SkillName = "Vocabulary", Bookshelf = Shelf, BookNumber = dataset.ToString(CultureInfo.InvariantCulture),
            PageNumber = (Array.FindIndex(book.Pages, page => page.Text.WordOccurrenceCount(word) > 0) + 1)
                .ToString(CultureInfo.InvariantCulture),
            GlossaryBaseWord = word, GlossaryWordExplanation = book.Glossary.First(entry => entry.Word == word).Definition,
            GlossaryWordPartOfSpeech = BuiltBooks.RowOf(book.Id, word)["Part of speech"].ToLowerInvariant(),
            GlossaryWordPermutations = [word], Distractors = others,
        };
    }
}
