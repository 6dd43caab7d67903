using System.Collections;
using System.Globalization;
using System.Reflection;

namespace NV.Activities;

/// <summary>What machines call in any script with questions, and what the kit builds upon.</summary>
public abstract class DatasetScript : Component
{
    /// <summary>A dataset with fewer words takes some of others, so that there is something to choose from.</summary>
    internal const int LeastToOffer = 3;

    /// <summary>The activity's questions, by dataset.</summary>
    internal TextAsset _json = null!;

    /// <summary>Judges, scores and leads on; it has a variable for all that a question says.</summary>
    internal StateMachine _gameplayFSM = null!;

    /// <summary>The number by which machines ask for the first question.</summary>
    protected internal virtual int FirstQuestion => 1;

    /// <summary>The variable that gets the number of questions; null where there is always one.</summary>
    protected internal virtual string? CountVariable => "TotalQuestions";

    /// <summary>What the variables of a question's fields have before their names.</summary>
    protected internal virtual string Prefix => "";

    /// <summary>How often the child answers before the next question comes.</summary>
    protected internal virtual int AnswersPerQuestion => _exercises;

    /// <summary>How many exercises each question has. The scene says it.</summary>
    internal int _exercises = 1;

    /// <summary>How often the child answers in the whole dataset.</summary>
    public abstract int AnswersInAll { get; }

    public int QuestionsInAll => AnswersInAll / AnswersPerQuestion;

    /// <summary>The number of questions that have all texts they need.</summary>
    public abstract int QuestionsToAsk { get; }

    /// <summary>The fields of a question that the scene uses; where it names none, any may be needed.</summary>
    internal List<string> _used = [];

    /// <summary>
    /// Fields that may be missing without costing the whole question: only some of its exercises need them, or the scene writes them
    /// itself.
    /// </summary>
    internal List<string> _spared = [];

    /// <summary>
    /// The present question can't be asked, because a text is missing that the scene uses. Missing wrong answers don't count: there may be
    /// fewer of them.
    /// </summary>
    public bool LacksText { get; protected set; }

    /// <summary>Whether a field of the data says what an answer counts for; it may name several skills.</summary>
    internal static bool IsSkill(string field) => field.Contains("skill", StringComparison.OrdinalIgnoreCase);

    /// <summary>The skills that a text names. Where data come out of a spreadsheet, "NaN" stands for none.</summary>
    internal static IEnumerable<string> SkillsNamed(string text) =>
        text.Split([',', ';'], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Where(skill => !skill.Says("NaN"));

    /// <summary>The fields whose text is missing in a question, without those that are declared optional.</summary>
    internal abstract IEnumerable<string> Missing(object question);

    /// <summary>Whether an exercise that uses this field can't be asked without it.</summary>
    internal abstract bool CantLack(string field);

    /// <summary>What answers to the present question count for, if the data say so.</summary>
    internal abstract IEnumerable<string> Skills { get; }

    /// <summary>The fields of a question; each goes into the variable of its name.</summary>
    protected internal abstract IEnumerable<FieldInfo> QuestionFields { get; }

    /// <summary>All that the script writes for the machine to read.</summary>
    protected internal abstract IReadOnlyList<QuestionVariable> Variables { get; }

    /// <summary>The machines that learn what a question says; each gets what it has a variable for.</summary>
    protected virtual StateMachine[] Machines => [_gameplayFSM];

    /// <summary>The record of a question.</summary>
    protected internal abstract Type QuestionType { get; }

    public abstract void SetupDataset(int dataset);

    /// <summary>Sets a dataset up: some scenes call the method by this name.</summary>
    public virtual void Setup(int dataset) => SetupDataset(dataset);

    public abstract void SetupQuestion(int questionNumber);

    /// <summary>The present question's own number, from 1 on, whatever its turn; just that where the script hasn't set any up.</summary>
    public abstract int NumberOf(int turn);

    /// <summary>
    /// What all questions of the dataset say in one field. Where that leaves too little to choose from, those of other datasets follow.
    /// </summary>
    public abstract string[] AllTexts(string field);

    /// <summary>Where a scene finds a field of the present question that has no variable of its own.</summary>
    internal static string VariableOf(string field) => "Question." + field;

    /// <summary>Passes over the present question, which can't be asked; the log says why.</summary>
    protected void Lacks(string reason)
    {
        LacksText = true;
        PassOver.Because(reason);
    }

    protected void Write(string variable, object? value)
    {
        foreach (var machine in Machines.Where(machine => machine.Has(variable)).DefaultIfEmpty(_gameplayFSM)) machine.Set(variable, value);
    }
}

/// <summary>
/// Carries the questions of a dataset into the variables of a machine. The fields of a question are named like the keys of its data,
/// and so are the variables, unless a <see cref="VariableAttribute"/> says otherwise; a text that may be missing is declared nullable.
/// </summary>
public abstract class DatasetScript<T> : DatasetScript where T : new()
{
    /// <summary>Parts of the names that content gives to fields with wrong answers, misspellings included.</summary>
    static readonly string[] _wrongAnswers = ["distract", "distrat", "incorrect", "inorrect", "wrong"];

