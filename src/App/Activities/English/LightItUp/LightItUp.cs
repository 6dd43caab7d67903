using AssetBundles;
using NV.Input;

/// <summary>A reason, and three points on cards of which one goes with it. Each card says its point.</summary>
public class LightItUp : Component
{
    const float Size = 2.8f;
    const string Open = "…";

    internal TextAsset _json = null!;
    internal SceneObject _card1 = null!, _card2 = null!, _card3 = null!;
    internal SmartText _target = null!;

    /// <summary>The machine of the game; left out, it is the one on the same object.</summary>
    internal StateMachine? _fsm;

    /// <summary>The cards in the order in which they got their points.</summary>
    List<SceneObject> _cards = [];
    LightItUpQuestionData[] _datasetData = [];
    List<LightItUpQuestionData> _data = [];

    /// <summary>Counts the questions that were set up: so a clip that comes late is told from those of the present one.</summary>
    int _setups;

    public int QuestionCount => _data.Count;

    public void SetupActivity(int dataset)
    {
        _data = JSONHelper.GetDatasetQuestionData<LightItUpQuestionData>(_json.Text, dataset, "LightItUp");
        _datasetData = [.. _data];
    }

    /// <param name="QuestionIndex">From 0 on.</param>
    public void Setup(int QuestionIndex)
    {
        if (QuestionIndex < 0 || QuestionIndex >= _data.Count)
        {
            Log.Error($"'{_json.Name}' has no question {QuestionIndex + 1}.");
            return;
        }
        var asked = _data[QuestionIndex];
        _cards.Shuffle();
        _setups++;
        SetupCard(0, QuestionIndex, asked.CorrectPoint, asked.SkillName, true);
        SetupCard(1, QuestionIndex, asked.IncorrectPoint1, asked.SkillName, false);
        SetupCard(2, QuestionIndex, asked.IncorrectPoint2, asked.SkillName, false);
        _target.SetText(asked.Reason, true);
        _target.FontSize = Size;
        var play = _fsm!;
        play.Set("EndText", $"{Closed(asked.CorrectPoint)} {asked.Reason}");
        play.Set("CorrectPointText", Closed(asked.CorrectPoint));
        play.Set("IncorrectPoint1Text", Closed(asked.IncorrectPoint1));
        play.Set("IncorrectPoint2Text", Closed(asked.IncorrectPoint2));
        play.Set<SceneObject[]>("CardsArray", [.. _cards]);
        play.Set<SceneObject?>("Card1", _card1);
        play.Set<SceneObject?>("Card2", _card2);
        play.Set<SceneObject?>("Card3", _card3);

        static string Closed(string point) => point.Replace(Open, "", StringComparison.Ordinal);
    }

    protected override void Created()
    {
        if (_fsm == null) _fsm = Get<StateMachine>();
        _cards = [_card1, _card2, _card3];
    }

    void SetupCard(int cardIndex, int questionIndex, string text, string skill, bool isCorrect)
    {
        var card = _cards[cardIndex];
        card.Name = cardIndex.ToString(System.Globalization.CultureInfo.InvariantCulture);
        CorrectAnswer.Mark(card, isCorrect, skill);
        if (card.GetBelow<SmartText>(withInactive: true) is { } label)
        {
            label.SetText(text, true);
            label.FontSize = Size;
        }
        card.Get<InteractiveAudio>()!.AudioClips.Clear(); // the clip of another point
        Start(AssociatedAudio(cardIndex, questionIndex));
    }

    IEnumerator<Wait> AssociatedAudio(int cardIndex, int questionIndex)
    {
        var (card, setup) = (_cards[cardIndex], _setups);
        var clip = AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(
            cardIndex == 0 ? $"correct{questionIndex + 1}" : $"incorrect{cardIndex}_{questionIndex + 1}");
        while (!clip.IsComplete()) yield return Wait.Frame;
        if (setup != _setups || card.Live?.Get<InteractiveAudio>() is not { } audio) yield break;
        audio.AudioClips.Clear();
        if (clip.Success) audio.AudioClips.Add(clip.Result);
    }

    public class LightItUpQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "";

        /// <summary>The beginnings of sentences, which may end in "…".</summary>
        public string CorrectPoint = "", IncorrectPoint1 = "", IncorrectPoint2 = "";

        /// <summary>The end that completes the right beginning.</summary>
        public string Reason = "";
    }
}
