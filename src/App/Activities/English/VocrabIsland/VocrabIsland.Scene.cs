using Script = VocrabIsland;

namespace NV.Baker.English;

static class VocrabIslandScene
{
    /// <summary>
    /// The child opens the shell with the meaning of a word, then finds the word in a letter out of a bottle. Whoever is interrupted goes
    /// on with the next word.
    /// </summary>
    [Recipe("2-3", Trains.Vocabulary)]
    static Activity VocrabIsland()
    {
        var (play, picture) = (new StateMachine("Gameplay"), new Sketch());
        Var<string> word = play.Text("CorrectWord"), clicked = play.Text("ClickedWord"), text = play.Text("Sentence"),
            skill = play.Text("Skill");
        var (index, done, occurrence) = (play.Int("WordIndex"), play.Int("Done"), play.Int("ClickedOccurrence"));
        var words = play.Declare<string[]>("SentenceWords", []);
        Var<string> helpType = play.Text("HelpType"), target = play.Text("TargetWord");

        var shells = picture.Answers("answer", Motions.Becomes("shell-open"));
        shells._isMixed = true;
        var choices = shells.Writable();
        foreach (var wrong in choices[1..]) wrong.Get<CorrectAnswer>()!.IsOn = false;
        var flags = Flags(picture);
        SmartText term = Texts.Passage("", 54).Within(392, 80),
            part = Texts.Passage("", 30, alignment: TextAlignment.Center),
            sentence = Texts.Passage("", 40, isClickable: true).Within(500, 116);
        var paper = Paper.Card(420, 130, 32, term.Object.Beside(0, -18), part.Object.Beside(0, 36)).ReadsFirst()
            .At(640, 209);
        var script = new VocrabIsland
        {
            _json = "questions", _word = term, _partOf = part, _sentence = sentence,
            _choices = [.. choices.Select(choice => choice.GetBelow<SmartText>()!)],
            _randomChoice = [.. flags._flags.Select(flag => flag.Object.GetBelow<SmartText>()!)], _checkmarks = [.. flags._flags],
        };
        Rounds rounds = new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupNextQuestion(question)),
            First = 0, Total = play.Int("Words"), AnswersPerQuestion = 2, CountQuestions = count => Call(script, s => s.WordsInAll, count),
            Prepare = [Call(script, s => s.TargetWords, words), Call(flags, f => f.Name(words))],
            Review = [new("Forget") { Call(script, s => s.Forget()), Then("End") }],
        };
        var mascot = picture.Mascot;
        var (asks, taps) = (mascot.Asks("Which shell tells what it means?"), mascot.Asks("Now tap the word …!"));
        var letter = picture["letter"];
        var layers = picture.Layers.Where(layer => layer.Thing != letter).ToList();
        var means = shells.Spoken().Ask(rounds, asks, "Which shell tells what this word means?",
            es: "¿Qué concha dice lo que significa esta palabra?", skill, word,
            Call(script, s => s.Skill, skill), Call(shells, s => s.DealMarked()), Call(flags, f => f.Raise(index))).In([.. layers, paper]);
        means.SharesCoin = true;
        var help = Help();
        means.Things = [.. means.Things, help.Object];
        means.AfterShow(Call(help, h => h.Hide()), Call(script, s => s.TargetWord, target));
        means.AfterReturn(Call(help, h => h.Show(helpType, target)));
        var finds = new Exercise(skill)
        {
            Name = "Find", Things = [.. layers.Select(layer => layer.Thing), taps.Object, letter, sentence.Object.At(692, 206)],
            // who was interrupted may begin here
            Show = [Call(script, s => s.Skill, skill), Call(flags, f => f.Raise(index)), Call(taps, t => t.Show(word)),
                Call(shells, s => s.Restore())],
            Ask = Voice.AsksWord(play, taps, "Now look at the letter. Tap the word", es: "Ahora mira la carta. Toca la palabra"),
            Answer = [new WaitForWordClick { Sentence = sentence.Object, CorrectWord = word, StoreClickedWord = clicked,
                StoreClickedOccurance = occurrence }],
            Judge = [Call(script, s => s.IsAsked(clicked), play.Bool("IsRight")), Call(script, s => s.SentenceWords, words),
                .. Exercises.Record(clicked, words, word)],
            Wrong =
            [
                Voice.Outcome(false), Call(sentence, t => t.MarkWord(clicked, occurrence, Colors.CoralMark, 0)),
                Call(script, s => s.Save(index)),
            ],
            Tell =
            [
                Voice.Outcome(true),
                Call(sentence, t => t.HighlightWord(word, 0, false, Colors.LeafText, 0, false)),
                Call(sentence, t => t.MarkWord(word, 0, Colors.ReadColor, 0)), Call(flags, f => f.Finish(index)),
                Call(script, s => s.Sentence, text), Call(mascot, m => m.Say(text)), new Set(done, index), new Add(done, 1),
                Call(script, s => s.Keep(done)), new SendActivityData(),
            ],
        };
        means.AfterWrong(Call(script, s => s.Save(index)));
        means.AfterTell(Call(script, s => s.Save(index)));
        var things = Stage.Play(rounds, mascot, means, finds).ToList();
        play.States.First(state => state.Name == "Set up").Add(On("False", "Done before"));
        play.States = [.. play.States, new("Done before")
        {
            Call(script, s => s.RepeatProgress()), Call(flags, f => f.Raise(index)), // and perhaps nothing more is asked
            new Hide([.. means.Things.Union(finds.Things).Except(layers.Select(layer => layer.Thing))]), Then("Advance"),
        }];
        var questions = Questionnaire.Beside<VocrabIsland.VocrabPOCO>();
        var activity = Stage.Activity(picture.Place, script, play, questions, things);
        activity.WithWordsAsSkills().SkillsIn = dataset => questions.TextsIn(dataset, field => field == "SkillName")
            .Select(Script.IdOf);
        return activity;
    }

    /// <summary>Makes the picture that comes in beside the word.</summary>
    internal static HelpPicture Help(float x = 946, float y = 213, float size = 122)
    {
        var picture = new SceneObject("Picture") { new Sprite { Size = Stage.Units(size, size) } };
        var card = Paper.Card(size + 20, size + 20, 24, picture.CutOut(size, size, 16)).At(x, y);
        return Stage.Group("Help", card).Add(new HelpPicture { _card = card, _picture = picture.Get<Sprite>()! });
    }

    static IslandFlags Flags(Sketch picture)
    {
        var flags = new IslandFlags { _flags = [.. picture.Things("flag").Select(flag =>
        {
            var green = Art.Of("sand-flag-done", 142);
            green.IsActive = false;
            var body = flag._word.Object.Parent!.Parent!;
            body.Add(green);
            green.Index = 1;
            flag._word.Object.Add(new SmartText());
            var mark = new Toggle { _shownChecked = green, _isInteractable = false };
            flag.Object.Add(mark);
            return mark;
        })] };
        picture["flag"].Add(flags);
        return flags;
    }
}
