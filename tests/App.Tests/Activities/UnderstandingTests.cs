using System.Numerics;
using System.Text.Json.Nodes;
using NV.Activites.ListenUp;
using NV.Activities.ComicTalk;
using NV.Activities.CreateAComic;
using NV.Activities.IntroToLiteralQuestions;
using NV.Activities.IntroToMainIdea;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

/// <summary>What scripts that ask about a text make of questions that follow one another.</summary>
public sealed class UnderstandingTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// Whichever of five answers come to the three buttons; buttons that a question didn't need are back for the next one.
    /// </summary>
    [Fact]
    public void The_main_idea_is_always_among_the_answers()
    {
        Declare<bool>("useMap", "skipMapMainIdeaAudio");
        Declare<SceneObject?>("correctAnswer");
        Declare<SceneObject[]>("answerObjects");
        Declare<AudioClip?>("answerFeedbackAudio", "answerFeedbackLanguageAudio");
        var (buttons, question) = (Written("A", "B", "C"), Written("Question"));
        AudioClip?[] feedback = ["option_feedback_0", "option_feedback_1"];
        var script = new IntroToMainIdea
        {
            _storyFSM = _play, _questionText = question.GetBelow<SmartText>()!, _answersObject = buttons, _answerFeedbackAudio = feedback,
            _json = new() { Text = """
                { "7": { "Questions": [
                    { "QuestionText": "One?", "Answers": ["right", "a", "b", "c", "d"] }, { "QuestionText": "Two?", "Answers": ["yes", "no"] },
                    { "QuestionText": "Three?", "Answers": ["true", "x", "y"] } ], "MapData": { "Details": [] } } }
                """ },
        };
        _test.Scene.Add(new SceneObject("Script") { script, _play });
        Assert.Equal("Datasets 3789", script.Setup(7));
        Assert.False(_play.Get<bool>("useMap"));
        for (var round = 0; round < 30; round++)
            foreach (var (i, right) in new[] { "right", "yes", "true" }.Index())
            {
                script.SetupQuestion(i);
                var shown = _play.Get<SceneObject[]>("answerObjects")!;
                Assert.Equal((i == 1 ? 2 : 3, buttons.Children.Count(button => button.IsActive)), (shown.Length, shown.Length));
                Assert.Equal(right, Text(Assert.Single(shown, CorrectAnswer.IsRight)));
                script.SetStoryFeedbackAudio(_play.Get<SceneObject?>("correctAnswer"));
                Assert.Equal("option_feedback_0", _play.Get<AudioClip?>("answerFeedbackAudio")?.Name);
            }
    }

    [Fact]
    public void A_second_literal_question_has_its_own_answers_and_page()
    {
        Declare<SceneObject?>("CorrectAnswer", "Distractor1", "Distractor2", "PageToScale", "SentanceToHighlight");
        Declare<string>("TargetWordToHighlight", "OptionA", "OptionB", "OptionC", "BookPage3", "TargetSentance1", "TargetSentance2",
            "TargetSentance3");
        var (options, book, question) = (Written("A", "B", "C"), Written("1", "2", "3"), Written("Question"));
        var script = new IntroToLiteralQuestions { _gameplayFSM = _play, _json = Questions("""
            { "QuestionText": "What color is it?", "CorrectAnswerLetter": "A", "AnswerAText": "red", "AnswerBText": "blue", "AnswerCText": "green", "BookPage1": "A sun.",
                "BookPage2": "It is red.", "BookPage3": "It sets.", "TargetPageSentence1": "It is red." }
            """, """
            { "QuestionText": "How many hats?", "CorrectAnswerLetter": "C", "AnswerAText": "one", "AnswerBText": "two", "AnswerCText": "three", "BookPage1": "A cat.",
                "BookPage2": "It has three hats.", "BookPage3": "It naps." }
            """) };
        _test.Scene.Add(new SceneObject("Script") { script, _play });
        script.Setup(1);
        SetUp();
        Assert.Equal(("red", "blue", "green", "It is red."), (Named("CorrectAnswer"), Named("Distractor1"), Named("Distractor2"),
            Named("PageToScale")));
        script.Choose(1);
        SetUp();
        Assert.Equal(("three", "one", "two"), (Named("CorrectAnswer"), Named("Distractor1"), Named("Distractor2")));
        Assert.Equal((null, "A cat."), (_play.Get<SceneObject?>("PageToScale"), Text(book.Children[0]))); // no sentence, no page

        void SetUp()
        {
            script.SetupQuestion(question, options.Children[0], options.Children[1], options.Children[2]);
            script.SetupBook(book);
        }
        string Named(string variable) => Text(_play.Get<SceneObject?>(variable)!);
    }

    [Fact]
    public void A_comic_offers_six_figures_and_then_no_more()
    {
        for (var run = 0; run < 50; run++)
        {
            var script = new CreateAComic();
            int[] first = script.GetNeutralCharactersToUse(), second = script.GetNeutralCharactersToUse();
            Assert.Equal([0, 1, 2], first.Select(figure => figure < 7 ? 0 : figure < 14 ? 1 : 2));
            Assert.Equal(6, first.Concat(second).Distinct().Count());
            Assert.All(second, figure => Assert.InRange(figure, 0, 19));
            Assert.Throws<InvalidOperationException>(script.GetNeutralCharactersToUse);
        }
    }

    /// <summary>Whoever stands there from the start is a man if there is one at that place.</summary>
    [Theory]
    [InlineData("record_button", true, "Hi!", "queen")]
    [InlineData("Hello!", false, "Hello!", "cook")]
    public void The_student_speaks_for_the_figure_without_a_line(string second, bool isFirstStatic, string line, string still)
    {
        Declare<Picture?>("staticCharacter");
        Declare<bool>("firstStatic");
        Declare<string>("phrase", "targetPhrase", "recordingName", "scoringName");
        Declare<Vector3>("propLocation");
        _play.Declare<Picture?[]>("selectableCharacters", [null, null, null]);
        var script = new ComicTalk
        {
            GameplayFsm = _play, FirstMale = [null], FirstFemale = ["queen"], FirstSpecial = ["cat"], SecondMale = ["cook"],
            SecondFemale = ["pilot"],
            SecondSpecial = ["robot"], Json = new() { Text = $$"""
                { "Datasets": [ { "DatasetNumber": 12, "TargetPhrase": "Yes", "FirstText": "Hi!", "SecondText": "{{second}}" } ] }
                """ },
        };
        if (!isFirstStatic) script.FirstMale = ["pirate"];
        _test.Scene.Add(new SceneObject("Script") { script, _play });
        script.Setup(1);
        Assert.Equal((isFirstStatic, line, still, "Comic Talk - 12"), (_play.Get<bool>("firstStatic"), _play.Get<string>("phrase"),
            _play.Get<Picture?>("staticCharacter")?.Name, _play.Get<string>("recordingName")));
        Assert.Equal(isFirstStatic ? ["pilot", "cook", "robot"] : ["queen", "pirate", "cat"],
            _play.Get<Picture?[]>("selectableCharacters")!.Select(picture => picture?.Name));
    }

    [Fact]
    public void Props_that_are_too_high_become_lower()
    {
        var (tray, high, low) = (Thing(206), Thing(400), Thing(150));
        new CreateAComic { _propTrayPanel = tray, _prop1 = high, _prop2 = low, _prop3 = Thing(206) }.ScaleProps();
        Assert.Equal((0.5f, 1f), (high.LocalScale.Y, low.LocalScale.Y));

        static SceneObject Thing(float height) => new("Thing") { new Sprite { Size = new(1, height / 100) } };
    }

    [Fact]
    public void Datasets_of_the_scene_and_missing_ones_are_no_fault()
    {
        Declare<string[]>("Questions", "Answers", "Distractor1", "Distractor2", "PassInfo");
        _play.Set<string[]>("Questions", ["Own?"]);
        var script = new ListenUp { _gameplayFSM = _play, _json = new() { Text = """
            { "Datasets": [ { "Dataset": 7, "QuestionData": [ { "QuestionText": "Who?", "AnswerText": "a cat" } ] } ] }
            """ } };
        _test.Scene.Add(new SceneObject("Script") { script, _play });
        Assert.Equal(["Own?", "Who?", ""], new[] { 6, 7, 8 }.Select(dataset =>
        {
            script.Setup(dataset);
            return string.Concat(_play.Get<string[]>("Questions")!);
        }));
    }

    void Declare<T>(params string[] names)
    {
        foreach (var name in names) _play.Declare<T>(name, typeof(T).IsArray ? (T)(object)Array.CreateInstance(typeof(T).GetElementType()!,
            0) : default!);
    }

    /// <summary>A group of things, each with a text on its first part.</summary>
    SceneObject Written(params string[] names)
    {
        var group = new SceneObject("Group");
        foreach (var name in names) group.Add(new SceneObject(name) { new SceneObject("Text") { new Label(""), new SmartText() } });
        _test.Scene.Add(group);
        return group;
    }

    static string Text(SceneObject thing) => thing.GetBelow<SmartText>()!.Text;

    static TextAsset Questions(params string[] questions) => new() { Text = new JsonObject { ["Datasets"] = new JsonObject
    {
        ["1"] = new JsonArray([.. questions.Select(question => new JsonObject { ["Question"] = JsonNode.Parse(question) })]),
    } }.ToJsonString() };
}
