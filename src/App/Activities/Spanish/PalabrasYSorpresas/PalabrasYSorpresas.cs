using System.Text;
using System.Text.RegularExpressions;
using AssetBundles;

namespace NV.Activities.PalabrasYSorpresas;

/// <summary>A sentence in which pictures stand for three of its words: each lights up when the voice comes to it.</summary>
public class PalabrasYSorpresas : Component
{
    /// <summary>Blanks that make room for a picture, and how many of them are left of its middle.</summary>
    const int Gap = 13, Middle = 7;

    /// <summary>How far to the right the middle of a gap may lie: one further on begins a new line.</summary>
    const float MostRight = 2.8f;

    const float FlightTime = 0.5f;

    /// <summary>How far it is from the upper corner of a blank to the middle of its picture, which lies above the text.</summary>
    static readonly Vector3 _toBox = new(0, -0.25f, -2);

    /// <summary>How far the crayon reaches to the right of its tip, and below it.</summary>
    static readonly Vector2 _crayon = new(1.3f, 1.33f);

    internal StateMachine _gameplayFSM = null!;

    /// <summary>The machines on the pictures of the sentence, which light these up.</summary>
    internal StateMachine[] _sentenceIcons = [];

    internal TextAsset _json = null!;

    /// <summary>The sentence as it is read.</summary>
    internal AudioClip? _sentenceAudio;

    /// <summary>Lets the picture be seen where the crayon has been.</summary>
    internal SceneObject _iconMask = null!;

    internal SmartText _sentence = null!;
    internal SceneObject[] _sentenceBoxes = [];

    string _fullSentenceText = "";
    string[] _targetWordTexts = [];
    TextAsset? _cues;

    /// <summary>The sentence in words alone.</summary>
    public string Sentence => _fullSentenceText;

    public void SetupDataset(int dataset)
    {
        if (JSONHelper.GetDatasetQuestionData<PalabrasYSorpresasQuestionData>(_json.Text, dataset, nameof(PalabrasYSorpresas))
            is not [var question, ..])
        {
            Log.Error($"'{_json.Name}' has no sentence in dataset {dataset}.");
            return;
        }
        _fullSentenceText = question.RebusSentence;
        _targetWordTexts = [question.Word1, question.Word2, question.Word3];
        _gameplayFSM.Set("wordTexts", _targetWordTexts);
        _gameplayFSM.Set<string[]>("articleTexts", [question.Word1WithArticle, question.Word2WithArticle, question.Word3WithArticle]);
    }

    /// <summary>Fetches the voice, and when it says each word.</summary>
    public IEnumerator<Wait> LoadSentence()
    {
        var bundles = AssetBundleManager.Instance!;
        var clip = bundles.LoadAssetAsync<AudioClip>(_fullSentenceText);
        var cues = bundles.LoadAssetAsync<TextAsset>(_fullSentenceText + ".json");
        while (!clip.IsComplete() || !cues.IsComplete()) yield return Wait.Frame;
        (_sentenceAudio, _cues) = (clip.Result, cues.Result);
        _gameplayFSM.Set<float[]>("cuePoints", [.. (CuePointManager.Instance.Live?.CuePointCalculate(null, _cues, null) ?? [])
            .Where(cue => cue.Type != CuePointTypes.Subtitle).Select(cue => cue.Time)]);
    }

    /// <summary>Shows the sentence with gaps, and puts a box into each.</summary>
    public void SetupSentence()
    {
        var gaps = ShowGaps(out var text);
        var placed = Enumerable.Range(0, gaps.Length).Where(i => gaps[i] >= 0).OrderBy(i => gaps[i]).ToArray();
        foreach (var i in placed)
        {
            if (CornerOf(gaps[i]).X <= MostRight) continue;
            text = text.Insert(gaps[i], "\n");
            foreach (var later in placed.Where(later => gaps[later] >= gaps[i]).ToArray()) gaps[later]++;
            _sentence.SetText(text, true);
        }
        foreach (var i in placed) _sentenceBoxes[i].Position = CornerOf(gaps[i]) + _toBox;
        _gameplayFSM.Set("cuesToRemove", LightUpInTime());
    }

