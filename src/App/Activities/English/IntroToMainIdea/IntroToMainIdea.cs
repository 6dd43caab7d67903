using System.Globalization;
using NV.Input;

namespace NV.Activities.IntroToMainIdea;

/// <summary>Questions about what a text is about, and a map of it: the main idea, and the details that belong to it.</summary>
public class IntroToMainIdea : Component
{
    const float StoryFontSize = 1.8f, StoryWidth = 6.35f, StoryButtonWidth = 6, SmallBox = 0.75f;

    static readonly int[] _storyDatasets = [3, 7, 8, 9];
    static readonly Color _storyDisabled = new(0.5f, 0.5f, 0.5f, 1);

    internal TextAsset _json = null!;
    internal StateMachine _storyFSM = null!;

    /// <summary>The text on the box of the main idea.</summary>
    internal SmartText _mapMainIdeaText = null!;

    /// <summary>Holds the boxes of the details.</summary>
    internal SceneObject _mapDetailsObject = null!;

    internal AudioClip?[] _answerAudio = [], _answerFeedbackAudio = [], _answerFeedbackLanguageAudio = [];
    internal SmartText _questionText = null!;

    /// <summary>The object that holds the answers' buttons.</summary>
    internal SceneObject _answersObject = null!;
    internal Sprite? _articleIconSpriteRenderer;

    MainIdeaData _datasetData = new();
    MainIdeaQuestion _question = new();
    bool _isStoryDataset, _hasExample;

    public int QuestionCount => _datasetData.Questions.Length;

    /// <summary>How many questions are left to ask: without the one with which the mascot shows how it is done.</summary>
    public int LeftToAsk => HasExample ? QuestionCount - 1 : QuestionCount;

    public bool HasExample => _hasExample && QuestionCount > 1;

    /// <summary>What the text is about, by which the scene knows it.</summary>
    public string Idea => _datasetData.MapData?.MainIdea ?? "";

    public void SetupExample() => SetupQuestion(QuestionCount - 1);

    /// <summary>Reads a dataset, draws its map, and answers of which kind it is.</summary>
    public string Setup(int dataset)
    {
        _answerFeedbackAudio = [.. _answerFeedbackAudio.Where(clip => clip != null)];
        _answerFeedbackLanguageAudio = [.. _answerFeedbackLanguageAudio.Where(clip => clip != null)];
        _datasetData = JSONHelper.GetDatasetRecord<MainIdeaData>(_json.Text, dataset);
        (_isStoryDataset, _hasExample) = (_storyDatasets.Contains(dataset), dataset == 1);
        var map = _datasetData.MapData is { Details.Length: > 0 } known ? known : null;
        _storyFSM.Set("useMap", map != null);
        _mapDetailsObject.Live?.IsActive = map != null;
        if (map != null) SetupMap(map);
        if (_articleIconSpriteRenderer.Live is { Picture: not null } icon)
            icon.Object.LocalPosition = new(3.9f - icon.Size.X / 2, icon.Size.Y / 2 - 3, -0.1f);
        return dataset == 1 ? "Dataset 1" : _isStoryDataset ? "Datasets 3789" : "Datasets 2456";
    }

    /// <param name="questionNum">From 0 on.</param>
    public void SetupQuestion(int questionNum)
    {
        if (questionNum < 0 || questionNum >= _datasetData.Questions.Length)
        {
            Log.Error($"'{_json.Name}' has no question {questionNum + 1}.");
            return;
        }
        _question = _datasetData.Questions[questionNum];
        SceneObject[] buttons = [.. _answersObject.Children.Where(child => child.GetBelow<SmartText>(withInactive: true) != null)];
        // what has no button is left out before they are mixed: the right answer is the first one
        var order = Enumerable.Range(0, Math.Min(_question.Answers.Length, buttons.Length)).ToList();
        if (_isStoryDataset)
        {
            _questionText.FontSize = StoryFontSize;
            if (_questionText.RectTransform is { } area) area.Size = area.Size with { X = StoryWidth };
            order.Shuffle();
        }
        _questionText.SetText(_question.QuestionText, true);
        foreach (var (i, button) in buttons.Index())
        {
            // later questions may have more answers
            button.IsActive = i < order.Count;
            button.GetBelow<SmartText>(withInactive: true)!.SetText(i < order.Count ? _question.Answers[order[i]] : "", true);
            if (i >= order.Count) continue;
            if (_isStoryDataset) SetupStoryButton(button, order[i]);
            button.Get<NVButton>()?.NormalState();
        }
        _storyFSM.Set<SceneObject[]>("answerObjects", buttons[..order.Count]);
    }

