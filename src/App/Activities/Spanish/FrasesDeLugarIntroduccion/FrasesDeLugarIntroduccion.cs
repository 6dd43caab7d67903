namespace NV.Activities.FrasesDeLugarIntroduccion;

/// <summary>Phrases of place: each is shown, and in the end all are looked at again.</summary>
public class FrasesDeLugarIntroduccion : DatasetScript<QuestionData>
{
    /// <summary>Other ways to say how the phrases of the scene begin.</summary>
    static readonly (string Phrase, string Otherwise)[] _alike =
    [
        ("sobre ", "encima de "), ("debajo de ", "bajo "), ("al lado de ", "junto a "), ("al lado de ", "cerca de "), ("en ", "dentro de "),
        ("detrás de ", "tras "), ("delante de ", "enfrente de "), ("delante de ", "frente a "),
    ];

    string Text => _gameplayFSM.Get<string>("ReviewText") ?? "";

    public void SetupReview() => _gameplayFSM.Set("ReviewTexts", _datasetData.Select(question => question.ReviewText)
        .Where(text => text != "").ToArray());

    /// <summary>The number of the place that the present question names, among all in the scene; −1 if it isn't there.</summary>
    /// <param name="first">The first one in the dataset's room.</param>
    public int PlaceIn(string[] places, int first, int count)
    {
        var found = Array.FindIndex(places, first, count, place => Said(place) != "");
        if (found < 0)
            PassOver.Because($"'ReviewText' names none of the places in the picture: {string.Join(", ", places[first..(first + count)])}");
        return found;
    }

    /// <summary>
    /// A place as the present question says it, be it without the thing in the picture (“encima de”, “encima”); empty if it names another.
    /// </summary>
    public string Said(string place)
    {
        string[] ways = [place, .. _alike.Where(other => place.StartsWith(other.Phrase, StringComparison.Ordinal))
            .Select(other => other.Otherwise + place[other.Phrase.Length..])];
        return ways.FirstOrDefault(phrase => Text.Contains(phrase, StringComparison.OrdinalIgnoreCase))
            ?? ways.SelectMany(Alone).FirstOrDefault(words =>
                $" {Text.WithoutEnd()}".EndsWith($" {words}", StringComparison.OrdinalIgnoreCase)) ?? "";
    }

    static string[] Alone(string phrase)
    {
        var words = phrase[..phrase.LastIndexOf(" la ", StringComparison.Ordinal)];
        return [words, words.EndsWith(" de", StringComparison.Ordinal) ? words[..^3] : words];
    }

    protected override void Carry(QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("QuestionIndex", questionNumber - 1);
    }
}

public class QuestionData
{
    public int QuestionNumber;
    public string SkillName = "", ReviewText = "";
}
