namespace NV.Baker.English;

static class VowelExplorerScene
{
    /// <summary>
    /// The child taps the island whose picture has the vowel that it hears, finds a treasure there, and learns to hear vowels within
    /// words.
    /// </summary>
    [Recipe("K-1", Trains.Sounds, after: "PresentingVowels")]
    static Activity VowelExplorer() =>
        Stage.Activity<VowelExplorer>("islands#!trail,island1,island2,island3,island4,island5,island6,compass", s =>
    {
        var play = s._gameplayFSM;
        Var<bool> isDemo = play.Bool("IsDemo"), lacksText = play.Bool("LacksText");
        Var<string> skill = s.Text(q => q.SkillName), right = s.Text(q => q.Target), wrong1 = s.Text(q => q.Distractor1),
            wrong2 = s.Text(q => q.Distractor2),
            wrong3 = s.Text(q => q.Distractor3), vowel = play.Text("Vowel"), blanks = play.Text("WordWithBlanks");
        var question = play.Int("Question");
        var clip = play.Declare<AudioClip?>("VowelClip");

        var mascot = Cast.Mascot();
        var asks = mascot.Asks("Which word has a …?");
        var islands = Boards.Signs("treasure-chest", 74, right: Motions.Becomes("treasure-chest-open"),
            layout: Layouts.InARow(526, 236).On("island", 160, sunk: 62), count: 4, shows: Shows.Picture).Spoken();
        var rounds = s.InOrder() with
        {
            Next = turn => Call(s, s => s.SetupTurn(turn)),
            Introduction =
            [
                new("Look") { Call(s, s => s.SetupTurn(question)), new If(isDemo, "Show how", "Begin"), On("Show how", "Whole?"),
                    On("Begin", "Next") },
                new("Whole?") { Call(s, s => s.LacksText, lacksText), new If(lacksText, "Lacks", "Whole"), On("Lacks", "Look on"),
                    On("Whole", "Known?") },
                new("Known?") { new If(play.Int("TimesPlayed"), "==", 0, "Show how", "Known"), On("Show how", "Show how"),
                    On("Known", "Look on") },
                new("Show how") { Deal(), Call(asks, a => a.Show(vowel)), Then("Tell how") },
                new("Tell how")
                {
                    Call(asks, a => a.Clip, clip), new SayInstruction
                    {
                        English = Voice.Say("Look, I will show you. I hear this sound:"),
                        Spanish = Voice.Di("Mira cómo se hace. Oigo este sonido:"), Words = [clip],
                    }, Then("Find"),
                },
                new("Find") { Call(islands, i => i.ShowRight()), new Delay(1.8f), Then("Look on") },
                new("Look on") { new Set(isDemo, false), new Add(question, 1), new Set(play.Int("Turn"), question), Then("Look") },
            ],
        };
        var finds = islands.Ask(rounds, asks, "Tap the picture with this sound:", es: "Toca el dibujo con este sonido:", skill, vowel,
            Deal());
        finds.AfterTell(Call(islands, i => i.DescribeRight(s.Text(q => q.TargetGraphicAltText))));
        return Stage.Play(rounds, mascot, finds);

        MachineAction[] Deal() =>
        [
            Call(s, s => s.Vowel, vowel), Call(s, s => s.WordWithBlanks, blanks), Call(islands, i => i.StandOut(blanks)),
            Call(islands, i => i.Deal(skill, right, wrong1, wrong2, wrong3)),
        ];
    });
}
