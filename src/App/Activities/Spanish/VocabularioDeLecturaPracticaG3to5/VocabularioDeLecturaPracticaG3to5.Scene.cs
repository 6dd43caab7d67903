using NV.Activities.VocabularioDeLecturaPracticaG3to5;

namespace NV.Baker.Spanish;

static class VocabularioDeLecturaPracticaG3to5Scene
{
    /// <summary>The student gets on at the door where it sees the word of the sign, and learns words of its books.</summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity VocabularioDeLecturaPracticaG3to5() =>
        Stage.Activity<VocabularioDeLecturaPracticaG3to5>(questions: Questions(), play: s =>
    {
        var picture = new Sketch();
        var train = picture["train"];
        var doors = picture.Answers("answer", _ => [], Metro.Shuts, Shows.Picture).Standing();
        var meaning = Prompts.Shown(800, 130, 38);
        var rounds = (Rounds)s with
        {
            Review = [new("Clear") { new Hide(meaning.Object), Then("Turn") },
                .. Metro.ComesBack(picture.Mascot.Object, train, doors.Object)],
        };
        var catches = doors.Bring(picture.Mascot, above: -86)
            .Ask(s, picture.Thing("sign"), "Tap the picture of", es: "Toca el dibujo que muestra", s.Text(q => q.SkillName),
                s.Text(q => q.Target), right: s.Text(q => q.Correct), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2),
                s.Text(q => q.Distractor3))
            .In([.. picture.Layers, meaning]).RollsOn(picture.Mascot.Object, train, doors.Object);
        catches.BeforeShow(new Hide(meaning.Object), Call(doors, d => d.Describe(s.Text(q => q.Correct), s.Text(q => q.CorrectAltText))),
            Call(doors, d => d.Describe(s.Text(q => q.Distractor1), s.Text(q => q.Distractor1AltText))),
            Call(doors, d => d.Describe(s.Text(q => q.Distractor2), s.Text(q => q.Distractor2AltText))),
            Call(doors, d => d.Describe(s.Text(q => q.Distractor3), s.Text(q => q.Distractor3AltText))));
        catches.Helps = [Call(picture.Mascot, m => m.Say(s.Text(q => q.TargetDefinition)))];
        catches.Remark = [new Show(meaning.Object), Call(meaning, m => m.Tell(s.Text(q => q.TargetDefinition))), new Delay(1.5f)];
        catches.CanSkipRemark = true;
        return Stage.Play(rounds, picture.Mascot, catches);
    });

    static Questionnaire Questions() => Questionnaire.Of(BookWords.Rows.Select((row, i) =>
    {
        var others = new[] { 4, 9, 13 }.Select(step => BookWords.Rows[(i + step) % BookWords.Rows.Length]["word"]).ToArray();
        return new VocabularioDeLecturaPracticaG3to5QuestionData
        {
            SkillName = BookWords.Skill, Target = $"{row["article"]} {row["word"]}", Correct = row["word"],
            CorrectAltText = BookWords.Seen(row["word"]),
            Distractor1 = others[0], Distractor1AltText = BookWords.Seen(others[0]), Distractor2 = others[1],
            Distractor2AltText = BookWords.Seen(others[1]), Distractor3 = others[2], Distractor3AltText = BookWords.Seen(others[2]),
            TargetDefinition = row["meaning"],
        };
    }), BookWords.Each);
}
