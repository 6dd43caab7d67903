using NV.Activities.PuntosYRazonesPractica;

namespace NV.Baker.Spanish;

static class PuntosYRazonesPracticaScene
{
    /// <summary>A point lies flat as a tent until the student finds the pegs with all reasons for it: they hold it up.</summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity PuntosYRazonesPractica() => Stage.Activity<PuntosYRazonesPractica>(s =>
    {
        var picture = new Sketch();
        var tent = picture.Thing("tent", right: Motions.Becomes("point-tent-up"), size: 32);
        tent._word.LineSpacing = 0.72f;
        tent._word.BoxSize += Stage.Units(16, 7); // two lines fill the white
        var rises = new RisingTent { _roof = tent.Object.AddBehind(Art.Of("point-tent-up#flag,tent", 350)) };
        tent.Object.Add(rises);
        var exercise = picture.Answers("answer", Motions.Becomes("tent-peg-set")).Spoken().Ask(s, tent, "Which reasons hold this up?",
            es: "¿Qué razones sostienen esto?", s.Text(q => q.SkillName), s.Text(q => q.Punto),
            right: [s.Text(q => q.Razón1), s.Text(q => q.Razón2), s.Text(q => q.Razón3), s.Text(q => q.Razón4)],
            wrong: [s.Text(q => q.Distractor1Spanish), s.Text(q => q.Distractor2Spanish)])
            .In(picture, tent.JoinsIn(), picture.Mascot.Asks("¿Qué razones sostienen esta idea?", most: 560).Of(""));
        exercise.AfterHelps(Voice.Hint("A reason answers the question: why?", es: "Una razón contesta la pregunta: ¿por qué?"));
        exercise.AfterShow(Call(rises, r => r.Lie()));
        exercise.AfterFound(Call(rises, r => r.Rise()));
        exercise.Remark = [Call(picture.Mascot, m => m.Say(s.Text(q => q.Párrafo)))];
        return Stage.Play(s, picture.Mascot, exercise);
    });
}
