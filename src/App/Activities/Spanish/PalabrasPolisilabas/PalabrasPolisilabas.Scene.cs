using Script = NV.PalabrasPolisilabas.PalabrasPolisilabas;

namespace NV.Baker.Spanish;

static class PalabrasPolisilabasScene
{
    /// <summary>The child hears a long word in its syllables and taps the turtle that brings it, and learns to join syllables.</summary>
    [Recipe("1-2", Trains.Words)]
    static Activity PalabrasPolisilabas() => Stage.Activity<Script>("desert", s =>
    {
        var play = s._gameplayFSM;
        Var<string> skill = play.Text("skillName"), word = play.Text("target"), split = play.Text("instructSplitWord"),
            whole = play.Text("instructWholeWord");
        var turtles = Stage.Signs("turtle#!plate", 150, right: Stage.Becomes("turtle-happy#!plate").And(Stage.Hop), shows: Shows.Picture,
            above: true, waiting: Stage.Stroll);
        s._optionBlocks = turtles.Writable();
        var mascot = Stage.LiveMascot();
        return Stage.Play(s, mascot, turtles.Ask(s, mascot.Asks("¿Qué palabra es?").InParts(), "Listen to the syllables. Which word is it?",
            es: "Escucha las sílabas. ¿Qué palabra es?", skill, word, Call(turtles, t => t.DealMarked())));
    }, Questions());

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.Spanish
        .Where(word => word.Syllables.Length is 3 or 4 && word.Grade is "K" or "1").InChanceOrder("tortugas").Take(36)
        .Select(word => (word, others: word.Others(2, (one, other) => one.LooksUnlike(other) && other.Syllables.Length >= 3)))
        .Select((dealt, i) => new Script.PalabrasPolisilabasQuestionData
        {
            SkillName = "Unir sílabas", InstructionSlowWord = i % 6 == 0 ? string.Join(" | ", dealt.word.Syllables) : "",
            Target = dealt.word.Text, Distractor1 = dealt.others[0], Distractor2 = dealt.others[1],
        }), each: 8).InParts();
}