    /// <summary>The fields that are declared nullable: the data may leave them out.</summary>
    static readonly HashSet<string> _optional = [.. typeof(T).GetFields().Where(field =>
        new NullabilityInfoContext().Create(field).WriteState == NullabilityState.Nullable).Select(field => field.Name)];

    protected T[] _datasetData = [];

    /// <summary>
    /// Tells what holds for the whole dataset: the first question, unless that lacks something of it and a later one doesn't.
    /// </summary>
    protected T? _leading;

    IReadOnlyList<QuestionVariable>? _variables;
    Dictionary<object, int> _numbers = [];
    int _dataset;
    T? _asked;

    public override int AnswersInAll => _datasetData.Length * AnswersPerQuestion;

    public override int QuestionsToAsk => _datasetData.Count(question => !Missing(question!).Any(IsNeeded));

    internal override IEnumerable<string> Missing(object question) => typeof(T).GetFields().Where(field =>
        field.GetValue(_leading != null && HoldsForAll(field) ? _leading : question) is "" && !_optional.Contains(field.Name)
            && !MayLack(field.Name)).Select(field => field.Name);

    internal override bool CantLack(string field) => !_optional.Contains(field) && !MayLack(field) && !IsWrongAnswer(field)
        && !IsTitle(field) && !IsSkill(field);

    /// <summary>Tells the log what the dataset as a whole lacks, where each exercise looks for itself whether it can be asked.</summary>
    protected void TellGaps()
    {
        foreach (var field in typeof(T).GetFields())
            if (_leading != null && HoldsForAll(field) && !_optional.Contains(field.Name)
                && field.GetValue(_leading) is "" or ICollection { Count: 0 })
                Log.Warning($"'{_json.Name}', dataset {_dataset}: '{field.Name}' is missing.");
    }

    /// <summary>Whether one question says this field for the whole dataset.</summary>
    bool HoldsForAll(FieldInfo field) => Variables.Any(variable => variable.OfFirst && variable.Members.Contains(field));

    internal override IEnumerable<string> Skills => _asked == null ? [] : typeof(T).GetFields().Where(said => IsSkill(said.Name))
        .Select(said => said.GetValue(_asked)).OfType<string>().SelectMany(SkillsNamed);

    protected internal override Type QuestionType => typeof(T);

    protected internal override IEnumerable<FieldInfo> QuestionFields => typeof(T).GetFields(BindingFlags.Instance | BindingFlags.Public);

    protected internal override IReadOnlyList<QuestionVariable> Variables => _variables ??=
        QuestionVariable.NamedIn(typeof(T)) is { Count: > 0 } named ? named
            : [.. QuestionFields.Select(said => new QuestionVariable(Prefix + said.Name, [said]))];

    /// <summary>Reads the questions of one dataset, once, before the first question.</summary>
    public override void SetupDataset(int dataset)
    {
        _dataset = dataset;
        _datasetData = [.. Read(dataset)];
        _numbers = Numbered(_datasetData);
        _datasetData = [.. _datasetData.Where(IsInLists)];
        if (_datasetData.Length == 0) Log.Error($"'{_json.Name}' has no questions in dataset {dataset}.");
        if (CountVariable != null) _gameplayFSM.Set(CountVariable, _datasetData.Length);
        foreach (var variable in Variables.Where(variable => variable.OfAll))
            Write(variable.Name, _datasetData.Select(question => variable.ValueIn(question!) as string).ToArray());
        var forAll = Variables.Where(variable => variable.OfFirst).ToList();
        _leading = _datasetData.MinBy(question => forAll.Sum(variable => variable.Members.Count(member => !_optional.Contains(member.Name)
            && !IsWrongAnswer(member.Name) && QuestionVariable.ValueOf(member, question!) is "" or ICollection { Count: 0 })));
        if (_leading is { } leading)
            foreach (var variable in forAll) Write(variable.Name, variable.ValueIn(leading));
    }

