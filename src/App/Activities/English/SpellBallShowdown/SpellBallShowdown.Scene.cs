using NV.Activities.SpellBallShowdown;

namespace NV.Baker.English;

static class SpellBallShowdownScene
{
    /// <summary>
    /// The child spells a word that it hears with balls, which then fly through the hoop: it learns to spell long vowels.
    /// </summary>
    [Recipe("1-2", Trains.Words, after: "SpellBall")]
    static Activity SpellBallShowdown()
    {
        var play = new StateMachine("Gameplay");
        var script = new SpellBallShowdown { _json = "questions", _gameplayFSM = play };
        var (board, scoreboard) = BallSpellingScene.Make(script, play, 535, 690, 130);
        var (hint, skill) = (play.Thing("Hint"), play.Text("Skill"));
        SceneObject net = Art.Picture("basketball-hoop#front", 230).At(1016, 348), goal = new SceneObject("Goal").At(1016, 400);
        net.Get<Sprite>()!.Order = 2; // balls fall through it
        board._goal = goal;
        return Stage.Activity("playground", script, play, Questionnaire.Of(BallSpellingScene.Words("silent e", "vowel team")
            .Take(30).Select(word => new SpellBallShowdown.SpellBallShowdownQuestionData
            {
                TargetWord = word.Word, Letters = word.Letters, InternalSkillName = "Spelling",
            }), each: 6).SayingOnly("TargetWord"),
            [
                Paper.Panel(18, 240, 4, "#6E7F9C").At(1016, 462), Art.Picture("basketball-hoop#back", 230).At(1016, 348), net, goal,
                .. BallSpellingScene.Play(new()
                {
                    Play = play, SetUp = dataset => Call(script, s => s.ParseJSON(dataset)),
                    Next = _ => Call(script, s => s.LoadNextQuestion()),
                    Total = play.Int("QuestionCount"),
                }, script, board, scoreboard, skill, spelling =>
                {
                    spelling.BeforeShow(Call(script, s => s.Skill, skill));
                    spelling.AfterLook(Call(script, s => s.GoOnHelping()));
                    spelling.Return = [Call(script, s => s.ForceNextCorrectLetter(), hint)];
                    return spelling;
                }),
            ]);
    }
}
