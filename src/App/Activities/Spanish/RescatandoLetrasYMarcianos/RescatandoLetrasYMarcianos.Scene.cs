using NV.Baker.English;

namespace NV.Baker.Spanish;

static class RescatandoLetrasYMarcianosScene
{
    const string Skill = "Letras";

    /// <summary>
    /// The letters in the order in which they are learned, each with those that it is found among: first unlike ones, and later those that
    /// children take for it.
    /// </summary>
    static readonly string[] _letters =
    [
        "a ms", "e tl", "i os", "o ti", "u sp", "m aos", "p stl", "s mel", "l oap", "t mso", "d sma", "n umi", "f amt", "c smt", "r lmo",
        "b dpol", "g mtie", "v uyno", "ñ nmtu", "h nbtm", "j itgl", "q pgdo", "y vgum", "z snxv", "k thlx", "x kvzo", "w vmut",
    ];

    /// <summary>The child taps every alien that carries the asked letter, and learns to know that letter quickly among others.</summary>
    [Recipe("K-1", Trains.Games)]
    static Activity RescatandoLetrasYMarcianos() => AliensScene.Of(
        new RescatandoLetrasYMarcianos { _json = "questions" }, "", asks: "Atrapa cada",
        datasets: ($"1-{2 * _letters.Length}", "1,6,20,33"), Questions());

    /// <summary>The letters to find: small ones first, then capitals.</summary>
    static Questionnaire Questions() => Questionnaire.Of(
        _letters.Concat(_letters.Select(letters => letters.ToUpperInvariant())).Select(letters => new RescatandoLetrasYMarcianosQuestionData
        {
            SkilltoScore = Skill, Targetletter = letters[..1], Distractor1 = letters[2..3], Distractor2 = letters[3..4],
            Distractor3 = letters.Length > 4 ? letters[4..5] : "", Distractor4 = letters.Length > 5 ? letters[5..] : "",
        }), each: 1).Silently();
}
