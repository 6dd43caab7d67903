namespace NV.Baker;

// Stories that are told, and then asked about.
public static partial class Books
{
    /// <summary>The story of a book, for <see cref="StoryTime"/>.</summary>
    internal static Story Story(string book)
    {
        var text = BookText.Of(book);
        return new()
        {
            Title = text.Title, Pages = [.. text.Pages.Select(page => page.Text)],
            Pictures = [.. text.Pages.Select((_, i) => text.PictureOf(i + 1))], Cover = text.PictureOf(0),
        };
    }

    /// <summary>The same questions with the voices and pictures of some stories: the first dataset tells the first one.</summary>
    internal static Questionnaire Telling(this Questionnaire questions, params Story[] stories) => questions.WithEach(stories
        .Select(story => story.Pages.Concat(story.Pictures).Append(story.Cover).Where(text => text != "")));

    /// <summary>A card with the picture of a page and its text.</summary>
    public static StoryTime StoryCard(params Story[] stories)
    {
        const float width = Stage.WidestCard, height = 432, picture = 416;
        var text = Texts.Passage("", 42, width - picture - 84);
        text.Object.Add(new CuePointHighlighter());
        text.Object.Beside(picture / 2 + 4, 0);
        var words = text.Object.Get<Label>()!;
        (words.AutoSize, words.MinSize, words.MaxSize, words.BoxSize) = (true, words.Size / 2, words.Size,
            words.BoxSize with { Y = (height - 56) / Stage.PixelsPerUnit }); // a long page is written smaller
        var shown = Prompts.PagePicture(picture);
        var story = new StoryTime { _stories = stories, _picture = shown, _text = text };
        Paper.Card(width, height, 36, shown.Object.Beside((picture - width) / 2 + 20, 0), text.Object).Reads().At(Stage.MiddleX, 392)
            .Add(story);
        return story;
    }

    /// <summary>Makes all that an activity needs in which a story is told, and then questions about it have an answer each.</summary>
    /// <param name="open">Chooses the story and stores how many pages it has.</param>
    /// <param name="books">What they are about: after a wrong answer the page is heard on which the right one stands.</param>
    internal static IEnumerable<SceneObject> TellAndAsk(Rounds rounds, Mascot mascot, StoryTime story,
        Func<Var<int>, MachineAction[]> open, IEnumerable<string> books,
        Var<string> skill, Var<string> question, Var<string> right, params Var<string>[] wrong) =>
        TellAndAsk(rounds, mascot, story, open, books, false, skill, question, right, wrong);

    /// <param name="isKnown">Nobody says the right answer once more.</param>
    internal static IEnumerable<SceneObject> TellAndAsk(Rounds rounds, Mascot mascot, StoryTime story,
        Func<Var<int>, MachineAction[]> open, IEnumerable<string> books, Var<bool> isKnown,
        Var<string> skill, Var<string> question, Var<string> right, params Var<string>[] wrong)
    {
        var play = rounds.Play;
        var (speech, heard, board) = (Paper.Speech(), Prompts.Heard(), Boards.Phrases(wrong.Length + 1, 472, 108, hasLines: true));
        board.Object.At(862, 392);
        var choice = Exercises.Choice(play, board, [skill],
            [Call(story, s => s.Close()), Call(speech, s => s.Show(question)), Call(heard, h => h.Show(question)),
                new CallMethod(board, nameof(ChoiceBoard.Deal), [skill, right, .. wrong])],
            Voice.Asks(play, "Tap the answer.", "Toca la respuesta.", board, heard));
        (choice.Found, choice.Tell) = ([Call(story, s => s.Cheer())], [Call(board, b => b.Show(isKnown))]);
        choice.Explained(mascot, question, books.SelectMany(book => BookText.Of(book).Answers));
        play.States = States.Questions(rounds with { AreMixed = false }, mascot, [choice], false, Telling(play, story, open, "Next"));
        return [mascot.Object, speech.Object, heard.Object, story.Object, board.Object];
    }

    /// <summary>Tells a story, page by page, to its end: it is asked about. Where there is none, the questions come at once.</summary>
    /// <param name="next">The state that follows.</param>
    public static State[] Telling(StateMachine play, StoryTime story, Func<Var<int>, MachineAction[]> open, string next)
    {
        Var<int> page = play.Int("StoryPage"), shown = play.Int("ShownPage"), pages = play.Int("StoryPages");
        return
        [
            new("Story") { open(pages), new If(pages, ">", 0, "Story", "None"), On("Story", "Begin story"), On("None", next) },
            new("Begin story") { Voice.Introduce("Listen to the story.", "Escucha el cuento."), Then("Turn") },
            new("Turn") { new If(page, "<", pages, "Page", "Told"), On("Page", "Page"), On("Told", next) },
            new("Page") { new Set(shown, page), new Add(page, 1), Call(story, s => s.Tell(shown)), Then("Turn") },
        ];
    }
}
