/*
 * Builds the developers' menu as a template: the column of buttons, the page for jumps and
 * preferences, the log console and the sound panels. DevMenu creates the menu component first and
 * passes it to one method for each part, which builds its objects and stores the controls in the
 * component's fields. The component therefore finds its controls ready when it wires their events.
 * Places are given in pixels from fixed columns and rows, and lengths that go straight to a
 * Rectangle are mostly divided by Unit.
 */
using NV.DebugTools;
using static NV.Baker.Automation.Flat;

namespace NV.Baker.Automation;

static class DevMenuScene
{
    /// <summary>
    /// Right is 172 + 6 = 178, which leaves a gap of 6 between the menu and the pages beside it.
    /// </summary>
    const float MenuWidth = 172, PageWidth = 776, Top = 8, Right = MenuWidth + 6;

    /// <summary>The tools of developers, who read English. They leave a part of the activity to be seen.</summary>
    [Recipe]
    static ProgramTemplate DevMenu()
    {
        // The component starts switched off, and so does developer mode; SetDevModeEnabled
        // switches it on.
        var menu = new DevMenu { IsOn = false };
        // This area comes before the pages in the list below and so lies behind them: only clicks
        // beside them reach it.
        var catchAll = new SceneObject("CatchAll") { Rectangle.Filling(), new PointerBlocker(),
            (menu._catchAll = new() { _WorksWhenPaused = true }) };
        return new("Prefabs/DevMenu")
        {
            new SceneObject("DevMenu") { Rectangle.Filling(), menu, catchAll, Console(menu), WarpPage(menu),
                AudioPanels(menu), Menu(menu) },
        };
    }

    static SceneObject Menu(DevMenu menu)
    {
        const float step = 28, gap = 7;
        // y is where the next control goes, and Next moves it on. Show stands at 8, the next two
        // at 36 and 64, which leaves y at 92.
        var y = 8f;
        // The names come in the enum's order, and the chosen index is what
        // SetAutomationModeFromInt gets later. The list is not made by Next, so y is moved on by
        // hand after it.
        SceneObject showHide = Next("Show"), warp = Next("Jump, settings"), automation = Next("Auto-player"),
            mode = DropDown(10, y + 1, MenuWidth - 20, 3, Enum.GetNames<NVEAutomation.AutomationManager.Mode>());
        y += step + gap;
        SceneObject skip = Next("Skip activity", "F6"), timers = Next("End timers", "F7"), interrupt = Next("Interrupt", "F8"),
            timeout = Next("Time out", "F9");
        y += gap;
        SceneObject logs = Next("Log"), audio = Next("Sound"), modules = Next("Modules"), characters = Next("Characters"),
            details = Next("Troubleshooting"), device = Next("Automation");
        y += gap;
        // Initializers run from left to right, so y has already passed the Lock button: it is 449
        // for the state text, 473 for the box, 499 for the frame rate and 557 for the memory. That
        // last text ends at 597, inside the menu's 604.
        SceneObject locks = Next("Lock"), input = Text("", 12, y, MenuWidth - 20, 14),
            figures = Check("Speed, memory", 12, y + 24, MenuWidth - 20), frames = Text("", 12, y + 50, MenuWidth - 20, 12, Faint, 56),
            memory = Text("", 12, y + 108, MenuWidth - 20, 12, Faint, 40);
        menu._automationIcon = new("Icon") { new Rectangle(16 / Unit, 16 / Unit, -16 / Unit) { AnchorMin = new(1, 0.5f),
            AnchorMax = new(1, 0.5f) }, new Image((Picture)"icon-settings") };
        automation.Add(menu._automationIcon);
        (menu._showHideButton, menu._warpClickable, menu._automationClickable) = (Of(showHide), Of(warp), Of(automation));
        (menu._skipActivity, menu._endTimers, menu._interupt, menu._timeout) = (Of(skip), Of(timers), Of(interrupt), Of(timeout));
        (menu._showLogs, menu._showTechnicalDetails, menu._showAutomationMode, menu._lockDevMenu) = (Of(logs), Of(details), Of(device),
            Of(locks));
        (menu._showAudio, menu._showModules, menu._showCharacters) = (Of(audio), Of(modules), Of(characters));
        (menu._automationModeDropdown, menu._showHideText) = (mode.Get<DropDown>()!, showHide.GetBelow<Label>()!);
        (menu._showFigures = figures.Get<Toggle>()!)._isChecked = true;
        (menu._inputStateText, menu._fpsText, menu._memoryText) = (input.Get<Label>()!, frames.Get<Label>()!, memory.Get<Label>()!);
        // The Show button is left out of the layout, because it must stay in reach when the layout
        // slides away.
        menu._menuLayout = Box("Layout", Rectangle.Filling(), Ground, Edge, warp, automation, skip, timers, interrupt, timeout, logs,
            audio, modules, characters, details, device, locks, input, figures, frames, memory, mode);
        menu._menuLayout.Add(new PointerBlocker());
        return menu._menu = new("Menu") { Corner(0, Top, MenuWidth, 604), menu._menuLayout, showHide };

        SceneObject Next(string text, string key = "")
        {
            // Moves y first and then draws at the old value, so that the method can return the
            // button in one step.
            y += step;
            return Button(text, 10, y - step, MenuWidth - 20, key, FieldHeight, alignment: TextAlignment.Left);
        }
    }

