namespace NV.Activities.ContextClues;

/// <summary>Passages that tell in one of five ways what a word means. Datasets may be written in two forms.</summary>
public class ContextClues : DatasetScript<contextcluesQuestionData>
{
    /// <summary>How a passage explains a word.</summary>
    public enum Strategy { NearbyWords, Restatement, Example, Comparison, CauseEffect }

    internal StateMachine? _instructionFSM;

    ContextCluesDatasetData _data = new();

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "NumQuestions";

    public void SetFsmAsGameplayFsm(StateMachine fsm) => _gameplayFSM = fsm;

    /// <summary>Reads a dataset that is written as a whole.</summary>
    public void Setup(int datasetNum, StateMachine fsm)
    {
        _data = ParseJson(datasetNum);
        fsm.Set("Grade", _data.Grade);
        fsm.Set("IsAssessment", _data.Assessment);
        fsm.Set("IsFirstInGrade", _data.FirstInGrade);
        fsm.Set("NumQuestions", _data.Questions.Length);
    }

    /// <summary>Shows a question of such a dataset.</summary>
    public void LoadQuestion(int questionNumber, StateMachine fsm)
    {
        if (_data.Questions.ElementAtOrDefault(questionNumber) is not { } question)
        {
            Log.Error($"'{_json.Name}' has no question {questionNumber}.");
            return;
        }
        fsm.Set("Passage", question.Passage);
        fsm.Set("TargetWord", question.TargetWord);
        fsm.Set("Definition", question.Definition);
        fsm.Set("ContextClues", question.ContextClues);
        fsm.Set("Distractors", Written(question.Distractors));
        fsm.Set("SkillName", GetScoreName(question.Strategy));
        fsm.Set("Strategy", (Strategy)question.Strategy);
    }

    /// <summary>Reads the questions. What holds for all of them stands in each, or in the dataset.</summary>
    protected override IEnumerable<contextcluesQuestionData> Read(int dataset)
    {
        if (base.Read(dataset).ToList() is { Count: > 0 } questions) return questions;
        ContextCluesDatasetData whole;
        try { whole = ParseJson(dataset); }
        catch (KeyNotFoundException) { return []; }
        return whole.Questions.Select(question => new contextcluesQuestionData
        {
            Grade = whole.Grade, Assessment = whole.Assessment, FirstInGrade = whole.FirstInGrade, Strategy = question.Strategy,
            Passage = question.Passage, TargetWord = question.TargetWord, ContextClues = question.ContextClues,
            Definition = question.Definition, Distractors = question.Distractors,
        });
    }

    public ContextCluesDatasetData ParseJson(int dataset) =>
        JsonRecord.Read<ContextCluesDatasetData>(JSONHelper.GetStandardizedDatasetString(_json.Text, dataset));

    /// <summary>The skill for which answers count.</summary>
    public string GetScoreName(int strategy) => (Strategy)strategy switch
    {
        Strategy.NearbyWords => "context_strategies_sentence",
        Strategy.Restatement => "context_strategies_restatement_definition",
        Strategy.Example => "context_strategies_example",
        Strategy.Comparison => "context_strategies_comparison",
        Strategy.CauseEffect => "context_strategies_cause_effect",
        _ => "unknown",
    };

    protected override void Carry(contextcluesQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        Write("Strategy", (Strategy)question.Strategy);
        Write("SkillName", GetScoreName(question.Strategy));
        Write("Distractors", Written(question.Distractors));
    }

    static string[] Written(string[] texts) => [.. texts.Where(text => !string.IsNullOrEmpty(text))];
}

public class ContextCluesDatasetData
{
    public int Grade;
    public bool Assessment, FirstInGrade;
    public ContextCluesQuestionData[] Questions = [];
}

public class ContextCluesQuestionData
{
    /// <summary>The number of a <see cref="ContextClues.Strategy"/>.</summary>
    public int Strategy;
    public string Passage = "", TargetWord = "";

    /// <summary>The parts of the passage that tell what the word means.</summary>
    public string[] ContextClues = [];
    public string Definition = "";
    public string[] Distractors = [];
}

public class contextcluesQuestionData
{
    [Variable] public int QuestionNumber, Grade;
    [Variable("IsAssessment"), Variable("IsTest", OfFirst = true)] public bool Assessment;
    [Variable, Variable("IsFirstInGrade", OfFirst = true)] public bool FirstInGrade;
    public int Strategy;
    [Variable] public string Passage = "", TargetWord = "";
    [Variable] public string[] ContextClues = [];
    [Variable] public string Definition = "";
    public string[] Distractors = [];
}
