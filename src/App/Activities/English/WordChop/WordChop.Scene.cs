using NV.Activities.WordChop;

namespace NV.Baker.English;

static class WordChopScene
{
    const string Skill = "Word parts";
    const int MostLetters = 6;

    /// <summary>
    /// The child hears a word within a longer one, cuts off what was added, and learns that words are built from others. Each letter is a
    /// slice of bread.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity WordChop() => Stage.Activity<WordChop>("bakery", skills: Skill, play: s =>
    {
        var play = s._gameplayFSM;
        Var<string> word = s.Text(q => q.WordAltText), prefix = s.Text(q => q.PrefixAltText), suffix = s.Text(q => q.SuffixAltText),
            within = s.Text(q => q.IntroQuestionCorrect), inner = play.Text("Base");
        Var<AudioClip?> clip = play.Declare<AudioClip?>("WordClip"), baseClip = play.Declare<AudioClip?>("BaseClip");
        var picked = play.Thing("Picked");
        Var<bool> isComplete = play.Bool("IsComplete"), isLonger = play.Bool("IsLonger");

        var (mascot, heardWord, heardBase) = (Cast.Mascot(without: "antennae").Wearing("chef-hat", 67, above: 44).At(1037, 509),
            Prompts.Heard(), Prompts.Heard());
        var speech = mascot.Asks("", BubbleAt.Above, 210, above: 82);
        var tray = Art.Of("baking-tray", 232).At(640, 148);
        var pictures = Boards.Signs<FadingBoard>("picture-cookie", 186, Motions.Becomes("picture-cookie-happy"), shows: Shows.Picture,
            layout: Layouts.Spots((301, 232), (527, 232), (753, 232), (979, 232)), count: 4);
        foreach (var cookie in pictures._cards) cookie.Object.Add(new Group());
        var bread = Bread();

        var finds = Exercises.Choice(play, pictures, [Skill],
            show:
            [
                Call(pictures, p => p.Return()), Call(speech._bubble, b => b.Show("Which word is inside?")),
                Call(heardWord, h => h.Show(word)), .. Word(), Call(bread, b => b.Open(false)),
                new CallMethod(pictures, nameof(ChoiceBoard.Deal), [(Var<string>)Skill, within, .. Enumerable.Range(1, 3)
                    .Select(number => play.Text($"IntroQuestionDistractor{number}"))]),
            ],
            ask:
            [
                Call(heardWord, h => h.Clip, clip),
                .. Voice.Asks(play, "There is a short word inside a long one. Which one is inside",
                    es: "Dentro de una palabra larga hay una corta. ¿Cuál hay en", clip),
            ]);
        finds.Name = "Find";
        var chops = new Exercise(Skill)
        {
            Name = "Chop", Answers = bread.Object, AreNamed = true, IsComplete = isComplete, IsAskable = isLonger,
            Show = [Call(pictures, p => p.FadeOthers(inner)), Call(speech._bubble, b => b.Show("Cut off the rest.")), .. Word(),
                Call(bread, b => b.Open(true)), Call(bread, b => b.IsLonger, isLonger)],
            Ask =
            [
                Call(heardBase, h => h.Clip, baseClip),
                .. Voice.Asks(play, "Cut off the rest of the bread. Leave only", es: "Corta el resto del pan. Deja solo", baseClip),
            ],
            Answer = [new WaitForAnyInput { ParentObject = bread.Object, StoreClickedGameObject = picked }],
            Judge =
            [
                Call(bread, b => b.NumberOf(picked), play.Int("Response")),
                new IsGameObjectCorrect { GameObject = picked, IsCorrect = play.Bool("IsRight") },
                Call(bread, b => b.Take(picked), isComplete),
            ],
            Wrong = [Call(bread, b => b.ShowWrong(picked))], Tell = [Call(bread, b => b.ShowRest()), Call(heardBase, h => h.Say())],
        };
        return [tray, heardWord.Object, heardBase.Object, speech.Object, bread.Object,
            .. Stage.Play(s, mascot, finds.In(pictures), chops.In(pictures))];

        MachineAction[] Word() => [Call(heardBase, h => h.Show(inner)), Call(bread, b => b.Show(word, prefix, suffix))];
    });

    static ChoppedWord Bread()
    {
        const float Step = 101, Height = 150, Crust = 82;
        var letters = Enumerable.Range(0, MostLetters).Select(_ => Slice(Step, Height)).ToArray();
        var cuts = Enumerable.Range(1, MostLetters - 1).Select(_ => Cut(Height)).ToArray();
        SceneObject[] ends = [Art.Of("loaf-left", Height), Art.Of("loaf-right", Height)];
        var bread = new ChoppedWord { _letters = letters, _cuts = cuts, _step = Step / Stage.PixelsPerUnit, _ends = ends,
            _toEnd = Crust / Stage.PixelsPerUnit };
        Stage.Group("Bread", [.. ends, .. letters, .. cuts]).ReadsFirst().At(552, 494).Add(bread);
        return bread;
    }

    static SceneObject Slice(float width, float height) => Stage.Group("Slice", Art.Of("loaf-part", height), Texts.Of("", 84),
        CutEnd("Cut left", -width / 2, height), CutEnd("Cut right", width / 2, height));

    /// <summary>What is seen where the rest has been cut off.</summary>
    static SceneObject CutEnd(string name, float right, float height)
    {
        var end = Art.Of("loaf-cut", height).Named(name).Beside(right, 0);
        end.IsActive = false;
        return end;
    }

    /// <summary>Makes a place to cut: a dot on the crust, which a saw takes the place of.</summary>
    static SceneObject Cut(float height)
    {
        var face = Stage.Group("Face", Stage.Group("Dot", Paper.Panel(30, 30, 15, Colors.BlueColor), Paper.Panel(14, 14, 7, Colors.White)),
            Art.Of("bread-saw", 180).Named("Saw"), Art.Of("cross", 48).Named("Wrong")).Beside(0, -height / 2 - 8);
        return new SceneObject("Cut")
        {
            face, new BoxCollider(0.64f, 1.7f), new Clickable(), new CorrectAnswer(),
            new PressButton { Looks = [new(face) { HoveredRise = 0.04f, PressedRise = -0.04f }] },
        }.Reads("Cut");
    }
}
