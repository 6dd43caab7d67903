using NV.Activities.VocabularioDeLecturaPracticaG3to5;

namespace NV.Baker.Spanish;

static class VocabularioDeLecturaPracticaG3to5Scene
{
    const string Skill = "Vocabulario de lectura";

    /// <summary>Words whose pictures nobody takes for one another: each is seen beside the 4th, the 9th and the 13th after it.</summary>
    static readonly string[] _words =
    [
        "depredador", "erosión", "horizonte", "autor", "frontera", "huracán", "ruta", "clima", "órbita", "fósil", "equilibrio", "obstáculo",
        "gravedad", "célula", "fracción", "ecosistema",
    ];

    /// <summary>The student gets on at the door where it sees the word of the sign, and learns words of its books.</summary>
    [Recipe]
    static Activity VocabularioDeLecturaPracticaG3to5() => Stage.Activity<VocabularioDeLecturaPracticaG3to5>(questions: Questions(), play: s =>
    {
        var picture = new Sketch();
        var train = picture["train"];
        var doors = picture.Answers("answer", _ => [], Metro.Shuts, Shows.Picture).Standing();
        return Stage.Play(s, picture.Mascot, doors.Bring(picture.Mascot, above: -86)
            .Ask(s, picture.Thing("sign"), "Tap the picture of", es: "Toca el dibujo de", s.Text(q => q.SkillName), s.Text(q => q.Target),
                right: s.Text(q => q.Correct), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2), s.Text(q => q.Distractor3))
            .In(picture).RollsOn(picture.Mascot.Object, train, doors.Object));
    });

    static Questionnaire Questions() => Questionnaire.Of(_words.Select((word, i) =>
    {
        var row = Table.Of("es-vocabulary")[word];
        var others = new[] { 4, 9, 13 }.Select(step => _words[(i + step) % _words.Length]).ToArray();
        return new VocabularioDeLecturaPracticaG3to5QuestionData
        {
            SkillName = Skill, Target = $"{row["article"]} {word}", Correct = word, CorrectAltText = word, Distractor1 = others[0],
            Distractor1AltText = others[0], Distractor2 = others[1], Distractor2AltText = others[1], Distractor3 = others[2],
            Distractor3AltText = others[2], TargetDefinition = row["meaning"],
        };
    }), each: 8);
}
