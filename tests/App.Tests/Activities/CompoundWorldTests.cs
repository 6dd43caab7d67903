using System.Numerics;
using System.Text.Json.Nodes;
using NV.Activities.CompoundWorld;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Player;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

public class CompoundWorldTests
{
    [Fact]
    public void A_word_is_found_by_its_occurrence_as_it_is_written_and_wrong_choices_do_not_outlive_their_question()
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        foreach (var field in typeof(CompoundWorldQuestionData).GetFields()) play.Text(field.Name);
        var script = new CompoundWorld
        {
            _gameplayFSM = play, _sentenceText = new(), _targetWordToSplitText = new(), _exercises = 3, // as its scene says
            _json = new()
            {
                Text = """
                    { "2": { "Questions": [
                        { "TargetWord": "sunset", "Distractors": ["one", "two", "three"] }, { "TargetWord": "sun", "Distractors": ["one", "two"] }
                    ] } }
                    """,
            },
        };
        Var<int> count = play.Int("QuestionCount"), total = play.Int("TotalQuestions");
        var wrong = Enumerable.Range(1, 3).Select(number => play.Text($"Distractor{number}")).ToArray();
        test.Scene.Add(new SceneObject("script") { script, play });
        test.Scene.Add(new SceneObject("bar") { new Clickable() });
        test.Scene.Add(new SceneObject("word")
        {
            new Label(""), script._targetWordToSplitText, new WordSplitter { SplitterSprite = test.Scene.Roots[^1].Get<Clickable>()! },
        });
        test.Scene.Add(new SceneObject("sentence") { new Label("Sun, the sunset: no <b>sun</b>, but sun."), script._sentenceText });

        script.Setup(2);
        Assert.Equal((6, 2, "three"), (count.Value, total.Value, wrong[2].Value));
        script.GetQuestions(1);
        Assert.Equal(["one", "two", ""], wrong.Select(choice => choice.Value));
        Assert.Equal([0, 5, 7, 0], Enumerable.Range(0, 4).Select(occurrence => script.GetSentenceWordIndex("sun", occurrence)));
        Assert.Equal(["Sun", "sun", "sun"], script.SentenceWords.Where(script.IsTarget));
        Assert.Equal("Sun", script.WordInSentence); // as it stands among what was offered
    }

    /// <summary>Whoever has only touched the bar can't be wrong yet.</summary>
    [Theory, InlineData("CompoundWorld"), InlineData("SyllableSplit")]
    public void A_word_in_one_piece_is_no_answer(string name)
    {
        using var student = new PlayedStudent(BakedContent.Folder, seed: 1);
        var activity = Catalogue.Load(BakedContent.Folder).Activities.Single(activity => activity.Activity == name);
        student.Begin(activity, activity.Played[0]);
        Assert.True(student.Stepped.PlayUntil(() => Scenes.Find<WordSplitter>() is { SplitterSprite.Enabled: true }, 60));
        student.Stepped.Play(1);
        var word = Scenes.Find<WordSplitter>()!;
        var play = Scenes.FindAll<StateMachine>().Single(machine => machine.ActiveStateName.StartsWith("Split: ", StringComparison.Ordinal));
        DragTo(word.SplitterSprite.Object.Position - new Vector3(0.3f, 0, 0));
        Assert.Equal((false, "Split: More"), (NavBarManager.Instance!.NavbarNextButton.Enabled, play.ActiveStateName));
        DragTo(word.GetAutomationSplitPoint(1));
        Assert.True(NavBarManager.Instance!.NavbarNextButton.Enabled);

        // all in one frame, as on slow machines
        void DragTo(Vector3 place)
        {
            SyntheticPointer.Press(SyntheticPointer.PlaceOf(word.SplitterSprite.Object));
            SyntheticPointer.Move(SyntheticPointer.PlaceOf(place));
            SyntheticPointer.Release();
            student.Stepped.Play(1);
        }
    }

    [Fact]
    public void Questions_are_made_of_what_they_ask_for()
    {
        var datasets = JsonNode.Parse(File.ReadAllText(Questions.Source("src/App/Activities/English/CompoundWorld/questions.json")))!;
        foreach (var question in datasets.AsObject().SelectMany(dataset => dataset.Value!["Questions"]!.AsArray()).OfType<JsonNode>())
        {
            var word = Text("TargetWord");
            Assert.Equal(word, Text("TargetBaseWord1") + Text("TargetBaseWord2"));
            Assert.Equal(1, Text("TargetSentence").WordOccurrenceCount(word));
            string[] choices = [Text("CorrectAnswer"), .. question["Distractors"]!.AsArray().Select(wrong => (string)wrong!)];
            Assert.Equal(3, choices.Distinct().Count());

            string Text(string key) => (string)question[key]!;
        }
    }
}
