using NV.Activities.vocabularioacademicopractica;

namespace NV.Baker.Spanish;

static class VocabularioAcademicoPracticaScene
{
    /// <summary>The student files the card of a Spanish word in the drawer with the same word in English.</summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity VocabularioAcademicoPractica() => Stage.Activity<VocabularioAcademicoPractica>(questions: Questions(), play: s =>
    {
        var (picture, word) = (new Sketch(), s.Text(q => q.TargetWord));
        var card = picture.Thing("card", right: SlidesIn, size: 29);
        card._word.BoxSize -= Stage.Units(12, 0); // clear of its edge
        var drawers = picture.Answers("answer", Motions.Becomes("card-drawer-open")).Standing().Spoken();
        drawers.ReadIn(ScreenReaderLanguages.English);
        var exercise = drawers.Bring(card, above: 146)
            .Ask(s, picture.Mascot.Asks("¿Cómo se dice en inglés?", BubbleAt.Above, 250, above: 90), "How do you say it in English?",
                es: "¿Cómo se dice en inglés?", s.Text(q => q.SkillName), word, right: s.Text(q => q.Translation),
                s.Text(q => q.Distractor1), s.Text(q => q.Distractor2), s.Text(q => q.Distractor3), s.Text(q => q.Distractor4))
            .In(picture, card.Of(s.Text(q => q.Definition)), card.Also("head", word),
                picture.Thing("lamp", right: Motions.Becomes("desk-lamp-on")).JoinsIn());
        exercise.ReadsAloud(s._gameplayFSM, s.Text(q => q.Definition));
        exercise.AfterHelps(Call(card, c => c.Say())); // what the word means
        return Stage.Play(s, picture.Mascot, exercise);
    }).Saying(SpokenLanguage.English, AcademicWords.Rows.Select(AcademicWords.InEnglish));

    static IEnumerable<ClipKeys> SlidesIn(Moving card) =>
        [new ScaleKeys(card.Stand, (0, Vector3.One), (0.5f, new(0.9f, 0, 1))) { Ease = Ease.InOutSine }];

    static Questionnaire Questions() => Questionnaire.OfDatasets(AcademicWords.Rows.Chunk(AcademicWords.Each)
        .Select(set => set.Select(row =>
    {
        var others = set.Where(other => other != row).InChanceOrder(row["word"]).Select(AcademicWords.InEnglish).ToArray();
        return new vocabularioacademicopracticaQuestionData
        {
            SkillName = AcademicWords.Skill, TargetWord = AcademicWords.WithArticle(row), Translation = AcademicWords.InEnglish(row),
            Distractor1 = others[0], Distractor2 = others[1], Distractor3 = others[2], Distractor4 = others[3],
            Definition = row["meaning"],
        };
    }).ToArray())).SayingOnly("TargetWord", "Definition");
}
