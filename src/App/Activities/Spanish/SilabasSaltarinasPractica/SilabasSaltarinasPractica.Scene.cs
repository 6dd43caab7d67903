namespace NV.Baker.Spanish;

static class SilabasSaltarinasPracticaScene
{
    const string Skill = "Lectura de sílabas";

    /// <summary>
    /// The child hears a syllable and catches the bouncing alien that carries it, and learns to read syllables at a glance.
    /// </summary>
    [Recipe("K-1", Trains.Letters)]
    static Activity SilabasSaltarinasPractica()
    {
        var play = new StateMachine("Gameplay");
        var aliens = Boards.Signs("alien", 230, right: Motions.Dance, layout: Layouts.InARow(570), waiting: Motions.Bounce);
        var script = new SilabasSaltarinasPractica { _json = "questions", _gamePlayFSM = play, _bouncers = aliens.Writable() };
        foreach (var alien in aliens._cards)
            alien.Object.Add(new StateMachine("Bouncer")
            {
                States = [new("Wait"), new("Bounce") { Call(alien._game!, g => g.Play("waits", 0)), Then("Wait") }],
                Always = [On("Reset", "Bounce")],
            });
        foreach (var number in (string[])["totalQuestions", "attemptNumber", "questionNumber"]) play.Int(number);
        Var<string> sound = play.Text("Sound"), skill = play.Text("skillName");
        var clip = play.Declare<AudioClip?>("TargetClip");
        var (mascot, rounds) = (Cast.Mascot(), new Rounds
        {
            Play = play, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)), First = 0, Total = play.Int("Rounds"),
            CountQuestions = total => Call(script, s => s.Rounds, total),
            Next = question => Call(script, s => s.SetupQuestion(question), clip),
            Number = number => new Set(number, play.Int("questionNumber")),
        });
        return Stage.Activity("fair-at-dusk", script, play, Questions(), Stage.Play(rounds, mascot,
            aliens.Ask(rounds, mascot.Asks("¿Quién tiene esta sílaba?"), "Catch the alien with this syllable:",
                es: "Atrapa al extraterrestre con esta sílaba:", skill, sound, Call(aliens, a => a.DealMarked()),
                Call(aliens, a => a.Right, sound))));
    }

    /// <summary>The questions: no two syllables of one share a sound, and together they make no word that could hurt.</summary>
    static Questionnaire Questions()
    {
        string[] consonants = ["m", "p", "s", "l", "t", "n", "d", "f", "r", "b", "ch", "j"], vowels = ["a", "o", "e", "u", "i"];
        return Questionnaire.Of(Enumerable.Range(0, 32).Select(i => new SilabasSaltarinasPractica.SilabasSaltarinasPracticaQuestionData
        {
            SkillName = Skill, TargetSound = Syllable(i, 0), Distractor1 = Syllable(i, 1), Distractor2 = Syllable(i, 2),
        }), each: 8);

        string Syllable(int i, int other) => consonants[i / 8 * 3 + (i + other) % 3] + vowels[(i + other) % 5];
    }
}
