using System.Text.Json.Nodes;
using NV.Activities.ComprensionDeLecturaPractica;

namespace NV.Baker.Spanish;

static class ComprensionDeLecturaPracticaScene
{
    const string Sentences = "selectable-text", Order = "drag-to-order";

    static readonly BookText[] _books = [.. Enumerable.Range(1, 8).Select(number => BookText.Of($"es-book-0{number}"))];

    /// <summary>
    /// The child reads a first book and answers questions of four kinds beside it. Where it errs, the book opens at the page that helps.
    /// </summary>
    [Recipe("1-2", Trains.Texts)]
    static Activity ComprensionDeLecturaPractica()
    {
        const float width = 412;
        var play = new StateMachine("Gameplay");
        var script = new ComprensionDeLecturaPractica
        {
            _mcJson = "questions", _stJson = Sentences, _dtoJson = Order, _gameplayFSM = play, _multChoiceNoImage = play,
            _multChoiceWithImage = play, _selectableText = play, _dragToOrder = play,
        };
        Var<string> skill = play.Text("skillName"), asked = play.Text("question"), right = play.Text("correctAnswer"),
            text = play.Text("textSelection");
        Var<string[]> wrong = play.Declare<string[]>("distractors", []), lines = play.Declare<string[]>("correctLines", []),
            otherLines = play.Declare<string[]>("distractorLines", []), allLines = play.Declare<string[]>("AllLines", []),
            options = play.Declare<string[]>("answerOptions", []);
        Var<int> kind = play.Int("questionType"), book = play.Int("bookNumber"), page = play.Int("pageToShowForIncorrect");

        var open = Open(out var pages);
        var question = Texts.Fitting(30, width, 84).ReadsFirst();
        question.Get<Label>()!.Alignment = TextAlignment.Left;
        var asks = question.Add(new WordPicture { _word = question.Get<Label>()! });
        var clip = play.Declare<AudioClip?>("QuestionClip");
        var choice = Boards.Options(width, several: false);
        var pictures = Boards.Choices(3);
        var sentences = Boards.AnswersInText<TextParts>(width, 28, 46);
        var order = Boards.OrderedLines(width);
        choice._mostHeight = order._mostHeight = 470 / Controls.PixelsPerInterfaceUnit;
        SceneObject[] kinds = [choice.InWorld(), pictures.Object.Scaled(0.46f), sentences.InWorld(), order.InWorld()];
        foreach (var thing in kinds) thing.At(Stage.RightX, thing == kinds[1] ? 300 : 152);

        Exercise[] exercises =
        [
            Exercises.HandedIn(play, choice, skill, Show(0, Call(script, s => s.Offer(choice))),
                Ask("Tap the answer.", "Toca la respuesta.")),
            Exercises.Choice(play, pictures, [skill], Show(1, Call(pictures, p => p.DealAmong(skill, right, wrong))),
                Ask("Tap the picture.", "Toca el dibujo.")),
            Exercises.HandedIn(play, sentences, skill, Show(2, new TextPartMultipleCorrectsSetup
            {
                TextPartObject = sentences.Object, Text = text, BuildLinesOnSentences = false, Lines = allLines, CorrectLines = lines,
                HighlightWithBox = true, LimitSelections = true,
            }), Ask("Tap the sentences.", "Toca las oraciones.")),
            Exercises.HandedIn(play, order, skill, Show(3, Call(order, o => o.Setup(options, null))),
                Ask("Drag the sentences into their order.", "Arrastra las oraciones.")),
        ];
        foreach (var (i, answers) in new (int, MultiAnswerBase)[] { (0, choice), (3, order) })
            exercises[i].ReadsAloud(play, answers);
        exercises[2].BeforeShow(Call(script, s => s.Together(lines, otherLines), allLines));
        foreach (var (i, exercise) in exercises.Index())
        {
            exercise.Name = $"Kind {i}";
            exercise.BeforeWrong(Call(pages, p => p.ShowPage(page)));
            exercise.AfterHelps(Call(pages, p => p.SayPage(page)));
            exercise.BeforeHelps(Voice.Hint("Read what is blue now. It helps you.", es: "Lee lo que ahora está en azul. Te ayuda."));
        }
        var mascot = Cast.Mascot(96);
        mascot.Object.At(100, 560);
        Rounds rounds = new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)),
            Next = number => Call(script, s => s.SetupQuestion(number)),
            Total = play.Int("totalQuestions"), First = 0,
        };
        play.States = States.OneOfSeveral(rounds, mascot, exercises, kind);
        var activity = Stage.Activity("library", script, play, Questions(),
            [open.At(Stage.LeftX, 322), Paper.Card(Stage.HalfCard, 580, 36, question.Beside(0, -228)).At(Stage.RightX, 322),
                .. kinds, mascot.Object, .. exercises.SelectMany(exercise => exercise.Things)]);
        activity.SkillsIn = dataset => new[] { "questions", Sentences, Order }.SelectMany(Said)
            .Where(said => said.Dataset == $"{dataset}").Select(said => (string)said.Question["SkillName"]!);
        return activity;

        MachineAction[] Show(int shown, MachineAction deal) =>
        [
            new Hide([.. kinds.Where((_, i) => i != shown)]), new Show(kinds[shown]), Call(pages, p => p.Forget()),
            Call(pages, p => p.Show(book)), Call(asks, a => a.Show(asked)), deal,
        ];

        MachineAction[] Ask(string say, string es) => [Call(asks, a => a.Clip, clip), .. Voice.Asks(play, say, es, clip)];
    }

    /// <summary>A card with the text of the present book.</summary>
    static SceneObject Open(out OpenBook book)
    {
        SceneObject title = Texts.Heading(""), cover = Texts.Figure(_books[0].PictureOf(0), 320);
        title.Add(new SmartText { _autoResizeCollider = false });
        SceneObject[] pages = [.. Enumerable.Range(0, _books.Max(text => text.Pages.Length)).Select(_ => Texts.Paragraph("", 32))];
        book = new()
        {
            _title = title.Get<SmartText>()!, _cover = cover.Get<Image>()!, _pages = [.. pages.Select(page => page.Get<SmartText>()!)],
            _markColor = Colors.BlueColor, _titles = [.. _books.Select(text => text.Title)],
            _covers = [.. _books.Select(text => (Picture)text.PictureOf(0))],
            _texts = [.. _books.Select(text => string.Join('|', text.Pages.Select(page => string.Join('\n', page.Lines))))],
        };
        var card = Texts.ScrollCard(Stage.HalfCard, 580, [title, cover, .. pages]);
        card.Add(book);
        return card;
    }

    /// <summary>All questions. Those of the other two files are asked aloud, too.</summary>
    static Questionnaire Questions() => Questionnaire.Beside<ComprensionDeLecturaPracticaQuestionData>()
        .With(new[] { Sentences, Order }.SelectMany(Said).SelectMany(said => said.Question.AsObject())
            .Where(field => field.Key == "Question" || field.Key.StartsWith("Answer", StringComparison.Ordinal))
            .Select(field => (string)field.Value!)
            .Concat(_books.SelectMany(book => book.Pages).SelectMany(page => page.Lines)).Distinct());

    static IEnumerable<(string Dataset, JsonNode Question)> Said(string file) =>
        JsonNode.Parse(File.ReadAllText(Path.Combine(Folder(), file + ".json")))!["Datasets"]!.AsObject()
            .SelectMany(set => set.Value!.AsArray().Select(entry => (set.Key, entry!["Question"]!)));

    static string Folder([System.Runtime.CompilerServices.CallerFilePath] string recipe = "") => Path.GetDirectoryName(recipe)!;
}
