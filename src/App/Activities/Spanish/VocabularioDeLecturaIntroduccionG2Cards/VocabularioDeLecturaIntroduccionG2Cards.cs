namespace NV.Activities.VocabularioDeLecturaIntroduccionG2Cards;

/// <summary>Words with a right and a wrong example, and sentences with them that can begin and end in two ways.</summary>
public class VocabularioDeLecturaIntroduccionG2Cards : DatasetScript<QuestionData>
{
    protected internal override int FirstQuestion => 0;

    protected override void Carry(QuestionData question, int questionNumber)
    {
        if (question.WordSyllables == "") question.WordSyllables = question.TargetWord;
        base.Carry(question, questionNumber);
    }

    protected override bool MayLack(string field) => field is "WordSyllables" or "Beginning2" or "Ending2";
}

public class QuestionData
{
    public int QuestionNumber;
    [Variable("Data/TargetWord")] public string TargetWord = "";
    [Variable("Data/Syllables")] public string WordSyllables = "";
    [Variable("Data/TargetWordExplanation")] public string TargetWordExplanation = "";
    [Variable("Data/ExampleSentence")] public string ExampleSentence = "";
    [Variable("Data/NonExampleSentence")] public string NonExampleSentence = "";
    [Variable("Data/Beginning1")] public string Beginning1 = "";
    [Variable("Data/Beginning2")] public string Beginning2 = "";
    [Variable("Data/Middle")] public string Middle = "";
    [Variable("Data/Ending1")] public string Ending1 = "";
    [Variable("Data/Ending2")] public string Ending2 = "";
}
