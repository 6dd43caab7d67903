using NV.Activities.WordChop;

namespace NV.Baker.English;

static class WordChopScene
{
    const string Skill = "Word parts";
    const int MostLetters = 9;

    /// <summary>
    /// The child hears a word within a longer one, cuts off what was added, and learns that words are built from others. Each letter is a
    /// slice of bread.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity WordChop() => Stage.Activity<WordChop>("kitchen", skills: Skill, play: s =>
    {
        var play = s._gameplayFSM;
        Var<string> word = s.Text(q => q.WordAltText), prefix = s.Text(q => q.PrefixAltText), suffix = s.Text(q => q.SuffixAltText),
            within = s.Text(q => q.IntroQuestionCorrect);
        Var<AudioClip?> clip = play.Declare<AudioClip?>("WordClip"), baseClip = play.Declare<AudioClip?>("BaseClip");
        var picked = play.Thing("Picked");
        var isComplete = play.Bool("IsComplete");

        var (mascot, speech, heardWord, heardBase) = (Stage.LiveMascot(), Stage.Speech(), Stage.Heard(), Stage.Heard());
        var pictures = Stage.Choices(4);
        pictures.Object.At(640, 290).Scaled(0.68f);
        var bread = Bread();

        var finds = Stage.Choice(play, pictures, [Skill],
            show:
            [
                Call(speech, b => b.Show("Which word is inside?")), Call(heardWord, h => h.Show(word)),
                Call(heardBase, h => h.Show(within)), Call(bread, b => b.Show(word, prefix, suffix)), Call(bread, b => b.Open(false)),
                new CallMethod(pictures, nameof(ChoiceBoard.Deal), [(Var<string>)Skill, within, .. Enumerable.Range(1, 3)
                    .Select(number => play.Text($"IntroQuestionDistractor{number}"))]),
            ],
            ask:
            [
                Call(heardWord, h => h.Clip, clip),
                .. Stage.Asks(play, "There is a short word inside a long one. Which one is inside",
                    es: "Dentro de una palabra larga hay una corta. ¿Cuál hay en", clip),
            ]);
        finds.Name = "Find";
        var chops = new Exercise(Skill)
        {
            Name = "Chop", Answers = bread.Object, AreNamed = true, IsComplete = isComplete,
            Show = [Call(speech, b => b.Show("Cut off the rest.")), Call(bread, b => b.Open(true))],
            Ask =
            [
                Call(heardBase, h => h.Clip, baseClip),
                .. Stage.Asks(play, "Cut off the rest of the bread. Leave only", es: "Corta el resto del pan. Deja solo", baseClip),
            ],
            Answer = [new WaitForAnyInput { ParentObject = bread.Object, StoreClickedGameObject = picked }],
            Judge =
            [
                Call(bread, b => b.NumberOf(picked), play.Int("Response")),
                new IsGameObjectCorrect { GameObject = picked, IsCorrect = play.Bool("IsRight") }, Call(bread, b => b.Take(picked), isComplete),
            ],
            Wrong = [Call(bread, b => b.ShowWrong(picked))], Tell = [Call(bread, b => b.ShowRest()), Call(heardBase, h => h.Say())],
        };
        return [heardWord.Object, heardBase.Object, speech.Object, bread.Object, .. Stage.Play(s, mascot, finds.In(pictures), chops)];
    });

    static ChoppedWord Bread()
    {
        const float Step = 82, Height = 136;
        var letters = Enumerable.Range(0, MostLetters).Select(_ => Slice(Step, Height)).ToArray();
        var cuts = Enumerable.Range(1, MostLetters - 1).Select(_ => Cut(Height)).ToArray();
        var bread = new ChoppedWord { _letters = letters, _cuts = cuts, _step = Step / Stage.PixelsPerUnit, _rightSound = "right",
            _wrongSound = "wrong" };
        Stage.Group("Bread", [Stage.Art("shelf-board").Beside(0, Height / 2 + 34), .. letters, .. cuts]).At(640, 494).Add(bread);
        return bread;
    }

    static SceneObject Slice(float width, float height) => Stage.Group("Slice", Stage.Art("bread-slice", height), Stage.Text("", 62).Beside(0, 8));

    /// <summary>It can be cut there: a dot on the crust, which scissors take the place of.</summary>
    static SceneObject Cut(float height)
    {
        var face = Stage.Group("Face", Stage.Group("Dot", Stage.Panel(30, 30, 15, Stage.BlueColor), Stage.Panel(14, 14, 7, Stage.White)),
            Stage.Art("scissors", 96).Turned(180).Named("Scissors"), Stage.Art("cross", 48).Named("Wrong")).Beside(0, -height / 2 - 8);
        return new SceneObject("Cut")
        {
            face, new BoxCollider(0.64f, 1.7f), new Clickable(), new CorrectAnswer(),
            new PressButton { Looks = [new(face) { HoveredRise = 0.04f, PressedRise = -0.04f }] },
        }.Reads("Cut");
    }
}
