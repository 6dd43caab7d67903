namespace NV.Baker;

// Questions with several answers that are handed in together. Each widget is as wide as told and grows downwards; it stands on a page that
// scrolls, or in the world after InWorld.
public static partial class Boards
{
    const float AnswerHeight = 84, BetweenAnswers = 18, AnswerSize = 28;

    /// <summary>A list of options below each other.</summary>
    /// <param name="several">Any number can be chosen, and the boxes are square.</param>
    public static ToggleList Options(float width, bool several)
    {
        var inBox = 40 - width / 2;
        var element = Toggle("Option", width, AnswerHeight, RowText(76), [Box(Colors.White, "#A9BAD6")],
            [Box(Colors.BlueColor, Colors.BlueColor, Tick())], inBox);
        return AnswerList("Options", width, 0, element.Object,
            new ToggleList { _elementPrefab = element, _RadioButtonBehavior = !several });

        SceneObject Tick() => several ? Controls.Flat("icon-done", 30, Colors.White)
            : Controls.Flat(Shapes.Picture(new(16, 16, 8, Colors.White)), 16, Colors.White);

        SceneObject Box(Color color, Color edge, SceneObject? tick = null)
        {
            var box = Controls.Flat(Shapes.Picture(new(40, 40, several ? 10 : 20, color) { Edge = 3, EdgeColor = edge }), 40, Colors.White,
                inBox);
            if (tick != null) box.Add(tick);
            return box;
        }
    }

    /// <summary>A list of lines to be put in order. Their places are numbered.</summary>
    public static OrderableList OrderedLines(float width, float height = AnswerHeight)
    {
        const float numbers = 40;
        width -= numbers;
        var atHandle = width / 2 - 30;
        var text = RowText(22, 52);
        var face = Layer("Face", new(8, height, 20, Colors.Sun.Top) { Edge = 3, EdgeColor = Colors.Sun.Edge });
        var hint = new SceneObject("Hint") { Controls.Area(46, 46, atHandle), new Image(Shapes.Picture(new(46, 46, 23, Colors.BlueColor))),
            new SceneObject("Number") { Rectangle.Filling(), Number(Colors.White) } };
        SceneObject right = Controls.Flat("check", 48, Colors.White, atHandle), wrong = Controls.Flat("cross", 48, Colors.White, atHandle);
        (right.IsActive, wrong.IsActive, hint.IsActive) = (false, false, false);
        var shadow = Layer("Shadow", new(8, height, 20, Colors.Sun.Lip) { Shadow = Shadow.Dialog });
        shadow.IsActive = false;
        var line = AnswerRow("Line", width, height, shadow, Layer("Lip", new(8, height, 20, Colors.Sun.Lip), -5), face,
            Controls.Flat("icon-grip", 44, "#C9962B", atHandle), right, wrong, hint, text);
        line.Add(new Dragable { ShouldReturnToStartPosition = false, ZOffset = 0 });
        line.Add(new HeldLook { _turn = -1.6f, _shadow = shadow });
        var element = new OrderableElement { _bgImage = face.Get<Image>()!, _checkMark = right, _xMark = wrong,
            _text = text.Get<SmartText>()!, _orderHint = hint.GetBelow<Label>(withInactive: true)!,
            _margin = 12 / Controls.PixelsPerInterfaceUnit };
        line.Add(element);
        var place = new SceneObject("Place")
        {
            Top(width, height), Layer("Gap", new(8, height, 20, "#DCE6FD") { Edge = 5, EdgeColor = Colors.BlueColor }),
            new SceneObject("Number") { Controls.Area(numbers, 44, -(width + numbers + 6) / 2), Number(Colors.SoftInk) },
        };
        place.Rectangle!.Pivot = new(0.5f);
        place.IsActive = false;
        var list = AnswerList("OrderedLines", width + numbers, numbers / 2, line, new OrderableList
        {
            _elementPrefab = element, _placePrefab = place,
            LeadAheadAmount = 0.45f * (height + BetweenAnswers) / Controls.PixelsPerInterfaceUnit,
        });
        list.Object.Add(place);
        return list;

        static Label Number(Color color) => new("") { Face = FontFace.Title, Size = 27 / Controls.PixelsPerInterfaceUnit, Color = color,
            Alignment = TextAlignment.Center };
    }

