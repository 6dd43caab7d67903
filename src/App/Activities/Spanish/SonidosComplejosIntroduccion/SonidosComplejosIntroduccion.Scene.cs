using NV.Activities.SonidosComplejosIntroduccion;

namespace NV.Baker.Spanish;

static class SonidosComplejosIntroduccionScene
{
    const string Skill = "Sonidos complejos";

    /// <summary>
    /// The child meets two letters that make one sound, taps the pictures whose words have it, and learns to read and write it.
    /// </summary>
    [Recipe("1-2", Trains.Letters)]
    static Activity SonidosComplejosIntroduccion() => Stage.Activity<SonidosComplejosIntroduccion>(skills: Skill, play: s =>
    {
        var play = s._gameplayFSM;
        play.Declare<string[]>("InstructLetters", []);
        play.Declare<string[]>("Distractors", []);
        Var<string[]> targets = play.Declare<string[]>("Targets", []), blanks = play.Declare<string[]>("WordsWithBlanks", []);
        Var<string> letters = play.Text("Letters"), beside = play.Text("LettersBeside"), target = play.Text("Target"),
            wrong1 = play.Text("Wrong1"), wrong2 = play.Text("Wrong2"), blank = play.Text("Blank");
        var part = play.Int("Part");
        var clip = play.Declare<AudioClip?>("LettersClip");

        var picture = new Sketch();
        var (mascot, magnet) = (picture.Mascot, picture.Thing("magnet"));
        var rope = magnet.Object.AddBehind(Paper.Panel(5, 700, 2, "#5B6B84").Beside(0, -450));
        rope.Get<Sprite>()!.Order = -1; // behind whoever speaks
        var (shown, asks) = (Prompts.Shown(420, 300, size: 150), mascot.Asks("¿Qué palabra lleva …?", BubbleAt.Left, 230));
        var cards = picture.Answers("answer", Motions.Becomes("rubber-duck-happy").And(Motions.Hop), Dives, Shows.Picture, Bobs).Spoken()
            .Bring(magnet, to: () => Dragging.Target(60, 60).Beside(70, -178), seconds: 0.4f);
        var rounds = (Rounds)s with
        {
            Introduction =
            [
                new("Letters")
                {
                    new Hide(magnet.Object, cards.Object), Call(asks._bubble, b => b.Show("Son un solo sonido.")),
                    Call(s, s => s.LettersOf(0), letters), Call(shown, s => s.Show(letters)), Then("Hear"),
                },
                new("Hear")
                {
                    Call(shown, s => s.Clip, clip), new SayInstruction { English = Voice.Say("These letters make one sound:"),
                        Spanish = Voice.Di("Estas letras forman un solo sonido:"), Words = [clip, clip], IsIntroduction = true },
                        Then("Begin"),
                },
                new("Begin") { new Hide(shown.Object), new Show(magnet.Object, cards.Object), Then("Next") },
            ],
        };
        var asked = cards.Ask(rounds, asks, "Which word has this sound?", es: "¿Qué palabra lleva este sonido?",
            Skill, letters, Call(s, s => s.LettersAskedIn(part), letters),
            new Pick(targets, part, target), new Pick(blanks, part, blank),
            Call(s, s => s.WrongIn(part, 0), wrong1), Call(s, s => s.WrongIn(part, 1), wrong2),
            Call(cards, c => c.Deal(Skill, target, wrong1, wrong2, "")), Call(cards, c => c.StandOut(blank)))
            .In(picture, magnet.Of(beside));
        asked.BeforeShow(Call(s, s => s.LettersOf(3), beside)); // the magnet shows them at once
        return Stage.Play(rounds, mascot, asked).Append(shown.Object);
    });

    static IEnumerable<ClipKeys> Bobs(Moving duck)
    {
        var half = 0.9f + duck.Feet.X * 0.37f % 0.3f; // no two together
        return [Motions.Moves(duck.Body, (0, 0, -2), (half, 0, 2), (2 * half, 0, -2))];
    }

    static IEnumerable<ClipKeys> Dives(Moving duck) =>
        [Motions.Moves(duck.Body, (0, 0, 0), (0.2f, 0, 46), (0.6f, 0, 46), (0.85f, 0, 0)),
            new AngleKeys(duck.Body, (0, 0), (0.2f, 12), (0.6f, 12), (0.85f, 0))];
}
