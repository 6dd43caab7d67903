namespace NV.Activities.WordPartsPractice;

public class WordPartsPractice : StressPractice<WordPartsPractice.WordPartsPracticeQuestionData>
{
    protected override void Carry(WordPartsPracticeQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        CarryWords();
    }

    public class WordPartsPracticeQuestionData : StressQuestion;
}
