using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Script = UnderstandingContext;

namespace NV.Baker.English;

static class UnderstandingContextScene
{
    const string Skill = "Context clues";

    /// <summary>In a pyramid a beetle with the missing word crawls into the wall; two stones beside it tell which one fits.</summary>
    [Recipe("2-3", Trains.Texts)]
    static Activity UnderstandingContext()
    {
        var (play, picture) = (new StateMachine("Gameplay"), new Sketch());
        Var<string> right = play.Text("Data/Option 1"), wrong = play.Text("Data/Option 2"), secondWrong = play.Text("Data/Option 3"),
            gapped = play.Text("Gapped");
        play.Text("Data/Sentence 1");
        Var<string>[] context = [play.Text("Data/Sentence 2"), play.Text("Data/Sentence 3")];
        Var<string[]>[] clues = [play.Declare<string[]>("Data/Clue 1", []), play.Declare<string[]>("Data/Clue 2", [])];
        foreach (var i in new[] { 1, 2 })
        {
            play.Declare<AudioClip?[]>($"Data/Clue {i} Audio", []);
            play.Declare<AudioClip?>($"Data/Clue {i} Wrong Audio");
        }
        var script = new Script { _json = "questions", _fsm = play };
        script._singularWrong = Voice.Say("Look for the word that helps.");
        script._pluralWrong = Voice.Say("Look for the words that help.");
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("Data/Question Count"), SetUp = dataset => Call(script, s => s.Begin(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)),
            Number = number => Call(script, s => s.NumberOf(number), number),
            CountAnswers = answers => Call(script, s => s.AnswersInAll, answers),
        };

        var gap = Dragging.GapOnLine(206, 60, 0);
        var sentence = picture.Sentence("sentence", 34, gap);
        var stones = new[] { "left", "right" }.Select(side => picture.Thing(side + " clue", size: 30).As(new ContextStone
        {
            _torch = picture[side + " torch"], _fire = picture[side + " fire"],
        })).ToArray();
        foreach (var stone in stones)
        {
            Stage.Group("Torch", stone._torch, stone._fire); // comes and goes as one
            stone._word.LineSpacing = 0.82f;
            foreach (var part in (Component[])[new SmartText(), new BoxCollider(), new Clickable()]) stone._word.Object.Add(part);
        }
        var beetles = picture.Answers("answer", Motions.Becomes("scarab-word-light").And(FitsInTheGap)).Spoken().GoTo(gap, 0.8f);
        var exercise = beetles.Ask(rounds, sentence, "Which word fits?", es: "¿Qué palabra va aquí?", Skill, gapped,
            Call(script, s => s.GappedSentence, gapped), Call(beetles, b => b.Deal(Skill, right, wrong, secondWrong, "", "")))
            .In([.. picture.Layers, picture.Mascot.Asks("Which word fits?").Of(""),
                .. stones.Zip(context, (stone, text) => stone.Of(text))]);
        exercise.Name = "Choose";
        exercise.ReadsAloud(play, context);
        exercise.Helps = [Call(stones[0], s => s.SayWith(stones[1]))];
        exercise.ReadBy(picture.Mascot, play, sentence, right);

        var questions = Questionnaire.Beside<Script.UnderstandingContextData>();
        return Stage.Activity(picture.Place, script, play, questions.With(Sentences()),
            Stage.Play(rounds, picture.Mascot, exercise, Clue(0), Clue(1)), Skill)
            .HelpsIn(SpokenLanguage.Spanish, (script._singularWrong, "Busca la palabra que ayuda."),
                (script._pluralWrong, "Busca las palabras que ayudan."));

        static IEnumerable<ClipKeys> FitsInTheGap(Moving beetle) => [new ScaleKeys(beetle.Body, (0, 1), (0.3f, 0.8f))];

        // a word on one of the stones that told which one fits
        Exercise Clue(int i)
        {
            var (stone, text, group, number) = (stones[i], context[i], clues[i], i + 1);
            Var<string> clicked = play.Text("ClickedWord"), first = play.Text("FirstClue");
            Var<string[]> words = play.Declare<string[]>("ClueWords", []), offered = play.Declare<string[]>("StoneWords", []),
                helpful = play.Declare<string[]>("HelpfulWords", []);
            var (hasClue, occurrence) = (play.Bool("HasClue"), play.Int("ClickedOccurrence"));
            var asks = picture.Mascot.Asks(i == 0 ? "Which word on the left stone helped?" : "And on the right stone?");
            return new Exercise(Skill)
            {
                Name = $"Clue {number}", IsAskable = hasClue, Show =
                [
                    Call(script, s => s.WordsToTap(text, group), words),
                    Call(script, s => s.HasClue(text, words), hasClue), Call(script, s => s.RightOf(words, ""), first),
                    Call(stone, s => s.Offer(words)),
                    Call(sentence, s => s.Fill(right, "#FFE9AE")),
                ],
                Ask = Voice.Asks(play, "Tap a word on the stone that helped you.", es: "Toca en la piedra una palabra que te ayudó."),
                Answer = [new WaitForWordClick { Sentence = stone._word.Object, CorrectWord = first, StoreClickedWord = clicked,
                    StoreClickedOccurance = occurrence }],
                Judge =
                [
                    Call(script, s => s.IsAmong(words, clicked), play.Bool("IsRight")),
                    Call(script, s => s.WordsOf(text, words), offered), Call(script, s => s.RightOnesOf(text, words), helpful),
                    .. Exercises.Record(clicked, offered, helpful),
                ],
                Wrong =
                [
                    Voice.Outcome(false),
                    Call(stone._word.Get<SmartText>()!, t => t.MarkWord(clicked, occurrence, Colors.CoralMark, 0)),
                    new SayInstruction { English = play.Declare<AudioClip?>($"Data/Clue {number} Wrong Audio") },
                ],
                Tell = [Voice.Outcome(true), Call(stone, s => s.Light(words))],
            }.In([.. picture.Layers.Where(layer => layer.Thing != beetles.Object), asks]);
        }
    }

    /// <summary>The sentences, each with its gap, and with its word.</summary>
    static IEnumerable<string> Sentences() => JsonNode.Parse(File.ReadAllText(Path.Combine(Path.GetDirectoryName(Here())!,
        "questions.json")))!["Datasets"]!
        .AsArray().SelectMany(set => set!["QuestionData"]!.AsArray()).Select(question => question!).SelectMany(question =>
    {
        var sentence = question["Sentence"]!.GetValue<string>();
        var word = question["Words"]![0]!.GetValue<string>();
        return new[] { "…", sentence[0] == '_' ? Script.UppercaseFirstLetter(word) : word }.Select(text =>
            sentence.Replace("____", text));
    });

    static string Here([CallerFilePath] string here = "") => here;
}
