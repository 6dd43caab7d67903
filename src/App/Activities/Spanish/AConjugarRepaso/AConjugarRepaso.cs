using System.Reflection;

namespace NV.Activities.aconjugarrepaso;

/// <summary>Forms of verbs to be looked at again, each with its ending marked.</summary>
public class AConjugarRepaso : DatasetScript<AConjugarRepaso.aconjugarrepasoQuestionData>
{
    /// <summary>The tag after which no text can be seen.</summary>
    const string Invisible = "<alpha=#00>";

    internal StateMachine[] _gameplayFSMs = [];

    /// <summary>What the present question is about: "yo salto".</summary>
    public string Spoken { get; private set; } = "";

    /// <summary>What is asked for: "yo … (saltar)".</summary>
    public string Asked { get; private set; } = "";

    /// <summary>The forms of the question's verb: those of others would differ in more than the ending.</summary>
    public string[] Forms { get; private set; } = [];

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];
    protected override StateMachine[] Machines => _gameplayFSMs;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is [var first, ..]) _gameplayFSMs[0].Set("IsReviewDataset", first.IsReviewDataset);
    }

    protected override void Carry(aconjugarrepasoQuestionData question, int questionNumber)
    {
        Spoken = $"{question.Pronoun} {question.Conjugation}";
        Asked = $"{question.Pronoun} … ({question.Verb})";
        Forms = [.. _datasetData.Where(other => other.Verb.Says(question.Verb)).Select(other => other.Conjugation)
            .Distinct(Wording.Comparer)];
        if (Forms.Length < 2) Forms = AllTexts(nameof(question.Conjugation));
        foreach (var machine in _gameplayFSMs)
        {
            machine.Set("Pronoun", question.Pronoun);
            machine.Set("Verb", question.Verb);
            machine.Set("VideoName", question.VideoName == "" ? "" : $"targetpronounverb_q{questionNumber + 1}");
            machine.Set("Conjugation", $"{question.Stem}<link=\"part\">{question.Ending}</link>");
            machine.Set("Hidden", Invisible + question.Conjugation);
        }
    }

    protected override bool MayLack(string field) => field is "VideoName" or "Stem" or "Ending";

    public class aconjugarrepasoQuestionData : IAfterDeserialize
    {
        public int QuestionNumber;
        public bool IsReviewDataset;
        public string SkillName = "", Stem = "", Ending = "", Verb = "", Pronoun = "", VideoName = "", Conjugation = "";

        void IAfterDeserialize.AfterDeserialize()
        {
            if (Conjugation == "") Conjugation = Stem + Ending;
            else if (Stem == "" && Conjugation.EndsWith(Ending, StringComparison.Ordinal)) Stem = Conjugation[..^Ending.Length];
            else if (Ending == "" && Conjugation.StartsWith(Stem, StringComparison.Ordinal)) Ending = Conjugation[Stem.Length..];
        }
    }
}
