using NV.Effects;

namespace NV.Baker;

// Questions with several answers that are handed in together. Each widget is as wide as told and grows downwards; it stands on a page that
// scrolls, or in the world after InWorld.
public static partial class Stage
{
    const float AnswerHeight = 84, BetweenAnswers = 18, AnswerSize = 28;

    /// <summary>Options below each other.</summary>
    /// <param name="several">Any number can be chosen, and the boxes are square.</param>
    public static ToggleList Options(float width, bool several, float height = AnswerHeight)
    {
        var inBox = 40 - width / 2;
        var element = Toggle("Option", width, height, RowText(76), [Box(White, "#A9BAD6")], [Box(BlueColor, BlueColor, Tick())], inBox);
        return AnswerList("Options", width, 0, element.Object,
            new ToggleList { _elementPrefab = element, _RadioButtonBehavior = !several });

        SceneObject Tick() => several ? Flat("icon-done", 30, White) : Flat(Shapes.Picture(new(16, 16, 8, White)), 16, White);

        SceneObject Box(Color color, Color edge, SceneObject? tick = null)
        {
            var box = Flat(Shapes.Picture(new(40, 40, several ? 10 : 20, color) { Edge = 3, EdgeColor = edge }), 40, White, inBox);
            if (tick != null) box.Add(tick);
            return box;
        }
    }

    /// <summary>Lines to be put in order. Their places are numbered.</summary>
    public static OrderableList OrderedLines(float width, float height = AnswerHeight)
    {
        const float numbers = 40;
        width -= numbers;
        var atHandle = width / 2 - 30;
        var text = RowText(22, 52);
        var face = Layer("Face", new(8, height, 20, Sun.Top) { Edge = 3, EdgeColor = Sun.Edge });
        var hint = new SceneObject("Hint") { Area(46, 46, atHandle), new Image(Shapes.Picture(new(46, 46, 23, BlueColor))),
            new SceneObject("Number") { Rectangle.Filling(), Number(White) } };
        SceneObject right = Flat("check", 48, White, atHandle), wrong = Flat("cross", 48, White, atHandle);
        (right.IsActive, wrong.IsActive, hint.IsActive) = (false, false, false);
        var shadow = Layer("Shadow", new(8, height, 20, Sun.Lip) { Shadow = Shadow.Dialog });
        shadow.IsActive = false;
        var line = AnswerRow("Line", width, height, shadow, Layer("Lip", new(8, height, 20, Sun.Lip), -5), face,
            Flat("icon-grip", 44, "#C9962B", atHandle), right, wrong, hint, text);
        line.Add(new Dragable { ShouldReturnToStartPosition = false, ZOffset = 0 });
        line.Add(new HeldLook { _turn = -1.6f, _shadow = shadow });
        var element = new OrderableElement { _bgImage = face.Get<Image>()!, _checkMark = right, _xMark = wrong,
            _text = text.Get<SmartText>()!, _orderHint = hint.GetBelow<Label>(withInactive: true)!, _margin = 12 / PixelsPerInterfaceUnit };
        line.Add(element);
        var place = new SceneObject("Place")
        {
            Top(width, height), Layer("Gap", new(8, height, 20, "#DCE6FD") { Edge = 5, EdgeColor = BlueColor }),
            new SceneObject("Number") { Area(numbers, 44, -(width + numbers + 6) / 2), Number(SoftInk) },
        };
        place.Rectangle!.Pivot = new(0.5f);
        place.IsActive = false;
        var list = AnswerList("OrderedLines", width + numbers, numbers / 2, line, new OrderableList
        {
            _elementPrefab = element, _placePrefab = place, LeadAheadAmount = 0.45f * (height + BetweenAnswers) / PixelsPerInterfaceUnit,
        });
        list.Object.Add(place);
        return list;

        static Label Number(Color color) => new("") { Face = FontFace.Title, Size = 27 / PixelsPerInterfaceUnit, Color = color,
            Alignment = TextAlignment.Center };
    }

