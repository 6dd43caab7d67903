using NV.Activities.PreAndPlacementTest;
using NV.Network.Cloud.Tests.TestSection;

namespace NV.Baker.English;

static class PreAndPlacementTestScene
{
    /// <summary>Tests show where a student begins. Each question comes as its layout says; nobody tells whether an answer is right.</summary>
    [Recipe]
    static Activity PreAndPlacementTest()
    {
        var play = new StateMachine("Gameplay");
        SceneObject[] players =
        [
            .. PlacementQuestions.Letters.Select(layout => Stage.TestCards(layout, size: 110)),
            .. PlacementQuestions.Cards.Select(layout => Stage.TestCards(layout)),
            Stage.TestCards("SelectLetters", most: 8, size: 84, takesSeveral: true),
            .. PlacementQuestions.Texts.Select(Stage.TestTexts),
            .. PlacementQuestions.Passages.Select(layout => Stage.TestPassage(layout)),
            Stage.TestPassage("PassageComprehensionMultCorrect", takesSeveral: true),
        ];
        var runner = new PreAndPlacementTestManager
        {
            _datasetTestSectionNameMapping = "questions", _testFormatPlayers = [.. players.Select(player => (Template)player.Name)],
        };
        play.States = Stage.Test(play, runner, r => r.Setup(), question => r => r.SetupNextQuestion(question));

        TestSection[] tests = [PlacementQuestions.Placement, PlacementQuestions.Long, .. PlacementQuestions.ByLayout];
        var activity = new Activity("PreAndPlacementTest", datasets: $"1-{tests.Length}", templates: players)
        {
            Stage.Background("quiet"), new SceneObject("Test") { runner, play },
        };
        activity.Tests = tests;
        return activity;
    }
}
