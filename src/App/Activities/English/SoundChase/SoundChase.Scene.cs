namespace NV.Baker.English;

static class SoundChaseScene
{
    /// <summary>The child hears a word and catches the fish with its sounds one after the other: it learns where each sound is.</summary>
    [Recipe("1-2", Trains.Sounds)]
    static Activity SoundChase() => Stage.Activity<SoundChase>("underwater-deep", s =>
    {
        var (mascot, rounds) = (Stage.LiveMascot(), Rounds.OverAll(s));
        return Stage.Play(rounds, mascot, Stage.Signs("fish#!plate", 150, right: Stage.Becomes("fish-happy#!plate"),
                layout: Stage.Floating(606, 236), count: 4, waiting: Stage.Stroll)
            .AskInOrder(rounds, mascot.Asks("Catch its sounds in order.").WithPicture(), "Catch the sounds of this word in order:",
                es: "Atrapa en orden los sonidos de esta palabra:", "Phonemes", s.Text(q => q.Word), s.Texts(q => q.Sounds)));
    }, Questions(), skills: "Phonemes");

    static Questionnaire Questions() => Questionnaire.OfRecords(PictureWord.English
        .Where(word => word is { Grade: not "K", IsSpelledAsHeard: true } && word.Sounds.Length is 3 or 4).InChanceOrder("fish").Chunk(4)
        .Take(4).Select(set => new SoundChase.SoundChaseDataSetData
        {
            Words = [.. set.Select(word => new SoundChase.SoundChaseWordData
            {
                Word = word.Text, Sounds = [.. word.Sounds.Select(sound => sound.Letters)],
                SoundAudioNames = [.. word.Sounds.Select(sound => sound.Letters)],
            })],
        }));
}
