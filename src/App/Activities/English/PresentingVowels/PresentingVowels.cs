using System.Reflection;
using NV.Activities;

/// <summary>Three pictures at a time with their words, whose vowels stand out.</summary>
public class PresentingVowels : DatasetScript<PresentingVowelsQuestionData>
{
    internal SmartText _leftBox = null!, _middleBox = null!, _rightBox = null!;

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    protected override void Carry(PresentingVowelsQuestionData question, int questionNumber)
    {
        _leftBox.SetText(question.TargetGraphic1, true);
        _middleBox.SetText(question.TargetGraphic2, true);
        _rightBox.SetText(question.TargetGraphic3, true);
        _gameplayFSM.Set<string[]>("highlightStrings", [question.VowelString1, question.VowelString2, question.VowelString3]);
        if (_gameplayFSM.Get<int>("dataset") == 2)
            _gameplayFSM.Set<bool[]>("silentE", [question.SilentE1, question.SilentE2, question.SilentE3]);
    }
}

public class PresentingVowelsQuestionData
{
    public int QuestionNumber;
    public string TargetGraphic1 = "", TargetGraphic2 = "", TargetGraphic3 = "";

    /// <summary>The letters that stand out in each word.</summary>
    public string VowelString1 = "", VowelString2 = "", VowelString3 = "";

    /// <summary>Whether each word ends in an e without a sound.</summary>
    public bool SilentE1, SilentE2, SilentE3;
}
