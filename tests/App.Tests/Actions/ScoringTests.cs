using NV.Actions.Engine;
using NV.Activities;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public class ScoringTests
{
    static SceneObject Answer(string name, bool isRight, string id = "") => new(name) { new CorrectAnswer { IsOn = isRight, Id = id } };

    [Fact]
    public void Answers_are_counted_by_skill_and_judged_by_the_chosen_object()
    {
        using var test = new ActionFixture();
        SceneObject wrong = test.Scene.Add(Answer("wrong", false, "Rhymes")), bare = test.Scene.Add(new SceneObject("bare"));
        test.Enter(
            new AnswersSave { IdString = "Sounds", AppendStrings = new(["-first", "-last"]), IsCorrect = true },
            new AnswersSave { IntId = 12, IsCorrect = true }, new AnswersSave(),
            new AnswersSave { IdString = "Ignored", GameObject = wrong, UseIdFromGameObject = true, IsCorrect = true },
            new AnswersSave { IdString = "Bare", GameObject = bare, UseIdFromGameObject = true, IsCorrect = true });
        string Says(string id) => Answers.Instance.GetQuestionInfoById(id) is { } skill
            ? $"{skill.TimesCorrectlyAnswered}/{skill.TimesAnswered}" : "none";
        Assert.Equal(["1/1", "1/1", "1/1", "0/1", "0/1", "0/1", "none"], new[] { "Sounds-first", "Sounds-last", "12", "0", "Rhymes", "Bare",
            "Ignored" }.Select(Says));
        Assert.Equal(6, Answers.Instance.TotalAnswers);
        test.Enter(new AnswersSetup());
        Assert.Equal(0, Answers.Instance.TotalAnswers);
    }

    [Fact]
    public void Attempts_say_what_was_chosen_and_an_override_counts_once()
    {
        using var test = new ActionFixture();
        SceneObject cat = Answer("cat", true, "Rhymes"), sun = Answer("sun", false),
            cards = test.Scene.Add(new SceneObject("cards") { cat, sun });
        var tracking = TrackingManager.Instance!;
        tracking.TrackInteractedItem(sun);
        test.Enter(
            new EnterQuestion { QuestionNumber = 3, AnswerParent = cards, UseObjectName = true },
            new AnswerTargetOverride { TargetNames = ["kitten"] },
            new ScoringAttemptWithOverride { ChoiceNames = ["gato"], GameObject = sun, SkillName = "Rhymes" },
            new ScoringAttempt { GameObject = cat, UseIdFromGameObject = true },
            new PopTrackedPathItem(), new PopTrackedPathItem());
        var question = tracking.GetScoreDataByID("Rhymes")!;
        Assert.Equal(("3", "kitten", "sun"), (question.QuestionIdentifier, Assert.Single(question.Targets),
            Assert.Single(question.Distractors)));
        Assert.Equal([("gato", false), ("sun", true)],
            question.Attempts.Select(attempt => (Assert.Single(attempt.Choice), attempt.Correct)));
        Assert.Equal("Question - 3", StudentStateManager.Instance!.CurrentStateAsString);
    }

    /// <summary>A card that is away still shows an answer of the question before, and one that was found isn't asked for again.</summary>
    [Fact]
    public void Only_what_is_there_counts_as_offered()
    {
        using var test = new ActionFixture();
        SceneObject cat = Answer("cat", true), sun = Answer("sun", false), old = Answer("old", true), found = Answer("found", false),
            cards = test.Scene.Add(new SceneObject("cards") { cat, sun, old, found });
        cat.Add(new("thing") { Answer("face", true) });
        found.Add(new ChoiceCard { _right = new("mark") });
        old.IsActive = false;
        var tracking = TrackingManager.Instance!;
        test.Enter(new EnterQuestion { AnswerParent = cards }, new ScoringAttempt { SkillName = "Rhymes" });
        var question = tracking.GetScoreDataByID("Rhymes")!;
        Assert.Equal(("cat", "sun", 2), (Assert.Single(question.Targets), Assert.Single(question.Distractors), question.Order.Count));
    }

    /// <summary>In a court any ball may come next, and in a game other letters have risen by the next try.</summary>
    [Fact]
    public void An_answer_belongs_to_the_question_that_the_student_chose_with_all_that_stood_there()
    {
        using var test = new ActionFixture();
        var tracking = TrackingManager.Instance!;
        Var<int> first = new(0), again = new(0);
        test.Enter(new EnterQuestion { QuestionNumber = 1 });
        tracking.TurnTo(4);
        foreach (var offered in (string[][])[["el", "la"], ["la", "un"]])
        {
            tracking.SayOffered(offered, ["la"]);
            test.Enter(new ScoringAttempt { SkillName = "Articles", IsCorrect = false });
        }
        test.Enter(new NumberAnswer { Question = 1, SaveTo = first }, new NumberAnswer { Question = 4, SaveTo = again });
        Assert.Equal((1, 104), (first.Value, again.Value));
        var question = tracking.GetScoreDataByID("Articles")!;
        Assert.Equal(("4", "la", "el la un", "el un"), (question.QuestionIdentifier, Assert.Single(question.Targets),
            string.Join(' ', question.Order), string.Join(' ', question.Distractors)));
    }

    /// <summary>The words of a board may count for several skills; tracking has one for the whole question, and complains of others.</summary>
    [Fact]
    public void A_question_of_several_parts_is_tracked_under_the_skill_of_the_first()
    {
        using var test = new ActionFixture();
        test.Enter(new EnterQuestion { QuestionNumber = 1 }, new ScorePart { SkillName = "Compounds", IsCorrect = false },
            new ScorePart { SkillName = "Prefixes", IsCorrect = true });
        Assert.Equal([false, true], TrackingManager.Instance!.GetScoreDataByID("Compounds")!.Attempts.Select(attempt => attempt.Correct));
        Assert.Empty(test.Log);
    }

    /// <summary>In a test, a child may touch another answer while it hands in the one it has chosen.</summary>
    [Fact]
    public void The_judged_answer_is_recorded_whatever_was_touched_since()
    {
        using var test = new ActionFixture();
        SceneObject cat = Answer("cat", true), sun = Answer("sun", false), cards = test.Scene.Add(new SceneObject("cards") { cat, sun });
        var board = new ChoiceBoard();
        cards.Add(board);
        var tracking = TrackingManager.Instance!;
        test.Enter(new PushTrackedPathItem { Item = "cat" }, new PushTrackedPathItem { Item = "sun" });
        board.NumberOf(cat);
        test.Enter(new EnterQuestion { AnswerParent = cards, UseObjectName = true },
            new ScoringAttempt { GameObject = cat, SkillName = "Rhymes" });
        Assert.Equal("cat", Assert.Single(Assert.Single(tracking.GetScoreDataByID("Rhymes")!.Attempts).Choice));
    }

    [Fact]
    public void Nobody_waits_for_a_right_answer_that_a_question_leaves_out()
    {
        using var test = new ActionFixture();
        var answers = new SeveralAnswers { _board = new() };
        answers.DealAll("Syllables", right: ["", ""], wrong: []);
        Assert.True(answers.Take(null));
    }

    /// <summary>A child presses early, while the answers are still coming, or holds one thing and taps another.</summary>
    [Fact]
    public void The_clicked_answer_is_recorded_whatever_was_pressed_last()
    {
        using var test = new ActionFixture();
        SceneObject cat = test.Scene.Add(Answer("cat", true)), sun = test.Scene.Add(Answer("sun", false));
        cat.Add(new Clickable());
        sun.Add(new Clickable());
        var pointer = new PointerEvent { Id = PointerEvent.Mouse };
        sun.Get<Clickable>()!.OnPointerDown(pointer);
        cat.Get<Clickable>()!.OnPointerClick(pointer);
        test.Enter(new EnterQuestion { QuestionNumber = 1 }, new ScoringAttempt { SkillName = "Rhymes", GameObject = cat });
        Assert.Equal(["cat"], Assert.Single(TrackingManager.Instance!.GetScoreDataByID("Rhymes")!.Attempts).Choice);
    }

    [Fact]
    public void Marks_are_set_compared_and_found()
    {
        using var test = new ActionFixture();
        SceneObject a = new("a"), b = Answer("b", true, "old"), c = Answer("c", true, "new");
        b.IsActive = false;
        var parent = test.Scene.Add(new SceneObject("parent") { a, b, c });
        Var<SceneObject?[]> found = new([]), all = new([a, b, c]);
        Var<bool> isCorrect = new(true), areSame = new(false);
        test.Enter(
            new IsGameObjectCorrect { GameObject = a, IsCorrect = isCorrect },
            new MarkGameObjectsCorrectOrIncorrect { GameObjects = all, Corrects = new([true, true, true]), Ids = new(["x", "y"]) },
            new MarkGameObjectCorrectOrIncorrect { GameObject = b, Id = "" },
            new MarkGameObjectsCorrectOrIncorrect { GameObjects = new([a, c]), Corrects = new([true, false]), Ids = new(["old", "old"]) },
            new GetArrayOfCorrectAnswersWithId { ParentGameObject = parent, Id = "old", StoreArray = found,
                GetOnlyEnabledCorrectAnswers = true },
            new DoCorrectAnswerIdsMatch { GameObject1 = a, GameObject2 = b, IdsAreSame = areSame });
        Assert.False(isCorrect.Value);
        Assert.Equal(["array lengths do not match!"], test.Log);
        Assert.Equal([a], found.Value);
        Assert.Equal((false, "old"), (b.Get<CorrectAnswer>()!.IsOn, b.Get<CorrectAnswer>()!.Id));
        Assert.True(areSame.Value);
    }
}
