using NV.Common;
using NV.Engine;
using NV.Input;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

public class SyllableSplitTests
{
    [Fact]
    public void A_question_is_read_by_the_names_of_its_items_and_judged_by_its_syllables()
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        Var<int> total = play.Int("totalQuestions"), dots = play.Int("totalProgressDots");
        var letters = play.Declare<int[]>("feedback1Letters", []);
        var bar = new SceneObject("bar") { new Clickable() };
        test.Scene.Add(bar);
        var split = Text("word", new WordSplitter { SplitterSprite = bar.Get<Clickable>()! });
        List<AudioClip?> clips = [null, null];
        List<TextAsset?> cues = [null, null];
        var script = new SyllableSplit
        {
            SplitWordText = split, FullWordText = Text("whole"), Syllable1Text = Text("first"), Syllable2Text = Text("second"),
            SentenceText = Text("sentence"), TargetWordAudios = clips, Distractor1Audios = clips, Distractor2Audios = clips,
            Feedback1Audios = clips, Feedback2Audios = clips, Feedback3Audios = clips, Sentence1Audios = clips, Sentence2Audios = clips,
            Sentence1Cuepoints = cues, Sentence2Cuepoints = cues, TargetWordCuepoints = cues, Distractor1Cuepoints = cues,
            Distractor2Cuepoints = cues,
            Json = new()
            {
                Text = """
                    { "DatasetInfos": [ { "Dataset": 1 }, { "Dataset": "2", "QuestionInfos": [
                        { "QuestionItems": [ { "Description": "TargetWord", "Text": "old" }, { "Description": "TargetWord", "Text": "garden" },
                            { "Description": "Syllable1", "Text": "Gar" }, { "Description": "Syllable2", "Text": "den" },
                            { "Description": "Nothing", "Text": "?" }, { "Description": "HighlightLetters1", "Text": "0,,2" },
                            { "Description": "TargetSentence1", "Text": "The" }, { "Description": "TargetSentence2", "Text": "." } ] },
                        { "QuestionItems": [ { "Description": "TargetWord", "Text": "open" }, { "Description": "Syllable1", "Text": "o" },
                            { "Description": "Syllable2", "Text": "pen" }, { "Description": "TargetSentence2", "Text": "is big" } ] } ] } ] }
                    """,
            },
        };
        test.Scene.Add(new SceneObject("script") { script, play });
        test.Step();

        script.SetupDataset(3);
        Assert.Equal((0, 0), (total.Value, dots.Value));
        script.SetupDataset(2);
        Assert.Equal((2, 4), (total.Value, dots.Value));
        script.SetupQuestion(0);
        Assert.Equal([0, 2], letters.Value);
        Assert.False(script.CorrectSyllables());
        script.SetCorrectSplit();
        Assert.True(script.CorrectSyllables());
        script.SetupSentence(0);
        Assert.Equal("The <u>garden</u>.", script.SentenceText.HtmlEncodedText);
        script.SetupQuestion(1);
        script.SetupSentence(2);
        Assert.Equal(" <u></u> is big", script.SentenceText.HtmlEncodedText);

        // a first syllable of one letter leaves the auto-player no wrong place before it
        AutomationManager.Instance!.Options.InitialChoiceMode = AutomationManager.Mode.IncorrectOnly;
        var right = split.Get<WordSplitter>()!.GetAutomationSplitPoint(1);
        Assert.All([1, 2], attempt => Assert.NotEqual(right, script.GetAutomationSplitPoint(attempt)));

        SmartText Text(string name, params Component[] more)
        {
            var text = new SmartText();
            var label = new SceneObject(name) { new Label(""), text };
            foreach (var component in more) label.Add(component);
            test.Scene.Add(label);
            return text;
        }
    }
}
