using NV.Activities.JuegoDePalabras;

namespace NV.Baker.Spanish;

static class JuegoDePalabrasScene
{
    /// <summary>
    /// The student lets the teacup spin that has a verb on it, then the one with a noun, and learns to tell kinds of words apart.
    /// </summary>
    [Recipe("2-4", Trains.Sentences)]
    static Activity JuegoDePalabras() => Stage.Activity<JuegoDePalabras>(s =>
    {
        var picture = new Sketch();
        var (teapot, asks) = (picture.Thing("clue"), picture.Mascot.Asks("¿Qué palabra es …?"));
        var cups = picture.DifferentAnswers("answer", Motions.Turns("spinning").And(Motions.Spin));
        s._cups = cups;
        Var<string>[] words = [s.Text(q => q.Target1), s.Text(q => q.Target2), s.Text(q => q.Target3), s.Text(q => q.Target4)],
            kinds = [s.Text(q => q.Target1Type), s.Text(q => q.Target2Type), s.Text(q => q.Target3Type), s.Text(q => q.Target4Type)],
            skills = [s.Text(q => q.Skill1), s.Text(q => q.Skill2), s.Text(q => q.Skill3), s.Text(q => q.Skill4)];
        return Stage.Play(s, picture.Mascot, [.. words.Select((word, i) =>
        {
            var asked = cups.Ask(s, asks, "Which word is the", es: "¿Qué palabra es", skills[i], kinds[i], Call(s, s => s.Ask(i)))
                .In(picture, teapot.Of(kinds[i])).Explained(picture.Mascot, kinds[i], WordKinds.Rules);
            asked.Name = $"Word {i + 1}";
            return asked;
        })]);
    }, Questionnaire.Beside<JuegoDePalabrasQuestionData>(first: 0)
        .With(["sustantivo", "verbo", "adjetivo", "adverbio", "pronombre"]).With(WordKinds.Rules.Select(known => known.Rule)));
}
