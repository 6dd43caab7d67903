namespace NV.Activities.SinonimosYAntonimosIntroduccion;

/// <summary>Two columns of words that belong together.</summary>
public class SinonimosYAntonimosIntroduccion : DatasetScript<SinonimosYAntonimosIntroduccionQuestionData>
{
    protected internal override string? CountVariable => null;
}

public class SinonimosYAntonimosIntroduccionQuestionData
{
    [Variable(OfFirst = true)] public string Header = "";
    [Variable(OfFirst = true)] public string[] GraphicLabel1 = [], GraphicLabel2 = [], DragAndDropColumnA = [], DragAndDropColumnB = [];
}
