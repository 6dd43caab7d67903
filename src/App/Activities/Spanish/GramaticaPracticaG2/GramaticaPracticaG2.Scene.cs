using NV.Activities.GramaticaPracticaG2;
using NV.Scripts.FSMModules;

namespace NV.Baker.Spanish;

static class GramaticaPracticaG2Scene
{
    /// <summary>The student chooses the forms of words that a passage lacks, and learns that words of a sentence go together.</summary>
    [Recipe("2-3", Trains.Sentences)]
    static Activity GramaticaPracticaG2() => Stage.Activity<GramaticaPracticaG2>(s =>
    {
        var (play, gaps) = (s._gameplayFSM, new StateMachine("Gaps"));
        play.Declare<string[]>("ClozePassageQuestionInformation", []);
        foreach (var number in (string[])["One", "Two", "Three", "Four"]) play.Declare<AudioClip?[]>($"Question{number}Audio", []);
        foreach (var (name, color) in (ReadOnlySpan<(string, string)>)[("Box", "E6ECFA"), ("BoxHighlight", "FFE9AE"),
            ("FilledBox", "FFF3CF"),
            ("UnfilledBoxHighlighted", "FFF3F1")]) gaps.Text($"OPTION/{name}{(name[^1] == 'd' ? "Hex" : "ColorHex")}", color);
        gaps.Bool("InIncorrectFlow");

        var module = new ClozePassageModule { _activityFsm = gaps };
        var (page, menu) = Passage.GapPage(module, new(), most: 3);
        Var<string> skill = s.Text(q => q.SkillName), title = s.Text(q => q.PassageTitle), passage = s.Text(q => q.PassageText),
            word = gaps.Text("Word");
        Var<int> gap = play.Int("Gap"), all = play.Int("TotalQuestions"), filled = gaps.Int("Filled");
        var answers = play.Declare<string[]>("Answers", []);
        var topic = Prompts.Written(936, 134, 190, 40, 30);
        topic._isSilent = true;
        var clip = gaps.Declare<AudioClip?>("AnswerClip");
        gaps.States =
        [
            new("Wait") { On("Filled", "Say") },
            new("Say")
            {
                Call(menu, m => m.Word, word), Call(menu, m => m.Index, filled), Call(s, s => s.GetAudioForAnswer(word, filled), clip),
                new PlayAudioClipInChannel { AudioClip = clip, Channel = AudioChannel.SingleSound, WaitForCompletion = false },
                Then("Wait"),
            },
        ];
        var things = Passage.FillPassage(new()
        {
            Play = play, Total = play.Int("Passages", 1), SetUp = dataset => Call(s, s => s.SetupDataset(dataset)),
            Next = _ => Call(module, m => m.Setup(title, passage)), CountAnswers = answers => new Set(answers, all),
        }, page, menu, "Tap a gap, and choose the word that fits.", "Toca un espacio y elige la palabra que va ahí.",
            new("Passage") { Call(s, s => s.SetupQuestion(1)), Call(s, s => s.LoadAudio()), Call(module, m => m.Reset()),
                Call(topic, t => t.Show(s.Text(q => q.Title))), Then("Gap") },
            new("Gap")
            {
                Call(s, s => s.GetQuestionAnswers(gap), answers), Call(s, s => s.SkillOf(gap), skill),
                Call(module, m => m.AddClozePassageModuleItemData(gap, answers, skill, "", "")),
                new Add(gap, 1), new If(gap, "<", all, "More", "Done"), On("More", "Gap"), On("Done", "Next"),
            });
        return things.Concat([Paper.Panel(214, 46, 16, "#FFE07A").At(936, 134), topic.Object, new(gaps.Name) { gaps, module }]);
    }, Questionnaire.Beside<GramaticaPracticaG2QuestionData>().TakenOut("PassageText", "Target")
        .SayingOnly("PassageTitle", "Target", "Distractor1", "Distractor2").AroundGaps("PassageText"));
}