    /// <summary>A table to be ticked, with equal columns.</summary>
    public static Engine.Table AnswerTable()
    {
        const float width = 384, height = 96;
        Color line = "#D3DCEA", title = "#EEF2FB";
        var ground = new SceneObject("Ground") { Controls.Inset(1, 1, 1, 1), new Image(Shapes.Picture(new(8, 8, 0, Colors.White))) };
        var text = new SceneObject("Title")
        {
            Controls.Inset(1, 1, 1, 1), new Image(Shapes.Picture(new(8, 8, 0, Colors.White))) { Color = title }, new SceneObject("Text")
            {
                Controls.Inset(6, 6, 6, 6), new Label("") { Bold = true, AutoSize = true, MinSize = 12 / Controls.PixelsPerInterfaceUnit,
                    MaxSize = 27 / Controls.PixelsPerInterfaceUnit, Color = Colors.Ink, Alignment = TextAlignment.Center },
            },
        };
        SceneObject chosen = Ticked("Chosen", Colors.BlueTint, Controls.Flat("icon-done", 33, Colors.White)),
            right = Ticked("Right", Colors.LeafTint), wrong = Ticked("Wrong", Colors.CoralTint);
        chosen.Child("Box")!.Get<Image>()!.Color = Colors.BlueColor;
        right.Add(Controls.Flat("check", 52, Colors.White));
        wrong.Add(Controls.Flat("cross", 52, Colors.White));
        var ring = Layer("Hovered", new(8, height, 14, Color.Clear) { Edge = 5, EdgeColor = Colors.BlueColor.WithAlpha(0.45f) });
        var focus = Layer("Focus", new(8, height, 14, Color.Clear) { Edge = 5, EdgeColor = Colors.BlueColor });
        var box = new SceneObject("Box") { Controls.Area(44, 44),
            new Image(Shapes.Picture(new(44, 44, 11, Colors.White) { Edge = 3, EdgeColor = "#A9BAD6" })) };
        var toggle = new NVButton { _useSelectionState = true, _toggle = true, _excludeFromGroup = true };
        var answer = new SceneObject("Answer")
        {
            Rectangle.Filling(), new Clickable(), toggle, box, chosen, right, wrong, ring, focus, Presses(ring, focus),
        };
        var element = new TableElement { _bgImage = ground.Get<Image>()!, _title = text, _text = text.GetBelow<Label>()!, _toggle = toggle,
            _tick = chosen, _checkMark = right, _XMark = wrong };
        var field = new SceneObject("Field") { new Rectangle(), element, ground, text, answer };
        field.IsActive = false;
        var table = new Engine.Table { _elementPrefab = element };
        _ = new SceneObject("Table")
        {
            Top(width, height),
            new Grid { Cell = new(width / Controls.PixelsPerInterfaceUnit / 3, height / Controls.PixelsPerInterfaceUnit),
                _alignment = new(0.5f, 1) }, table,
            field, new SceneObject("Lines")
            {
                new Rectangle((width + 2) / Controls.PixelsPerInterfaceUnit, 2) { AnchorMin = new(0.5f, 0), AnchorMax = new(0.5f, 1) },
                new Image(Shapes.Picture(new(8, 8, 2, Colors.White))) { Color = line }, new LayoutElement { IsLeftOut = true },
            },
        };
        return table;

        SceneObject Ticked(string name, Color tint, SceneObject? sign = null)
        {
            var part = new SceneObject(name)
            {
                Controls.Inset(1, 1, 1, 1), new Image(Shapes.Picture(new(8, 8, 0, Colors.White))) { Color = tint },
                new SceneObject("Box") { Controls.Area(44, 44), new Image(Shapes.Picture(new(44, 44, 11, Colors.White))) },
            };
            if (sign != null) part.Child("Box")!.Add(sign);
            part.IsActive = false;
            return part;
        }
    }

    /// <summary>A text whose lines are chosen where they stand.</summary>
    public static T AnswersInText<T>(float width, float size = 30, float lineHeight = 52) where T : MultiSelectText, new()
    {
        var text = Passage.Linked(width, size, lineHeight, marksPhrases: true);
        text.Get<SmartText>()!.HighlightColor = Colors.BlueColor;
        return text.Add(new T { CorrectColor = Colors.LeafColor, IncorrectColor = Colors.CoralColor, DisabledColor = Colors.CoralColor,
            SelectedColor = Colors.BlueColor, BoxColor = Passage._wash });
    }

    /// <summary>Boxes with a word each, of which several are to be found: all but the last two.</summary>
    public static WordBoxes WordBoxes(int count, float width, float height)
    {
        var boxes = Enumerable.Range(0, count).Select(_ =>
        {
            var text = new SceneObject("Text")
            {
                Controls.Inset(10, 8, 10, 8), new Label("") { AutoSize = true, MinSize = 12 / Controls.PixelsPerInterfaceUnit,
                    Color = Colors.Ink, MaxSize = 42 / Controls.PixelsPerInterfaceUnit, Alignment = TextAlignment.Center },
                new SmartText { _autoResizeCollider = false, _perWordClickable = false },
            };
            var box = Toggle("Box", width, height, text, [], [], 0);
            box.Object.IsActive = true;
            return box;
        }).ToArray();
        var board = new WordBoxes { _boxes = boxes, _targets = count - 2, _width = 800 / Controls.PixelsPerInterfaceUnit,
            _gap = 24 / Controls.PixelsPerInterfaceUnit };
        var thing = new SceneObject("WordBoxes") { new Rectangle(0, 0), board };
        foreach (var box in boxes)
        {
            box.Object.Rectangle!.AnchorMin = box.Object.Rectangle.AnchorMax = new(0.5f);
            thing.Add(box.Object);
        }
        return board;
    }

    /// <summary>Lets a widget stand in the world; its place is the middle of its top.</summary>
    public static SceneObject InWorld(this MultiAnswerBase widget) => widget.Object.InWorld();

