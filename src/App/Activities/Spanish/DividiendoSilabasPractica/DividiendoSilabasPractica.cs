using System.Globalization;

namespace NV.Activities.DividiendoSilabasPractica;

/// <summary>Splits a word into its syllables.</summary>
public class DividiendoSilabasPractica : RockPractice<DividiendoSilabasPracticaQuestionData>
{
    protected override int PartCount => Question.NumberofSyllables;
    protected override bool EndsWithTheWord => false;
    protected override string IdOf(int part) => part.ToString(CultureInfo.InvariantCulture);
}

public class DividiendoSilabasPracticaQuestionData : RockQuestion
{
    public int NumberofSyllables;
}
