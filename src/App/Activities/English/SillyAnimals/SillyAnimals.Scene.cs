namespace NV.Baker.English;

static class SillyAnimalsScene
{
    const string Skill = "Vocabulary";
    const int Moving = 1;

    /// <summary>What three animals do, and how one would tell that to somebody who doesn't see them.</summary>
    static readonly (string Word, string Shows, Figure Animal)[][] _datasets =
    [
        [
            ("balance", "A flamingo stands on a ball, with two cups on its head.", new("flamingo-balance", 376, 303, 608)),
            ("cozy", "A hippo sits in a blanket and holds a warm cup.", new("hippo-cozy", 284, 598, 612)),
            ("nibble", "A crocodile eats tiny bits of a cookie.", new("crocodile-nibble", 245, 950, 610)),
        ],
        [
            ("push", "A rat moves a cart forward.", new("rat-cart", 225, 640, 610)),
            ("float", "A yak comes down slowly on a parachute.", new("yak-parachute", 350, 290, 596)),
            ("slide", "A penguin goes down the snow on a sled.", new("penguin-sled", 240, 980, 610)),
        ],
    ];

    /// <summary>A giraffe holds a word, and the child taps the animal that does it.</summary>
    [Recipe("K-2", Trains.Vocabulary)]
    static Activity SillyAnimals()
    {
        var (play, picture) = (new StateMachine("Gameplay"), new Sketch());
        var (mascot, clue) = (picture.Mascot, picture.Thing("clue", right: Motions.Becomes("giraffe-sign-happy")));
        clue._word.Object.Add(new SmartText());
        var script = new SillyAnimals { _json = "questions", _gamePlayFSM = play, _targetWordBoxText = clue._word.Get<SmartText>()! };

        var question = play.Int("Question");
        var (word, words) = (play.Text("Word"), play.Declare<string[]>("Words", []));
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("Total", 3), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupTargetWord(question)),
        };
        (string Word, string Shows, Figure Animal)[] animals = [.. _datasets.SelectMany(set => set)];
        var herd = script._herd = Boards.Figures<Herd>(Motions.Turns("happy"), [.. animals.Select(animal => animal.Animal)]);
        herd.Standing();
        herd._words = [.. animals.Select(animal => animal.Word)];
        herd._moves = [.. herd._cards.Select(card => card._thing!.Object.Always(Rocks(card._thing.Object)).Get<Animator>()!)];
        var picks = herd.Ask(rounds, clue, "Which animal shows this word?", es: "¿Qué animal muestra esta palabra?", Skill, word,
                Call(script._targetWordBoxText, t => t.Text, word), Call(herd, h => h.Asked, words),
                Call(herd, h => h.DealInOrder(Skill, words, question)))
            .In(picture, clue.JoinsIn(), mascot.Asks("Which animal?", most: 290), herd);
        picks.AfterShow(animals.Select(animal => Call(herd, h => h.Describe(animal.Word, animal.Shows))));
        var things = Stage.Play(rounds, mascot, picks);
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfRecords(_datasets.Select(animals => new SillyAnimalsQuestionData
        {
            TargetWord1 = animals[0].Word, TargetWord2 = animals[1].Word, TargetWord3 = animals[2].Word, TargetWord2Type = Moving,
        })), things, Skill);
    }

    /// <summary>Rocks an animal slowly to and fro, as one does under a parachute or a blanket.</summary>
    static ClipKeys Rocks(SceneObject animal) => new AngleKeys(animal, (0, -3), (1.5f, 3), (3, -3)) { Ease = Ease.InOutSine };
}