    static SceneObject WarpPage(DevMenu menu)
    {
        // The page component is made first, filled control by control, and added to the panel only
        // at the end.
        var page = menu._warpMenu = new();
        string[] levels = Enum.GetNames<NV.Logging.LogLevel>();
        // Collects the controls in the order in which they are made; the local functions below add
        // to it, and the box takes them all at once.
        List<SceneObject> parts = [Text("Jump", 16, 8, 120, 18), Text("Preferences", 280, 8, 200, 18)];
        page._productDropdown = Drop(0, "Product", 16, 92, 150, 2, Enum.GetNames<Product>());
        Name(1, "Activity", 16);
        page._activityDropDown = Add<DropDown>(Flat.DropDown(92, Row(1), 178, 320, 12));
        page._warpOptionsDropDown = Switch(2, "Complete only", 92, 150);
        page._datasetDropDown = Drop(3, "Dataset", 16, 92, 72, 8);
        // The empty name leaves out the label, since this field shares its row with the list: 92 +
        // 72 is 164, a gap of 4 follows, and 168 + 74 ends at 242 like the fields above.
        page._datasetInputField = Write(3, "", 0, 168, 74, "or type");
        // Index and number agree only up to 5; the last entry has index 6 but reads 10, so the
        // text counts and not the index.
        page._timesPlayedDropDown = Drop(4, "Played", 16, 92, 150, 5, "0", "1", "2", "3", "4", "5", "10");
        page._languageDropdown = Drop(5, "Language", 16, 92, 150, 6);
        // Key, value and button share one row: 92 to 148, 152 to 208 and 212 to 242.
        page._extraDataKey = Write(6, "Extra", 16, 92, 56, "key");
        page._extraDataValue = Write(6, "", 0, 152, 56, "value");
        page._addExtraData = Press("+", 212, Row(6), 30, FieldHeight);
        page._environmentDropDown = Drop(0, "Environment", 280, 392, 134, 4, Enum.GetNames<Common.Environment>());
        page._siteCode = Write(1, "Site code", 280, 392, 134);
        page._languageSupport = Drop(2, "Lang. support", 280, 392, 134, 3, Enum.GetNames<LanguageSupportOptions>());
        page._heatbeatInterval = Write(3, "Heartbeat, s", 280, 392, 134);
        page._serverTimeout = Write(4, "Server, s", 280, 392, 134);
        page._mediaTimeout = Write(5, "Media, s", 280, 392, 134);
        page._branchName = Write(6, "Branch", 280, 392, 134);
        page._consoleLogs = Drop(0, "Console log", 536, 636, 124, 5, levels);
        page._remoteLogs = Drop(1, "Remote log", 536, 636, 124, 5, levels);
        page._useStreamingAssets = Switch(2, "Streaming assets", 536, 224);
        page._fallBackToMasterVersion = Switch(3, "Fall back to master", 536, 224);
        page._videoLogging = Switch(4, "Video logging", 536, 224);
        page._boosterBitsTotal = Write(5, "Booster bits", 536, 636, 124);
        // Ends at 706 so that the Set button fits in from 712 to 760, the right edge of the fields
        // above.
        page._expTotal = Write(6, "Experience", 536, 636, 70);
        page._setBits = Press("Set", 712, Row(6), 48, FieldHeight);
        page._warp = Press("Jump", 16, 272, 226, 36, isMain: true);
        page._save = Press("Save preferences", 280, 272, 480, 36);
        // a list that opens lies over what comes later
        var panel = Box("WarpPage", Corner(0, 0, PageWidth, 326), Ground, Edge, parts);
        panel.Add(page);
        panel.Add(new PointerBlocker());
        // DevMenu slides the panel to position 0, so the distance of 178 has to come from this
        // outer object. With that distance on the panel itself, the slide would carry it over the
        // menu.
        return new("Page") { Corner(Right, Top, 0, 0), panel };

        // Row 0 is at 40 and row 6 at 232, so the last fields end above the wide buttons at 272.
        static float Row(int row) => 40 + 32 * row;
        T Add<T>(SceneObject thing) where T : Component
        {
            parts.Add(thing);
            return thing.Get<T>()!;
        }
        // An empty name adds no label, for fields that stand beside another one in the same row.
        void Name(int row, string name, float x)
        {
            if (name != "") parts.Add(Text(name, x, Row(row), 110, color: Faint));
        }
        DropDown Drop(int row, string name, float at, float x, float width, int rows, params IEnumerable<string> options)
        {
            Name(row, name, at);
            return Add<DropDown>(Flat.DropDown(x, Row(row), width, rows, options));
        }
        TextField Write(int row, string name, float at, float x, float width, string hint = "")
        {
            Name(row, name, at);
            return Add<TextField>(Flat.TextField(x, Row(row), width, hint));
        }
        Toggle Switch(int row, string name, float x, float width) => Add<Toggle>(Check(name, x, Row(row), width));
        Clickable Press(string name, float x, float y, float width, float height, bool isMain = false) =>
            Add<Clickable>(Button(name, x, y, width, height: height, isMain: isMain));
    }

