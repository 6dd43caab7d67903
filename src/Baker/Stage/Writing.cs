namespace NV.Baker;

/// <summary>Makes sheets and desks to draw and write on.</summary>
public static partial class Writing
{
    /// <summary>Shows in a word what was drawn on a sheet of that size; in the word it is a quarter as large.</summary>
    /// <param name="higher">A blank lies below the middle of a letter.</param>
    public static SceneObject Drawing(float sheet, float higher = 0) =>
        Stage.Group("Drawing", new SceneObject("Lines") { new Sprite { Size = Stage.Units(sheet, sheet), Order = 1 } }.Beside(0, -higher));

    /// <summary>
    /// The child writes by hand what is missing in a word, or a whole sentence, and sends it by the check. Nobody judges its hand.
    /// </summary>
    /// <param name="drawing">Shows a copy, once <paramref name="place"/> has put it into the word.</param>
    /// <param name="text">What it should be, for the records.</param>
    public static Exercise WrittenByHand(StateMachine play, DrawingArea area, SceneObject drawing, Var<string> text, MachineAction[] show,
        MachineAction[] ask, MachineAction[] place)
    {
        var (copy, isDrawn) = (play.Declare<Picture?>("Drawn"), play.Bool("IsDrawn"));
        var strokes = new PractisedStroke();
        area.Object.Add(strokes);
        area._pivotPoint = new(0.5f);
        return new()
        {
            IsSubmitted = true, IsJudged = false, Subject = text, Ask = ask,
            Show = [.. show, new Hide(drawing), new EraseDrawingArea { DrawingArea = area.Object }],
            Answer = [Call(strokes, s => s.Offer()), new WaitForDrawingAreaDrawEnded { DrawingArea = area.Object, Wait = true }],
            IsAnswer = isDrawn, Look = [Call(area, a => a.IsDrawn, isDrawn)],
            Change = [new WaitForDrawingAreaErased { DrawingArea = area.Object, ErasedEvent = "Changed" }],
            Judge = Exercises.RecordFree("drawn", text),
            Tell =
            [
                new CopyDrawingArea { DrawingArea = area.Object, Sprite = copy },
                new SetSprite { gameObject = drawing.Children[0], Sprite = copy }, new Show(drawing), .. place,
                new Delay(1.8f), // the child's own letter in a real word
            ],
        };
    }

    /// <summary>Paper for a text of several lines, on which the drawn keyboard writes, too.</summary>
    public static SceneObject TextSheet(float width, float height, float size = 28)
    {
        var words = new Label("") { Size = size / Controls.PixelsPerInterfaceUnit, Color = Colors.Ink, Alignment = TextAlignment.TopLeft };
        var focus = Controls.Fill("Focus", new(8, 80, 22, Color.Clear)
        {
            Edge = 4, EdgeColor = Colors.BlueColor, Ring = 4, RingColor = Colors.BlueColor.WithAlpha(0.18f),
        });
        focus.IsActive = false;
        var sheet = Controls.InRectangle("Your answer", width, height,
            Controls.Fill("Frame", new(8, 80, 22, Colors.White) { Edge = 3, EdgeColor = "#C3D2E6" }),
            focus, new SceneObject("Area") { Controls.Inset(20, 14, 20, 14), new SceneObject("Words") { Rectangle.Filling(), words } });
        var field = new TextField(words) { _isMultiline = true, Looks = [new(focus) { ShownIn = ControlState.Focused }] };
        sheet.Add(field);
        sheet.Add(new InputFieldHelper { _inputField = field });
        return sheet;
    }

    /// <summary>Where a text is written: on a <see cref="TextSheet"/>.</summary>
    /// <param name="typedAt">The middle of the sheet's upper edge while the drawn keyboard covers all below 206.</param>
    public static WritingDesk Desk(SceneObject sheet, Vector2 typedAt, Vector2 typedSize)
    {
        sheet.Rectangle!.Pivot = new(0.5f, 1);
        return new()
        {
            _response = sheet.Get<TextField>()!, _typedAt = Stage.OnScreen(typedAt.X, typedAt.Y) + new Vector3(0, 0, -3),
            _typedSize = typedSize / Controls.PixelsPerInterfaceUnit,
        };
    }

    /// <summary>Something to be ticked.</summary>
    public static SceneObject CheckBox(string text, float width)
    {
        const float Box = 44;
        SceneObject on = Art.Shaped("On", new(Box, Box, 10, Colors.BlueColor)),
            off = Art.Shaped("Off", new(Box, Box, 10, Colors.White) { Edge = 4, EdgeColor = "#A9BAD6" }),
            focus = Art.Shaped("Focus", Paper.FocusFrame(width, 60, 16));
        on.Add(Art.Icon("done", Colors.White, 32));
        focus.IsActive = on.IsActive = false;
        var words = Texts.Of(text, 28, alignment: TextAlignment.Left).Beside(Box + 36 - width / 2, 0);
        return new SceneObject(text)
        {
            on.Beside((Box - width) / 2 + 12, 0), off.Beside((Box - width) / 2 + 12, 0), words, focus,
            new BoxCollider(width / Stage.PixelsPerUnit, 60 / Stage.PixelsPerUnit),
            new Toggle { ShownChecked = on, ShownUnchecked = off, Looks = [new(focus) { ShownIn = ControlState.Focused }] },
            new LeavesTyping(),
        }.Reads();
    }
}
