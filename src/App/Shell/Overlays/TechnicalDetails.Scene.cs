
namespace NV.Baker.Shell;

static class TechnicalDetailsScene
{
    const float Unit = Stage.PixelsPerUnit / 100, Spacing = 2;

    /// <summary>Makes the list for grown-ups, who may have to read it to support on the phone: it is in English.</summary>
    [Recipe]
    static ProgramTemplate TechnicalDetails()
    {
        SceneObject close = Controls.RoundButton("close", Colors.Paper, 64).Reads("Close"),
            send = Controls.Button("Send report", 280, Colors.Blue, 72, 30).Translated(),
            note = Texts.Of("The report sends this whole list to support.", 21, Colors.SoftInk, alignment: TextAlignment.Left).Translated(),
            sent = Texts.Of("The report was sent to support. Thank you!", 21, Colors.LeafText, alignment: TextAlignment.Left).Translated(),
            ground = new("Ground") { Rectangle.Filling(), new PointerBlocker(), new Clickable { _WorksWhenPaused = true } },
            bar = Controls.LiveBar(150, 14, Colors.Leaf), level = new("Level") { new Rectangle(150 / Unit, 24 / Unit), new LayoutElement
                { PreferredSize = new(150 / Unit, 24 / Unit) }, bar };
        var (checks, tiles) = Checks();
        (sent.IsActive, bar.LocalScale) = (false, Vector3.One);
        var row = Row();
        var table = Texts.ScrollArea(500, 336, Spacing, "#F0F4FD", row);
        table.Get<UIScrollViewHelper>()!._workWhenPaused = true;
        var content = table.FindBelow("Content")!;
        row.Parent!.Add(level);
        var pool = new ObjectPool { _templateObject = row, _minCopies = 0 };
        content.Add(pool);
        row.IsActive = level.IsActive = false;
        var paper = Stage.Group("Content", Paper.Sheet(920, 584,
            Texts.Title("Troubleshooting", 44, alignment: TextAlignment.Left).Translated().Beside(-416, -238), close.Beside(396, -230),
            tiles, Paper.Panel(532, 360, 24, "#F0F4FD").Beside(162, -8), table.Beside(168, -8),
            note.Beside(-416, 226), sent.Beside(-416, 226), send.Beside(288, 226)).Beside(0, -36));
        paper.LocalScale = new(100, 100, 1);
        return new("Prefabs/TechnicalDetails")
        {
            new SceneObject("TechnicalDetails")
            {
                Rectangle.Filling(),
                new TechnicalDetailsManager
                {
                    _technicalDetailsLayout = pool, BgCatchall = ground.Get<Clickable>()!, _troubleshootingCloseButton = close.Clicks(),
                    _troubleshootingSendButton = send.Clicks(), _volumeVisualizer = level,
                    _volume = bar.GetBelow<Slider>(withInactive: true)!, _troubleshootingSentMessage = sent.Get<ShellText>()!, _note = note,
                    _scrollRect = table.Get<ScrollView>()!,
                    _internet = checks[0], _sound = checks[1], _microphone = checks[2], _signIn = checks[3], _lessons = checks[4],
                },
                ground, new SceneObject("Screen") { new Rectangle(920 / Unit, 584 / Unit), new PointerBlocker(), paper },
            },
        };
    }

    static (TroubleshootingCheck[], SceneObject) Checks()
    {
        var checks = new (string Icon, string Name)[] { ("internet", "Internet"), ("speaker", "Sound"),
            ("microphone", "Microphone"), ("user", "Signed in"), ("book", "Lessons") }.Select((check, i) => Check(check.Icon, check.Name)
                .Beside(-274, -156 + i * 74)).ToArray();
        return ([.. checks.Select(check => check.Get<TroubleshootingCheck>()!)], Stage.Group("Checks", checks));
    }

    static SceneObject Check(string icon, string name)
    {
        const float width = 300, height = 64;
        SceneObject state = Texts.Of("", 19, Colors.SoftInk, alignment: TextAlignment.Left),
            works = Stage.Group("Works", Paper.Panel(width, height, 20, Colors.LeafTint), Art.Of("check", 32).Beside(118, 0)),
            fails = Stage.Group("Fails", Art.Shaped("Panel",
                new(width, height, 20, Colors.CoralTint) { Edge = 3, EdgeColor = Colors.CoralColor }),
                Art.Of("cross", 32).Beside(118, 0));
        var check = Stage.Group(name, works, fails, Art.Shaped("Circle", new(44, 44, 22, Colors.White)).Beside(-116, 0),
            Art.Icon(icon, Colors.BlueColor, 26)
            .Beside(-116, 0), Texts.Of(name, 22, alignment: TextAlignment.Left).Translated().Beside(-82, -12), state.Beside(-82, 13));
        check.Add(new TroubleshootingCheck { _works = works, _fails = fails, _state = state.Add(new ShellText()),
            _worksColor = Colors.SoftInk, _failsColor = "#B9372D" });
        return check.Reads();
    }

    static SceneObject Row()
    {
        SceneObject section = Cell("Section", FontFace.Title, Colors.Ink, 84), key = Cell("Key", FontFace.Reading, Colors.SoftInk, 204),
            value = Cell("Value", FontFace.Reading, Colors.Ink), line = new("Line")
            {
                new Rectangle(0, 1.6f, 0, 6 / Unit) { AnchorMin = Vector2.Zero, AnchorMax = new(1, 0) },
                new Image((Color)"#D5DCE8"), new LayoutElement { IsLeftOut = true },
            };
        return new("Row")
        {
            new Rectangle(), new Row { Sized = Axis.All, Spacing = 8 / Unit }, section, key, value, line, new ScreenReaderElement(),
            new TechDetailRow { _section = section.Get<Label>()!, _key = key.Get<Label>()!, _value = value.Get<Label>()!, _line = line,
                _spaceBeneath = 14 / Unit },
        };
    }

    /// <param name="width">Without one it takes what is left.</param>
    static SceneObject Cell(string name, FontFace face, Color color, float width = 0)
    {
        var cell = new SceneObject(name) { new Rectangle(), new Label { Face = face, Size = 17 / Unit, Color = color,
            Alignment = TextAlignment.TopLeft } };
        cell.Add(width > 0 ? new LayoutElement { MinSize = new(width / Unit, 0), PreferredSize = new(width / Unit, -1) }
            : new LayoutElement { Weight = new(1, -1) });
        return cell;
    }
}
