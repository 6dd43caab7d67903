namespace NV.Baker.English;

static class SoundStretchScene
{
    /// <summary>Three snails say words slowly; the child taps the one that says its word, and learns to join sounds.</summary>
    [Recipe("K-1", Trains.Sounds, after: "SoundPlay")]
    static Activity SoundStretch()
    {
        var play = new StateMachine("Gameplay");
        var script = new SoundStretch { _json = "questions", _activityFsm = play };
        Var<string[]> words = play.Declare<string[]>("Words", []), offered = play.Declare<string[]>("Offered", []);
        var rounds = Rounds.OverList(play, dataset => Call(script, s => s.Setup(dataset)), words);
        var snails = Boards.Signs("snail", 210, right: Motions.Becomes("snail-happy").And(Motions.DriveOff), shows: Shows.Sound);
        foreach (var snail in snails._cards) snail._isSlow = true;
        var mascot = Cast.Mascot();
        return Stage.Activity("harbor", script, play, Questions().InParts(),
            Stage.Play(rounds, mascot, snails.Ask(rounds, mascot.Asks("Which snail says it?").WithPicture(),
                "Which snail says this word slowly?",
                es: "¿Qué caracol dice esta palabra despacio?", "Blending", rounds.Item, right: rounds.Item, among: offered,
                Call(script, s => s.Offered, offered))),
            skills: "Blending");
    }

    static Questionnaire Questions() => Questionnaire.OfRecords(PictureWord.English
        .Where(word => word.Grade == "K" && word.Sounds.Length == 3).DistinctBy(word => word.Text).InChanceOrder("snails").Chunk(8).Take(5)
        .Select(set => new SoundStretchDatasetData { Words = [.. set.Select(word => word.Text)] }));
}
