namespace NV.Activities.superlaboratoriodeletras;

/// <summary>A monster is built with letters from a dataset, each asked for as often as that says.</summary>
public class SuperLaboratorioDeLetras : BuildAMonster.BuildAMonster
{
    /// <summary>One turn of a question, which is counted from 1.</summary>
    sealed record DataTuple(int QuestionIndex, string[] Choices);

    internal const string SilentH = "La hache no suena.";

    internal TextAsset _json = null!;

    List<superlaboratoriodeletrasQuestionData> _datasetData = [];
    Queue<DataTuple> _roundChoices = new();
    DataTuple _passData = new(0, [""]);
    string _skillName = "";

    public override int Turns => _datasetData.Sum(question => question.NumberofTimestoPresentQuestion);

    public override int NumberOf(int turn) => _roundChoices.TryPeek(out var next) ? next.QuestionIndex : turn;

    public override string SkillName => _skillName;

    public override string Remark => IsLetterH() ? SilentH : "";

    internal static string SkillOf(string letter) => letter + "_lettersound";

    public override void SetupData(int dataset)
    {
        _datasetData = JSONHelper.GetDatasetQuestionData<superlaboratoriodeletrasQuestionData>(_json.Text, dataset,
            "superlaboratoriodeletras");
        List<DataTuple> turns = [.. _datasetData.SelectMany(question => Enumerable.Repeat(
            new DataTuple(question.PlaceInData, question.Choices), question.NumberofTimestoPresentQuestion))];
        turns.Shuffle();
        _roundChoices = new(turns);
    }

    /// <summary>Offers the letters of the next turn; after the last one, the same again.</summary>
    public override IEnumerator<Wait> SetChoices()
    {
        if (_roundChoices.TryDequeue(out var next)) _passData = next;
        else Log.Warning("All letters have been asked for.");
        _choices = _passData.Choices;
        _skillName = SkillOf(_choices[0]);
        return base.SetChoices();
    }

    /// <summary>The name of a letter's sound: the letter itself, wherever its question stands in the data.</summary>
    public override string SoundOf(SceneObject letter) => letter.Get<ChoiceCard>()!.Word;

    public override string GetChoiceAudioName(SceneObject clickable) =>
        Array.IndexOf(_passData.Choices, clickable.Get<ChoiceCard>()!.Word) is not 0 and var wrong
            ? string.Create(null, $"distractor{wrong}audio{_passData.QuestionIndex}") : GetCorrectSoundName();

    public string GetCorrectSoundName() => string.Create(null, $"targetletteraudio{_passData.QuestionIndex}");

    /// <summary>Whether the letter is an h, which makes no sound of its own.</summary>
    public bool IsLetterH() => _passData.Choices[0].Equals("h", StringComparison.OrdinalIgnoreCase);
}

public class superlaboratoriodeletrasQuestionData : IChecksItself
{
    public int QuestionNumber;

    /// <summary>How many times a question comes: once, where the data don't say it.</summary>
    public int NumberofTimestoPresentQuestion = 1;

    /// <summary>The question's place in the data, by which content knows its clips.</summary>
    [Place, NonSerialized] public int PlaceInData;
    [Needed] public string TargetLetter = "";
    public string Distractor1 = "", Distractor2 = "", Distractor3 = "", Distractor4 = "";

    string? IChecksItself.Fault =>
        NumberofTimestoPresentQuestion > 0 ? null : $"'{nameof(NumberofTimestoPresentQuestion)}' is {NumberofTimestoPresentQuestion}.";

    internal string[] Choices => [TargetLetter, Distractor1, Distractor2, Distractor3, Distractor4];
}