    static SceneObject Console(DevMenu menu)
    {
        const float height = 270, head = 36;
        SceneObject filter = DropDown(56, 5, 190, 8), opacity = Slider(338, 5, 120),
            clear = Button("Clear", 700, 5, 62, height: FieldHeight),
            row = LogRow();
        // The top margin of 36 + 2 keeps the lines clear of the heading with its controls.
        var (area, view) = Scrolls(Rectangle.Filling(6 / Unit, 6 / Unit, 6 / Unit, (head + 2) / Unit), row);
        // The opacity slider sets the alpha of this group. The heading and the controls are
        // outside it, so they can still be read and used when the lines are nearly clear.
        var lines = new SceneObject("Lines") { Rectangle.Filling(), new Group(), Box("Ground", Rectangle.Filling(2, 2, 2, head / Unit),
            "#070B14", Color.Clear), area };
        // The warp page ends at 8 + 326 = 334, so 342 leaves a gap of 8, and 342 + 270 = 612 is
        // also where the menu ends.
        var panel = Box("Console", Corner(Right, 342, PageWidth, height), Ground, Edge, lines, Text("Log", 14, 5, 40, 18),
            Text("Opacity", 272, 5, 70, color: Faint), opacity, clear, filter);
        panel.Add(new PointerBlocker());
        menu._devConsole = new DevConsole
        {
            _viewParent = panel, _debugPrefab = row.Get<LogEntryView>()!, _transparencySlider = opacity.Get<Slider>()!,
            _transparency = lines.Get<Group>()!, _scrollView = view, _prefixDropdown = filter.Get<DropDown>()!,
            _clear = clear.Get<PressButton>()!,
        };
        // The console component sits on the outer object and not on the panel, because hiding
        // switches off only the panel.
        return new("DevConsole") { Rectangle.Filling(), menu._devConsole, panel };
    }

