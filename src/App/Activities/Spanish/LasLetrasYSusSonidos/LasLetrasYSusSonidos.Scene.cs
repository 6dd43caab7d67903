using NV.Actions.Engine;
using NV.Actions.Input;
using NV.Activities;

namespace NV.Baker.Spanish;

static class LasLetrasYSusSonidosScene
{
    const string Skill = "Letras y sonidos";

    /// <summary>Letters in teaching order. Each has a sound that none of the others has.</summary>
    static readonly string[] _letters = ["m", "p", "s", "l", "t", "a", "e", "i", "o", "u", "n", "d", "f"];

    /// <summary>
    /// In a museum hang a letter and a picture whose word begins with it. The child taps both, finds the letter among others, and learns
    /// how it sounds.
    /// </summary>
    [Recipe]
    static Activity LasLetrasYSusSonidos() => Stage.Activity<LasLetrasYSusSonidos>("museum", questions: Questions(), skills: Skill, play: s =>
    {
        const float Height = 330, Feet = 560;
        var play = s._gameplayFSM;
        Var<string> letter = s.Text(q => q.TargetLetter), word = s.Text(q => q.TargetWord);
        var all = play.Declare("Letters", _letters);
        var clip = play.Declare<AudioClip?>("LetterClip");

        SceneObject sign = Stage.Source("picture-frame", Height, 430, Feet, letters: 170), painting = Stage.Source("picture-frame", Height, 850,
            Feet, letters: 54, lower: 74), picture = new("Picture") { new Sprite { Size = new(1.1f, 1.1f) } };
        painting.Child("Face")!.Add(picture.Beside(0, -32));
        SmartText written = sign.GetBelow<SmartText>()!, name = painting.GetBelow<SmartText>()!;
        var labels = new LasLetrasYSusSonidosII { texts = [written, name] };
        WordPicture shownLetter = new() { _word = written.Get<Label>()! },
            shownWord = new() { _word = name.Get<Label>()!, _picture = picture.Get<Sprite>() };
        sign.Add(shownLetter);
        painting.Add(shownWord);
        var (mascot, speech) = (Stage.LiveMascot(), Stage.Speech());
        var frames = Stage.Signs("picture-frame", 230, right: Stage.Swing, layout: Stage.InARow(490, 280) with { HasShadows = false });

        var choice = Stage.Choice(play, frames, [Skill],
            show:
            [
                new Hide(sign, painting), new Show(frames.Object), Call(speech, b => b.Show("¿Qué letra suena así?")),
                Call(frames, f => f.DealAmong(Skill, letter, all)),
            ],
            ask: Stage.Asks(play, "Which letter sounds like this?", "¿Qué letra suena así?", clip));
        play.States = Stage.OneAfterTheOther((Rounds)s with { AnswersPerQuestion = 3, CountAnswers = answers => new Set(answers, 3) }, mascot,
            isTest: false, introduction: [], (_, number) =>
            [
                new("Deal") { new If(play.Int("Part"), "==", 0, "Meet", "Ask"), On("Meet", "Meet"), On("Ask", "Show") },
                new("Meet")
                {
                    new Hide(frames.Object), new Show(sign, painting), Call(shownLetter, l => l.Show(letter)),
                    Call(speech, b => b.Show("Toca la letra.")), Then("Invite"),
                },
                new("Invite")
                {
                    Call(shownLetter, l => l.Clip, clip), Call(labels, l => l.SetSmartText()),
                    Stage.Asks(play, "This is a letter. Tap it and hear its sound.", "Esta es una letra. Tócala y escucha su sonido."),
                    new WaitForAnyInput { ParentObject = sign }, Then("Sound"),
                },
                new("Sound") { Call(shownLetter, l => l.Say()), new Delay(0.3f), Then("Say again") },
                new("Say again") { Call(shownLetter, l => l.Say()), Then("Paint") },
                new("Paint") { Call(shownWord, w => w.Show(word)), Call(speech, b => b.Show("Toca el dibujo.")), Then("Look") },
                new("Look")
                {
                    Call(labels, l => l.SetSmartText()), Call(name, n => n.HighlightSubstring(0, 1, Stage.BlueColor, true)),
                    Stage.Asks(play, "Tap the picture. Its word begins with that sound.", "Toca el dibujo. Su palabra empieza con ese sonido."),
                    new WaitForAnyInput { ParentObject = painting }, Then("Word"),
                },
                new("Word") { Call(shownWord, w => w.Say()), Then("Both") },
                new("Both") { Call(shownLetter, l => l.Say()), Then("Again word") },
                new("Again word") { Call(shownWord, w => w.Say()), new Delay(0.8f), Then("Show") },
                .. Stage.Attempts(play, mascot, choice, number, isTest: false),
            ]);
        return [mascot.Object, speech.Object, sign, painting, frames.Object, new("Labels") { labels }];
    });

    static Questionnaire Questions() => Questionnaire.Of(_letters.Select(letter => new LasLetrasYSusSonidos.LasLetrasYSusSonidosQuestionData
    {
        TargetLetter = letter, TargetWord = PictureWord.Spanish.Where(word => word.Sounds.Length > 0 && word.Sounds[0].Letters == letter)
            .OrderBy(word => word.Grade == "K" ? "0" : word.Grade).ThenBy(word => word.Text.Length).First().Text,
    }), each: 1).With(_letters);
}