    /// <summary>Lets a rectangle and all that it holds stand in the world like any other thing of the kit.</summary>
    public static SceneObject InWorld(this SceneObject thing)
    {
        thing.LocalScale = new(0.01f);
        return thing;
    }

    /// <summary>Something that is switched on and off, as a template.</summary>
    /// <param name="off">What is seen beside the text, and in its place while it is on.</param>
    /// <param name="sign">Where the check or the cross appears.</param>
    static ToggleElement Toggle(string name, float width, float height, SceneObject text, SceneObject[] off, SceneObject[] on, float sign)
    {
        SceneObject normal = Plate("Normal", Colors.CardPaint with { Edge = "#E3E9F3" }, 3, off),
            chosen = Plate("Chosen", Outlined(Colors.BlueTint, Colors.BlueColor, Colors.Blue.Lip), 6, on),
            right = Plate("Right", Outlined(Colors.LeafTint, Colors.LeafColor, Colors.Leaf.Lip), 6,
                Controls.Flat("check", 48, Colors.White, sign)),
            wrong = Plate("Wrong", Outlined(Colors.CoralTint, Colors.CoralColor, "#D9574C"), 6,
                Controls.Flat("cross", 48, Colors.White, sign)),
            behind = new("Highlight") { Controls.Inset(8, 8, 8, 8),
                new Image(Shapes.Picture(new(8, 60, 14, Colors.White))) { Color = Color.Clear } },
            hovered = Layer("Hovered", new(8, height, 20, Color.Clear) { Ring = 5, RingColor = Colors.BlueColor.WithAlpha(0.28f) }),
            focus = Layer("Focus", Paper.FocusFrame(8, height, 20));
        (chosen.IsActive, right.IsActive, wrong.IsActive) = (false, false, false);
        var thing = AnswerRow(name, width, height, normal, chosen, right, wrong, behind, text, hovered, focus);
        thing.Add(Presses(hovered, focus));
        var toggle = thing.Add(new NVButton { _useSelectionState = true, _toggle = true, _excludeFromGroup = true });
        return thing.Add(new ToggleElement { _toggle = toggle, _tick = chosen, _correctImage = right, _incorrectImage = wrong,
            _highlightImage = behind.Get<Image>()!, _margin = 12 / Controls.PixelsPerInterfaceUnit });

        static Paint Outlined(Color face, Color edge, Color lip) => new(face, face, lip, Colors.Ink, default, edge);
    }

    static T AnswerList<T>(string name, float width, float offset, SceneObject row, T list) where T : MultiAnswerBase
    {
        _ = new SceneObject(name)
        {
            Top(width, 10), new LayoutGroup { LayoutDirection = new(0, -1), Padding = BetweenAnswers / Controls.PixelsPerInterfaceUnit,
                _offset = new(offset / Controls.PixelsPerInterfaceUnit, 0), IsOn = false }, list,
                row, // the list itself says when to lay out
        };
        return list;
    }

    /// <summary>A row for the pointer, as a template.</summary>
    static SceneObject AnswerRow(string name, float width, float height, params SceneObject[] parts)
    {
        var row = new SceneObject(name) { Top(width, height), new Clickable() };
        foreach (var part in parts) row.Add(part);
        row.Rectangle!.Pivot = new(0.5f);
        row.IsActive = false;
        return row.Reads();
    }

    static PressButton Presses(SceneObject hovered, SceneObject focus)
    {
        hovered.IsActive = focus.IsActive = false;
        return new() { Looks = [new(hovered) { ShownIn = ControlState.Hovered }, new(focus) { ShownIn = ControlState.Focused }] };
    }

    /// <summary>A place that hangs from the top of what holds it.</summary>
    static Rectangle Top(float width, float height) =>
        new(width / Controls.PixelsPerInterfaceUnit, height / Controls.PixelsPerInterfaceUnit)
    {
        AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), Pivot = new(0.5f, 1),
    };

    /// <summary>The face of a row on its lip.</summary>
    static SceneObject Plate(string name, Paint paint, float edge, params SceneObject[] on)
    {
        var plate = new SceneObject(name) { Rectangle.Filling(), Layer("Lip", new(8, AnswerHeight, 20, paint.Lip), -5),
            Layer("Face", new(8, AnswerHeight, 20, paint.Top, paint.Bottom) { Edge = edge, EdgeColor = paint.Edge }) };
        foreach (var part in on) plate.Add(part);
        return plate;
    }

    static SceneObject Layer(string name, Shape shape, float bottom = 0) =>
        new(name) { Controls.Inset(0, bottom, 0, 0), new Image(Shapes.Picture(shape)) };

    static SceneObject RowText(float left, float right = 16) => new("Text")
    {
        Controls.Inset(left, 8, right, 8), new Label("") { Size = AnswerSize / Controls.PixelsPerInterfaceUnit, Color = Colors.Ink,
            Alignment = TextAlignment.Left,
            LineSpacing = 34 / AnswerSize / FontFace.Reading.LineHeight }, new SmartText { _autoResizeCollider = false,
            _perWordClickable = false },
    };
}
