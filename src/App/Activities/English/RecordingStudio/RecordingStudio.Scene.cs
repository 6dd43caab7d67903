using NV.Activities.recordingstudio;

namespace NV.Baker.English;

static class RecordingStudioScene
{
    /// <summary>What a reporter asks, and where.</summary>
    static readonly (string Place, string Question)[][] _datasets =
    [
        [
            ("playground", "Hello! What do you like to play outside?"),
            ("kitchen", "What do you like to eat for breakfast?"),
            ("farm", "Which animal do you like best? Tell me about it."),
        ],
        [
            ("library", "What is your favorite story, and why do you like it?"),
            ("garden", "Which season do you like best, and why?"),
            ("train-station", "You can travel anywhere. Where do you go, and why?"),
        ],
    ];

    /// <summary>A reporter asks something in a film, and the child answers it in its own voice.</summary>
    [Recipe("1-3", Trains.Sentences)]
    static Activity RecordingStudio()
    {
        var questions = _datasets.Select(dataset => dataset.Select(asked => new RecordingStudio.RecordingStudioQuestionData
        {
            Skill1 = "Speaking", Skill2 = "Answering questions", VideoAltText = $"A reporter asks: {asked.Question}",
        }).ToArray());
        var picture = new Sketch();
        return Stage.Activity<RecordingStudio>(picture.Place, s =>
        {
            var play = s._gameplayFSM;
            var (mascot, screen, module) = (picture.Mascot, Television(picture["screen"]), Recordings.RecordingModule());
            picture["microphone"].Records();
            var isFirst = play.Bool("IsFirst", true); // later the child may answer before the question is over
            Var<string> film = play.Text("Film"), text = s.Text(q => q.VideoAltText);
            play.States = States.OneAfterTheOther(s, mascot, isTest: false, [new("Films") { new PopulateMediaSet(), Then("Next") }],
                (question, number) =>
            [
                new("Deal")
                {
                    Call(mascot, m => m.Feel(NV.Activities.MascotMood.Neutral)), Call(screen, f => f.Describe(text)),
                    new Format(film, "studio-{0}-{1}", play.Int("Dataset"), question),
                    new PrepVideo { VideoPlayer = screen.Film, VideoMediaName = film, ShowFirstFrame = true }, Then("Watch"),
                },
                new("Watch") { new Play_Video { VideoPlayer = screen.Film, Wait = isFirst }, new Set(isFirst, false), Then("Record") },
                .. Recordings.Recorded(play, mascot, module,
                    Voice.Asks(play, "Tap the microphone, and answer. Then tap it again.",
                        es: "Toca el micrófono y responde. Luego tócalo otra vez."),
                    s.Text(q => q.Skill1), text, number, longest: 60, further: s.Text(q => q.Skill2)),
            ]);
            return [.. picture.Layers.Select(layer => layer.Thing == picture["screen"] ? screen.Object : layer.Thing),
                mascot.Asks("What is your answer?", BubbleAt.Left).Object, module];
        }, Questionnaire.OfDatasets(questions)).Showing([.. _datasets.SelectMany((dataset, i) =>
            dataset.Select((asked, j) => Films.Film($"studio-{i + 1}-{j + 1}", asked.Place, "reporter")
                .Speaks(asked.Question, pitch: 1)))]);
    }

    /// <summary>Makes the television, whose knobs rewind the film and hold it.</summary>
    static FilmScreen Television(SceneObject television)
    {
        const float Width = 419, Height = 297, X = 436, Y = 396, KnobX = 711, Knob = 0.84f;
        var (screen, film, rewind, hold) = Films.FilmWithButtons(Height * 16 / 9, Height);
        Stage.Group("Television", television, film.CutOut(Width, Height, 24).At(X, Y), rewind.Scaled(Knob).At(KnobX, 300),
            hold.Scaled(Knob).At(KnobX, 380)).Add(screen);
        return screen;
    }
}
