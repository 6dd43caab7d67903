using NV.Activities.RelatarUnTextoIntroduccion;

namespace NV.Baker.Spanish;

static class RelatarUnTextoIntroduccionScene
{
    /// <summary>The names of the parts, for stories and for texts with facts.</summary>
    static readonly string[] _names =
        ["¿Quién?", "¿Dónde?", "Primero", "Después", "Al final", "¿Qué?", "¿Dónde?", "Primero", "Después", "Al final"];

    /// <summary>
    /// The child unrolls blanket after blanket, and hears what one tells of a story: who, where, and what happens in which order.
    /// </summary>
    [Recipe("1-3", Trains.Texts)]
    static Activity RelatarUnTextoIntroduccion() => Stage.Activity<RelatarUnTextoIntroduccion>(skills: "", play: s =>
    {
        var (picture, play) = (new Sketch(), s._gameplayFSM);
        var text = picture.Thing("text", size: 31);
        text._word.Alignment = TextAlignment.Left;
        Var<string>[] parts = [s.Text(q => q.ExampleInCategory1), s.Text(q => q.ExampleInCategory2),
            s.Text(q => q.ExampleInCategory3Box1), s.Text(q => q.ExampleInCategory3Box2), s.Text(q => q.ExampleInCategory3Box3)];
        var blankets = new List<Label>();
        var parted = picture.Things("part", right: blanket => Unroll(blanket, blankets)).Of(parts);
        var names = new BlanketNames { _blankets = [.. blankets], _names = _names };
        text.Object.Add(names);
        var asks = picture.Mascot.Asks("…");
        Layer explains = asks.Of(s.Text(q => q.DefinitionTextOnScreen)), passage = text.Of(s.Text(q => q.SamplePassage));
        return Stage.Meet((Rounds)s with
        {
            Introduction =
            [
                new("Begin to tell")
                {
                    Call(names, n => n.Choose(play.Int("datasetType"))), explains.Show!, passage.Show!, Then("Explain"),
                },
                .. States.Told("Explain", next: "Read", Call(asks, a => a.Say())),
                .. States.Told("Read", next: "Next", Call(text, t => t.Say())),
            ],
        }, picture.Mascot, explains, "Tap the blankets, and hear how to retell this text.",
            es: "Toca las mantas y escucha cómo se relata este texto.", null,
            parted, [.. picture.Layers.Where(layer => layer.Thing != picture["part"]), passage]);
    });

    /// <summary>Lets what a blanket tells come to light, in place of its name.</summary>
    static IEnumerable<ClipKeys> Unroll(Moving blanket, List<Label> names)
    {
        var (text, rolled) = (blanket.Sign!, new Vector3(1, 0, 1));
        var title = Texts.Of(_names[names.Count], 34, Colors.BlueColor).Beside(text.LocalPosition.X * Stage.PixelsPerUnit,
            -text.LocalPosition.Y * Stage.PixelsPerUnit);
        blanket.Body.Add(title);
        names.Add(title.Get<Label>()!);
        text.LocalScale = rolled;
        return [.. Motions.Hop(blanket), new ScaleKeys(title, (0, 1), (0.1f, 0)), new ScaleKeys(text, (0, rolled), (0.35f, Vector3.One))];
    }
}
