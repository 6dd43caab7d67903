using NV.Activities.WhatsTheStory;

namespace NV.Baker.English;

static class WhatsTheStoryScene
{
    const string Skill = "Story elements";

    /// <summary>The child reads a picture book, fills in its story map, and learns what every story has.</summary>
    [Recipe("K-2", Trains.Books)]
    static Activity WhatsTheStory()
    {
        var play = new StateMachine("Gameplay");
        foreach (var number in (int[])[1, 2, 3, 4])
        {
            play.Text($"glossaryWord{number}");
            play.Text($"glossaryWord{number}Def");
        }
        Var<AudioClip?> leftVoice = play.Declare<AudioClip?>("currentLeftPageAudio"),
            rightVoice = play.Declare<AudioClip?>("currentRightPageAudio"), explained = play.Declare<AudioClip?>("definitionAudio"),
            wordClip = play.Declare<AudioClip?>("glossaryWordL2"), translated = play.Declare<AudioClip?>("glossaryWordL1");
        Var<TextAsset?> leftCues = play.Declare<TextAsset?>("currentLeftPageAudioJson"),
            rightCues = play.Declare<TextAsset?>("currentRightPageAudioJson");
        Var<string> leftText = play.Text("currentPageLeftText"), rightText = play.Text("currentPageRightText"),
            word = play.Text("glossaryWord"), kind = play.Text("glossaryPartofSpeach"), definition = play.Text("glossaryDefinition"),
            tapped = play.Text("TappedWord"), name = play.Text("title");
        Var<bool> more = play.Bool("morePages"), isFound = play.Bool("IsFound");
        var page = play.Int("Page");
        var whole = play.Declare<string[]>("Whole", []);
        foreach (var part in (string[])["Title", "Setting", "Character", "Problem", "Solution"]) play.Text("completed" + part);

        var sketch = new Sketch();
        var mascot = sketch.Mascot;
        var asks = mascot.Asks("…");
        var (book, picture, left, right) = StoryMaps.BookCard();
        var (card, title, kindOf, meaning) = StoryMaps.MeaningCard();
        var script = new WhatsTheStory
        {
            Json = "questions", GameplayFsm = play, BookTextLeft = left.Object, BookTextRight = right.Object, Picture = picture.Object,
            PageSpriteRenderer = picture,
        };
        var reader = new PageVoice { _sides = [left, right], _play = play };
        book.Add(reader);
        var answers = sketch.Answers("answer", right: _ => [], shows: Shows.PictureAndWord).Spoken();
        foreach (var answer in answers._cards) answer._word.MaxSize = 30 / Stage.PixelsPerFontSize;
        var speakers = Boards.Speakers(answers, 96, -43);
        string[] parts = ["Setting", "Character", "Problem", "Solution"];
        var board = StoryMaps.StoryBoard(sketch, answers, parts);
        var story = board._pawn.Parent!;
        var exercises = parts.Select(Ask).ToArray();

        play.States = States.Questions(new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.Setup(dataset)), Total = play.Int("Books", 1), AnswersPerQuestion = 4,
            CountAnswers = answers => Call(script, s => s.Answers, answers),
            Review =
            [
                new("Whole story") { Call(answers, a => a.Clear()), Call(script, s => s.CompletedTitle, name),
                    Call(script, s => s.CompletedParts, whole), Call(board, b => b.Complete(whole)),
                    Voice.Say("This is the whole story.", es: "Esta es toda la historia."),
                    Then("Name it") },
                new("Name it") { Call(asks._bubble, b => b.Show(name)), Call(mascot, m => m.Say(name)), Then("Tell it") },
                new("Tell it") { Call(board, b => b.TellAll()), Then("End") },
            ],
        }, mascot, exercises, false,
            new("Book")
            {
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_STEP },
                Call(script, s => s.LoadBook()), Then("Name"),
            },
            new("Name") { ShowPage(), Call(asks._bubble, b => b.Show(name)), Call(reader, r => r.SayTitle(name)), Then("First page") },
            new("First page")
            {
                Voice.Introduce("Read along! If a word is bold, you can tap it.",
                    "¡Lee conmigo! Si una palabra está en negrita, puedes tocarla."), Then("Page"),
            },
            new("Page")
            {
                new SetNavBarNextButtonEnabled { IsEnabled = false }, ShowPage(),
                Call(reader, r => r.Begin(leftVoice, leftCues, rightVoice, rightCues)), Then("Look"),
            },
            new("Look") { Call(reader, r => r.HearOut()), WaitForWord(), On("Word", "Word"), On("Heard", "Heard") },
            new("Heard") { States.TurnsPage(play), TakesTurn(), WaitForWord(), On("Word", "Word"), On("Turn", "Turn") },
            new("Word")
            {
                Call(script, s => s.SetupGlossaryWordData(tapped), isFound), new If(isFound, "Known", "Other"), On("Known", "Explain"),
                On("Other", "Look"),
            },
            new("Explain")
            {
                TakesTurn(), Call(title, t => t.SetText(word, true)), Call(kindOf, t => t.SetText(kind, true)),
                Call(meaning, t => t.SetText(definition, true)), new Show(card),
                Call(reader, r => r.Explain(wordClip)), Call(mascot, m => m.Say(translated)), Call(mascot, m => m.Say(explained)),
                new Delay(1.5f), Then("Explained"), On("Turn", "Turn"),
            },
            new("Explained") { new Hide(card), Call(reader, r => r.GoOn()), Then("Look") },
            new("Turn")
            {
                new Hide(card), new Add(page, 1), new If(more, "More", "End of the book"), On("More", "Page"), On("End of the book", "Map"),
            },
            new("Map") { new SetNavBarNextButtonEnabled { IsEnabled = false }, new Hide(book), new Show(story), Then("Next") });
        story.IsActive = false;
        var activity = Stage.Activity(sketch.Place, script, play, Questions(),
            [mascot.Object, asks.Object, book, story, answers.Object, speakers, card], skills: Skill);
        var spanish = new ContentBundle("spanish");
        foreach (var known in Maps().SelectMany(row => BookText.Of(row["book"]).Glossary))
            spanish.AddVoice(known.Word + NV.Activities.WhatsTheStory.WhatsTheStory.Translation, known.Spanish!, SpokenLanguage.Spanish);
        activity.Add(spanish);
        return activity;

        MachineAction[] ShowPage() => [Call(script, s => s.SetupPageData(page)), Call(left, t => t.SetText(leftText, true)),
            Call(right, t => t.SetText(rightText, true))];

        static SetNavbarNextButtonEvent TakesTurn() => new() { InteractionType = InteractionStates.PointerClick, EventToCall = "Turn",
            Wait = false };

        IEnumerable<MachineAction> WaitForWord() => new[] { left, right }.Select(side => new WaitForSmartText { Sentence = side.Object,
            StoreClickedWord = tapped, EventToCall = "Word" });

        Exercise Ask(string part, int number)
        {
            var question = $"{(part == "Character" ? "Who" : "What")} is the {part.ToLowerInvariant()}?";
            var skill = play.Text("SkillName", Skill);
            var asked = Exercises.Choice(play, answers, [skill],
                [
                    Call(script, s => s.SetupQuestions(part.ToLowerInvariant())), Call(asks._bubble, b => b.Show(question)),
                    Call(board, b => b.Ask(number, name)),
                    new CallMethod(answers, nameof(ChoiceBoard.Deal), [skill, play.Text("correct"), play.Text("distractor1"),
                        play.Text("distractor2")]),
                ],
                Voice.Asks(play, "Put the right card on the board.", es: "Pon la carta correcta en el tablero.", Voice.Say(question)));
            asked.Name = part;
            return asked;
        }
    }

    static Table Maps() => new(Path.Combine(Path.GetDirectoryName(File())!, "maps.tsv"));

    static Questionnaire Questions() =>
        Questionnaire.OfRecords(Maps().Select((row, i) =>
        {
            var book = BookText.Of(row["book"]);
            var choices = new[] { "setting", "character", "problem", "solution" }.Select(part => row[part].Split('|'))
                .Select(texts => new WhatsTheStoryMultipleChoiceSelectionData { CorrectText = texts[0], Distractor1 = texts[1],
                    Distractor2 = texts[2] }).ToArray();
            string[] kinds = row["kinds"].Split('|');
            return new WhatsTheStoryDatasetData
            {
                Dataset = i + 1,
                BookData = new()
                {
                    Title = book.Title,
                    GlossaryWords = [.. book.Glossary.Select((word, number) => new WhatsTheStoryGlossaryWordData
                        { Word = word.Word, Definition = word.Definition, PartOfSpeech = kinds[number] })],
                    Pages = [.. book.Pages.Select(page => StoryMaps.PageOf(string.Join(' ', page.Lines), book.Glossary))],
                },
                CompletedStoryMapData = new() { Title = book.Title, Setting = choices[0].CorrectText, Character = choices[1].CorrectText,
                    Problem = choices[2].CorrectText, Solution = choices[3].CorrectText },
                StoryMapData = new() { Setting = choices[0].CorrectText, Character = choices[1].CorrectText,
                    Problem = choices[2].CorrectText, Solution = choices[3].CorrectText },
                MultipleChoiceData = new() { SettingMultipleChoice = choices[0], CharacterMultipleChoice = choices[1],
                    ProblemMultipleChoice = choices[2], SolutionMultipleChoice = choices[3] },
            };
        }));

    static string File([System.Runtime.CompilerServices.CallerFilePath] string file = "") => file;
}
