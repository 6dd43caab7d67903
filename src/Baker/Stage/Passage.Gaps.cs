namespace NV.Baker;

// Passages with missing words, which are chosen from lists.
public static partial class Passage
{
    /// <summary>A page whose gaps open lists of words.</summary>
    /// <param name="text">Has the gaps; the page gives it all that it writes on.</param>
    /// <param name="most">Words in a list.</param>
    /// <param name="hasPicture">The picture is named after the title of the passage.</param>
    public static (Reading Page, GapMenu Menu) GapPage(GappedText text, Sketch picture, int most = 4, bool hasPicture = false)
    {
        const float part = 154, step = 170, row = 54, radius = 14, stretch = 1.18f, ends = 250;
        var title = PageTitle();
        if (hasPicture) title.Object.Add(new LayoutElement { PreferredSize = new(0, 118 / Controls.PixelsPerInterfaceUnit) });
        var page = picture.Reading((728, 66, 700, 84), null, Boards.Labels(), new(LineHeight: 54, Title: title, HasPicture: hasPicture));
        page.Object.GetBelow<PassageReader>(withInactive: true)!._gap = "drop";
        var passage = page.Text;
        passage.Get<Label>()!._hidesMarks = true;
        passage.Get<CuePointHighlighter>()!._isAside = true; // it would scroll to words that are only offered for a gap
        passage._margin = 0;
        passage._looks =
        [
            new() { Ground = "#C79461", Edge = "#9C6B3F", EdgeWidth = 3 / Controls.PixelsPerInterfaceUnit },
            new() { Ground = "#FFF3CF", Line = "#D9A63A", LineHeight = 4 / Controls.PixelsPerInterfaceUnit }, .. passage._looks[2..],
        ];
        (text._titleText, text._passageSmartText) = (title, passage.Get<SmartText>()!);

        var options = Enumerable.Range(0, most).Select(i =>
        {
            var (word, body) = (Texts.Fitting(32, part - 4), Art.Of("bookworm-part", 124));
            body.LocalScale *= new Vector3(stretch, 1, 1);
            SceneObject hovered = Art.Shaped("Hovered", new(part, row, radius, Colors.BlueTint)),
                focus = Art.Shaped("Focus", Paper.FocusFrame(part, row, radius));
            hovered.IsActive = focus.IsActive = false;
            return new SceneObject("Option")
            {
                body, hovered, focus, word, new BoxCollider(step / Stage.PixelsPerUnit, 1), new Clickable(),
                new PressButton { Looks = [new(hovered) { ShownIn = ControlState.Hovered | ControlState.Pressed },
                    new(focus) { ShownIn = ControlState.Focused }] },
            }.Beside((i - (most - 1) / 2f) * step, 70 + i % 2 * 10);
        }).ToArray();
        var worm = Art.Of("bookworm", 170).Beside(-most / 2f * step - 72, 60);
        var tail = Art.Of("bookworm-tail", 110);
        var width = page.Text.View!.Object.Rectangle!.Size.X * Controls.PixelsPerInterfaceUnit;
        var mist = Art.Shaped("Mist", new(width, 176, 30, Colors.PaperColor.WithAlpha(0.82f))).Beside(0, 70);
        var eater = Art.Of("bookworm", 96);
        eater.LocalPosition += new Vector3(0, 0, -0.6f);
        var list = Stage.Group("List", [mist, tail, .. options, worm]);
        list.Add(new SortingGroup { Order = 5 });
        list.LocalPosition += new Vector3(0, 0, -0.6f);
        var menu = new GapMenu
        {
            _text = text, _passage = passage, _list = list, _tail = tail, _mist = mist, _eater = eater,
            _size = new Vector2(most * step + ends, 160) / Stage.PixelsPerUnit,
            _step = step / Stage.PixelsPerUnit,
            _options = [.. options.Select(option => option.Get<Clickable>()!)], _openColor = Colors.BlueColor,
        };
        Stage.Group("Menu", list, eater).Add(menu);
        return (page, menu);
    }

    /// <summary>All that an activity needs in which the gaps of passages are filled.</summary>
    /// <param name="introduction">What comes before the passage is shown; it leads on to the state "Next".</param>
    public static IEnumerable<SceneObject> FillPassage(Rounds rounds, Reading page, GapMenu menu, string say, string es,
        params State[] introduction)
    {
        var (show, ask) = Ask(rounds.Play, page, say, es);
        rounds.Play.States = AnswerSheets.Asked(rounds with { CountAnswers = rounds.CountAnswers
            ?? (answers => Call(menu, m => m.Count, answers)) },
            page.Guide, menu, [.. show, .. ask], _ => [], earnsEach: true,
            helps: Voice.Hint("Read the sentence again.", es: "Lee la oración otra vez."), introduction: introduction);
        return [.. page.Things, menu.Object];
    }
}
