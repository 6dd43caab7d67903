using NV.Activities.recognizeeverydaywords;

namespace NV.Baker.English;

static class RecognizeEverydayWordsScene
{
    /// <summary>The child looks for what a word means through a viewer; caps shut what it isn't.</summary>
    [Recipe("K-1", Trains.Vocabulary, after: "ExploreEverydayWords")]
    static Activity RecognizeEverydayWords() => Stage.Activity<RecognizeEverydayWords>(questions: Questions(), play: s =>
    {
        var (picture, word) = (new Sketch(), s.Text(q => q.TargetAnimName));
        var pictures = picture.Answers("lens", Motions.LightUp, ShutByCap, Shows.Picture);
        var words = Table.Beside("words").ToList();
        foreach (var lens in pictures._cards)
            lens.Object.Add(new LivelyPicture { _card = lens, _words = [.. words.Select(row => row["Word"])],
                _motions = [.. words.Select(row => row["Moves"])] });
        var looks = pictures.Ask(s, picture.Mascot.Asks("Which picture shows …?", most: 300), "Which picture shows",
            es: "¿Qué dibujo muestra", s.Text(q => q.SkillName), word, right: word, s.Text(q => q.Distractor1AnimName),
            s.Text(q => q.Distractor2AnimName)).In(picture);
        looks.AfterShow(Call(pictures, p => p.Describe(word, s.Text(q => q.TargetWordAltText))),
            Call(pictures, p => p.Describe(s.Text(q => q.Distractor1AnimName), s.Text(q => q.Distractor1AltText))),
            Call(pictures, p => p.Describe(s.Text(q => q.Distractor2AnimName), s.Text(q => q.Distractor2AltText))));
        looks.Skills = [.. looks.Skills, s.Text(q => q.SummarySkill)];
        looks.BeforeTell(Call(pictures, p => p.CloseOthers()));
        return Stage.Play(s, picture.Mascot, looks);
    }).WithWordsAsSkills();

    static IEnumerable<ClipKeys> ShutByCap(Moving lens)
    {
        var cap = lens.Body.Hides(Art.Of("lens-cap", lens.Size.Y * 1.06f));
        foreach (var part in cap.GetAllBelow<Sprite>()) part.Order = 2;
        return
        [
            new ScaleKeys(cap, (0, 0), (0.02f, 0.5f), (0.4f, 1)),
            new PositionKeys(cap, (0, new(0.9f, 1, 0)), (0.4f, Vector3.Zero)), new AngleKeys(cap, (0, -60), (0.4f, 12)),
        ];
    }

    static Questionnaire Questions()
    {
        var rows = Table.Beside("words").ToList();
        var shown = rows.ToDictionary(row => row["Word"], row => row["Shows"]);
        return Questionnaire.Of(rows.Select(row => new RecognizeEverydayWords.recognizeeverydaywordsQuestionData
        {
            SkillName = row["Word"], SummarySkill = row["Word"], TargetAnimName = row["Word"], Distractor1AnimName = row["Wrong1"],
            Distractor2AnimName = row["Wrong2"], TargetWordAltText = shown[row["Word"]], Distractor1AltText = shown[row["Wrong1"]],
            Distractor2AltText = shown[row["Wrong2"]],
        }), each: 8);
    }
}
