namespace NV.Baker.English;

static class MakingMusicScene
{
    /// <summary>The child hears a sound and rings the bell whose picture begins with it, and learns to hear how words begin.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity MakingMusic() => Stage.Activity<MakingMusic>(s =>
    {
        var (picture, rounds) = (new Sketch(), Rounds.OverAll(s));
        return Stage.Play(rounds, picture.Mascot, picture.Answers("answer", Stage.Becomes("tower-bell-ringing").And(Stage.Swing), shows: Shows.Picture)
            .Spoken().Ask(rounds, picture.Mascot.Asks("Which word starts with this sound?"), "Ring the bell for the word that starts with",
                es: "Toca la campana de la palabra que empieza con", s.Text(q => q.SkillName), s.Text(q => q.TargetSounds),
                right: s.Text(q => q.CorrectsAltText), s.Text(q => q.Distractor1AltText), s.Text(q => q.Distractor2AltText))
            .In(picture));
    },
    Questionnaire.Of(PictureWord.English.Where(word => word is { Grade: "K", Onset: not null }).InChanceOrder()
        .Select(word => (word, others: word.Others(2, (one, other) => one.StartsUnlike(other)))).Take(36)
        .Select(dealt => new MakingMusic.MakingMusicData
        {
            TargetSounds = dealt.word.Onset!, SkillName = "First sounds", CorrectsAltText = dealt.word.Text,
            Distractor1AltText = dealt.others[0], Distractor2AltText = dealt.others[1],
        }), each: 8));
}
