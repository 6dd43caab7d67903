using System.Runtime.CompilerServices;
using NV.Activities.AlphabetBlackout;

namespace NV.Baker.English;

/// <summary>A house in whose windows letters or syllables look out, against the child's own time.</summary>
static class SleepyHouse
{
    /// <param name="size">Of the letters.</param>
    /// <param name="findCase">Finds the clip "caseAudio"; left out where that doesn't matter.</param>
    public static Activity Of(AlphabetBlackout script, string skill, string question, string say, string es, float size,
        Func<StateMachine, MachineAction[]>? findCase = null, [CallerFilePath] string recipe = "")
    {
        StateMachine play = new("Gameplay");
        var picture = new Sketch(recipe: recipe);
        (script._json, script._gameplayFSM, script._tilesGameObject, script._tileTemplate) = ("questions", play, picture["windows"],
            Window(size));
        var (time, clock) = Time();
        script._timer = time;

        var hasBest = play.Bool("hasTimeToBeat");
        var (picked, isRight, clip) = (play.Thing("Picked"), play.Bool("IsRight"), play.Declare<AudioClip?>("curTargetAudio"));
        Var<string> target = play.Text("Target");
        var turns = play.Int("Turns");
        var isMissed = play.Bool("IsMissed");
        var asks = picture.Mascot.Asks(question, BubbleAt.Above, 230, above: 79);
        Rounds rounds = new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.Setup(dataset)), Next = _ => Call(script, s => s.SetupQuestion()),
            Number = number => Call(script, s => s.QuestionNumber, number),
            Total = turns, CountQuestions = total => Call(script, s => s.Turns, total),
            CountAnswers = answers => Call(script, s => s.Coins, answers),
            Introduction =
            [
                new("Remind") { new If(hasBest, "Known", "New"), On("Known", "Dare"), On("New", "Begin") },
                new("Dare")
                {
                    Voice.Introduce("Your best time is beside the trophy. Can you be faster today?",
                        es: "Tu mejor tiempo está junto al trofeo. ¿Puedes ir más rápido hoy?"),
                    Then("Begin"),
                },
                new("Begin") { Call(time, t => t.Begin()), Then("Next") },
            ],
            Review =
            [
                new("Outro")
                {
                    Call(time, t => t.Stop()), Call(script, s => s.SendNewTime()), Call(script, s => s.SetupOutro()), new Delay(0.6f),
                    Then("Review"),
                },
                new("Review") { Call(script, s => s.ReviewNextSkill(), isMissed), new If(isMissed, "Missed", "End"), On("Missed", "Missed"),
                    On("End", "End") },
                new("Missed")
                {
                    Call(script, s => s.Target, target), Call(asks, a => a.Show(target)), Call(script, s => s.Open()), Then("Look"),
                },
                new("Look") { Voice.SayOnce(play, "Look, here it is once more.", "Mira, aquí está otra vez."), Then("Say") },
                new("Say") { Call(asks, a => a.Say()), new Delay(0.8f), Then("Sleep") },
                new("Sleep") { Call(script, s => s.EndReview()), Then("Review") },
            ],
        };
        var own = play.Text("Skill");
        var finds = new Exercise(skill == script.SkillName ? [skill] : [own, skill])
        {
            Show =
            [
                Call(script, s => s.SkillName, own), Call(script, s => s.Target, target), Call(asks, a => a.Show(target)),
                Call(script, s => s.Open()), .. findCase?.Invoke(play) ?? [],
            ],
            Ask = [Call(asks, a => a.Clip, clip), .. Voice.Asks(play, say, es, play.Declare<AudioClip?>("caseAudio"), clip)],
            Answers = script._tilesGameObject,
            Answer = [new WaitForAnyInput { ParentObject = script._tilesGameObject, StoreClickedGameObject = picked }],
            Judge = [new IsGameObjectCorrect { GameObject = picked, IsCorrect = isRight }],
            Wrong = [Call(script, s => s.ShowWrong(picked))], MostMisses = 1, HasCoin = false,
            Tell = [Call(script, s => s.ShowRight(picked))]
        };
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfRecords(Questions(recipe)),
            [script._tileTemplate, .. Stage.Play(rounds, picture.Mascot, finds.In(picture, clock, asks))], skills: skill);
    }

    static IEnumerable<AlphabetBlackoutData> Questions(string recipe) => Table.Beside("questions", recipe).Datasets().Select(rows =>
        new AlphabetBlackoutData { Questions = [.. rows.Select(row => new AlphabetBlackoutQuestion
            { TargetAndDistractors = row["TargetAndDistractors"].Split('|') })] });

    static SceneObject Window(float size)
    {
        const float Height = 66;
        var open = Boards.Signs("house-window-lit", Height, right: Motions.LightUp, layout: new(_ => [new(640, 360)], HasShadows: false),
            count: 1)._cards[0].Object;
        open.LocalPosition = default;
        var card = open.Get<ChoiceCard>()!;
        (card._word.Face, card._word.MaxSize) = (new("Andika Bold"), size / 12);
        var window = new HouseWindow { _card = card, _shut = Art.Of("house-window", Height),
            _asleep = Art.Of("house-window-asleep", Height) };
        SceneObject tile = new("Window") { window._shut, window._asleep, open, window };
        tile.IsActive = false;
        return tile;
    }

    /// <summary>The clock, and the way to the child's own time.</summary>
    static (PlayTime, SceneObject) Time()
    {
        const float Length = 200, Down = 470;
        SceneObject gone = Paper.Panel(Length, 14, 7, Colors.BlueColor),
            knob = Art.Shaped("Knob", new(32, 32, 16, Colors.White) { Edge = 5, EdgeColor = Colors.BlueColor }).Beside(-Length / 2, 0),
            now = Texts.Title("0:00", 50), best = Texts.Title("", 34, Colors.SoftInk);
        var way = Stage.Group("Way", Stage.Group("Bar", Paper.Panel(Length, 14, 7, Colors.Track), gone, knob).At(297, Down),
            Art.Of("trophy", 56).At(257, 528), best.At(338, 526));
        gone.LocalScale = new(0, 1, 1);
        PlayTime time = new() { _time = now.Get<Label>()!, _best = best.Get<Label>()!, _way = way, _knob = knob, _gone = gone,
            _length = Length / Stage.PixelsPerUnit };
        time._clock = Stage.Group("Now", Art.Of("hourglass", 66).At(213, 411), now.At(318, 412));
        var clock = Stage.Group("Clock", time._clock, way);
        clock.Add(time);
        return (time, clock);
    }
}
