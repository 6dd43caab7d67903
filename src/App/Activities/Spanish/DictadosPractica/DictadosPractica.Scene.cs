using NV.Activities.DictadosPractica;

namespace NV.Baker.Spanish;

static class DictadosPracticaScene
{
    /// <summary>
    /// The student hears a rule of spelling, writes by hand what the radio dictates, and compares it with the right sentence.
    /// </summary>
    [Recipe("2-4", Trains.Sentences)]
    static Activity DictadosPractica() => Stage.Activity<DictadosPractica>(s =>
    {
        var play = s._gameplayFSM;
        var picture = new Sketch();
        var (area, drawing) = (Sheet(), Writing.Drawing(140));
        var asks = picture.Mascot.Asks("Escribe lo que oyes.", BubbleAt.Left, most: 500);
        var (sticker, rule) = (picture.Thing("note", size: 30), s.Text(q => q.GrammarRuleDescription));
        var title = s.Text(q => q.GrammarRuleTitle);
        var note = sticker.Of(title);
        sticker.Object.Taps(says: "La regla", does: Call(asks, a => a.Mention(rule)));
        picture["radio"].Taps(says: "Radio", does: Call(asks, a => a.Say()));
        picture["rubber"].Taps(says: "Borrador", does: Call(area, a => a.Erase()));
        var clip = play.Declare<AudioClip?>("WordClip");
        Exercise first = Writes(s.Text(q => q.GrammarExample1)), second = Writes(s.Text(q => q.GrammarExample2)),
            third = Writes(s.Text(q => q.GrammarExample3));
        (first.Name, second.Name, third.Name) = ("Sentence 1", "Sentence 2", "Sentence 3");
        first.Before = [[note.Show!, Call(asks, a => a.Tell(title))], [Call(asks, a => a.Tell(rule))]];
        return Stage.Play(s, picture.Mascot, first, second, third);

        Exercise Writes(Var<string> sentence) => Writing.WrittenByHand(play, area, drawing, sentence,
            show: [new SetNavBarNextButtonEnabled { IsEnabled = false }, Call(asks, a => a.Show(sentence))],
            ask: [Call(asks, a => a.Clip, clip), .. Voice.Asks(play, "Write what you hear.", es: "Escribe lo que oyes.", clip)],
            place:
            [
                new Hide(drawing), new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_STEP },
                Call(asks, a => a.Tell(sentence)), // it stays until the child has compared it
                .. States.GoesOn(play),
            ]).In([.. picture.Layers, note, area.Object, drawing, picture.Mascot, asks]);
    }, skills: ""); // nobody judges a sentence that is written by hand

    /// <summary>Makes the area to write on, which covers both lines of the paper.</summary>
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
