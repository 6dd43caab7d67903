using NV.Activities.EstrategiasDeLecturaTextoPredecir;

namespace NV.Baker.Spanish;

static class EstrategiasDeLecturaTextoPredecirScene
{
    /// <summary>The child thinks about how a story goes on, and sends its page into the tunnel that says so.</summary>
    [Recipe("1-3", Trains.Texts, after: "EstrategiasDeLecturaIntroduccion")]
    static Activity EstrategiasDeLecturaTextoPredecir()
    {
        var activity = Stage.Activity<EstrategiasDeLecturaTextoPredecir>(s =>
        {
            var (picture, play) = (new Sketch(), s._gameplayFSM);
            var (distractors, book) = (play.Declare<string[]>("distractors", []), s.Text(q => q.Book));
            Var<string> target = play.Text("target"), skill = play.Text("skillName");
            var shown = new SceneObject("Page") { new Sprite { Size = Stage.Units(112, 112), Order = 1 } }.Beside(0, -46);
            var (cart, page) = (picture["cart"], new ShownPage { _picture = shown.Get<Sprite>()! });
            cart.Add(shown);
            cart.Add(page);
            var answers = picture.Answers("answer", Motions.Becomes("tunnel-word-light"), Motions.Swing).Spoken()
                .Bring(cart, to: () => Dragging.Target(180, 160).Beside(0, 62), seconds: 0.6f);
            var exercise = answers.Ask(s, picture.Mascot.Asks("…", most: 700), "Tap the answer.", es: "", skill, play.Text("question"),
                new CallMethod(answers, nameof(ChoiceBoard.DealAmong), [skill, target, distractors]));
            exercise.AfterShow(Call(page, p => p.Turn(book, play.Int("pageMin"), play.Int("pageMax"))));
            return Stage.Play(s.InOrder(), picture.Mascot, exercise.In(picture));
        });
        activity.Add(Strategies.Pictures(Table.Beside("questions").Datasets().Select(rows => rows.Select(row => row["Book"]))));
        return activity;
    }
}
