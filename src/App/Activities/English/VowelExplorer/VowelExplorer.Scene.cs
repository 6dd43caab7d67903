using NV.Actions.Audio;
using NV.Actions.Data;
using NV.Actions.Engine;
using NV.Activities;

namespace NV.Baker.English;

static class VowelExplorerScene
{
    /// <summary>The child taps the island whose picture has the vowel that it hears, finds a treasure there, and learns to hear vowels within words.</summary>
    [Recipe]
    static Activity VowelExplorer()
    {
        var play = new StateMachine("Gameplay");
        var script = new VowelExplorer { _json = "questions", _gameplayFSM = play };
        var isDemo = play.Bool("IsDemo");
        Stage.Declare(play, script);
        Var<string> skill = play.Find<string>("SkillName")!, right = play.Find<string>("Target")!, wrong1 = play.Find<string>("Distractor1")!, wrong2 = play.Find<string>("Distractor2")!,
            wrong3 = play.Find<string>("Distractor3")!, vowel = play.Text("Vowel"), blanks = play.Text("WordWithBlanks");
        var question = play.Int("Question");
        var clip = play.Declare<AudioClip?>("VowelClip");

        var asks = Stage.AsksFor("Which word has a … ?", withPicture: false);
        var islands = Stage.Signs("treasure-chest", 74, right: Stage.Becomes("treasure-chest-open"), layout: Stage.InARow(526, 236).On("island", 160, sunk: 62), count: 4, shows: Shows.Picture);
        return new("VowelExplorer", datasets: "1-4", skills: "Short a, Short e, Short i, Short o, Short u")
        {
            Stage.Background("islands#!trail,island1,island2,island3,island4,island5,island6,compass"), script, play,
            Stage.Tap(script, asks, islands, "Tap the picture with this sound:", es: "Toca el dibujo con este sonido:", [skill], vowel, Deal(), isTest: false,
                introduction:
                [
                    new("Look") { Call(script, s => s.SetupQuestion(question)), new If(isDemo, "Show how", "Begin"), On("Show how", "Show how"), On("Begin", "Next") },
                    new("Show how") { Deal(), Call(asks, a => a.Show(vowel)), Then("Tell how") },
                    new("Tell how") { Call(asks, a => a.Clip, clip), new SayInstruction { English = Stage.Say("Look, I will show you. I hear this sound:"), Spanish = Stage.Di("Mira cómo se hace. Oigo este sonido:"), Words = [clip] }, Then("Find") },
                    new("Find") { Call(islands, i => i.ShowRight()), new Delay(1.8f), Then("Look on") },
                    new("Look on") { new Set(isDemo, false), new Add(question, 1), Then("Look") },
                ]),
        };

        MachineAction[] Deal() =>
        [
            Call(script, s => s.Vowel, vowel), Call(script, s => s.WordWithBlanks, blanks), Call(islands, i => i.StandOut(blanks)),
            Call(islands, i => i.Deal(skill, right, wrong1, wrong2, wrong3)), new Set(wrong3, ""), // the next question may have none
        ];
    }
}