    /// <summary>Finds the crayon's way over a picture, from the lower left corner on.</summary>
    public void SetupCrayonDrawPoints(SceneObject icon)
    {
        var size = icon.Get<Sprite>()!.Size * new Vector2(icon.LocalScale.X, icon.LocalScale.Y);
        var start = new Vector2(icon.LocalPosition.X - (size.X - _crayon.X) / 2, icon.LocalPosition.Y - (size.Y + _crayon.Y) / 2);
        _gameplayFSM.Set("crayonStartX", start.X);
        _gameplayFSM.Set("crayonEndX", start.X + size.X);
        _gameplayFSM.Set("crayonCurY", start.Y);
        _gameplayFSM.Set("crayonEndY", start.Y + size.Y);
        _iconMask.Get<SpriteMask>()!.Size = size;
    }

    /// <summary>Frames the gap whose word is asked for.</summary>
    public void PointAt(int word)
    {
        foreach (var (i, icon) in _sentenceIcons.Index()) icon.Object.Parent!.Child("Ring")!.IsActive = i == word;
    }

    /// <summary>Lets what was drawn fly into the gap of its word.</summary>
    public IEnumerator<Wait> PutIntoSentence(SceneObject drawing, int word)
    {
        var icon = _sentenceIcons[word].Object;
        Sprite shown = icon.Get<Sprite>()!, drawn = drawing.Get<Sprite>()!;
        shown.Picture = drawn.Picture;
        icon.IsActive = true;
        (icon.Position, icon.LocalScale) = (drawing.Position with { Z = icon.Position.Z }, new(drawn.Size.X / shown.Size.X));
        drawing.IsActive = false;
        Tween.Scale(icon, 1, FlightTime);
        yield return Tween.MoveLocal(icon, default, FlightTime);
    }

    public IEnumerator<Wait> ReadSentence() => SpokenText.Read((_sentenceAudio, _cues));

    /// <summary>Leaves out the words that pictures stand for.</summary>
    /// <returns>Where the gap of each begins; −1 for one that the sentence lacks.</returns>
    int[] ShowGaps(out string text)
    {
        var sentence = _fullSentenceText.Replace(".", " .", StringComparison.Ordinal);
        var gaps = Array.ConvertAll(_targetWordTexts, _ => -1);
        var shown = new StringBuilder();
        var end = 0;
        foreach (Match word in SmartText._WordRegex.Matches(sentence))
        {
            if (Array.FindIndex(_targetWordTexts, word.Value.Says) is not (>= 0 and var number)) continue;
            shown.Append(sentence, end, word.Index - end);
            if (gaps[number] < 0) gaps[number] = shown.Length;
            shown.Append(' ', Gap);
            end = word.Index + word.Length;
        }
        _sentence.SetText(text = shown.Append(sentence, end, sentence.Length - end).ToString(), true);
        return gaps;
    }

    /// <summary>Tells each picture when its word is said.</summary>
    /// <returns>The numbers of these words.</returns>
    int[] LightUpInTime()
    {
        var words = _fullSentenceText.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
            .Select(word => SmartText._WordRegex.Match(word).Value).Where(word => word != "").ToArray();
        var times = _gameplayFSM.Get<float[]>("cuePoints") ?? [];
        var numbers = new List<int>();
        foreach (var (i, word) in _targetWordTexts.Index())
        {
            var number = Array.FindIndex(words, word.Says);
            if (number < 0) Log.Error($"'{word}' is not said in '{_fullSentenceText}'.");
            if (number < 0 || number >= times.Length) continue; // nobody has recorded a sentence without times
            var end = number + 1 < times.Length ? times[number + 1] : _sentenceAudio.Live?.Length ?? times[number];
            _sentenceIcons[i].Set("highlightWait1", times[number]);
            _sentenceIcons[i].Set("highlightWait2", end - times[number]);
            numbers.Add(number);
        }
        return [.. numbers];
    }

    Vector3 CornerOf(int gap)
    {
        var layout = _sentence.ForcedTextInfo;
        var box = _sentence.CharacterRect(layout.Characters[layout.CharacterOfText(gap + Middle)]);
        return new(box.Left, box.Top, 0);
    }
}

public class PalabrasYSorpresasQuestionData
{
    public string Word1 = "", Word1WithArticle = "", Word2 = "", Word2WithArticle = "", Word3 = "", Word3WithArticle = "";

    /// <summary>The sentence, with the three words as they stand above.</summary>
    public string RebusSentence = "";
}
