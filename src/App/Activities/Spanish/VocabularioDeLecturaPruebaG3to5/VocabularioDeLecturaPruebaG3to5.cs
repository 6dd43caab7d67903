namespace NV.Activities.VocabularioDeLecturaPruebaG3to5;

/// <summary>Words that are missing in a sentence, or of which another with the same meaning is asked.</summary>
public class VocabularioDeLecturaPruebaG3to5 : DatasetScript<VocabularioDeLecturaPruebaG3to5QuestionData>
{
    /// <summary>
    /// "Right" is what is missing in the sentence: the word, or another one that means the same. Where a question doesn't say which of both
    /// it is, nobody asks for a word that its sentence has.
    /// </summary>
    protected override void Carry(VocabularioDeLecturaPruebaG3to5QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        var (word, passage) = (question.Target, question.ClozePassage ?? "");
        var hasGap = Gaps.Open(passage).Contains('…');
        var isSynonym = question.Synonym != "" && question.TypeOfQuestion.Plain() switch
        {
            ['c', 'l', 'o', ..] => false,
            ['s', 'i' or 'y', 'n', ..] => true,
            _ => !hasGap || passage.IndexOfWordOccurrence(word) >= 0,
        };
        if (isSynonym && !hasGap && !passage.EndsWith('?')) passage = $"{passage} {SameAs(word)}".Trim();
        _gameplayFSM.Set("Right", isSynonym ? question.Synonym : word);
        _gameplayFSM.Set(nameof(question.ClozePassage), passage);
    }

    /// <summary>Asks for another word with the same meaning.</summary>
    internal static string SameAs(string word) =>
        word == "" ? "" : $"«{char.ToUpperInvariant(word[0])}{word[1..]}» significa lo mismo que ….";

    protected override bool MayLack(string field) => field is "TypeOfDataset" or "TypeOfQuestion" or "Synonym";
}

public class VocabularioDeLecturaPruebaG3to5QuestionData
{
    public int QuestionNumber;
    public string SkillName = "", TypeOfDataset = "", TypeOfQuestion = "", Target = "", Synonym = "", Distractor1 = "", Distractor2 = "";

    /// <summary>The sentence, with a gap or with the word that becomes one. Synonyms are asked for without a sentence, too.</summary>
    public string? ClozePassage;
}
