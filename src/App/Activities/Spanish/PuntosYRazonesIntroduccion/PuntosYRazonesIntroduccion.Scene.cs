using NV.Activities.PuntosYRazonesIntroduccion;

namespace NV.Baker.Spanish;

static class PuntosYRazonesIntroduccionScene
{
    const string Skill = "Puntos y razones";

    static readonly (string Kind, string Rule)[] _rules =
        [("punto", "Un punto dice qué piensa alguien."), ("razón", "Una razón dice por qué.")];

    /// <summary>Children before a tent say what they think, or why. The student raises the flag for one or the other.</summary>
    [Recipe("2-4", Trains.Texts)]
    static Activity PuntosYRazonesIntroduccion() => Stage.Activity<PuntosYRazonesIntroduccion>(s =>
    {
        var picture = new Sketch();
        var (child, tent) = (picture.Mascot, picture.Thing("tent", size: 32).ReadByChild());
        var flags = picture.Answers("answer", Motions.Dance);
        var (asks, play, text) = (child.Asks("…", most: 330), s._gameplayFSM, s.Text(q => q.TextSpanish));
        Var<string> rule = play.Text("Rule"), english = play.Text("InEnglish");
        var speakers = new Speakers { _speaker = child, _names = [.. Enumerable.Range(1, 6).Select(number => $"child-{number}")] };
        speakers._moods = [.. speakers._names.SelectMany(name => Cast.Figure(Art.Of(name, 300), name)._moods)];
        speakers._speaking = [.. speakers._names.Select(name => Art.Of(name + "-open", 300).Get<Sprite>()!.Picture!)];
        child.Object.Add(speakers);
        var exercise = flags.Ask(s, asks, "Is that a point, or a reason? A point says what somebody thinks. A reason says why.",
            es: "¿Es un punto o una razón? Un punto dice qué piensa alguien. Una razón dice por qué.",
            Skill, text, right: play.Text("RightChoice"), play.Text("WrongChoice")).Proved(asks, text, rule);
        exercise.Before =
        [
            [Call(speakers, c => c.Enter(s.Text(q => q.Character))), Call(s, s => s.InEnglish, english)],
            [Call(child, c => c.Say(english))],
        ];
        exercise.Recalls(play, english).HasExample = true;
        return Stage.Play(s.InOrder(), child, exercise.In(picture, tent.Of("¿Punto o razón?")) // a reason follows its point
            .Knowing(rule, play.Text("Kind"), _rules, otherwise: ""));
    }, Questionnaire.Beside<puntosyrazonesintroduccionQuestionData>().SayingOnly("TextSpanish", "ChoiceAText", "ChoiceBText")
        .With(_rules.Select(rule => rule.Rule)), skills: Skill)
        .Saying(SpokenLanguage.English, Table.Beside("questions").Select(row => row["TextEnglish"]));
}
