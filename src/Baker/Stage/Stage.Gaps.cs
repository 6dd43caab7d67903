namespace NV.Baker;

// Passages with missing words, which are chosen from lists.
public static partial class Stage
{
    /// <summary>A page whose gaps open lists of words.</summary>
    /// <param name="text">Has the gaps; the page gives it all that it writes on.</param>
    /// <param name="most">Words in a list.</param>
    public static (Reading Page, GapMenu Menu) GapPage(GappedText text, Mascot? guide = null, int most = 4)
    {
        const float width = 216, row = 54, edge = 10, radius = 14;
        var title = PageTitle();
        var page = Reading(lineHeight: 62, guide: guide, answers: 0, title: title);
        page.Object.GetBelow<PassageReader>(withInactive: true)!._gap = "drop";
        var passage = page.Text;
        passage.Get<Label>()!._hidesMarks = true;
        passage._margin = 0;
        passage._looks =
        [
            new() { Ground = "#E6ECFA", Edge = "#9DB0D8", EdgeWidth = 3 / PixelsPerInterfaceUnit, IsDotted = true },
            new() { Ground = "#FFF3CF", Line = "#D9A63A", LineHeight = 4 / PixelsPerInterfaceUnit }, .. passage._looks[2..],
        ];
        (text._titleText, text._passageSmartText) = (title, passage.Get<SmartText>()!);

        var options = Enumerable.Range(0, most).Select(i =>
        {
            var word = FittingText(32, width - 2 * edge - 32);
            word.Get<Label>()!.Alignment = TextAlignment.CaplineLeft;
            SceneObject hovered = Shaped("Hovered", new(width - 2 * edge, row, radius, BlueTint)),
                focus = Shaped("Focus", FocusFrame(width - 2 * edge, row, radius));
            hovered.IsActive = focus.IsActive = false;
            return new SceneObject("Option")
            {
                hovered, focus, word, new BoxCollider((width - 2 * edge) / PixelsPerUnit, row / PixelsPerUnit), new Clickable(),
                new PressButton { Looks = [new(hovered) { ShownIn = ControlState.Hovered | ControlState.Pressed },
                    new(focus) { ShownIn = ControlState.Focused }] },
            }.Beside(0, edge + (i + 0.5f) * row);
        }).ToArray();
        var paper = Shaped("Paper", new(width, most * row + 2 * edge, 20, PaperColor) { Shadow = Shadow.Dialog });
        var list = Group("List", [paper, .. options]);
        list.Add(new SortingGroup { Order = 5 });
        list.LocalPosition += new Vector3(0, 0, -0.6f);
        var menu = new GapMenu
        {
            _text = text, _passage = passage, _list = list, _paper = paper.Get<Sprite>()!, _optionHeight = row / PixelsPerUnit,
            _options = [.. options.Select(option => option.Get<Clickable>()!)], _openColor = BlueColor, _rightSound = "right", _wrongSound = "wrong",
        };
        Group("Menu", list).Add(menu);
        return (page, menu);
    }

    /// <summary>All that an activity needs in which the gaps of passages are filled.</summary>
    /// <param name="introduction">What comes before the passage is shown; it leads on to the state "Next".</param>
    public static IEnumerable<SceneObject> FillPassage(Rounds rounds, Reading page, GapMenu menu, string say, string es,
        params State[] introduction)
    {
        var (show, ask) = Ask(rounds.Play, page, say, es);
        rounds.Play.States = Sheets(rounds with { CountAnswers = rounds.CountAnswers ?? (answers => Call(menu, m => m.Count, answers)) },
            page.Guide, menu, [.. show, .. ask], _ => [], earnsEach: true, introduction: introduction);
        return [.. page.Things, menu.Object];
    }
}
