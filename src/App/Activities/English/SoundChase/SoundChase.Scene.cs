namespace NV.Baker.English;

static class SoundChaseScene
{
    /// <summary>The child hears a word and catches the elephants with its sounds one after the other: it learns where each sound is.</summary>
    [Recipe("1-2", Trains.Sounds)]
    static Activity SoundChase() => Stage.Activity<SoundChase>("bamboo-river", s =>
    {
        var (mascot, rounds) = (Stage.LiveMascot(), Rounds.OverAll(s));
        return Stage.Play(rounds, mascot, Stage.Signs("elephant", 187, right: Stage.Becomes("elephant-walking"),
                layout: Stage.InARow(606) with { HasShadows = false }, count: 4)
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
