using System.Globalization;

namespace NV.Activities.SemillasCulturales;

/// <summary>
/// Three pictures of a country, with up to three spots each that tell something, in Spanish and English. A dataset is a single record.
/// </summary>
public class SemillasCulturales : DatasetScript<SemillasCulturalesQuestionData>
{
    /// <summary>What stands for a place that isn't there.</summary>
    static readonly Vector2 NULL_VECTOR2 = new(-10000);

    /// <summary>The spots of each picture.</summary>
    internal List<Vector2> items1 = [], items2 = [], items3 = [];

    protected internal override string? CountVariable => null;
    protected internal override IReadOnlyList<QuestionVariable> Variables => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        var record = _datasetData.Single();
        (items1, items2, items3) = (SpotsOf(record, 0), SpotsOf(record, 1), SpotsOf(record, 2));
        _gameplayFSM.Set("Data/TotalItems", items1.Count + items2.Count + items3.Count);
    }

    /// <summary>
    /// Brings one picture's texts and spots to the machine. Facts without a spot come last, so that each spot has its own text.
    /// </summary>
    /// <param name="sceneNumber">From 0.</param>
    public void SetupSceneData(int sceneNumber, bool spanishMode)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(sceneNumber);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(sceneNumber, 2);
        var (record, picture) = (_datasetData.Single(), $"Scene{sceneNumber + 1}");
        var facts = FactsOf(record, sceneNumber).OrderBy(fact => IsMissing(fact.Spot)).ToArray();
        var spots = facts.Select(fact => fact.Spot).Where(spot => !IsMissing(spot)).ToArray();
        Write("ItemTexts", facts.Select(fact => spanishMode ? fact.Spanish : fact.English).ToArray());
        Write("GraphicCoordinates", spots);
        Write("TextBoxSize", ParseVector2(TextOf(record, $"{picture}TextBoxSize")));
        Write("TextBoxCoordinates", ParseVector2(TextOf(record, $"{picture}TextBoxCoordinates")));
        Write("NumItems", spots.Length);

        void Write(string name, object value) => _gameplayFSM.Set("CurrentPage/Data/" + name, value);
    }

    /// <summary>Reads "x, y", whatever the language of the machine.</summary>
    public Vector2 ParseVector2(string val) =>
        val?.Split(',') is [var x, var y, ..] && float.TryParse(x, Form, CultureInfo.InvariantCulture, out var right)
        && float.TryParse(y, Form, CultureInfo.InvariantCulture, out var up) ? new(right, up) : NULL_VECTOR2;

    protected override bool MayLack(string field) => true;

    const NumberStyles Form = NumberStyles.Float | NumberStyles.AllowThousands;

    static bool IsMissing(Vector2 spot) => Vector2.DistanceSquared(spot, NULL_VECTOR2) < 1e-10f;

    List<Vector2> SpotsOf(SemillasCulturalesQuestionData record, int scene) =>
        [.. FactsOf(record, scene).Select(fact => fact.Spot).Where(spot => !IsMissing(spot))];

    (string Spanish, string English, Vector2 Spot)[] FactsOf(SemillasCulturalesQuestionData record, int scene) =>
        [.. Enumerable.Range(1, 3).Select(number => $"Scene{scene + 1}Fact{number}").Select(fact =>
            (TextOf(record, fact), TextOf(record, fact + "English"), ParseVector2(TextOf(record, fact + "GraphicCoordinates"))))];

    static string TextOf(SemillasCulturalesQuestionData record, string field) =>
        typeof(SemillasCulturalesQuestionData).GetField(field)!.GetValue(record) as string ?? "";
}

/// <summary>Holds the size and place of the text for each picture, and facts with their spots. Places are "x, y".</summary>
public class SemillasCulturalesQuestionData
{
    public string Scene1TextBoxSize = "", Scene1TextBoxCoordinates = "",
        Scene1Fact1 = "", Scene1Fact1English = "", Scene1Fact1GraphicCoordinates = "",
        Scene1Fact2 = "", Scene1Fact2English = "", Scene1Fact2GraphicCoordinates = "",
        Scene1Fact3 = "", Scene1Fact3English = "", Scene1Fact3GraphicCoordinates = "";

    public string Scene2TextBoxSize = "", Scene2TextBoxCoordinates = "",
        Scene2Fact1 = "", Scene2Fact1English = "", Scene2Fact1GraphicCoordinates = "",
        Scene2Fact2 = "", Scene2Fact2English = "", Scene2Fact2GraphicCoordinates = "",
        Scene2Fact3 = "", Scene2Fact3English = "", Scene2Fact3GraphicCoordinates = "";

    public string Scene3TextBoxSize = "", Scene3TextBoxCoordinates = "",
        Scene3Fact1 = "", Scene3Fact1English = "", Scene3Fact1GraphicCoordinates = "",
        Scene3Fact2 = "", Scene3Fact2English = "", Scene3Fact2GraphicCoordinates = "",
        Scene3Fact3 = "", Scene3Fact3English = "", Scene3Fact3GraphicCoordinates = "";
}
