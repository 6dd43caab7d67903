using System.Globalization;
using NV.Activities.DividiendoSonidosPractica;

namespace NV.Activities.DividiendoSilabasPractica;

/// <summary>Splits a word into its syllables.</summary>
public class DividiendoSilabasPractica : RockPractice<DividiendoSilabasPracticaQuestionData>
{
    /// <summary>The words in their syllables, with '|' between them, for questions that only say how many there are.</summary>
    internal string[] _known = [];

    int _numberOfSyllables;

    protected override int PartCount => _numberOfSyllables;
    protected override bool EndsWithTheWord => false;
    protected override string IdOf(int part) => part.ToString(CultureInfo.InvariantCulture);

    protected override IEnumerable<DividiendoSilabasPracticaQuestionData> Read(int dataset)
    {
        var words = _known.Select(word => word.Split('|')).ToList();
        foreach (var question in base.Read(dataset))
        {
            if (question.Parts.Length == 0 && words.Find(word => word.Length == question.NumberofSyllables) is { } word)
            {
                words.Remove(word); // each comes once
                (question.Word, question.Parts) = (string.Concat(word), word);
            }
            yield return question;
        }
    }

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
