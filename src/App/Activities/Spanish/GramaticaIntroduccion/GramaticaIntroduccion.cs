namespace NV.Activities.GramaticaIntroduccion;

/// <summary>Introduces a rule with items of six kinds, each of which is played by a machine of its own.</summary>
public class GramaticaIntroduccion : DatasetScript<GramaticaIntroduccionQuestionData>
{
    const string Continue = "Continue";

    internal StateMachine _instructionAnimationFsm = null!, _reviewAnimationFsm = null!, _instructionScreenFsm = null!,
        _multipleChoiceFsm = null!, _sortFsm = null!, _twoChoicesFsm = null!, _outroFsm = null!;

    SceneObject? _lastPlayed;
    int _datasetNumber;

    protected internal override int FirstQuestion => 0;

    public override void SetupDataset(int dataset)
    {
        _datasetNumber = dataset;
        base.SetupDataset(dataset);
    }

    /// <summary>Hands an item to the machine that plays its kind; after the last one comes the end.</summary>
    public void RunQuestion(int questionIndex)
    {
        if (questionIndex >= _datasetData.Length)
        {
            Play(_outroFsm);
            return;
        }
        var question = _datasetData[questionIndex];
        var machine = MachineFor(question.QuestionType);
        Tell(machine, question);
        Play(machine);
        SetLastPlayedGameObject(machine.Object);
    }

    public void SetLastPlayedGameObject(SceneObject? lastPlayed) => _lastPlayed = lastPlayed;

    void Play(StateMachine machine)
    {
        machine.Set("PartLastPlayed", _lastPlayed);
        machine.SendKept(Continue); // it may just be handing back the item before
    }

    StateMachine MachineFor(string type)
    {
        switch (type)
        {
            case "InstructionalAnimation": return _instructionAnimationFsm;
            case "ReviewAnimation": return _reviewAnimationFsm;
            case "InstructionScreen": return _instructionScreenFsm;
            case "MultipleChoice": return _multipleChoiceFsm;
            case "TwoChoices": return _twoChoicesFsm;
            case "Sort": return _sortFsm;
            default:
                Log.Warning("Grammar Intro - Unknown question type.");
                return _outroFsm;
        }
    }

    /// <summary>Tells a machine the question: it learns only what it has a variable for.</summary>
    void Tell(StateMachine machine, GramaticaIntroduccionQuestionData question)
    {
        Set("Dataset", _datasetNumber);
        Set("QuestionText", question.QuestionText);
        Set("QuestionType", question.QuestionType);
        Set("Target", question.Target);
        Set("Distractor1", question.Distractor1);
        Set("Distractor2", question.Distractor2);
        Set("QuestionItems", question.QuestionItems.ToArray());
        Set("DisplayItems", question.DisplayItems.ToArray());
        Set("SortItemsA", question.SortItemsA.ToArray());
        Set("SortItemsB", question.SortItemsB.ToArray());
        Set("DropAreasText", question.DropAreasText.ToArray());
        Set("DragablesLeft", question.SortItemsA.ToArray());
        Set("DragablesRight", question.SortItemsB.ToArray());

        void Set<T>(string variable, T value)
        {
            if (machine.Has(variable)) machine.Set(variable, value);
        }
    }
}

public class GramaticaIntroduccionQuestionData : IChecksItself
{
    public int QuestionNumber;

    /// <summary>The kind of item that it is.</summary>
    [OneOf("InstructionalAnimation", "ReviewAnimation", "InstructionScreen", "MultipleChoice", "TwoChoices", "Sort")]
    public string QuestionType = "";
    public string QuestionText = "", Target = "", Distractor1 = "", Distractor2 = "";
    public List<string> QuestionItems = [], DisplayItems = [], SortItemsA = [], SortItemsB = [], DropAreasText = [];

    /// <summary>What the item lacks: each kind needs something else.</summary>
    string? IChecksItself.Fault => QuestionType switch
    {
        "Sort" => SortItemsA.Count == 0 ? Lacks(nameof(SortItemsA)) : SortItemsB.Count == 0 ? Lacks(nameof(SortItemsB))
            : DropAreasText.Count < 2 ? Lacks(nameof(DropAreasText)) : null,
        "MultipleChoice" or "TwoChoices" => QuestionText == "" ? Lacks(nameof(QuestionText)) : Target == "" ? Lacks(nameof(Target))
            : Distractor1 + Distractor2 == "" ? Lacks(nameof(Distractor1)) : null,
        _ => null,
    };

    static string Lacks(string field) => $"'{field}' is missing.";
}