    /// <summary>A table to be ticked, with equal columns.</summary>
    public static Engine.Table AnswerTable(float width = 384, float height = 96)
    {
        Color line = "#D3DCEA", title = "#EEF2FB";
        var ground = new SceneObject("Ground") { Inset(1, 1, 1, 1), new Image(Shapes.Picture(new(8, 8, 0, White))) };
        var text = new SceneObject("Title")
        {
            Inset(1, 1, 1, 1), new Image(Shapes.Picture(new(8, 8, 0, White))) { Color = title }, new SceneObject("Text")
            {
                Inset(6, 6, 6, 6), new Label("") { Bold = true, AutoSize = true, MinSize = 12 / PixelsPerInterfaceUnit,
                    MaxSize = 27 / PixelsPerInterfaceUnit, Color = Ink, Alignment = TextAlignment.Center },
            },
        };
        SceneObject chosen = Ticked("Chosen", BlueTint, Flat("icon-done", 33, White)), right = Ticked("Right", LeafTint),
            wrong = Ticked("Wrong", CoralTint);
        chosen.Child("Box")!.Get<Image>()!.Color = BlueColor;
        right.Add(Flat("check", 52, White));
        wrong.Add(Flat("cross", 52, White));
        var ring = Layer("Hovered", new(8, height, 14, Color.Clear) { Edge = 5, EdgeColor = BlueColor.WithAlpha(0.45f) });
        var focus = Layer("Focus", new(8, height, 14, Color.Clear) { Edge = 5, EdgeColor = BlueColor });
        var box = new SceneObject("Box") { Area(44, 44),
            new Image(Shapes.Picture(new(44, 44, 11, White) { Edge = 3, EdgeColor = "#A9BAD6" })) };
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
        var thing = new SceneObject("Table")
        {
            Top(width, height),
            new Grid { Cell = new(width / PixelsPerInterfaceUnit / 3, height / PixelsPerInterfaceUnit), _alignment = new(0.5f, 1) }, table,
            field, new SceneObject("Lines")
            {
                new Rectangle((width + 2) / PixelsPerInterfaceUnit, 2) { AnchorMin = new(0.5f, 0), AnchorMax = new(0.5f, 1) },
                new Image(Shapes.Picture(new(8, 8, 2, White))) { Color = line }, new LayoutElement { IsLeftOut = true },
            },
        };
        _ = thing;
        return table;

        SceneObject Ticked(string name, Color tint, SceneObject? sign = null)
        {
            var part = new SceneObject(name)
            {
                Inset(1, 1, 1, 1), new Image(Shapes.Picture(new(8, 8, 0, White))) { Color = tint },
                new SceneObject("Box") { Area(44, 44), new Image(Shapes.Picture(new(44, 44, 11, White))) },
            };
            if (sign != null) part.Child("Box")!.Add(sign);
            part.IsActive = false;
            return part;
        }
    }

    /// <summary>A text whose lines are chosen where they stand.</summary>
    public static T AnswersInText<T>(float width, float size = 30, float lineHeight = 52) where T : MultiSelectText, new()
    {
        var text = Linked(width, size, lineHeight, marksPhrases: true);
        text.Get<SmartText>()!.HighlightColor = BlueColor;
        return text.Add(new T { CorrectColor = LeafColor, IncorrectColor = CoralColor, DisabledColor = CoralColor,
            SelectedColor = BlueColor, BoxColor = _wash });
    }

    /// <summary>Boxes with a word each, of which several are to be found: all but the last two.</summary>
    public static WordBoxes WordBoxes(int count, float width, float height)
    {
        var boxes = Enumerable.Range(0, count).Select(_ =>
        {
            var text = new SceneObject("Text")
            {
                Inset(10, 8, 10, 8), new Label("") { AutoSize = true, MinSize = 12 / PixelsPerInterfaceUnit, Color = Ink,
                    MaxSize = 42 / PixelsPerInterfaceUnit, Alignment = TextAlignment.Center },
                new SmartText { _autoResizeCollider = false, _perWordClickable = false },
            };
            var box = Toggle("Box", width, height, text, [], [], 0);
            box.Object.IsActive = true;
            return box;
        }).ToArray();
        var board = new WordBoxes { _boxes = boxes, _targets = count - 2, _width = 800 / PixelsPerInterfaceUnit,
            _gap = 24 / PixelsPerInterfaceUnit };
        var thing = new SceneObject("WordBoxes") { new Rectangle(0, 0), board };
        foreach (var box in boxes)
        {
            box.Object.Rectangle!.AnchorMin = box.Object.Rectangle.AnchorMax = new(0.5f);
            thing.Add(box.Object);
        }
        return board;
    }

