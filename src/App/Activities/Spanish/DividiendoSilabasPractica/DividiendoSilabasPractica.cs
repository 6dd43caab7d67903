using System.Globalization;
using NV.Activities.DividiendoSonidosPractica;

namespace NV.Activities.DividiendoSilabasPractica;

/// <summary>Splits a word into its syllables.</summary>
public class DividiendoSilabasPractica : RockPractice<DividiendoSilabasPracticaQuestionData>
{
    int _numberOfSyllables;

    protected override int PartCount => _numberOfSyllables;
    protected override bool EndsWithTheWord => false;
    protected override string IdOf(int part) => part.ToString(CultureInfo.InvariantCulture);

    protected override void Take(DividiendoSilabasPracticaQuestionData question) => _numberOfSyllables = question.NumberofSyllables;

    protected override void Carry(DividiendoSilabasPracticaQuestionData question, int questionNumber)
    {
        if (question.NumberofSyllables <= 0) question.NumberofSyllables = question.Parts.Length;
        base.Carry(question, questionNumber);
    }
}

public class DividiendoSilabasPracticaQuestionData : RockQuestion
{
    public int NumberofSyllables;
}
