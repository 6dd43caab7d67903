using System.Globalization;
using System.Reflection;

namespace NV.Activities.Symphoneme;

/// <summary>One sound of a word is added, taken away or exchanged, and another word comes out.</summary>
public class Symphoneme : DatasetScript<Symphoneme.SymphonemeQuestionData>
{
    /// <summary>The number of boxes is written as text.</summary>
    protected internal override IEnumerable<FieldInfo> QuestionFields =>
        base.QuestionFields.Where(info => info.Name != nameof(SymphonemeQuestionData.NumberElkonin));

    protected override void Carry(SymphonemeQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        foreach (var sound in SoundsOf(question).Where(sound => sound.Letters == ""))
        {
            Log.Warning($"'{_json.Name}', question {NumberOf(questionNumber)}: '{sound.Field}' is missing.");
            LacksText = true;
        }
        _gameplayFSM.Set("ShowLetters", question.ShowLetters.ToUpperInvariant());
        _gameplayFSM.Set("Change", question switch
        {
            { AdditionTarget: "" } => $"– {question.Target2}", { Target2: "" } => $"+ {question.AdditionTarget}",
            _ => $"{question.Target2} → {question.AdditionTarget}",
        });
        if (int.TryParse(question.NumberElkonin, CultureInfo.InvariantCulture, out var boxes)) _gameplayFSM.Set("NumberElkonin", boxes);
        else Log.Error($"'{_json.Name}', question {questionNumber}: '{question.NumberElkonin}' is no number of boxes.");
    }

    /// <summary>What comes and what goes, as far as this kind of change needs it.</summary>
    static IEnumerable<(string Field, string Letters)> SoundsOf(SymphonemeQuestionData question)
    {
        if (question.AddDeleteSubstitute != "Delete") yield return (nameof(question.AdditionTarget), question.AdditionTarget);
        if (question.AddDeleteSubstitute != "Add") yield return (nameof(question.Target2), question.Target2);
    }

    protected override bool MayLack(string field) => field is nameof(SymphonemeQuestionData.AdditionTarget)
        or nameof(SymphonemeQuestionData.Target2) or nameof(SymphonemeQuestionData.ShowLetters);

    public class SymphonemeQuestionData
    {
        public int QuestionNumber;

        /// <summary>"Add", "Delete" or "Substitute".</summary>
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
