using System.Globalization;

namespace NV.Baker;

/// <summary>A page of a book that questions are about.</summary>
/// <param name="Book">Its number; page 0 is the cover, which has no text.</param>
sealed record AskedPage(int Book, int Page, string Picture, string Text);

// Questions about books that were read before.
public static partial class Books
{
    /// <summary>The picture of the question's book at that place, which opens it at the page that helps.</summary>
    /// <param name="top">Of the open page, which cuts neither question nor answers in half.</param>
    internal static ReferencePage ReferencePage(float x, float y, float size = 132, float top = 156, float bottom = 576)
    {
        const float Width = 970; // as all that is seen on a narrow screen: marks stand at its edges
        var height = bottom - top;
        var side = Math.Min(320, height - 48);
        var (cover, picture) = (new Sprite { Size = Stage.Units(size - 16, size - 16), Order = 1 },
            new Sprite { Size = Stage.Units(side, side), Order = 1 });
        SceneObject small = Paper.Pressable("Open the book", new(size, size, 24, Colors.CardPaint, Lip: 5, Shadow.Card), null,
            new SceneObject("Cover") { cover }), text = Texts.Fitting(34, Width - side - 100, height - 50);
        text.Get<Label>()!.Alignment = TextAlignment.Left;
        var page = Paper.Card(Width, height, 36, new SceneObject("Picture") { picture }.Beside((side - Width) / 2 + 30, 0),
            text.Beside(side / 2 + 10, 0))
            .Reads().At(Stage.MiddleX, (top + bottom) / 2);
        page.Taps(Width, height, "Close the book");
        page.LocalPosition += new Vector3(0, 0, -2.5f);
        page.Add(new SortingGroup { Order = 5 }); // before all answers and their marks
        small.Reads("Open the book");
        SceneObject place = new("Background") { new ScreenReaderElement { IsQuestion = true } };
        place.IsActive = false; // until a question tells what it shows
        var book = new ReferencePage { _page = page, _cover = cover, _picture = picture, _text = text.Get<Label>()!,
            _background = place.Get<ScreenReaderElement>()!, _closed = small.GetAllBelow<ScreenReaderElement>().First() };
        small.Get<PressButton>()!.Calls = [Call(book, b => b.Open())];
        page.Get<PressButton>()!.Calls = [Call(book, b => b.Close())];
        Stage.Group("Book", place, small.At(x, y), page).Add(book);
        return book;
    }

    /// <summary>Asks questions that a child can answer with its book at hand.</summary>
    /// <param name="asks">What shows the question.</param>
    /// <param name="say">What is said before it to whoever has help in English.</param>
    /// <param name="es">The same in Spanish.</param>
    internal static Exercise AskAbout<T>(this ChoiceBoard answers, BookComprehension<T> script, WordPicture asks, ReferencePage book,
        string say = "", string es = "") where T : BookComprehensionQuestion, new()
    {
        var play = script._gameplayFSM;
        script._multChoiceNoImage = play;
        var exercise = answers.Ask(script, asks, say, es, play.Text("skillName"), play.Text("question"), right: play.Text("Correct"),
            play.Text("Distractor1"), play.Text("Distractor2"));
        exercise.AfterShow(Call(book, b => b.Describe(play.Text("BackgroundAltText"), play.Text("BookCoverAltText"),
            play.Text("StrategyHintAltText"))));
        return exercise.OpensAt(play, book, play.Int("BookNumber"), play.Int("pageToShowForIncorrect"));
    }

