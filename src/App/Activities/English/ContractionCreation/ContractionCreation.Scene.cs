using NV.Activities.ContractionCreation;

namespace NV.Baker.English;

static class ContractionCreationScene
{
    const string Skill = "Contractions";
    const float PadHeight = 164, TileSize = 62, TileStep = 0.57f, PadStep = 1.1f;

    /// <summary>
    /// The child drags letters of two words onto drums that play the contraction, and learns what the apostrophe stands for.
    /// </summary>
    [Recipe("2-3", Trains.Words)]
    static Activity ContractionCreation()
    {
        var play = new StateMachine("Gameplay");
        foreach (var number in (string[])["numQuestions", "numTonePads", "skillQuestionNum"]) play.Int(number);
        Var<float> padding = play.Float("tonePadPadding"), step = play.Float("PadStep");
        Var<SceneObject?[]> pads = Things("tonePads"), first = Things("basewordArray"), second = Things("contractionWordArray");
        Things("correctLettersToHighlight");

        var (paper, verdict) = (Stage.Card(900, 140), Stage.FloatingVerdict());
        SceneObject template = Stage.LetterOnTile(TileSize, TileSize), drum = Drum();
        template.IsActive = drum.IsActive = false;
        SceneObject left = Pool("First word", template, -1.7f), right = Pool("Second word", template, 1.7f), apostrophe = new("Apostrophe");
        var words = Stage.Group("Words", paper, left, right, apostrophe).At(640, 242);
        apostrophe.IsActive = false;
        var board = new LetterBoard { _paper = verdict };
        var tune = new TonePads { _mark = verdict.Object };
        var stage = new SceneObject("Pads")
        {
            new ObjectPool { _templateObject = drum, _minCopies = 8 }, board, tune,
            new DragMultipleChoice { _shuffleChoices = false, _dontColorSwapOnHover = true,
                _insertMode = MultiChoiceInputInteractionMode.ClickAndDrag, _removeMode = MultiChoiceInputInteractionMode.ClickAndDrag },
            verdict.Object,
        }.At(640, 530);
        var script = new ContractionCreation
        {
            _json = "questions", _gameplay = play, _tonePadContainer = stage, _letterContainer1 = left, _letterContainer2 = right,
            _apostropheContainer = apostrophe, _letterTemplate = template.GetBelow<SmartText>(withInactive: true)!,
            _toneAudio = [.. Enumerable.Range(1, 8).Select(number => (AudioClip)$"right_tone{number}")],
        };

        var (mascot, asked, said) = (Stage.LiveMascot(), Stage.Heard(), Stage.Heard());
        said._isOnlyHeard = true;
        Var<string> both = play.Text("BaseWords"), word = play.Text("Contraction"), blanks = play.Text("Blanks");
        var spelling = Stage.Spelling(play, board, said, play.Text("curSkill"),
            [
                Call(verdict, v => v.Forget()), Call(script, s => s.BaseWords, both), Call(script, s => s.Contraction, word),
                Call(script, s => s.Blanks, blanks), Call(asked, a => a.Show(both)), Call(said, a => a.Show(word)),
                new Set(step, PadStep), new Add(step, padding), Call(tune, t => t.Lay(first, TileStep)),
                    Call(tune, t => t.Lay(second, TileStep)),
                Call(tune, t => t.Lay(pads, step)), Call(tune, t => t.BringMark(pads)),
                Call(script, s => s.ResetDragMultipleChoice()), Call(board, b => b.Expect(blanks)),
            ],
            Stage.AsksWord(play, asked, "Put letters on the drums. Make one short word out of",
                es: "Pon letras en los tambores. Haz una palabra corta de"));
        spelling.IsAskable = null;
        spelling.Tell = [.. spelling.Tell, Call(tune, t => t.PlayAll(pads))];
        play.States = Stage.Questions(new()
        {
            Play = play, First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)), Total = play.Int("numQuestions"),
        }, mascot, [spelling]);
        var questions = Questions();
        return Stage.Activity("barn", script, play, Questionnaire.OfList(questions, "TheContractions").In(Datasets)
            .With(questions.SelectMany(question => (string[])[$"{question.Baseword1} {question.Baseword2}",
                string.Concat(question.Contraction).Replace('*', '’')])),
            [mascot.Object, Stage.Says("Make one short word."), asked.Object, said.Object, stage, words, template, drum], skills: Skill);

        Var<SceneObject?[]> Things(string name) => play.Declare<SceneObject?[]>(name, []);
    }

    static SceneObject Pool(string name, SceneObject letter, float x)
    {
        var pool = new SceneObject(name) { new ObjectPool { _templateObject = letter, _minCopies = 5 } };
        pool.LocalPosition = new(x, 0, 0);
        return pool;
    }

    /// <summary>A drum whose paper is the place for a letter. Hit, it plays its tone and shows how high that is.</summary>
    static SceneObject Drum()
    {
        const float PaperDown = 29; // from the middle of the drum
        SceneObject still = Stage.Art("drum", PadHeight).Beside(0, -PaperDown), hit = Stage.Art("drum-hit", PadHeight)
            .Beside(0, -PaperDown),
            bar = Stage.Panel(64, 10, 5, Stage.GrapeColor).Named("tone_bar");
        hit.IsActive = bar.IsActive = false;
        var machine = new StateMachine("Pad");
        var audio = new InteractiveAudio();
        machine.States =
        [
            new("Wait") { new Hide(hit, bar), new Show(still), On("Hit", "Hit") },
            new("Hit") { new Hide(still), new Show(hit, bar), Call(audio, a => a.PlayAudio()), new Delay(0.35f), On("Hit", "Again"),
                Then("Wait") },
            new("Again") { Then("Hit") },
        ];
        return new("Drum")
        {
            still, hit, bar, new BoxCollider(0.9f, 0.9f), new Clickable(), new DropZone(), new CorrectAnswer { IsOn = false }, audio,
                machine,
        };
    }

    const int Datasets = 5;

    /// <summary>Contractions of two short words, easy ones first.</summary>
    static ContractionCreation.ContractPack[] Questions()
    {
        const int Each = 8, MostPads = 7, MostLetters = 5;
        return [.. Table.Of("en-grammar").Where(row => row["kind"] == "contraction" && row["two_words"].Split(' ') is { Length: 2 } words
                && words.All(word => word.Length <= MostLetters) && row["right"].Length <= MostPads)
            .DistinctBy(row => row["two_words"]).Take(Each * Datasets).Select((row, i) =>
            {
                var words = row["two_words"].Split(' ');
                var contraction = words[0] == "I" ? row["right"] : row["right"].ToLowerInvariant();
                return new ContractionCreation.ContractPack
                {
                    Baseword1 = words[0], Baseword2 = words[1], Skill = Skill, Dataset = $"{i / Each + 1}",
                    Contraction = contraction.Replace('’', '*').Letters(),
                };
            })];
    }
}
