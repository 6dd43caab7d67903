using NV.Activities.RecognizeLetterSounds;

namespace NV.Baker.English;

static class RecognizeLetterSoundsScene
{
    /// <summary>The child hears a sound and opens the present with its letters. A film shows a word with them.</summary>
    [Recipe("K-1", Trains.Letters)]
    static Activity RecognizeLetterSounds() => Stage.Activity<RecognizeLetterSounds>(s =>
    {
        var (play, picture, film) = (s._gameplayFSM, new Sketch(), Films.Passing(640, 404, 560));
        var (presents, shadows) = (picture.Answers("answer", Motions.Becomes("present-open")), picture["shadow"]);
        var opens = presents.AskAmongAll(s, picture.Mascot.Asks("Which one makes this sound?"), "Open the present with this sound:",
            es: "Abre el regalo con este sonido:", s.Text(q => q.SkillName), s.Text(q => q.Letters)).In(picture, film.Object);
        opens.BeforeShow(new Show(presents.Object, shadows));
        opens.Remark = [new Hide(presents.Object, shadows), Call(film, f => f.Play(play.Text("TargetVideo")))];
        return Stage.Play((Rounds)s with
        {
            Prepare = [new PopulateMediaSet { Dataset = play.Int("Dataset") }],
            Review = [new("Presents back") { new Show(presents.Object, shadows), Then("End") }],
        }, picture.Mascot, opens);
    }).SharingWords().Showing([.. Table.Beside("questions").Datasets().SelectMany((rows, dataset) => rows.Select((row, i) =>
        LetterFilms.Of($"q{i + 1}_correct", row["Letters"], i + dataset).For(dataset + 1)))]);
}
