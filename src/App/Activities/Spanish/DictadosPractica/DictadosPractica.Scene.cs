using NV.Activities;
using NV.Activities.DictadosPractica;
using NV.Input;

namespace NV.Baker.Spanish;

static class DictadosPracticaScene
{
    /// <summary>
    /// The student writes by hand what the radio dictates, sees how it is written, and learns a rule of spelling from three examples.
    /// </summary>
    [Recipe("2-4", Trains.Sentences)]
    static Activity DictadosPractica() => Stage.Activity<DictadosPractica>(s =>
    {
        var play = s._gameplayFSM;
        var picture = new Sketch();
        var (area, drawing) = (Sheet(), Stage.Drawing(140));
        var asks = picture.Mascot.Asks("Escribe lo que oyes.", BubbleAt.Left);
        var note = picture.Thing("note", size: 30).Of(s.Text(q => q.GrammarRuleTitle));
        SceneObject radio = picture["radio"].Taps("Radio"), rubber = picture["rubber"].Taps("Borrador");
        radio.Get<PressButton>()!.Calls = [Call(asks, a => a.Say())];
        rubber.Get<PressButton>()!.Calls = [Call(area, a => a.Erase())];
        var clip = play.Declare<AudioClip?>("WordClip");
        return Stage.Play(s, picture.Mascot, [.. new[] { s.Text(q => q.GrammarExample1), s.Text(q => q.GrammarExample2),
            s.Text(q => q.GrammarExample3) }
            .Select((sentence, i) =>
            {
                var writes = Stage.DrawnLetter(play, area, drawing, sentence, [Call(asks, a => a.Show(sentence))],
                    [Call(asks, a => a.Clip, clip), .. Stage.Asks(play, "Write what you hear.", es: "Escribe lo que oyes.", clip)],
                    [new Hide(drawing), Call(asks, a => a.Tell(sentence)), new Delay(1.5f)]);
                writes.Name = $"Sentence {i + 1}";
                return writes.In([.. picture.Layers, note, area.Object, drawing, picture.Mascot, asks]);
            })]);
    }, skills: ""); // nobody judges a sentence that is written by hand

    /// <summary>Covers both lines of the paper.</summary>
    static DrawingArea Sheet()
    {
        const float height = 310;
        var area = new DrawingArea { DrawingColor = "#2B4FB8", BrushType = DrawingArea.DrawingAreaBrushType.Round, _brushSize = 4,
            _across = 2 };
        new SceneObject("Sheet") { new Sprite(), area, new BoxCollider(2, 1),
            new Clickable() }.Reads("Paper").Scaled(height / Stage.PixelsPerUnit).At(540, 390);
        return area;
    }
}