    /// <summary>One question with several answers: as soon as enough are chosen, the check of the bar hands them in.</summary>
    public static Exercise Answers(StateMachine play, MultiAnswerBase answers, Var<string> skill, MachineAction[] show, MachineAction[] ask)
    {
        var isAnswered = play.Bool("IsAnswered");
        return new(skill)
        {
            IsSubmitted = true, IsAnswer = isAnswered, RecordType = answers.RecordType, Show = show, Ask = ask,
            Answer = [Call(answers, a => a.TrackAutomation()), Call(answers, a => a.WaitForAnswer())],
            Look = [Call(answers, a => a.IsAnswered, isAnswered)],
            Judge =
            [
                Call(answers, a => a.Response, play.Int("Response")), Call(answers, a => a.AreAllCorrect, play.Bool("IsRight")),
                Call(answers, a => a.Record()),
            ],
            Wrong = [Sound("wrong"), Call(answers, a => a.LockInAnswers()), new Delay(1)],
            Tell = [Sound("right"), Call(answers, a => a.ShowRight())],
        };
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
        SceneObject normal = Plate("Normal", CardPaint with { Edge = "#E3E9F3" }, 3, off),
            chosen = Plate("Chosen", Outlined(BlueTint, BlueColor, Blue.Lip), 6, on),
            right = Plate("Right", Outlined(LeafTint, LeafColor, Leaf.Lip), 6, Flat("check", 48, White, sign)),
            wrong = Plate("Wrong", Outlined(CoralTint, CoralColor, "#D9574C"), 6, Flat("cross", 48, White, sign)),
            behind = new("Highlight") { Inset(8, 8, 8, 8), new Image(Shapes.Picture(new(8, 60, 14, White))) { Color = Color.Clear } },
            hovered = Layer("Hovered", new(8, height, 20, Color.Clear) { Ring = 5, RingColor = BlueColor.WithAlpha(0.28f) }),
            focus = Layer("Focus", FocusFrame(8, height, 20));
        (chosen.IsActive, right.IsActive, wrong.IsActive) = (false, false, false);
        var thing = AnswerRow(name, width, height, normal, chosen, right, wrong, behind, text, hovered, focus);
        thing.Add(Presses(hovered, focus));
        var toggle = thing.Add(new NVButton { _useSelectionState = true, _toggle = true, _excludeFromGroup = true });
        return thing.Add(new ToggleElement { _toggle = toggle, _tick = chosen, _correctImage = right, _incorrectImage = wrong,
            _highlightImage = behind.Get<Image>()!, _margin = 12 / PixelsPerInterfaceUnit });

        static Paint Outlined(Color face, Color edge, Color lip) => new(face, face, lip, Ink, default, edge);
    }

    static T AnswerList<T>(string name, float width, float offset, SceneObject row, T list) where T : MultiAnswerBase
    {
        _ = new SceneObject(name)
        {
            Top(width, 10), new LayoutGroup { LayoutDirection = new(0, -1), Padding = BetweenAnswers / PixelsPerInterfaceUnit,
                _offset = new(offset / PixelsPerInterfaceUnit, 0), IsOn = false }, list, row, // the list itself says when to lay out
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

    /// <summary>Hangs from the top of what holds it.</summary>
    static Rectangle Top(float width, float height) => new(width / PixelsPerInterfaceUnit, height / PixelsPerInterfaceUnit)
    {
        AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), Pivot = new(0.5f, 1),
    };

    /// <summary>A row's face on its lip.</summary>
    static SceneObject Plate(string name, Paint paint, float edge, params SceneObject[] on)
    {
        var plate = new SceneObject(name) { Rectangle.Filling(), Layer("Lip", new(8, AnswerHeight, 20, paint.Lip), -5),
            Layer("Face", new(8, AnswerHeight, 20, paint.Top, paint.Bottom) { Edge = edge, EdgeColor = paint.Edge }) };
        foreach (var part in on) plate.Add(part);
        return plate;
    }

    static SceneObject Layer(string name, Shape shape, float bottom = 0) =>
        new(name) { Inset(0, bottom, 0, 0), new Image(Shapes.Picture(shape)) };

    static SceneObject RowText(float left, float right = 16) => new("Text")
    {
        Inset(left, 8, right, 8), new Label("") { Size = AnswerSize / PixelsPerInterfaceUnit, Color = Ink, Alignment = TextAlignment.Left,
            LineSpacing = 34 / AnswerSize / FontFace.Reading.LineHeight }, new SmartText { _autoResizeCollider = false,
            _perWordClickable = false },
    };
}
