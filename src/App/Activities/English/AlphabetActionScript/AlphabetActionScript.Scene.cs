using NV.Activities.AlphabetActionScript;

namespace NV.Baker.English;

static class AlphabetActionScene
{
    /// <summary>
    /// The child goes over the dots of a letter that a word lacks, and sees its own letter in the word and the printed one below: it learns
    /// to write each letter, large and small.
    /// </summary>
    [Recipe("K-1", Trains.Letters)]
    static Activity AlphabetActionScript()
    {
        var play = new StateMachine("Gameplay");
        SmartText model = Texts.Passage("", 324, alignment: TextAlignment.Center), printed = Texts.Passage("", 40,
            alignment: TextAlignment.Center);
        model.Object.Get<Label>()!.Color = Colors.Ink.WithAlpha(0.5f); // to be gone over, not to be read
        var area = Writing.DrawingSheet(model.Object.Beside(0, -35));
        var script = new AlphabetActionScript
        {
            JsonData = "questions", DrawingCanvas = area.Object, UpperCaseAudio = Voice.Say("Write the missing capital letter of"),
            LowerCaseAudio = Voice.Say("Write the missing small letter of"), _thenSmallAudio = Voice.Say("Now the small letter of"),
        };
        var (mascot, picture, intro, name, word) = (Cast.Mascot(), Prompts.PicturePanel(200), Prompts.PicturePanel(250), Prompts.Heard(),
            Texts.Passage("", 74, alignment: TextAlignment.Center));
        SceneObject drawing = Writing.Drawing(404, higher: 108), letters = Letters(intro.Object),
            desk = Stage.Group("Desk", [.. Writing.DrawingDesk(area, picture.Object.Beside(0, -92), word.Object.Beside(0, 82),
                printed.Object.Beside(0, 154)), drawing]);
        desk.IsActive = false;

        Var<int> question = play.Int("Question"), total = play.Int("AnswersInAll");
        Var<string> plain = play.Text("Word"), blank = play.Text("BlankWord"), letter = play.Text("Letter"), first = play.Text("IntroWord"),
            introduced = play.Text("IntroLetter"), whole = play.Text("PrintedWord");
        Var<AudioClip?> clip = play.Declare<AudioClip?>("WordClip"), instruction = play.Declare<AudioClip?>("Instruction");
        var isKnown = play.Bool("IsKnown");
        var draws = Writing.WrittenByHand(play, area, drawing, letter,
            [
                new Hide(letters), new Show(desk), Call(script, s => s.GetPlainWord(question), plain),
                Call(script, s => s.GetBlankWord(question), blank), Call(script, s => s.GetTargetLetter(question), letter),
                Call(script, s => s.UpdateDrawingState()), Call(word, w => w.SetText(blank, true)), Call(picture, p => p.Show(plain)),
                Call(script, s => s.AsksLikeBefore(question), isKnown), Call(model, m => m.SetText(letter, false)),
                Call(printed, p => p.SetText("", false)),
            ],
            [
                Call(picture, p => p.Clip, clip), Call(script, s => s.InstructionFor(question), instruction!),
                new SayInstruction { English = instruction, Words = [clip], OnlyWords = isKnown, WaitForCompletion = false },
                new Set(isKnown, true),
            ],
            [
                Call(script, s => s.SetDrawingInWord(word.Object, drawing)), Call(script, s => s.GetTargetWord(question), whole),
                Call(printed, p => p.SetText(whole, false)), Call(picture, p => p.Say()),
            ]);
        play.States = States.Questions(new()
        {
            Play = play, First = 0, SetUp = dataset => Call(script, s => s.SetDataset(dataset)), Total = total,
            CountAnswers = answers => Call(script, s => s.WordCount, answers),
        }, mascot, [draws], isTest: false, new State("Introduce")
        {
            Call(script, s => s.SetupLetters(letters)), Call(script, s => s.IntroWord, first), Call(intro, i => i.Show(first)),
            Call(script, s => s.GetIntroLetter(), introduced), Call(name, n => n.Show(introduced)), Then("Name"),
        }, new State("Name") { Call(name, n => n.Say()), Then("Hear") },
            new State("Hear") { Call(intro, i => i.Say()), new Delay(2.2f), Then("Next") });
        return Stage.Activity("workshop", script, play, Questionnaire.OfList(Questions(), isBare: true),
            [mascot.Object, Paper.Speech("Write the missing letter.").Object, name.Object, letters, desk], tried: "1-26")
            .HelpsIn(SpokenLanguage.Spanish, (script.UpperCaseAudio, "Escribe la letra mayúscula que falta en"),
                (script.LowerCaseAudio, "Escribe la letra minúscula que falta en"),
                (script._thenSmallAudio, "Ahora la letra minúscula de"));
    }

    /// <summary>The letter in both sizes, and a word that begins with it.</summary>
    static SceneObject Letters(SceneObject picture)
    {
        SceneObject Line(float size) => Texts.Passage("", size, alignment: TextAlignment.Center).Object;
        return Paper.Card(760, 380, 36, Line(170).Beside(-270, -20), Line(170).Beside(-110, -20), Line(56).Beside(190, 136),
            picture.Beside(190, -40)).At(640, 386);
    }

    /// <summary>
    /// A word for each letter that tells how it mostly sounds, and others into which it is written: large where it begins the first one.
    /// </summary>
    static readonly string[] _words =
    [
        "apple Ant anchor arrow", "ball Bat bed bus", "cat Cow car cake", "dog Duck door drum", "elephant Egg ten bed", "fish Fox fan frog",
        "goat Girl grapes flag", "hat Hand heart horse", "igloo Ice pig six", "jar Juice judge juggle", "key Kite kiwi koala",
        "lion Leg leaf lock", "moon Map milk mouse", "nest Nose nine sun", "octopus Otter box dog", "pig Pen pizza pencil",
        "queen Queen square squid", "rain Ring rock robot", "sun Seal soap six", "ten Tent taco tiger", "umbrella Unicorn duck bus",
        "van Vest violin wave", "wolf Watch wing worm", "fox X-ray box six", "yarn Yawn candy crayon", "zebra Zero pizza puzzle",
    ];

    static IEnumerable<AlphabetActionData> Questions() => _words.Select((line, i) =>
    {
        var words = line.Split(' ').Select(word => new Target
        {
            TargetLetter = $"{word.First(letter => char.ToLowerInvariant(letter) == 'a' + i)}", TargetWord = word,
        }).ToList();
        return new AlphabetActionData { Dataset = i + 1, IntroWord = words[0], TargetWords = words[1..] };
    });
}
