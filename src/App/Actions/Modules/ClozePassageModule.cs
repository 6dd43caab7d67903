using System.Globalization;
using System.Text.RegularExpressions;
using NV.Input;
using NVEAutomation;

namespace NV.Scripts.FSMModules;

/// <summary>A passage whose gaps are given one by one, in their order. In the text, "@#2" is the second of them.</summary>
public partial class ClozePassageModule : GappedText, IAutomatable
{
    const string DefaultBlank = "__________";
    const float ScrollTick = 0.05f, ScrollTime = 0.1f, Margin = 0.2f, InterfaceUnits = 100;

    /// <summary>The passage's own machine, which plays it for the auto-player.</summary>
    internal StateMachine? _passageFsm;

    // Where the passage doesn't scroll by itself: the bar with its arrows, what moves, and the picture in it.
    internal SceneObject? _scrollbar, _passage;
    internal Sprite? _upButton, _downButton, _passageImageRenderer;
    internal float _passageHeightOffset;

    List<ClozePassageModuleItemInfo> items = [];
    string _passageString = "";
    Dictionary<string, string[]> _optionsDictionary = [];
    Vector3 _passageOriginalPosition;

    [GeneratedRegex(@"@#([\d]+)")]
    private static partial Regex _numberBoxRegex { get; }

    protected override string[] FilledColors => [Option("OPTION/FilledBoxColorHex"), Option("OPTION/BoxHighlightColorHex")];
    protected override string FilledVariable => "INTERNAL/FilledBoxes";

    protected override IReadOnlyList<(string Target, string[] Skills)> Gaps =>
        [.. items.Select(item => (item.Target, new[] { item.SkillStrategyType, item.SkillWordType, item.SkillGrammaticalIssue }
            .Where(skill => skill is not (null or "") && !skill.Says("NaN")).ToArray()))];

    public void Reset() => (items, _passageString) = ([], "");

    public void SetClozePassageModuleItemData(ClozePassageModuleItemInfo[] data) => items = [.. data];

    public void AddClozePassageModuleItemData(int itemNumber, string targetWord, string[] optionsInOrder, string skillStrategyType,
        string skillWordType, string skillGrammaticalIssue) => items.Add(new()
    {
        ItemNumber = itemNumber, Target = targetWord, OptionOrder = optionsInOrder, SkillStrategyType = skillStrategyType,
        SkillWordType = skillWordType, SkillGrammaticalIssue = skillGrammaticalIssue,
    });

    /// <summary>Adds a gap whose right option stands in brackets. Options may be links.</summary>
    public void AddClozePassageModuleItemData(int itemNumber, string[] optionsInOrderWithCorrectInBrackets, string skillStrategyType,
        string skillWordType, string skillGrammaticalIssue)
    {
        var target = "";
        var options = new string[optionsInOrderWithCorrectInBrackets.Length];
        foreach (var (i, text) in optionsInOrderWithCorrectInBrackets.Index())
        {
            options[i] = "";
            var links = text.GetLinks();
            if (links.Count > 1)
            {
                Log.Error("Only allowed one link per option.");
                continue;
            }
            options[i] = links is [var link] ? link.LinkValue : text;
            if (options[i].Contains('[')) target = options[i] = options[i].Replace("[", "").Replace("]", "");
        }
        AddClozePassageModuleItemData(itemNumber, target, options, skillStrategyType, skillWordType, skillGrammaticalIssue);
    }

    /// <param name="data">The gap's number, a space, and the options: links, or single words.</param>
    public void AddClozePassageModuleItemDataAsString(string data)
    {
        var space = data.IndexOf(' ');
        var rest = data[(space + 1)..];
        var links = rest.GetLinks();
        AddClozePassageModuleItemData(int.Parse(data[..space], CultureInfo.InvariantCulture),
            links.Count > 0 ? [.. links.Select(link => link.LinkValue)] : rest.Split(' '), "", "", "");
    }

    public void AddClozePassageModuleItemDataAsStrings(string[] data)
    {
        foreach (var line in data) AddClozePassageModuleItemDataAsString(line);
    }

    public void Setup(string title, string passage)
    {
        _passageString = passage;
        _titleText.Text = title;
        ParsePassage();
        ScrollText();
    }

    public void ParsePassage()
    {
        var boxes = _numberBoxRegex.Matches(_passageString);
        _optionsDictionary = boxes.Index().ToDictionary(box => box.Item.Groups[1].Value, box => items[box.Index].OptionOrder);
        _passageString = ShowGaps(_passageString, _numberBoxRegex.ToString(), Option("OPTION/BoxColorHex"), DefaultBlank);
        _activityFsm.Set(FilledVariable, new bool[boxes.Count + 1]);
        _activityFsm.Set("Output/NumberOfQuestions", boxes.Count);
    }

