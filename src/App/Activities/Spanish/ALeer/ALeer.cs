using System.Reflection;

namespace NV.Activities.aleer;

/// <summary>Two sentences, and the words that are looked for in both.</summary>
public class ALeer : DatasetScript<aleerQuestionData>
{
    protected internal override int AnswersPerQuestion => 2;

    protected internal override IEnumerable<FieldInfo> QuestionFields => base.QuestionFields
        .Where(info => info.Name.StartsWith("Target", StringComparison.Ordinal));

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is [var only, ..]) Carry(only, FirstQuestion);
    }

    /// <summary>Whether a field may be empty: the other sentence can still be asked.</summary>
    protected override bool MayLack(string field) => field.StartsWith("TargetSentence", StringComparison.Ordinal);

    protected override void Carry(aleerQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        if (question.TargetSentence1 == "" || question.TargetSentence2 == "") Log.Warning($"'{_json.Name}': a sentence is missing.");
        _gameplayFSM.Set("MouthLocation", new Vector2(question.TypeMouthLocationX, question.TypeMouthLocationY));
        _gameplayFSM.Set("Words", string.Join(" y ", question.TargetWords));
    }
}

public class aleerQuestionData
{
    public int QuestionNumber;
    public string[] TargetWords = [];
    public string TargetSentence1 = "", TargetSentence2 = "";

    /// <summary>Where whoever reads along has its mouth.</summary>
    public float TypeMouthLocationX, TypeMouthLocationY;
}
