using System.Reflection;

namespace NV.Activities.ComprendiendoLaLectura;

/// <summary>A book, and what is asked about it.</summary>
public class ComprendiendoLaLectura : DatasetScript<ComprendiendoLaLecturaQuestionData>
{
    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [var first, ..]) return;
        _gameplayFSM.Set("BookActivity", first.BookActivity);
        _gameplayFSM.Set("BookId", first.BookId);
    }

    /// <summary>Only the first question tells the book.</summary>
    protected internal override IEnumerable<FieldInfo> QuestionFields => base.QuestionFields
        .Where(info => !info.Name.StartsWith("Book", StringComparison.Ordinal));

    protected override bool MayLack(string field) => field == nameof(ComprendiendoLaLecturaQuestionData.BookActivity);
}

public class ComprendiendoLaLecturaQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", Question = "", QuestionTarget = "", Distractor1 = "", Distractor2 = "";

    /// <summary>Where the book is read, and its number there.</summary>
    public string BookActivity = "";
    public int BookId;
}
