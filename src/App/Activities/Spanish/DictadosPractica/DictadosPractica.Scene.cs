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
        var asks = picture.Mascot.Asks("Escribe lo que oyes.", BubbleAt.Left);
        var (sticker, rule, dictated) = (picture.Thing("note", size: 30), s.Text(q => q.GrammarRuleDescription), play.Text("Dictated"));
        var title = s.Text(q => q.GrammarRuleTitle);
        var note = sticker.Of(title);
        sticker.Object.Taps("La regla");
        sticker.Object.Get<PressButton>()!.Calls = [Call(asks, a => a.Explain(rule, dictated))];
        SceneObject radio = picture["radio"].Taps("Radio"), rubber = picture["rubber"].Taps("Borrador");
        radio.Get<PressButton>()!.Calls = [Call(asks, a => a.Say())];
        rubber.Get<PressButton>()!.Calls = [Call(area, a => a.Erase())];
        var clip = play.Declare<AudioClip?>("WordClip");
        return Stage.Play(s, picture.Mascot, [.. new[] { s.Text(q => q.GrammarExample1), s.Text(q => q.GrammarExample2),
            s.Text(q => q.GrammarExample3) }
            .Select((sentence, i) =>
            {
                var writes = Writing.DrawnLetter(play, area, drawing, sentence, [new SetNavBarNextButtonEnabled { IsEnabled = false },
                    new Set(dictated, sentence), Call(asks, a =>
                    a.Show(sentence))],
                    [Call(asks, a => a.Clip, clip), .. Voice.Asks(play, "Write what you hear.", es: "Escribe lo que oyes.", clip)],
                    [
                        new Hide(drawing), new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_STEP },
                        Call(asks, a => a.Tell(sentence)), // it stays until the child has compared it
                        new NavBarPulsateButton { StopPluseOn = NavBarPulsateButton.ClickPoint.ON_CLICK },
                    ]);
                if (i == 0) writes.Before = [[note.Show!, Call(asks, a => a.Tell(title))], [Call(asks, a => a.Tell(rule))]];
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
