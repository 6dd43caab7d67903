namespace NV.Activities.SinonimosYAntonimosIntroduccion;

/// <summary>Two columns of words that belong together.</summary>
public class SinonimosYAntonimosIntroduccion : DatasetScript<SinonimosYAntonimosIntroduccionQuestionData>
{
    /// <summary>Two pictures with their words show what the dataset is about.</summary>
    public bool HasGraphics => _datasetData is [{ GraphicLabel1.Length: > 0, GraphicLabel2.Length: > 0 }, ..];

    protected internal override string? CountVariable => null;
}

public class SinonimosYAntonimosIntroduccionQuestionData
{
    [Variable(OfFirst = true)] public string Header = "";

    /// <summary>What the two pictures show that come first.</summary>
    [Variable(OfFirst = true)] public string[] GraphicLabel1 = [], GraphicLabel2 = [];
    [Variable(OfFirst = true)] public string[] DragAndDropColumnA = [], DragAndDropColumnB = [];
}