    public void ScrollText()
    {
        if (_scrollbar.Live is { } track && track.Get<ScrollBar>() is { } bar && _passage != null)
        {
            var window = track.Rectangle!.Size.Y / InterfaceUnits + HeightOf(_upButton) + HeightOf(_downButton);
            var text = _passageSmartText.TextComponent;
            var overflow = Math.Max(0, text.PreferredSize.Y * text.Object.Scale.Y + HeightOf(_passageImageRenderer) + Margin
                - _passageHeightOffset - window);
            foreach (var part in new[] { track, _upButton.Live?.Object, _downButton.Live?.Object }) part.Live?.IsActive = overflow > 0;
            Tween.Move(_passage, Axis.Y, _passageOriginalPosition.Y + overflow * bar.Value, ScrollTime);
        }
        TimerManager.Instance.Live?.RestartTimeoutTimer(false);
        _activityFsm.Send("OnScroll");
    }

    public void ScrollTextOneTick(bool up)
    {
        if (_scrollbar.Live?.Get<ScrollBar>() is { } bar) bar.Value = Math.Clamp(bar.Value + (up ? -ScrollTick : ScrollTick), 0, 1);
    }

    public override string[] GetOptions(string boxNumber) => _optionsDictionary[boxNumber];

    public override string GetCorrectAnswer(string boxNumber) => items[NumberOf(boxNumber) - 1].Target;

    public bool IsValidClick(string clickedLinkId) => clickedLinkId.Any(char.IsAsciiDigit);

    public override int GetNumberOfCorrect()
    {
        var count = base.GetNumberOfCorrect();
        _activityFsm.Set<string[]>("INTERNAL/IncorrectBoxes", [.. Boxes().Where(box => !box.IsRight).Select(box => box.Id)]);
        return count;
    }

    public override void MarkIncorrectBoxes()
    {
        var isTextColored = _activityFsm.Has("OPTION/ShouldHighlightText") && _activityFsm.Get<bool>("OPTION/ShouldHighlightText");
        var boxes = Boxes();
        var occurrences = boxes.Where(box => !box.IsRight).Select(OccurrenceOf).ToArray();
        foreach (var box in boxes)
            if (isTextColored)
                Recolor(box, box.IsRight ? "00000000" : Option("OPTION/FilledBoxColorHex"),
                    $"<color=#{Option(box.IsRight ? "OPTION/CorrectTextColorHex" : "OPTION/IncorrectTextColorHex")}>{box.Text}</color>");
            else Recolor(box, box.IsRight ? "00000000" : Option("OPTION/UnfilledBoxHighlightedHex"), box.Text);
        if (occurrences.Length == 0 || !_activityFsm.Has("INTERNAL/IncorrectWords")) return;
        _activityFsm.Set<string[]>("INTERNAL/IncorrectWords", [.. boxes.Where(box => !box.IsRight).Select(box => box.Text)]);
        if (_activityFsm.Has("INTERNAL/IncorrectWordsOccurrences")) _activityFsm.Set("INTERNAL/IncorrectWordsOccurrences", occurrences);
    }

    public void EnableAutomationScroll() => AutomationManager.Instance.Live?.Track(this, runLate: false);

    public bool ScrollIfInAutomation()
    {
        if (AutomationManager.Instance is not { IsOn: true }) return false;
        Automate(true);
        return true;
    }

    public void Automate(bool useCorrect) =>
        _passageFsm.Live?.Send(_activityFsm.Get<bool>("InIncorrectFlow") ? "ScrollToNextIncorrectAnswer" : "HighlightEmptyBoxes");

    protected override void Created()
    {
        base.Created();
        if (_passage != null) _passageOriginalPosition = _passage.Position;
    }

    /// <summary>How often the words of a gap stand in the passage before it.</summary>
    int OccurrenceOf(Box box)
    {
        if (!_activityFsm.Has("OPTION/IsSubStringAnswer")) return 0;
        var layout = _passageSmartText.TextComponent.Layout;
        var before = layout.Text[..layout.TextOf(layout.Links[box.Index].First)];
        return _activityFsm.Get<bool>("OPTION/IsSubStringAnswer")
            ? Regex.Count(before, Regex.Escape(box.Text), RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)
            : before.WordOccurrenceCount(box.Text);
    }

    string Option(string name) => _activityFsm.Get<string>(name) ?? "";

    static float HeightOf(Sprite? sprite) => sprite == null ? 0 : sprite.Size.Y;
}
