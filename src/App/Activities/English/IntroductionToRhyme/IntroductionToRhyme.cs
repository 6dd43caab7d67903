using System.Globalization;
using System.Reflection;
using NV.Network.Cloud.Session;

namespace NV.Activities.IntroductionToRhyme;

/// <summary>
/// Three pictures of words that rhyme, in several passes: first in the student's own language, if that isn't English, then twice in
/// English.
/// </summary>
public class IntroductionToRhyme : DatasetScript<IntroductionToRhyme.IntroductionToRhymeData>
{
    const int Pictures = 3, MostInEnglish = 2;

    readonly bool[] _rolloversClicked = new bool[Pictures];
    readonly List<Vector3> _l1Locations = [], _l2Locations = [];
    readonly List<AltTextDetails> _l2AltText = [];
    Language _language;

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    bool IsEnglish => _language == Language.English;

    /// <summary>Whether there is a first pass in the student's own language.</summary>
    bool HasOwnPass => !IsEnglish && _l1Locations.Count > 0;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _language = SessionData.Instance.SupportLanguage;
        _l1Locations.Clear();
        _l2Locations.Clear();
        _l2AltText.Clear();
        foreach (var record in _datasetData)
        {
            Vector3[] places = [Vector3FromString(record.Icon1Position), Vector3FromString(record.Icon2Position),
                Vector3FromString(record.Icon3Position)];
            if (record.Language.Says($"{_language}")) _l1Locations.AddRange(places);
            if (!record.Language.Says(nameof(Language.English))) continue;
            _l2Locations.AddRange(places);
            _l2AltText.Add(new() { target1 = record.Icon1AltText, target2 = record.Icon2AltText, target3 = record.Icon3AltText });
        }
        _gameplayFSM.Set("int_maxTimesPlayed", Math.Min(_l2AltText.Count, MostInEnglish) + (HasOwnPass ? 1 : 0));
    }

    /// <summary>Prepares a pass through the pictures.</summary>
    public override void SetupQuestion(int timesPlayed)
    {
        Array.Clear(_rolloversClicked);
        var isOwn = HasOwnPass && timesPlayed == 0;
        var english = HasOwnPass ? timesPlayed - 1 : timesPlayed;
        foreach (var (source, use) in ((string, string)[])[("array_icons", "array_iconsToUse"), ("array_rollovers", "array_rolloversToUse"),
            ("sprite_bg", "sprite_bgToUse"), ("array_audios", "array_audiosToUse"), ("array_subtitles", "array_subtitlesToUse")])
            _gameplayFSM.Set(use, _gameplayFSM.Find(isOwn ? source + "L1" : $"{source}L2.{english + 1}")?.Boxed);
        var places = isOwn ? _l1Locations : _l2Locations.Skip(english * Pictures).Take(Pictures);
        _gameplayFSM.Set<Vector3[]>("array_rolloverLocationsToUse", [.. places]);
        var texts = IsEnglish ? _l2AltText.ElementAtOrDefault(timesPlayed) ?? new() : new() { target1 = "Picture 1", target2 = "Picture 2",
            target3 = "Picture 3" };
        _gameplayFSM.Set<string[]>("array_allTextToUse", [texts.target1, texts.target2, texts.target3]);
    }

    /// <summary>Whether all three pictures have been clicked by now.</summary>
    /// <param name="rollover">Its name ends in its number and one more character: "Rollover (1)".</param>
    public bool Clicked(SceneObject rollover)
    {
        if (rollover.Name is [.., var digit, _] && digit - '1' is >= 0 and < Pictures and var index) _rolloversClicked[index] = true;
        return Array.TrueForAll(_rolloversClicked, static clicked => clicked);
    }

    public Vector3 Vector3FromString(string sVector)
    {
        var parts = sVector.Split(',');
        return new(Number(0), Number(1), Number(2));

        float Number(int index) =>
            float.TryParse(parts.ElementAtOrDefault(index), CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    /// <summary>Colours what the screen reader reads, and notes which picture it is.</summary>
    public void Highlight(bool b, string selectionSource)
    {
        var current = Focus.Current.Live;
        _gameplayFSM.Set("targetGameObject", current?.Name.Contains("Rollover", StringComparison.Ordinal) == true ? current : null);
        current?.Get<Sprite>()?.Color = b ? new(0, 1, 0) : new(0.1f, 0.5f, 1);
    }

    /// <summary>What a screen reader says of the pictures.</summary>
    public class AltTextDetails
    {
        public string target1 = "", target2 = "", target3 = "";
    }

    public class IntroductionToRhymeData
    {
        public int DataSet, QuestionNumber;

        /// <summary>The language of the words, such as "English".</summary>
        public string Language = "";

        /// <summary>Where the pictures are, such as "-2,0.5,0".</summary>
        public string Icon1Position = "", Icon2Position = "", Icon3Position = "";
        public string Icon1AltText = "", Icon2AltText = "", Icon3AltText = "";
    }
}
