using NV.Activities.ThinkAloud;

namespace NV.Baker.English;

static class ThinkAloudScene
{
    /// <summary>
    /// In a radio studio the child says what it thinks about a picture from a book. There are many answers, and it hears its own.
    /// </summary>
    [Recipe("1-3", Trains.Texts)]
    static Activity ThinkAloud()
    {
        var datasets = Table.Beside("books").Datasets().ToList();
        var activity = Stage.Activity<ThinkAloud>(questions: Questionnaire.OfDatasets(datasets.Select(rows => rows
            .Select(row => new ThinkAloud.ThinkAloudQuestionData { SkillName = "Speaking", BookQuestion = row["question"] }).ToList())),
                play: s =>
        {
            var (picture, play, question) = (new Sketch(), s._gameplayFSM, s.Text(q => q.BookQuestion));
            picture["microphone"].Records();
            var cloud = Stage.Group("Thought", Art.Of("thought-bubble", 190)).At(706, 352);
            string[] colors = ["#2F6FED", "#7A5AF8", "#FF6B5E", "#FFC53D", "#37B26C", "#2F6FED", "#7A5AF8"];
            SceneObject[] bars = [.. colors.Select((color, i) => Paper.Panel(16, 90, 8, color).Beside((i - 3) * 25, -18))];
            foreach (var bar in bars) cloud.Add(bar);
            var seen = play.Text("Picture");
            var shown = new WordPicture
            {
                _picture = new Sprite { Size = Stage.Units(320, 320) }, _word = new Label("") { IsOn = false }, _isSilent = true,
            };
            var frame = Paper.Card(352, 352, 36, new SceneObject("Picture") { shown._picture }, new SceneObject("Word") { shown._word })
                .At(348, 276);
            frame.Add(shown);
            var thought = new GrowingThought { _cloud = cloud, _bars = bars, _picture = shown };
            var exercise = Recordings.Speaks(s, picture.Mascot.Asks("…", most: 372), "Tap the microphone, and say what you think.",
                es: "Toca el micrófono y di lo que piensas.", s.Text(q => q.SkillName), question)
                .In([.. picture.Layers, frame, Stage.Group("Thoughts", cloud)]);
            cloud.Parent!.Add(thought);
            exercise.AfterShow(Call(thought, t => t.Begin(seen)));
            return Stage.Play(s.InOrder(), picture.Mascot, exercise.Knowing(seen, question, datasets.SelectMany(rows => rows)
                .Select(row => (row["question"], row["picture"])), otherwise: ""));
        });
        activity.Add(datasets.Select((rows, i) =>
        {
            var pictures = new ContentBundle($"{i + 1}");
            foreach (var row in rows) pictures.AddPicture(row["picture"], row["picture"], radius: 24, width: 480);
            return pictures;
        }));
        return activity;
    }
}