    public override int NumberOf(int turn) => _asked != null && _numbers.TryGetValue(_asked, out var number) ? number : turn;

    /// <summary>The own number of any question.</summary>
    protected int NumberIn(T question) => _numbers[question!];

    /// <summary>
    /// Whether a question says something in the fields that become lists. One that doesn't is left out, so that the lists have no holes.
    /// </summary>
    bool IsInLists(T question)
    {
        var texts = Variables.Where(variable => variable.OfAll && !IsSkill(variable.Members[0].Name)).ToList();
        if (texts.Count == 0 || texts.Exists(text => text.ValueIn(question!) is not "")) return true;
        Log.Warning($"'{_json.Name}', dataset {_dataset}: question {_numbers[question!]} says nothing, and is left out.");
        return false;
    }

    /// <summary>Numbers questions as the data do. If two have the same number there, all are numbered by their places.</summary>
    static Dictionary<object, int> Numbered(T[] questions)
    {
        var field = typeof(T).GetField("QuestionNumber");
        var numbers = Array.ConvertAll(questions, question =>
            int.TryParse($"{field?.GetValue(question)}", CultureInfo.InvariantCulture, out var number) ? number : 0);
        if (!AreOwn()) numbers = Array.ConvertAll(questions, question => JsonRecord.PlaceOf(question!));
        var areOwn = AreOwn();
        return questions.Index().ToDictionary(question => (object)question.Item!,
            question => areOwn ? numbers[question.Index] : question.Index + 1,
            ReferenceEqualityComparer.Instance);

        bool AreOwn() => Array.TrueForAll(numbers, number => number > 0) && numbers.Distinct().Count() == numbers.Length;
    }

    /// <summary>Takes the questions out of the data.</summary>
    protected virtual IEnumerable<T> Read(int dataset) => JSONHelper.GetDatasetQuestionData<T>(_json.Text, dataset, _json.Name);

    /// <summary>Shows one question to the machine. There must be one of that number; else all stays as it is.</summary>
    public override void SetupQuestion(int questionNumber)
    {
        var index = questionNumber - FirstQuestion;
        if (index < 0 || index >= _datasetData.Length)
        {
            Log.Error($"'{_json.Name}', dataset {_dataset}: there is no question {questionNumber}.");
            return;
        }
        var question = _asked = _datasetData[index];
        LacksText = false;
        foreach (var field in Missing(question!))
        {
            Log.Warning($"'{_json.Name}', dataset {_dataset}, question {_numbers[question!]}: '{field}' is missing.");
            if (IsNeeded(field)) Lacks($"'{field}' is missing");
        }
        foreach (var skill in Variables.Where(variable => !variable.OfAll && !variable.OfFirst && IsSkill(variable.Members[0].Name)))
            if (_gameplayFSM.Has(skill.Name)) Write(skill.Name, skill.ValueIn(question!)); // whatever a script carries itself
        Carry(question, questionNumber);
        foreach (var field in typeof(T).GetFields())
            if (_gameplayFSM.Has(VariableOf(field.Name))) _gameplayFSM.Set(VariableOf(field.Name), field.GetValue(question) ?? "");
    }

    public override string[] AllTexts(string field)
    {
        var said = typeof(T).GetField(field)!;
        string[] own = TextsOf(_datasetData);
        return own.Distinct().Count() >= LeastToOffer ? own
            : [.. own, .. JSONHelper.DatasetsIn(_json.Text).Where(dataset => dataset != _dataset)
                .SelectMany(dataset => TextsOf(Read(dataset)))];

        string[] TextsOf(IEnumerable<T> questions) => [.. questions.Select(question => (string?)said.GetValue(question) ?? "")];
    }

    /// <summary>Writes what a question says into the variables.</summary>
    protected virtual void Carry(T question, int questionNumber)
    {
        foreach (var variable in Variables)
            if (!variable.OfAll && !variable.OfFirst) Write(variable.Name, variable.ValueIn(question!));
    }

    /// <summary>Whether a field must be filled. Without a skill an answer counts for none.</summary>
    bool IsNeeded(string field) => (_used.Count == 0 || _used.Contains(field)) && !_spared.Contains(field) && CantLack(field);

    /// <summary>Whether a field is a title, which stands beside what it belongs to.</summary>
    static bool IsTitle(string field) => field.EndsWith("Title", StringComparison.Ordinal);

    static bool IsWrongAnswer(string field) => _wrongAnswers.Any(name => field.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Whether a text may be empty.</summary>
    protected virtual bool MayLack(string field) => false;
}
