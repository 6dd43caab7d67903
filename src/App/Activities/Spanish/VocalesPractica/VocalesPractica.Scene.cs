using NV.Activities.VocalesPractica;

namespace NV.Baker.Spanish;

static class VocalesPracticaScene
{
    const string Skill = "Vocales";

    /// <summary>The words for each vowel. Each has it once, and becomes no bad word with any other vowel.</summary>
    static readonly (string Vowel, string[] Words)[] _words =
    [
        ("a", ["gato", "pan", "barco", "llave", "taco", "nariz"]), ("e", ["tren", "pez", "queso", "reloj", "nube", "hueso"]),
        ("i", ["isla", "piña", "libro", "tigre", "nido", "silla"]), ("o", ["flor", "sol", "bota", "rosa", "foca", "hoja"]),
        ("u", ["luna", "uvas", "lupa", "pulpo", "puente", "rueda"]),
    ];

    /// <summary>The child breaks the piñata with the vowel that a word lacks, and learns to hear vowels in words.</summary>
    [Recipe("K-1", Trains.Letters)]
    static Activity VocalesPractica() => Stage.Activity<VocalesPractica>(questions: Questions(), play: s =>
    {
        var picture = new Sketch();
        Var<string> word = s.Text(q => q.Word), vowel = s.Text(q => q.TargetVowel), skill = s.Text(q => q.SkillName);
        var vowels = s._gameplayFSM.Declare("Vowels", _words.Select(entry => entry.Vowel).ToArray());
        var answers = picture.Answers("answer", Motions.Becomes("star-pinata-burst#!letter").And(IsHit), Motions.Swing).Standing();
        var (card, asked) = Card(answers);
        var breaks = answers
            .Ask(s, asked, "Which vowel is missing?", es: "¿Qué vocal falta?", skill, word, Call(asked, a => a.LeaveOut(vowel)),
                Call(answers, a => a.DealListed(skill, vowel, vowels)))
            .In([.. picture.Layers, new(card, Tell: Call(asked, a => a.TakeIn()))]);
        var heard = s._gameplayFSM.Declare<string[]>("Heard", []);
        breaks.AfterTell(new Gather(heard, vowel, word), Call(picture.Mascot, m => m.Say(heard)));
        return Stage.Play(Rounds.OverAll(s), picture.Mascot, breaks);
    });

    static IEnumerable<ClipKeys> IsHit(Moving pinata)
    {
        var stick = pinata.Body.Hides(Art.Of("pinata-stick", 210).Beside(96, 84));
        return [new ScaleKeys(stick, (0, 1), (0.7f, 1), (0.9f, 0)), new AngleKeys(stick, (0, 20), (0.12f, 10), (0.28f, 62), (0.7f, 30))];
    }

    static (SceneObject Card, MissingVowel Word) Card(ChoiceBoard answers)
    {
        const float gap = 76, round = 92;
        SceneObject picture = new("Picture") { new Sprite { Size = Stage.Units(104, 104) } }, letters = Texts.Of("", 84).Fits(330, 110),
            word = Texts.Fitting(40, 112), place = Dragging.EmptyGap(gap, 92), falling = Stage.Group("Falling",
                Paper.Panel(round, round, round / 2), Texts.Of("", 64));
        word.Get<Label>()!.IsOn = falling.IsActive = false;
        var asked = new MissingVowel
        {
            _word = word.Get<Label>()!, _picture = picture.Get<Sprite>(), _letters = letters.Get<Label>()!, _place = place,
            _falling = falling, _board = answers,
        };
        var card = Paper.Card(480, 136, 32, picture.Beside(-160, 0), letters.Beside(56, 0), place, falling, word);
        card.Add(asked);
        card.At(652, 520);
        return (card, asked);
    }

    static Questionnaire Questions() => Questionnaire.Of(Enumerable.Range(0, _words[0].Words.Length).SelectMany(i =>
        _words.Select(entry => new VocalesPractica.vocalespracticaQuestionData
        {
            SkillName = Skill, Word = entry.Words[i], TargetVowel = entry.Vowel,
        })),
        each: 10, first: 0).With(_words.Select(entry => entry.Vowel));
}
