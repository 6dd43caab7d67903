using Script = TextoYContextoPractica;

namespace NV.Baker.Spanish;

static class TextoYContextoPracticaScene
{
    /// <summary>
    /// In the first sentence of a story any of three words could stand. The student unrolls more of it, finds the one that fits, and
    /// learns to look at what stands around a word.
    /// </summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity TextoYContextoPractica() => Stage.Activity<TextoYContextoPractica>(s =>
    {
        var play = s._gameplayFSM;
        foreach (var name in (string[])["Data/Sentence 1", "Data/Sentence 2", "Data/Option 1", "Data/Option 2", "Data/Option 3"])
            play.Text(name);
        Var<string> clue = play.Text("Current/Clue String");
        Var<string[]> first = play.Declare<string[]>("FirstClue", []), clues = play.Declare<string[]>("Data/Clue 2", []);
        foreach (var name in (string[])["Before", "After", "Target1", "Target2", "Target3", "MoreContext", "FinalContext"])
            play.Declare<AudioClip?>($"Data/{name}Audio");
        foreach (var name in (string[])["Before", "After", "MoreContext", "FinalContext"]) play.Declare<TextAsset?>($"Data/{name}Json");
        Var<string> skill = s.Text(q => q.SkillName), begun = play.Text("Begun"), more = play.Text("More"),
            right = play.Text("Right"), whole = play.Text("Data/Sentence 3");
        var options = play.Declare<string[]>("Options", []);
        var picture = new Sketch();
        var story = picture.Sentence("carpet", 36, Dragging.GapOnLine(180, 46, 0));
        var roll = picture["roll"].Taps("Desenrollar");
        var asks = picture.Mascot.Asks("¿Qué palabra va aquí?");
        var pillows = picture.Answers("answer", Motions.Becomes("pillow-word-happy")).Spoken();
        var chooses = pillows.Ask(s, story, "Now only one word fits. Tap it.", es: "Ahora solo una palabra queda bien. Tócala.", skill, more)
            .In([.. picture.Layers, asks]).Fills(story, right);
        chooses.Name = "Choose";
        var (heard, clip) = (Prompts.Heard(), play.Declare<AudioClip?>("ClueClip"));
        chooses.AfterShow(new Gather(first, clue), Call(heard, h => h.Show(clue)));
        chooses.Helps =
        [
            Call(story, t => t.Point(first)), Call(heard, h => h.Clip, clip),
            new SayInstruction
            {
                English = Voice.Say("This word helps you:"), Spanish = Voice.Di("Esta palabra te ayuda:"), Words = [clip],
            },
        ];
        chooses.BeforeTell(Call(story, t => t.Point(clues)));
        (chooses.Remark, chooses.CanSkipRemark) = ([Call(picture.Mascot, m => m.Say(whole))], true);
        play.States = States.OneAfterTheOther(s, picture.Mascot, isTest: false, [], (_, number) =>
        [
            new("Deal")
            {
                new Show(roll), Call(pillows, p => p.DealAll(skill, right, options)), Call(asks, a => a.Show(right)),
                Call(s, s => s.Begun, begun), Call(s, s => s.More, more), Call(story, t => t.Show(begun)), Then("Read"),
            },
            new("Read") { Call(story, t => t.Say()), Then("Unroll") },
            new("Unroll")
            {
                Voice.Asks(play, "Many words could stand here. Tap the roll to read more.",
                    es: "Aquí pueden ir muchas palabras. Toca el rollo para leer más."),
                new WaitForAnyInput { ParentObject = roll }, Then("Unrolled"),
            },
            new("Unrolled") { new Hide(roll), Then("Choose: Show") },
            .. States.Attempts(play, picture.Mascot, chooses, number, isTest: false),
        ]);
        return chooses.Things.Append(heard.Object);
    }, Questionnaire.Beside<TextoYContextoPracticaQuestionData>(first: 0).With<TextoYContextoPracticaQuestionData>(
        q => [Gaps.Open(q.OriginalPrompt), $"{Gaps.Open(q.OriginalPrompt)} {q.MoreContext}"]));
}
