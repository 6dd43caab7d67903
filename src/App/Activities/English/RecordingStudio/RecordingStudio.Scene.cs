using NV.Activities.recordingstudio;

namespace NV.Baker.English;

static class RecordingStudioScene
{
    const string Skill = "Answering questions";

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
            Skill1 = "Speaking", Skill2 = Skill, VideoAltText = $"A reporter asks: {asked.Question}",
        }).ToArray());
        return Stage.Activity<RecordingStudio>("veranda", s =>
        {
            var play = s._gameplayFSM;
            var (mascot, screen, module) = (Stage.LiveMascot(), Stage.Screen(isLow: true), Stage.RecordingModule());
            Var<string> film = play.Text("Film"), skill = s.Text(q => q.Skill2), text = s.Text(q => q.VideoAltText);
            play.States = Stage.OneAfterTheOther(s, mascot, isTest: false, [new("Films") { new PopulateMediaSet(), Then("Next") }],
                (question, number) =>
            [
                new("Deal")
                {
                    Call(mascot, m => m.Feel(NV.Activities.MascotMood.Neutral)), Call(screen, f => f.Describe(text)),
                    new Format(film, "studio-{0}-{1}", play.Int("Dataset"), question),
                    new PrepVideo { VideoPlayer = screen.Film, VideoMediaName = film, ShowFirstFrame = true }, Then("Watch"),
                },
                new("Watch") { new Play_Video { VideoPlayer = screen.Film }, Then("Record") },
                .. Stage.Recorded(play, mascot, module,
                    Stage.Asks(play, "Tap the microphone, and answer.", es: "Toca el micrófono y responde."), skill, text, number, longest: 60),
            ]);
            return [mascot.Object, Stage.Says("What do you answer?"), screen.Object, module];
        }, Questionnaire.OfDatasets(questions), skills: Skill).Showing([.. _datasets.SelectMany((dataset, i) =>
            dataset.Select((asked, j) => Stage.Film($"studio-{i + 1}-{j + 1}", asked.Place, "reporter").Speaks(asked.Question, pitch: 1)))]);
    }
}
