namespace NV.Activities.VocalesPractica;

/// <summary>Words in which a vowel is missing.</summary>
public class VocalesPractica : DatasetScript<VocalesPractica.vocalespracticaQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    /// <summary>A word must have the vowel that is left out of it, with an accent or without.</summary>
    protected override void Carry(vocalespracticaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set(nameof(question.TargetVowel), question.TargetVowel.RemoveDiacritics().ToLowerInvariant());
        if (MissingVowel.PlaceIn(question.Word, question.TargetVowel) < 0)
            Lacks($"the 'TargetVowel' “{question.TargetVowel}” isn't in “{question.Word}”");
    }

    public class vocalespracticaQuestionData
    {
        public int QuestionNumber;
        [Variable] public string SkillName = "", Word = "", TargetVowel = "";
    }
}
