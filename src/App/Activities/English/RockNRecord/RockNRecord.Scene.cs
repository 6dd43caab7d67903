using Script = RockNRecord;

namespace NV.Baker.English;

static class RockNRecordScene
{
    const string Skill = "Speaking";

    /// <summary>The child hears a polite phrase and says it itself, while a band plays along.</summary>
    [Recipe("K-2", Trains.Sentences)]
    static Activity RockNRecord()
    {
        var datasets = Table.Beside("phrases").Datasets().ToArray();
        var (play, picture, module) = (new StateMachine("Gameplay"), new Sketch(), Recordings.RecordingModule());
        var script = new Script
        {
            _json = "questions", _fsm = play, _stills = [.. datasets.SelectMany(rows => rows).Select(row => (Picture)row["Picture"])],
        };
        var (mascot, band) = (picture.Mascot, Band(picture));

        Var<Picture?[]> stills = play.Declare<Picture?[]>("Data/Phrase Stills", []);
        Var<Picture?> still = play.Declare<Picture?>("Still");
        Var<string[][]> all = play.Declare<string[][]>("Phrases",
            [.. datasets.Select(rows => rows.Select(row => row["Phrase"]).ToArray())]);
        Var<string[]> phrases = play.Declare<string[]>("Phrases of set", []);
        Var<string> phrase = play.Text("Phrase");
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("AnswersInAll"), SetUp = dataset => Call(script, s => s.ParseJSON(dataset)),
            CountAnswers = answers => new Length(stills, answers),
        };
        play.States = States.OneAfterTheOther(rounds, mascot, isTest: false, [], (question, number) =>
        [
            new("Deal")
            {
                Call(mascot, m => m.Feel(MascotMood.Neutral)), new Pick(all, play.Int("Dataset"), phrases) { First = 1 },
                new Pick(phrases, question, phrase), new Pick(stills, question, still),
                Call(band, b => b.Show(still, phrase)), Then("Say it"),
            },
            new("Say it") { Call(band._phrase, p => p.Say()), Then("Record") },
            .. Recordings.Recorded(play, mascot, module,
                Voice.Asks(play, "Tap the microphone, and say it like me.", es: "Toca el micrófono y dilo como yo."), Skill, phrase, number,
                longest: 8),
        ]);
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfWhole(new Script.RockNRecordData
        {
            Datasets = [.. datasets.Select(rows => new Script.RockNRecordDatasetData
                { PhraseDatas = [.. rows.Select(row => new Script.RockNRecordPhraseData { PhraseStillShot = row["Picture"] })] })],
        }).With(datasets.SelectMany(rows => rows).Select(row => row["Phrase"])), [band.Object, mascot.Object, module], Skill);
    }

    static Band Band(Sketch picture)
    {
        const float Width = 780, Height = 118, Still = 78;
        var phrase = Texts.Fitting(35, Width - Still - 100, Height - 20);
        var band = new Band
        {
            _playing = Stage.Group("Playing", picture["singing"], picture["playing"]), _resting = picture["quiet"],
            _picture = new Sprite { Size = Stage.Units(Still, Still) }, _phrase = new() { _word = phrase.Get<Label>()! },
        };
        phrase.Add(band._phrase);
        band._playing.IsActive = false;
        _ = new SceneObject("Band")
        {
            band, band._playing, band._resting,
            Paper.Card(Width, Height, 32, new SceneObject("Picture") { band._picture }.Beside(70 - Width / 2, 0),
                phrase.Beside(Still / 2 + 10, 0)).Reads().At(720, 121),
        };
        return band;
    }
}
