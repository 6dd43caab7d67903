using System.Globalization;
using System.Text.Json.Nodes;
using NV.Input;

namespace NV.Activities.FigurativeFinds;

/// <summary>
/// Three passages, in each of which a simile or metaphor is found and explained; at the end its stories are read as a whole.
/// </summary>
public class FigurativeFinds : Component
{
    const int PassagesPerDataset = 3;
    const string Story = "Short Story", Poem = "Poem";

    /// <summary>The instructions in the order of their clips; one of them has no use.</summary>
    static readonly (string Variable, int Clip)[] _instructions =
    [
        ("findFigAudio", 0), ("chooseFigAudio", 1), ("chooseMeaningAudio", 2), ("rememberAudio", 4), ("remember2Audio", 5),
        ("hintFigAudio", 6), ("isAAudio", 7), ("meaningQuestionAudio", 8),
    ];

    internal TextAsset _json = null!;
    internal SmartText Title = null!, Author = null!, Passage = null!;

    /// <summary>The things that show the kind of passage: a poem, then a story.</summary>
    internal SceneObject?[] PassageTypeGO = [];

    /// <summary>The answers. Each has a text, and what holds it can be tapped.</summary>
    internal SceneObject[] AnswerGO = [];

    /// <summary>The things to win: second and third are the choices for one part, fifth and sixth for another.</summary>
    internal SceneObject?[] Reward = [];

    /// <summary>The comparisons, by passage.</summary>
    internal TextAsset?[] ComparisonJson = [];

    /// <summary>The clips that say story and poem, and the same when they go on.</summary>
    internal AudioClip?[] PassageTypeAudio = [];
    internal AudioClip?[] Passage1LinesAudio = [], Passage2LinesAudio = [], Passage3LinesAudio = [], Passage1HighlightsAudio = [],
        Passage2HighlightsAudio = [], Passage3HighlightsAudio = [], Passage1AnswersAudio = [], Passage2AnswersAudio = [],
        Passage3AnswersAudio = [], PassageComparisonsAudio = [], PassageFigLangAudio = [], TitleAudio = [], AuthorAudio = [],
        SimileInstructAudio = [], MetaphorInstructAudio = [];

    /// <summary>The authors whose names have been recorded, in the order of the clips.</summary>
    internal string[] _authors = [];

    internal StateMachine GameplayFsm = null!, OutroFsm = null!;

    FigurativePassage[] _datasetData = [];
    int _passageId;
    List<LineIndex> _lineSubStringIndex = [];
    AudioClip?[] _linesAudio = [], _highlightsAudio = [], _meaningAudio = [];

    /// <summary>The passage with its links.</summary>
    string _passage = "";

    FigurativePassage Current => _datasetData[_passageId];

    IEnumerable<FigurativePassage> Stories => _datasetData.Where(passage => passage.PassageType == Story);

