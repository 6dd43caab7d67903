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

    /// <summary>Where the place stands among the scene's that the present question names; −1 if it isn't there.</summary>
    /// <param name="first">With this one begin those of the dataset's room.</param>
    public int PlaceIn(string[] places, int first, int count)
    {
        var found = Array.FindIndex(places, first, count, place => Said(place) != "");
        if (found < 0)
            PassOver.Because($"'ReviewText' names none of the places in the picture: {string.Join(", ", places[first..(first + count)])}");
        return found;
    }

    /// <summary>A place as the present question says it; empty if that doesn't name it.</summary>
    public string Said(string place) => _alike.Where(other => place.StartsWith(other.Phrase, StringComparison.Ordinal))
        .Select(other => other.Otherwise + place[other.Phrase.Length..]).Prepend(place)
        .FirstOrDefault(phrase => Text.Contains(phrase, StringComparison.OrdinalIgnoreCase)) ?? "";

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
