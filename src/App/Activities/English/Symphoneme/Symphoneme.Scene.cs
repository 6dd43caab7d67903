using NV.Activities.Symphoneme;

namespace NV.Baker.English;

static class SymphonemeScene
{
    /// <summary>
    /// The child hears a word and a sound to be added, taken away or changed, and drums for the word that comes out: it learns to play
    /// with sounds.
    /// </summary>
    [Recipe("1-2", Trains.Sounds)]
    static Activity Symphoneme() => Stage.Activity<Symphoneme>("dressing-room", s =>
    {
        var play = s._gameplayFSM;
        Var<string> skill = s.Text(q => q.SkillName), given = s.Text(q => q.GivenWord), right = s.Text(q => q.FinalWord),
            wrong1 = s.Text(q => q.Distractor1), wrong2 = s.Text(q => q.Distractor2), wrong3 = s.Text(q => q.Distractor3);
        Var<AudioClip?> word = play.Declare<AudioClip?>("WordClip"), kind = play.Declare<AudioClip?>("KindClip"),
            old = play.Declare<AudioClip?>("OldSound"), added = play.Declare<AudioClip?>("NewSound");
        var drums = Stage.Signs("drum#!plate", 130, right: Stage.Becomes("drum-hit#!plate").And(Stage.Hop), count: 4, shows: Shows.Picture,
            above: true).Spoken();
        var mascot = Stage.LiveMascot();
        var asks = mascot.Asks("Change …!", shows: Shows.Picture);
        var plays = drums.Ask(s, asks, "Listen, and play the drum with the new word.", es: "Escucha y toca el tambor con la palabra nueva.", skill, given,
            Call(drums, d => d.Deal(skill, right, wrong1, wrong2, wrong3)), Load(s.Text(q => q.AddDeleteSubstitute), kind),
            Load(s.Text(q => q.Target2), old), Load(s.Text(q => q.AdditionTarget), added));
        plays.Ask =
        [
            Call(asks, a => a.Clip, word),
            .. Stage.Asks(play, "Listen, and play the drum with the new word.", es: "Escucha y toca el tambor con la palabra nueva.",
                word, kind, old, added), Call(drums, d => d.SayUntilChosen()),
        ];
        return Stage.Play(s, mascot, plays);

        LoadAudioFromAssetBundle Load(Var<string> name, Var<AudioClip?> clip) =>
            new() { AudioName = name, ResultClip = clip, SupressFileNotFound = true };
    });
}
