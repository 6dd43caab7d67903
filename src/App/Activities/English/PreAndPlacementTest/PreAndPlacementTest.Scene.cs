using NV.Activities.PreAndPlacementTest;

namespace NV.Baker.English;

static class PreAndPlacementTestScene
{
    /// <summary>
    /// Tests show where a student begins. Each question comes as its layout says; nobody tells whether an answer is right.
    /// </summary>
    [Recipe("K-12", Trains.Placement)]
    static Activity PreAndPlacementTest()
    {
        var play = new StateMachine("Gameplay");
        SceneObject[] players =
        [
            TestPlayers.TestIntroduction("TestIntro"),
            .. PlacementQuestions.Letters.Select(layout => TestPlayers.TestCards(layout, size: 110)),
            .. PlacementQuestions.Cards.Select(layout => TestPlayers.TestCards(layout)),
            TestPlayers.TestCards("SelectLetters", most: 8, size: 84, takesSeveral: true),
            .. PlacementQuestions.Texts.Select(TestPlayers.TestTexts),
            .. PlacementQuestions.Passages.Select(layout => TestPlayers.TestPassage(layout)),
            TestPlayers.TestPassage("PassageComprehensionMultCorrect", takesSeveral: true),
            TestPlayers.TestOrder("PassageComprehensionDragToOrder"), TestPlayers.TestInText("PassageComprehensionSelectText"),
        ];
        var runner = new PreAndPlacementTestManager
        {
            _datasetTestSectionNameMapping = "questions", _testFormatPlayers = [.. players.Select(player => (Template)player.Name)],
        };
        // A pre-test thanks for each answer, and shows something in the end.
        var isFriendly = play.Bool("GivesFeedback");
        Var<string> clip = play.Text("FeedbackClip"), media = play.Text("RewardMedia");
        var picture = play.Declare<Picture?>("RewardPicture");
        SceneObject shown = new("Picture") { new Sprite { Size = new(2, 2) } }, paper = Paper.Card(320, 320, 40, shown).At(640, 368);
        paper.IsActive = false;
        State[] thanks =
        [
            new("Thank?") { Call(runner, r => r.TestPlayerShouldGiveFeedback(), isFriendly), new If(isFriendly, "Yes", "No"),
                On("Yes", "Thank"),
                On("No", "Take away") },
            new("Thank") { Call(runner, r => r.GetRandomFeedbackAudio(), clip), Call(runner, r => r.Say(clip)), Then("Take away") },
        ], result =
        [
            new("Tell?") { Call(runner, r => r.TestPlayerShouldGiveFeedback(), isFriendly), new If(isFriendly, "Yes", "No"),
                On("Yes", "Choose"),
                On("No", "Close") },
            new("Choose") { Call(runner, r => r.GetPretestRewardMediaName(), media), new LoadSpriteFromAssetBundle { SpriteName = media,
                ResultSprite = picture }, Then("Tell") },
            new("Tell") { new SetSprite { gameObject = shown, Sprite = picture }, new Show(paper),
                Call(runner, r => r.GetPretestFeedbackAudioName(), clip), Call(runner, r => r.Say(clip)), Then("Close") },
        ];

        TestSection[] tests = [PlacementQuestions.Placement, PlacementQuestions.Long, .. PlacementQuestions.ByLayout,
            PlacementQuestions.Odd, .. PlacementQuestions.Older.Select(test => test.Section)];
        var activity = new Activity("PreAndPlacementTest", datasets: $"1-{tests.Length}", templates: players)
        {
            TestPlayers.Test(play, runner, r => r.Setup(), question => r => r.SetupNextQuestion(question), thanks, result), paper,
        };
        activity.Tests = tests;
        activity.Questions!.For(["K-1", .. Enumerable.Repeat("K-12", tests.Length - PlacementQuestions.Older.Length - 1),
            .. PlacementQuestions.Older.Select(test => test.Grades)]);
        return activity.Showing(PlacementQuestions.FilmsToAsk);
    }
}
