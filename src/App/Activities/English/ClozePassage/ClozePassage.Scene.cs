using NV.Activities.ClozePassage;

namespace NV.Baker.English;

static class ClozePassageScene
{
    /// <summary>The student chooses the words that a passage lacks, and learns to read on before deciding.</summary>
    [Recipe("4-12", Trains.Texts)]
    static Activity ClozePassage()
    {
        StateMachine play = new("Gameplay"), gaps = new("Gaps");
        var clicked = gaps.Text("ClickedBox");
        var script = new ClozePassage { _json = "questions", _activityFsm = gaps };
        var picture = new Sketch();
        var (page, menu) = Passage.GapPage(script, picture, hasPicture: true);
        script._passageImageText = page.Object.GetBelow<TitlePicture>(withInactive: true)!.Object.Add(new ScreenReaderElement());
        script._passageText = page.Text.Object;
        gaps.States =
        [
            new("Wait") { On("ClickedBox", "Open") }, new("Open") { Call(menu, m => m.Choose(clicked)), Then("Wait") },
        ];
        var things = Passage.FillPassage(new()
        {
            Play = play, Total = play.Int("Passages", 1), SetUp = dataset => Call(script, s => s.Setup(dataset)),
        }, page, menu, "Tap a gap, and choose the word that fits.", "Toca un espacio y elige la palabra que va ahí.");
        return Stage.Activity(picture.Place, script, play, Questionnaire.Beside<ClozePassageDatasetData>()
                .TakenOut(nameof(ClozePassageDatasetData.Passage), nameof(ClozePassageDatasetData.TargetWord))
                .SayingOnly(nameof(ClozePassageDatasetData.Title), nameof(ClozePassageDatasetData.TargetWord),
                    nameof(ClozePassageDatasetData.Distractor1), nameof(ClozePassageDatasetData.Distractor2),
                    nameof(ClozePassageDatasetData.Distractor3)).AroundGaps(nameof(ClozePassageDatasetData.Passage)),
            things.Append(new(gaps.Name) { gaps }));
    }
}
