namespace NV.Baker.English;

static class MakingMusicScene
{
    /// <summary>The child hears a sound and rings the bell whose picture begins with it, and learns to hear how words begin.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity MakingMusic() => Stage.Activity<MakingMusic>("castle", s =>
    {
        var (mascot, rounds) = (Stage.LiveMascot(), Rounds.OverAll(s));
        return Stage.Play(rounds, mascot, Stage.Signs("bell", 150, right: Stage.Swing, shows: Shows.Picture).Spoken()
            .Ask(rounds, mascot.Asks("Which word starts with this sound?"), "Ring the bell for the word that starts with",
                es: "Toca la campana de la palabra que empieza con", s.Text(q => q.SkillName), s.Text(q => q.TargetSounds),
                right: s.Text(q => q.CorrectsAltText), s.Text(q => q.Distractor1AltText), s.Text(q => q.Distractor2AltText)));
    },
    Questionnaire.Of(PictureWord.English.Where(word => word is { Grade: "K", Onset: not null }).InChanceOrder()
        .Select(word => (word, others: word.Others(2, (one, other) => one.StartsUnlike(other)))).Take(36)
        .Select(dealt => new MakingMusic.MakingMusicData
        {
            TargetSounds = dealt.word.Onset!, SkillName = "First sounds", CorrectsAltText = dealt.word.Text,
            Distractor1AltText = dealt.others[0], Distractor2AltText = dealt.others[1],
        }), each: 8));
}