    /// <summary>
    /// Lays the book that a question is about beside it; the first question tells how it opens. After a mistake it opens by itself, at the
    /// page that helps.
    /// </summary>
    /// <param name="hint">What is said then.</param>
    internal static Exercise OpensAt(this Exercise exercise, StateMachine play, ReferencePage book, Var<int> number, Var<int> page,
        Var<string>? hint = null)
    {
        const string opens = "Tap the small picture, and read.";
        var tells = Voice.Introduce(opens, es: "Toca el dibujo pequeño y lee.");
        tells.IsPassing = true;
        exercise.Before =
        [
            [
                Call(exercise.Answers!.Get<ChoiceBoard>()!, a => a.Clear()), Call(book, b => b.Lay(number, page)),
                .. Voice.Once(play, opens, tells),
            ],
            [Call(book, b => b.WaitUntilClosed())],
        ];
        exercise.AfterHelps(hint == null ? Call(book, b => b.Open()) : Call(book, b => b.Help(hint)));
        exercise.Things = [.. exercise.Things, book.Object];
        return exercise;
    }

    /// <summary>Brings the pages that the questions of each dataset need.</summary>
    internal static Activity About(this Activity activity, SpokenLanguage language, IEnumerable<IEnumerable<AskedPage>> datasets)
    {
        foreach (var (i, pages) in datasets.Index())
        {
            var bundle = new ContentBundle((i + 1).ToString(CultureInfo.InvariantCulture));
            foreach (var page in pages.DistinctBy(page => (page.Book, page.Page)))
            {
                var name = NV.Activities.ReferencePage.NameOf(page.Book, page.Page);
                bundle.AddPicture(name, page.Picture, radius: 20, width: page.Page == 0 ? 180 : 400);
                if (page.Page == 0) continue;
                bundle.AddText(name, page.Text);
                bundle.AddVoice(name, page.Text, language);
            }
            activity.Add(bundle);
        }
        return activity;
    }

    /// <summary>The page of a book that a question is about, and its cover.</summary>
    internal static AskedPage[] PagesFor(BookText book, int number, int page) =>
        [new(number, 0, book.PictureOf(0), ""), new(number, page, book.PictureOf(page), book.Pages[page - 1].Text)];

    /// <summary>A passage on pages, on which short paragraphs stand together, or two stanzas of a poem.</summary>
    internal static List<string> PagesOf(string passage)
    {
        const int LongestPage = 300;
        var text = Table.Of("passages").First(row => row["id"] == passage)["text"];
        if (text.Split("\n\n") is { Length: > 2 } stanzas) return [.. stanzas.Chunk(2).Select(two => string.Join("\n\n", two))];
        var pages = new List<string>();
        foreach (var paragraph in text.Split('\n'))
            if (pages is [.., var last] && last.Length + paragraph.Length < LongestPage)
                pages[^1] = last.Split('\n').Append(paragraph).ToList().InParagraphs();
            else pages.Add(paragraph);
        return pages;
    }

    /// <summary>A passage as a story that can be told.</summary>
    internal static Story PassageStory(string passage) => new()
    {
        Title = Table.Of("passages").First(row => row["id"] == passage)["title"], Pages = [.. PagesOf(passage)],
        Pictures = [.. PagesOf(passage).Select(_ => passage)],
    };

    /// <summary>Plays an activity in which the story of each dataset is told before its first question.</summary>
    /// <param name="source">Names the story, where the data do: see <see cref="Story.Source"/>.</param>
    /// <param name="after">What comes between; it leads on to the state "Next".</param>
    internal static IEnumerable<SceneObject> TellThenAsk(Rounds rounds, Mascot mascot, Story[] stories, Exercise exercise,
        Var<string>? source = null, params State[] after)
    {
        var story = StoryCard(stories);
        story.Object.Add(new SortingGroup { Order = 5 });
        exercise.BeforeShow(new Hide(story.Object));
        return
        [
            .. Stage.Play(rounds with
            {
                AreMixed = false,
                Introduction = [.. Telling(rounds.Play, story, pages => [Call(story, s => s.OpenSource(source ?? "",
                    rounds.Play.Int("Dataset")), pages)], after.FirstOrDefault()?.Name ?? "Next"), .. after],
            }, mascot, exercise), story.Object,
        ];
    }
}