    static SceneObject AudioPanels(DevMenu menu)
    {
        // The names of rows and buttons are keys: AudioPanel finds each by its name and expects it
        // to be there. A name changed here must be changed in the panel's class too.
        SceneObject source = Rows(new AudioDebugPanel { _testClip = Voice.Say("This is a test.") }, 10, ["Play Existing Clip",
            "Play Test Clip", "Reset Source"], "Current Clip", "Clip Length", "Clip Load State", "Clip Samples Count", "Volume", "Pitch",
            "Doppler Level", "Max Distance", "Min Distance", "Time", "Time Samples", "Is Playing", "Loop", "Mute", "Ignore Listener Pause",
            "Ignore Listener Volume", "Play On Start", "Rolloff Mode", "Velocity Update Mode", "Is Active And Enabled", "Is Enabled",
            "Name", "Hash"),
            more = Rows(new AudioMoreInfoPanel(), 392, ["Ask For Microphone", "Record"], "# Audio Sources In Scene", "Extra Source Names",
                "# Audio Listeners", "Extra Listener Names", "Listener Hash", "Listener Enabled", "Listener Active And Enabled",
                "Listener Position", "Listener Pause", "Listener Volume", "Microphone Permission", "Microphone Status", "Microphone Volume",
                "Audio Manager Is Playing", "Timeout Audio", "Active Yieldables");
        var panel = menu._audioPanels = Box("AudioPanels", Corner(Right, Top, PageWidth, 604), Ground, Edge, source, more);
        panel.Add(new PointerBlocker());
        return panel;

        static SceneObject Rows(Component panel, float x, string[] buttons, params string[] names)
        {
            // Rows are 20 high and must end above the buttons at 474. The 23 rows on the left just
            // fit: the last starts at 440.
            const float step = 20, width = 374, buttonsAt = 474;
            // In each row the value's text comes before the name's, because Show writes to the
            // first label it finds. The last value gets the space left above the buttons: 474 -
            // 440 - 8 = 26 on the left, 474 - 300 - 8 = 166 on the right, enough for several
            // lines.
            var rows = new SceneObject("Rows") { Place(x, 10, width, 584), panel };
            for (var i = 0; i < names.Length; i++)
                rows.Add(new SceneObject(names[i]) { Place(0, i * step, width, step),
                    Text("", 202, 0, width - 202, 14, height: i == names.Length - 1 ? buttonsAt - i * step - 8
                        : FieldHeight), Text(names[i], 6, 0,
                    198, 14, Faint) });
            for (var i = 0; i < buttons.Length; i++) rows.Add(Button(buttons[i], 6, buttonsAt + i * 34, width - 12));
            return rows;
        }
    }

    /// <summary>
    /// Builds the one row that DevConsole keeps hidden as its template and copies for the lines in
    /// sight.
    /// </summary>
    static SceneObject LogRow()
    {
        const float height = 24;
        var icon = new SceneObject("Icon") { new Rectangle(10 / Unit, 10 / Unit, 14 / Unit, -height / 2 / Unit) { AnchorMin = new(0, 1),
            AnchorMax = new(0, 1) }, new Image((Picture)"icon-play") { Color = Faint } };
        // The line never wraps and is cut with an ellipsis, which keeps a closed row at its fixed
        // height.
        var text = new Label { Size = 15 / Unit, Alignment = TextAlignment.Left, Wrap = false, Overflow = TextOverflow.Ellipsis };
        var stack = new Label { Size = 14 / Unit, Alignment = TextAlignment.TopLeft };
        // The panel fills the whole row, but its text starts 24 below the top, so that the call
        // stack does not run into the line itself.
        var panel = Box("CallStack", Rectangle.Filling(), "#121B2D", Edge,
            new SceneObject("Text") { Rectangle.Filling(28 / Unit, 0, 8 / Unit, height / Unit), stack });
        var button = new PressButton();
        // The pivot is at the top edge, so a row that gets taller grows downwards and keeps the
        // place of its line.
        return new("Row")
        {
            new Rectangle(0, height / Unit) { AnchorMin = new(0, 1), AnchorMax = Vector2.One, Pivot = new(0.5f, 1) }, button, panel, icon,
            new SceneObject("Line") { new Rectangle(-36 / Unit, height / Unit, 10 / Unit) { AnchorMin = new(0, 1), AnchorMax = Vector2.One,
                Pivot = new(0.5f, 1) }, text },
            new LogEntryView { _errorText = text, _callStack = stack, _collapseIcon = icon, _callStackPanel = panel, _button = button,
                _height = height / Unit, _margin = 8 / Unit },
        };
    }

    static Clickable Of(SceneObject button) => button.Get<Clickable>()!;
}
