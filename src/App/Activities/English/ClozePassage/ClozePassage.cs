using System.Globalization;
using System.Text.RegularExpressions;
using NV.Input;

namespace NV.Activities.ClozePassage;

/// <summary>A passage whose gaps each have a question of their own in the dataset.</summary>
public class ClozePassage : GappedText
{
    const string DefaultBlank = "Blank12345", EmptyColor = "3693B355", WrongColor = "FF800055", RightColor = "00000000";
    const float Margin = 0.6f, InterfaceUnits = 100;

    internal TextAsset _json = null!;

    /// <summary>Asks whether the student is still there.</summary>
    internal StateMachine? _timeoutHandlerFsm;

    /// <summary>The view whose contents get their height here; null where they have it by themselves.</summary>
    internal ScrollView? _scrollRect;
    internal Sprite? _passageImageRenderer;

    /// <summary>Tells those who can't see the picture what it shows.</summary>
    internal ScreenReaderElement? _passageImageText;

    /// <summary>Holds the passage, and what the screen reader stops at.</summary>
    internal SceneObject _passageText = null!;

    readonly List<Rectangle> _accessiblePassageWordsList = [];
    ClozePassageDatasetData[] _datasetData = [];

    protected override string[] FilledColors => ["FFFF0055", "3794B455"];
    protected override string FilledVariable => "FilledBoxes";

    protected override IReadOnlyList<(string Target, string[] Skills)> Gaps => [.. _datasetData.Select(gap => (gap.TargetWord,
        gap.SkillGrammaticalIssue is "NaN" or "" ? new[] { gap.SkillStrategyType, gap.SkillWordType }
            : [gap.SkillStrategyType, gap.SkillWordType, gap.SkillGrammaticalIssue]))];

    public void Setup(int dataset)
    {
        var gaps = JSONHelper.GetDatasetQuestionData<ClozePassageDatasetData>(_json.Text, dataset, "ClozePassage");
        _datasetData = [];
        if (gaps.Find(gap => gap.Passage != "") is not { } first)
        {
            Log.Error($"'{_json.Name}' has no passage in dataset {dataset}.");
            return;
        }
        _titleText.Text = first.Title;
        ShowGaps(Regex.Replace(first.Passage, @"#(\d{1,4})", Number), @"(#\d+)", EmptyColor, DefaultBlank);
        _activityFsm.Set(FilledVariable, new bool[_datasetData.Length + 1]);
        _activityFsm.Set("BoxCount", _datasetData.Length);
        _activityFsm.Set("PassageImageAltText", first.PassageImage_AltText);
        _passageImageText.Live?.Text = first.PassageImage_AltText;
        for (var gap = 1; gap <= _datasetData.Length; gap++) _passageSmartText.AutomationTrackWord($"#{gap}", 0, renewValidList: false);
        _passageSmartText.RenewAutomatable();

        // those that can be asked are numbered anew; any other has its word, or stays open
        string Number(Match marker)
        {
            var place = int.Parse(marker.Groups[1].Value, CultureInfo.InvariantCulture);
            var gap = gaps.Find(gap => gap.Place == place);
            gap?.Complete();
            if (gap is { IsAskable: true })
            {
                _datasetData = [.. _datasetData, gap];
                return $"#{_datasetData.Length}";
            }
            Log.Warning($"'{_json.Name}', dataset {dataset}: gap {place} lacks its word, or others, and can't be asked.");
            return gap is { TargetWord: not "" } ? gap.TargetWord : "…";
        }
    }

    public override string[] GetOptions(string boxNumber) => GetOptionsByIndex(NumberOf(boxNumber) - 1);

    public string[] GetOptionsByIndex(int index) => _datasetData[index].OptionOrder.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public override string GetCorrectAnswer(string clickedBox) => _datasetData[NumberOf(clickedBox) - 1].TargetWord;

    public bool IsValidClick(string clicked) => clicked.Contains('#')
        && int.TryParse(clicked.Replace("#", "", StringComparison.Ordinal), NumberStyles.Integer, CultureInfo.InvariantCulture, out _);

    public override void MarkIncorrectBoxes()
    {
        foreach (var box in Boxes()) Recolor(box, box.IsRight ? RightColor : WrongColor, box.Text);
    }

    public override void Fill(string linkId, string word)
    {
        base.Fill(linkId, word);
        UpdatePassageTextPositions();
    }

    /// <summary>Begins the idle time again, since the student is there.</summary>
    public void ScrollText()
    {
        _timeoutHandlerFsm.Live?.Send("Reset");
        _timeoutHandlerFsm.Live?.Set("TimedoutTimes", 0);
    }

    public void AdjustContentHeight()
    {
        if (_scrollRect.Live?.Content is not { } content) return;
        var text = _passageSmartText.TextComponent;
        var height = text.PreferredSize.Y * text.Object.Scale.Y + (_passageImageRenderer.Live?.Size.Y ?? 0) + Margin;
        content.Size = content.Size with { Y = height * InterfaceUnits };
    }

    /// <summary>Lets the screen reader stop at every word, and choose for every gap.</summary>
    public void AddAccessibilitytoPassageText()
    {
        var label = _passageSmartText.TextComponent;
        var gap = 0;
        foreach (var (i, word) in label.Layout.Words.Index())
        {
            var size = label.CalculateWordVisibleBounds(word, out var center);
            if (size.X <= 0) continue;
            var isGap = word.Text.Contains(DefaultBlank, StringComparison.Ordinal);
            var place = new Rectangle { AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1) }; // the page may still become longer
            var thing = isGap ? GapElement($"#{++gap}", i, place)
                : new SceneObject(word.Text) { place, new ScreenReaderElement { Text = word.Text, ManualPositionOrder = i } };
            thing.Layer = Layers.IgnorePointer;
            _passageText.Add(thing);
            Put(place, size, center);
            _accessiblePassageWordsList.Add(place);
        }
    }

    public void UpdatePassageTextPositions() => Start(UpdatePassageTextPositions2());

    public IEnumerator<Wait> UpdatePassageTextPositions2()
    {
        yield return Wait.Frame;
        var label = _passageSmartText.TextComponent;
        var element = 0;
        foreach (var word in label.Layout.Words)
        {
            var size = label.CalculateWordVisibleBounds(word, out var center);
            if (size.X <= 0) continue;
            if (element < _accessiblePassageWordsList.Count) Put(_accessiblePassageWordsList[element], size, center);
            element++;
        }
    }

    public void DeleteAllPassageAccessibleChildren()
    {
        foreach (var place in _accessiblePassageWordsList) place.Object.Destroy();
        _accessiblePassageWordsList.Clear();
    }

    SceneObject GapElement(string name, int order, Rectangle place)
    {
        var button = new AccessibleButton_3D { Text = "Blank", HintText = "Select to explore options", HasCustomHint = true,
            ManualPositionOrder = order };
        var clickable = new Clickable();
        clickable.PointerDown += OnGapChosen;
        return new(name) { place, button, clickable };
    }

    void OnGapChosen(object? sender, PointerEventArgs e)
    {
        var chosen = ((Clickable)sender!).Object;
        _activityFsm.Set("ClickedWord", chosen.Name);
        _activityFsm.Set("ClickedBox", chosen.Name);
        _activityFsm.Set("LastClickAccessibleWord", chosen);
        _activityFsm.Send("ClickedBox");
    }

    static void Put(Rectangle place, Vector2 size, Vector2 center)
    {
        var unit = place.Object.Parent!.Scale;
        place.Size = new(size.X / unit.X, size.Y / unit.Y);
        place.Object.Position = new(center, 0);
    }
}
