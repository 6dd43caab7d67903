using System.Globalization;
using System.Reflection;

namespace NV.Activities.Symphoneme;

/// <summary>Asks for a sound that is added, taken away or exchanged, so that another word comes out.</summary>
public class Symphoneme : DatasetScript<Symphoneme.SymphonemeQuestionData>
{
    /// <summary>The fields of a question without the number of boxes, which is written as text.</summary>
    protected internal override IEnumerable<FieldInfo> QuestionFields =>
        base.QuestionFields.Where(info => info.Name != nameof(SymphonemeQuestionData.NumberElkonin));

    protected override void Carry(SymphonemeQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        var (kind, comes, goes) = ChangeIn(question);
        if (comes + goes == "") Lacks("no sound changes between 'GivenWord' and 'FinalWord'");
        _gameplayFSM.Set("ShowLetters", question.ShowLetters.ToUpperInvariant());
        _gameplayFSM.Set("Kind", kind);
        _gameplayFSM.Set("Change", kind switch { "Add" => $"+ {comes}", "Delete" => $"– {goes}", _ => $"{goes} → {comes}" });
        var isNumber = int.TryParse(question.NumberElkonin, CultureInfo.InvariantCulture, out var boxes);
        _gameplayFSM.Set("NumberElkonin", boxes);
        if (!isNumber) Log.Warning($"'{_json.Name}', question {NumberOf(questionNumber)}: '{question.NumberElkonin}' is no number of boxes.");
    }

    /// <summary>
    /// The kind of change, however it is written, and the sounds that come and go; none where one is missing. Which of them there are tells
    /// the kind, too.
    /// </summary>
    static (string Kind, string Comes, string Goes) ChangeIn(SymphonemeQuestionData question)
    {
        var (comes, goes) = (question.AdditionTarget, question.Target2);
        return (question.AddDeleteSubstitute.ToLowerInvariant(), comes, goes) switch
        {
            (['a', ..], _, _) => ("Add", comes != "" ? comes : goes, ""),
            (['d', ..], _, _) => ("Delete", "", goes != "" ? goes : comes),
            (['s', ..], "", _) or (['s', ..], _, "") => ("Substitute", "", ""),
            (_, _, "") => ("Add", comes, ""),
            (_, "", _) => ("Delete", "", goes),
            _ => ("Substitute", comes, goes),
        };
    }

    protected override bool MayLack(string field) => field is not (nameof(SymphonemeQuestionData.FinalWord)
        or nameof(SymphonemeQuestionData.GivenWord) or nameof(SymphonemeQuestionData.SkillName));

    public class SymphonemeQuestionData
    {
        public int QuestionNumber;

        /// <summary>What happens to the sound: "Add", "Delete" or "Substitute", or a word that begins like them.</summary>
        public string AddDeleteSubstitute = "";
        public string SkillName = "", ShowLetters = "";

        /// <summary>
        /// The sound's place in the word, and how many sounds that one has: the given word if one is taken away, else the new one.
        /// </summary>
        public string TargetPhonemePosition = "", NumberElkonin = "";
        public string FinalWord = "", GivenWord = "";

        /// <summary>The sound that comes, and the one that goes.</summary>
        public string AdditionTarget = "", Target2 = "";
        public string Distractor1 = "", Distractor2 = "", Distractor3 = "";
    }
}
