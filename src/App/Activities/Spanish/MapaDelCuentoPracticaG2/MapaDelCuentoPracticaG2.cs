using System.Globalization;
using System.Text.Json.Nodes;
using NV.Network.Cloud.Session;

namespace NV.Activities.MapaDelCuentoPracticaG2;

/// <summary>The map of a story that stands in another activity. Answers have their order; a sixth question asks for the moral.</summary>
public class MapaDelCuentoPracticaG2 : DatasetScript<MapaDelCuentoG2PracticaQuestionData>
{
    const int Moral = 6;
    const string Characters = "Personajes", OneCharacter = "Personaje";

    /// <summary>How many seconds the last line of a song is seen after its last word.</summary>
    const float LastWord = 2;

    MapaDelCuentoG2PracticaQuestionData _question = new();

    /// <summary>The answers to the present question in their order.</summary>
    public string[] Choices => [.. new[] { (_question.TargetOrder, _question.Target), (_question.Distractor1Order, _question.Distractor1),
        (_question.Distractor2Order, _question.Distractor2) }.OrderBy(choice => choice.Item1, StringComparer.Ordinal)
            .Select(choice => choice.Item2)];

    /// <summary>Which part of the map the present question is about, as it is called in this story.</summary>
    public string Part => _question.Boxes.Says(Characters) && !_gameplayFSM.Get<bool>("PluralCharacters") ? OneCharacter : _question.Boxes;

    /// <summary>The question in the language of children who learn Spanish from English; "" for others.</summary>
    public string InEnglish => SessionData.Instance.SupportLanguage == Language.English ? _question.QuestionEngSup : "";

    /// <summary>The activity and the dataset in which the story stands.</summary>
    public string Source => _datasetData is [{ BookSourceActivity: { } activity } first, ..]
        ? string.Create(CultureInfo.InvariantCulture, $"{activity} {first.BookSourceActivityDataset}") : "";

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set("PluralCharacters", _datasetData is [var first, ..] && first.PluralCharacters?.ToLowerInvariant() == "yes");
        _gameplayFSM.Set("ShowMoraleja", !string.IsNullOrEmpty(_datasetData.ElementAtOrDefault(Moral - 1)?.Target));
    }

    /// <summary>Tells a machine how long a line of a song is seen: from its first word to that of the next line.</summary>
    /// <param name="startIndex">The cue of its first word.</param>
    public void GetLyricInfo(string line, int startIndex, TextAsset json, StateMachine fsmToStoreInfo)
    {
        float[] times = [.. ((JSONHelper.Read(json.Text)?["cues"] as JsonArray) ?? [])
            .Where(cue => ((string?)cue?["Name"])?.StartsWith("Subtitle", StringComparison.Ordinal) != true) // only words count
            .Select(cue => (float?)cue?["Time"] ?? 0)];
        var end = startIndex + line.Split(' ').Length;
        if (startIndex < 0 || startIndex >= times.Length) Log.Error($"'{json.Name}' has no cue {startIndex} for '{line}'.");
        var until = end >= 0 && end < times.Length ? times[end] : times.LastOrDefault() + LastWord;
        fsmToStoreInfo.Set("CurrentLyricCuePointEndIndex", end);
        fsmToStoreInfo.Set("CurrentLyricScreenTime", until - times.ElementAtOrDefault(startIndex));
    }

    protected override void Carry(MapaDelCuentoG2PracticaQuestionData question, int questionNumber)
    {
        _question = question;
        base.Carry(question, questionNumber);
    }

    protected override bool MayLack(string field) => field is "QuestionEngSup" or "Boxes";
}

public class MapaDelCuentoG2PracticaQuestionData
{
    [Variable] public string SkillName = "", Boxes = "";
    [Variable] public int QuestionNumber;
    [Variable] public string Question = "", QuestionEngSup = "", TargetOrder = "", Target = "", Distractor1Order = "",
        Distractor2Order = "", Distractor1 = "", Distractor2 = "";

    /// <summary>Whether the story has several main characters: then it is "yes".</summary>
    public string? PluralCharacters;
    [Variable(OfFirst = true)] public string? BookSourceActivity;
    [Variable(OfFirst = true)] public int BookSourceActivityDataset;
}
