using System.Globalization;

namespace NV.Activities.RelatarUnTextoIntroduccion;

/// <summary>A text and its parts: one record leads through the whole introduction.</summary>
public class RelatarUnTextoIntroduccion : DatasetScript<relataruntextointroduccionQuestionData>
{
    protected internal override string? CountVariable => null;

    protected override bool MayLack(string field) => field.StartsWith("ExampleInCategory", StringComparison.Ordinal);

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [var text, ..]) return;
        if (!int.TryParse(text.DatasetType, CultureInfo.InvariantCulture, out var type))
        {
            Log.Error($"'{_json.Name}', dataset {dataset}: the type '{text.DatasetType}' is no number.");
            type = 1;
        }
        _gameplayFSM.Set("datasetType", type - 1);
    }
}

public class relataruntextointroduccionQuestionData
{
    public string DatasetType = "";
    public int QuestionNumber;
    [Variable("passageText", OfFirst = true)] public string SamplePassage = "";
    [Variable("definitionText", OfFirst = true)] public string DefinitionTextOnScreen = "";
    [Variable("blueprintTexts", OfFirst = true)] public string ExampleInCategory1 = "", ExampleInCategory2 = "",
        ExampleInCategory3Box1 = "", ExampleInCategory3Box2 = "", ExampleInCategory3Box3 = "";
}
