using NV.Activities.RelatarUnTextoIntroduccion;

namespace NV.Baker.Spanish;

static class RelatarUnTextoIntroduccionScene
{
    /// <summary>The child unrolls blanket after blanket, and hears what one tells of a story: who, where, and what happens in which
    /// order.</summary>
    [Recipe("1-3", Trains.Texts)]
    static Activity RelatarUnTextoIntroduccion() => Stage.Activity<RelatarUnTextoIntroduccion>(skills: "", play: s =>
    {
        var (picture, play) = (new Sketch(), s._gameplayFSM);
        play.Int("datasetType");
        var text = picture.Thing("text", size: 31);
        text._word.Alignment = TextAlignment.Left;
        Var<string>[] parts = [s.Text(q => q.ExampleInCategory1), s.Text(q => q.ExampleInCategory2),
            s.Text(q => q.ExampleInCategory3Box1), s.Text(q => q.ExampleInCategory3Box2), s.Text(q => q.ExampleInCategory3Box3)];
        var names = new Queue<string>(["¿Quién?", "¿Dónde?", "Primero", "Después", "Al final"]);
        var asks = picture.Mascot.Asks("Relatar es contar lo importante en orden.");
        return Stage.Meet(s, picture.Mascot, asks, "To retell is to tell what matters, in order. Tap the blankets.",
            es: "Relatar es contar lo importante en orden. Toca las mantas.", null,
            picture.Things("part", right: blanket => Unroll(blanket, names.Dequeue())).Of(parts),
            [.. picture.Layers.Where(layer => layer.Thing != picture["part"]), text.Of(s.Text(q => q.SamplePassage))]);
    });

    /// <summary>What a blanket tells comes to light, in place of its name.</summary>
    static IEnumerable<ClipKeys> Unroll(Moving blanket, string name)
    {
        var (text, rolled) = (blanket.Sign!, new Vector3(1, 0, 1));
        var title = Texts.Of(name, 34, Colors.BlueColor).Beside(text.LocalPosition.X * Stage.PixelsPerUnit,
            -text.LocalPosition.Y * Stage.PixelsPerUnit);
        blanket.Body.Add(title);
        text.LocalScale = rolled;
        return [.. Motions.Hop(blanket), new ScaleKeys(title, (0, 1), (0.1f, 0)), new ScaleKeys(text, (0, rolled), (0.35f, Vector3.One))];
    }
}