    public void Setup(int dataset)
    {
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"Parsing JSON for dataset {dataset}"));
        var all = JSONHelper.Read(_json.Text)?["ThePassages"] as JsonArray ?? [];
        _datasetData = [.. all.Skip((dataset - 1) * PassagesPerDataset).Take(PassagesPerDataset)
            .Select(JsonRecord.Read<FigurativePassage>)];
        if (_datasetData.Length < PassagesPerDataset)
            Log.Error($"'{_json.Name}' has only {_datasetData.Length} passages for dataset {dataset}.");
        BuildReward();
        FillOutro();
    }

    public void SetData(int passage)
    {
        if (passage < 0 || passage >= _datasetData.Length)
        {
            Log.Error($"'{_json.Name}' has no passage {passage}.");
            return;
        }
        _passageId = passage;
        var isNew = passage == 0 || _datasetData[passage - 1].Title != Current.Title;
        (_linesAudio, _highlightsAudio, _meaningAudio) = passage switch
        {
            0 => (Passage1LinesAudio, Passage1HighlightsAudio, Passage1AnswersAudio),
            1 => (Passage2LinesAudio, Passage2HighlightsAudio, Passage2AnswersAudio),
            _ => (Passage3LinesAudio, Passage3HighlightsAudio, Passage3AnswersAudio),
        };
        _passage = Current.Passage.LinkPhrases(Current.Choices, choice => OpenLink(choice.ToString(CultureInfo.InvariantCulture)));
        Title.SetText(Current.Title, true);
        Author.SetText("By " + Current.Author, true);
        Passage.SetText(_passage, true);
        GameplayFsm.Set("titleAudio", TitleAudio.ElementAtOrDefault(passage));
        GameplayFsm.Set("authorAudio", AuthorAudio.ElementAtOrDefault(Array.IndexOf(_authors, Current.Author)));
        GameplayFsm.Set("PassageState", passage == 0 ? "First" : isNew ? "NewPassage" : "Continue");
        SetType(isNew);
        SetInstructions();
        _lineSubStringIndex = [.. FindLines()];
        GameplayFsm.Set("totalLines", Current.TheLines.Length);
        GameplayFsm.Set("compareAudio", PassageFigLangAudio.ElementAtOrDefault(passage));
        GameplayFsm.Set("compareWord1", Current.ComparisonWord1);
        GameplayFsm.Set("compareWord2", Current.ComparisonWord2);
        GameplayFsm.Set("comparisonAudio", PassageComparisonsAudio.ElementAtOrDefault(passage));
        GameplayFsm.Set("comparisonJSON", ComparisonJson.ElementAtOrDefault(passage));
        GameplayFsm.Set("choicesArray", Current.Choices);
        GameplayFsm.Set("correctPhrase", Current.Choices.FirstOrDefault() ?? "");
        var skills = Current.Skill.Split(';');
        GameplayFsm.Set("identifySkill", skills[^1].Trim());
        GameplayFsm.Set("meaningSkill", skills[0].Trim());
        DealMeanings();
    }

    /// <summary>Lets a phrase be chosen no more, though it stays a link.</summary>
    public void MarkChoiceWrong(string linkid)
    {
        _passage = _passage.Replace(OpenLink(linkid), "<link=wrong>", StringComparison.Ordinal);
        Passage.SetText(_passage, true);
    }

    /// <param name="phrase">The id of its link.</param>
    public bool GetClickedPhrase(string phrase)
    {
        if (string.IsNullOrEmpty(phrase) || !char.IsAsciiDigit(phrase[0])
            || !int.TryParse(phrase, NumberStyles.Integer, CultureInfo.InvariantCulture, out var choice)) return false;
        GameplayFsm.Set("clickedAudio", _highlightsAudio.ElementAtOrDefault(choice));
        return true;
    }

    public bool HasShortStory() => Stories.Any();

    /// <summary>Shows whose page of the outro it is: the first story may be followed by another one.</summary>
    public void SetPage(int page)
    {
        Title.SetText(Stories.ElementAt(page).Title, true);
        Author.SetText("By " + Stories.ElementAt(page).Author, true);
    }

    public bool HasTitleToRead() => TitleAudio.ElementAtOrDefault(_passageId) != null;

    public void GetLineSubString(int line)
    {
        GameplayFsm.Set("StartIndex", _lineSubStringIndex[line].Start);
        GameplayFsm.Set("Length", _lineSubStringIndex[line].Length);
        GameplayFsm.Set("SentenceAudio", _linesAudio.ElementAtOrDefault(line));
    }

    /// <summary>The line in which the phrase stands that is looked for.</summary>
    public string HelpingLine => Current.TheLines.FirstOrDefault(line => Current.Choices is [var phrase, ..]
        && line.PlaceOf(phrase) != null, "");

    /// <summary>How many passages the dataset has.</summary>
    public int PassageCount => _datasetData.Length;

    /// <summary>How many steps there are: in each passage the phrase is found, and its meaning chosen.</summary>
    public int Steps => 2 * PassageCount;

    /// <summary>
    /// Which occurrence of a word is the one in the figurative phrase; the number before the first one tried if there is none.
    /// </summary>
    public int DetermineWordOccurrence(string word, int k)
    {
        var phrase = Current.Choices.FirstOrDefault() ?? "";
        var place = Current.Passage.IndexOfWordOccurrence(phrase, 0) + phrase.IndexOfWordOccurrence(word, 0);
        for (; Current.Passage.IndexOfWordOccurrence(word, k) is >= 0 and var found; k++)
            if (found == place) return k;
        return k - 1;
    }

    void BuildReward()
    {
        if (Reward.Length == 0) return;
        var chosen = Chance.Int(1, 3);
        GameplayFsm.Set("piece2GO", Reward[chosen]);
        GameplayFsm.Set("piece3GO", Reward[chosen + 3]);
        for (var i = 0; i < Reward.Length; i++)
            if (i != chosen && i != chosen + 3) Reward[i].Live?.Destroy();
    }

    void FillOutro()
    {
        if (Stories.FirstOrDefault() is not { } first) return;
        OutroFsm.Set("title", first.Title);
        OutroFsm.Set("author", "By " + first.Author);
        OutroFsm.Set("totalPages", Stories.Count() - 1);
        OutroFsm.Set<string[]>("pages", [.. Stories.Select(page => page.Passage)]);
    }

    void SetType(bool isNew)
    {
        if (Current.PassageType is not (Story or Poem)) return;
        var isStory = Current.PassageType == Story;
        GameplayFsm.Set("PassageTypeAudio", PassageTypeAudio.ElementAtOrDefault(isStory ? 0 : 1));
        GameplayFsm.Set("ContinuePassageTypeAudio", PassageTypeAudio.ElementAtOrDefault(isStory ? 2 : 3));
        GameplayFsm.Set("PassageTypeGO", PassageTypeGO.ElementAtOrDefault(isStory ? 1 : 0));
        Passage.FontSize = isStory ? 1.9f : 2;
        if (Passage.RectTransform is not { } area) return;
        area.Size = isStory ? new(6.5f, 2) : new(5, 2);
        area.AnchoredPosition = isStory ? new(0, isNew ? 0.92f : 1.56f) : new(0.552f, 0.894f);
    }

    void SetInstructions()
    {
        if ((Current.FigurativeType switch { "Simile" => SimileInstructAudio, "Metaphor" => MetaphorInstructAudio, _ => null })
            is not { } clips)
            return;
        foreach (var (variable, clip) in _instructions) GameplayFsm.Set(variable, clips.ElementAtOrDefault(clip));
    }

    /// <summary>Finds the lines. Those of a poem may say the same: each is looked for after the one before.</summary>
    IEnumerable<LineIndex> FindLines()
    {
        var from = 0;
        foreach (var line in Current.TheLines)
        {
            var start = Current.Passage.IndexOf(line, from, StringComparison.Ordinal);
            yield return new(start, line.Length);
            if (start >= 0) from = start + line.Length;
        }
    }

    void DealMeanings()
    {
        var order = Enumerable.Range(0, AnswerGO.Length).ToList();
        order.Shuffle();
        var clips = GameplayFsm.Get<AudioClip?[]>("meaningsAudioArray") ?? [];
        foreach (var (slot, answer) in AnswerGO.Index())
        {
            var (meaning, parent) = (order[slot], answer.Parent!);
            answer.GetBelow<SmartText>(withInactive: true)!.Text = Current.Meanings.ElementAtOrDefault(meaning) ?? "";
            if (slot < clips.Length) clips[slot] = _meaningAudio.ElementAtOrDefault(meaning);
            CorrectAnswer.Mark(answer, meaning == 0);
            CorrectAnswer.Mark(parent, meaning == 0);
            if (meaning != 0) continue;
            GameplayFsm.Set("correctMeaning", parent);
            GameplayFsm.Set("correctAudioIndex", slot);
        }
    }

    static string OpenLink(string id) => $"<link=\"{id}\">";
}
