namespace NV.Baker.English;

static class SoundChaseScene
{
    /// <summary>
    /// The child hears a word and catches the elephants with its sounds one after the other: it learns where each sound is.
    /// </summary>
    [Recipe("1-2", Trains.Sounds)]
    static Activity SoundChase() => Stage.Activity<SoundChase>("bamboo-river", s =>
    {
        var (mascot, rounds) = (Cast.Mascot(), Rounds.OverAll(s));
        var elephants = Boards.Signs("elephant", 240, Motions.Becomes("elephant-walking"), Splashes,
            Layouts.Spots((344, 618), (640, 566), (930, 606))).OnTheMove();
        elephants.Object.Add(elephants._way = new Procession { _board = elephants, _seconds = 0.8f,
            _step = 286 / Stage.PixelsPerUnit, _feet = Stage.OnScreen(0, 612).Y });
        var sounds = s.Texts(q => q.Sounds);
        var chase = elephants.AskInOrder(rounds, mascot.Asks("Catch its sounds in order.").WithPicture(860, 244),
            "Catch the sounds of this word in order:", es: "Atrapa en orden los sonidos de esta palabra:", "Phonemes", s.Text(q => q.Word),
            sounds);
        chase.Ask = [Call(elephants, e => e.TakeVoices(sounds, s.Texts(q => q.SoundAudioNames))), .. chase.Ask];
        return Stage.Play(rounds, mascot, chase);
    }, Questions(), skills: "Phonemes");

    /// <summary>Lets the elephant duck, and water fly up.</summary>
    static IEnumerable<ClipKeys> Splashes(Moving elephant)
    {
        var splash = elephant.Stand.Hides(Art.Picture("splash", elephant.Size.Y * 0.5f).Beside(0, -elephant.Size.Y * 0.12f));
        return
        [
            Motions.Moves(elephant.Body, (0, 0, 0), (0.15f, 0, 22), (0.5f, 0, 0)),
            new ScaleKeys(splash, (0.05f, 0), (0.25f, 1.2f), (0.6f, 0)),
        ];
    }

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
