/// <summary>Spanish and English words that are almost the same.</summary>
public class CognadosIntroduccion : Component
{
    internal TextAsset Json = null!;

    /// <summary>Deals the words to cards.</summary>
    internal StateMachine _cardFsm = null!;

    public void SetupDataset(int dataset) => _cardFsm.Set("cardTexts", ParseJson(dataset).Cast<string>().ToArray());

    /// <summary>Reads a dataset: for each pair the Spanish word, then the English one.</summary>
    public List<object> ParseJson(int dataset) =>
        [.. JSONHelper.GetSeveral<CognadosIntroduccionQuestionData>(Json.Text, dataset, nameof(CognadosIntroduccion))
            .SelectMany(pair => new[] { pair.SpanishCognate, pair.EnglishCognate })];

    public class CognadosIntroduccionQuestionData
    {
        public int QuestionNumber;
        public string SpanishCognate = "", EnglishCognate = "";
    }
}
