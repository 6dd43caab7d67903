using NV.Actions.Audio;
using NV.Activities.AlphabetActionScript;

namespace NV.Baker.English;

static class AlphabetActionScene
{
    const string Skill = "Writing Letters";

    /// <summary>
    /// The child draws the missing letter of a word, which then stands in it: it learns to write each letter, large and small.
    /// </summary>
    [Recipe]
    static Activity AlphabetActionScript()
    {
        var play = new StateMachine("Gameplay");
        var area = Stage.DrawingSheet();
        var script = new AlphabetActionScript
        {
            JsonData = "questions", DrawingCanvas = area.Object, UpperCaseAudio = Stage.Say("Write the missing capital letter of"),
            LowerCaseAudio = Stage.Say("Write the missing small letter of"),
        };
        var (mascot, picture, intro, word) = (Stage.LiveMascot(), Stage.PicturePanel(200), Stage.PicturePanel(250),
            Stage.Passage("", 74, alignment: TextAlignment.Center));
        SceneObject drawing = Stage.Drawing(404, higher: 108), letters = Letters(intro.Object),
            desk = Stage.Group("Desk", Stage.Card(332, 404, 36, picture.Object.Beside(0, -76), word.Object.Beside(0, 110)).At(326, 382),
                area.Object.Parent!.Parent!.At(718, 382), Stage.DrawingTools(area).At(1032, 382), drawing);
        desk.IsActive = false;

        Var<int> question = play.Int("Question"), total = play.Int("AnswersInAll");
        Var<string> plain = play.Text("Word"), blank = play.Text("BlankWord"), letter = play.Text("Letter"), first = play.Text("IntroWord");
        Var<AudioClip?> clip = play.Declare<AudioClip?>("WordClip"), instruction = play.Declare<AudioClip?>("Instruction");
        var asked = play.Declare<AudioClip?[]>("Asked", []);
        var draws = Stage.DrawnLetter(play, area, drawing, Skill, letter,
            [
                new Hide(letters), new Show(desk), Call(script, s => s.GetPlainWord(question), plain),
                    Call(script, s => s.GetBlankWord(question), blank),
                Call(script, s => s.GetTargetLetter(question), letter), Call(script, s => s.UpdateDrawingState()),
                Call(word, w => w.SetText(blank, true)), Call(picture, p => p.Show(plain)),
            ],
            [
                Call(picture, p => p.Clip, clip), Call(script, s => s.InstructionFor(question), instruction!),
                new Gather(asked, instruction, clip), new PlayLanguageAudio { L2AudioClips = asked, WaitForCompletion = false },
            ],
            [Call(script, s => s.SetDrawingInWord(word.Object, drawing)), Call(picture, p => p.Say())]);
        play.States = Stage.Questions(new()
        {
            Play = play, First = 0, SetUp = dataset => Call(script, s => s.SetDataset(dataset)), Total = total,
            CountAnswers = answers => Call(script, s => s.WordCount, answers),
        }, mascot, [draws], isTest: false, new State("Introduce")
        {
            Call(script, s => s.SetupLetters(letters)), Call(script, s => s.IntroWord, first), Call(intro, i => i.Show(first)),
                Then("Hear"),
        }, new State("Hear") { Call(intro, i => i.Say()), new Delay(2.2f), Then("Next") });
        return Stage.Activity("workshop", script, play, Questionnaire.OfList(Questions(), isBare: true),
            [mascot.Object, Stage.Says("Write the missing letter."), letters, desk], skills: Skill, dealt: "1-26");
    }

    /// <summary>The letter in both sizes, and a word that begins with it.</summary>
    static SceneObject Letters(SceneObject picture)
    {
        SceneObject Line(float size) => Stage.Passage("", size, alignment: TextAlignment.Center).Object;
        return Stage.Card(760, 380, 36, Line(170).Beside(-270, -20), Line(170).Beside(-110, -20), Line(56).Beside(190, 136),
            picture.Beside(190, -40)).At(640, 386);
    }

    /// <summary>For each letter three words that have it, the first one with a capital if it begins so.</summary>
    static IEnumerable<AlphabetActionData> Questions() => Enumerable.Range(0, 26).Select(i =>
    {
        var letter = (char)('a' + i);
        var words = PictureWord.English.Where(word => word.Text.Contains(letter) && word.Text.Length <= 6
            && word.Text.All(char.IsAsciiLetterLower))
            .InChanceOrder($"write {letter}").OrderByDescending(word => word.Text[0] == letter).ToList();
        var chosen = words.Skip(words.Count > 3 ? 1 : 0).Take(3).ToList();
        return new AlphabetActionData
        {
            Dataset = i + 1, IntroWord = new() { TargetLetter = $"{letter}", TargetWord = words[0].Text },
            TargetWords = [.. chosen.Select((word, number) => number == 0 && word.Text[0] == letter
                ? new Target { TargetLetter = $"{char.ToUpperInvariant(letter)}", TargetWord = char.ToUpperInvariant(letter)
                    + word.Text[1..] }
                : new() { TargetLetter = $"{letter}", TargetWord = word.Text })],
        };
    });
}
