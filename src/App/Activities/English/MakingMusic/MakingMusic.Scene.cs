namespace NV.Baker.English;

static class MakingMusicScene
{
    /// <summary>The child hears a sound and rings the bell whose picture begins with it, and learns to hear how words begin.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity MakingMusic() => Stage.Activity<MakingMusic>(s =>
    {
        var (picture, rounds) = (new Sketch(), Rounds.OverAll(s));
        var bells = picture.Answers("answer", Motions.Becomes("tower-bell-ringing").And(Rings), shows: Shows.Picture).Standing().Spoken();
        return Stage.Play(rounds, picture.Mascot, bells.Ask(rounds, picture.Mascot.Asks("Which word starts with this sound?"),
            "Ring the bell for the word that starts with",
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

    /// <summary>Swings the bell three times around its yoke, and its rope with it, which can be pulled, too.</summary>
    static IEnumerable<ClipKeys> Rings(Moving bell)
    {
        const float Yoke = 18, Clapper = 298, Swing = 0.2f;
        var above = bell.Size.Y / 2 - Yoke * bell.Scale;
        (float At, float Angle)[] keys = [(0, 0), .. Enumerable.Range(0, 6).Select(i => ((i + 0.5f) * Swing, i % 2 == 0 ? 9f : -9)),
            (6 * Swing, 0)];
        var pulled = Art.Of("bell-rope", 150).Beside(0, 75);
        pulled.Add(new BoxCollider());
        var rope = bell.Body.AddBehind(Stage.Group("Rope", pulled).Beside(0, Clapper * bell.Scale - bell.Size.Y / 2));
        return
        [
            new AngleKeys(rope, [.. keys.Select(key => (key.At, key.Angle * -0.8f))]), new AngleKeys(bell.Body, keys),
            Motions.Moves(bell.Body, [.. keys.Select(key => (key.At, above * MathF.Sin(key.Angle * MathF.PI / 180), 0f))]),
        ];
    }
}
