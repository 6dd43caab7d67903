using NV.Activities.AcentuacionPractica;

namespace NV.Activities.WordPartsPractice;

public class WordPartsPractice : StressPractice<WordPartsPractice.WordPartsPracticeQuestionData>
{
    public class WordPartsPracticeQuestionData : StressQuestion;
}