    /// <summary>Finds what is said about an answer of the present question.</summary>
    public void SetStoryFeedbackAudio(SceneObject? selectedAnswer)
    {
        var name = "option_feedback_" + NumberOf(selectedAnswer).ToString(CultureInfo.InvariantCulture);
        _storyFSM.Set("answerFeedbackAudio", Named(_answerFeedbackAudio, name));
        _storyFSM.Set("answerFeedbackLanguageAudio", Named(_answerFeedbackLanguageAudio, name));
    }

    /// <summary>The place of an answer in the data; 0 is the right one.</summary>
    public int NumberOf(SceneObject? answer) => Array.IndexOf(_question.Answers, answer.Live?.GetBelow<SmartText>()?.Text);

    void SetupStoryButton(SceneObject button, int answer)
    {
        button.Get<PlayAudioOnClick>()?.AudioClip = Named(_answerAudio, $"story_answer_{answer + 1}");
        button.Get<Clickable>()?.IsOn = true;
        button.Get<NVButton>()?.ChangeDisabledColor(_storyDisabled);
        if (button.Rectangle is { } area) area.Size = area.Size with { X = StoryButtonWidth };
        CorrectAnswer.Mark(button, answer == 0);
        if (answer == 0) _storyFSM.Set<SceneObject?>("correctAnswer", button);
    }

    void SetupMap(MapData map)
    {
        _mapMainIdeaText.SetText(map.MainIdea, true);
        if (map.BoxToLeaveBlank == 0) _storyFSM.Set("skipMapMainIdeaAudio", true);
        var details = new List<SceneObject>();
        foreach (var (i, box) in _mapDetailsObject.Children.ToArray().Index())
        {
            if (i >= map.Details!.Length)
            {
                box.Destroy();
                LayOutFew(details);
                break;
            }
            details.Add(box);
            if (box.GetBelow<SmartText>(withInactive: true) is not { } label) continue;
            label.SetText(map.Details[i], true);
            if (!_isStoryDataset) continue;
            box.Get<Clickable>()?.IsOn = false;
            label.Object.IsActive = map.BoxToLeaveBlank != i + 1;
        }
        _storyFSM.Set<SceneObject[]>("mapBoxes", [.. details]);

        SceneObject[] boxes = [_mapMainIdeaText.Object.Parent!, .. details];
        _storyFSM.Set<SceneObject[]>("firstIncorrectHighlightBoxes",
            [.. map.FirstIncorrectHighlightBoxes.Where(IsBox).Select(number => boxes[number])]);
        if (IsBox(map.BoxToHighlight)) _storyFSM.Set<SceneObject?>("boxToHighlight", boxes[map.BoxToHighlight]);
        if (!IsBox(map.BoxToLeaveBlank)) return;
        _storyFSM.Set<SceneObject?>("boxToLeaveBlank", boxes[map.BoxToLeaveBlank]);
        boxes[map.BoxToLeaveBlank].GetBelow<SmartText>(withInactive: true)?.Object.IsActive = false;

        bool IsBox(int number) => number >= 0 && number < boxes.Length;
    }

    /// <summary>Places two details side by side below the main idea.</summary>
    void LayOutFew(List<SceneObject> details)
    {
        _mapDetailsObject.LocalPosition = new(0, 0.42f, _mapDetailsObject.LocalPosition.Z);
        _mapMainIdeaText.Object.LocalPosition = new(0, 0.15f, -0.1f);
        foreach (var (i, box) in details.Index())
        {
            (box.LocalScale, box.LocalPosition) = (new(SmallBox), new(i == 0 ? -1 : 1, 0, 0));
            box.GetBelow<SmartText>(withInactive: true)?.TextComponent.AutoSize = false;
        }
    }

    static AudioClip? Named(AudioClip?[] clips, string name) => Array.Find(clips, clip => clip?.Name.Says(name) == true);

    public class MainIdeaData
    {
        public MainIdeaQuestion[] Questions = [];
        public MapData? MapData;
    }

    public class MainIdeaQuestion
    {
        [Needed] public string QuestionText = "";

        /// <summary>The answers, the right one first.</summary>
        [Needed] public string[] Answers = [];
    }

    /// <summary>The map of a text. Its boxes have numbers: 0 is the main idea, 1 the first detail; -1 is none.</summary>
    public class MapData
    {
        public string MainIdea = "";
        public string[]? Details;
        public int BoxToLeaveBlank = -1, BoxToHighlight = -1;

        /// <summary>The boxes that are highlighted to help after a first wrong answer.</summary>
        public int[] FirstIncorrectHighlightBoxes = [];
    }
}
