using System.Reflection;
using NV.Activities;
using NV.Input;

namespace NV.PalabrasPolisilabas;

/// <summary>Long words on three blocks.</summary>
public class PalabrasPolisilabas : DatasetScript<PalabrasPolisilabas.PalabrasPolisilabasQuestionData>
{
    internal SceneObject[] _optionBlocks = [];

    /// <summary>The rows, one for each question that went wrong, with a block for each of its words.</summary>
    internal SceneObject[] _rows = [];
    internal Picture _lightBlock = null!;

    readonly List<string> _targets = [];
    readonly List<(int Question, string[] Options)> _missed = [];

    public bool isAccessibility { get; private set; }

    protected internal override string CountVariable => "totalQuestions";
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _targets.Clear();
        _missed.Clear();
        if (dataset is < 1 or > 3 || _datasetData is not [var first, ..]) return;
        var parts = first.InstructionSlowWord.Split('|', StringSplitOptions.TrimEntries);
        _gameplayFSM.Set("instructSplitWord", string.Join("   ", parts));
        _gameplayFSM.Set("instructWholeWord", string.Concat(parts));
    }

    /// <summary>Lights the right word of a question, counted from 0, in the row for it.</summary>
    public void SetupIncorrectRowReview(SceneObject incorrectRow, int incorrectRowNum, Picture lightBlock)
    {
        foreach (var block in incorrectRow.Children)
            if (block.GetBelow<SmartText>(withInactive: true)?.Text == _targets.ElementAtOrDefault(incorrectRowNum))
                block.GetBelow<Sprite>(withInactive: true)?.Picture = lightBlock;
    }

    /// <summary>Remembers the present question, which the child didn't know at once.</summary>
    public void Miss()
    {
        if (_missed.Exists(known => known.Question == _targets.Count - 1)) return;
        _missed.Add((_targets.Count - 1, _gameplayFSM.Get<string[]>("optionTexts") ?? []));
    }

    public bool HasMissed => _missed.Count > 0;

    /// <summary>Shows a row with the words of each question that went wrong, and says the right one.</summary>
    public IEnumerator<Wait> ShowMissed()
    {
        _rows = _rows.Grown(_missed.Count);
        foreach (var (row, (question, options)) in _rows.Zip(_missed))
        {
            row.IsActive = true;
            foreach (var (block, option) in row.Children.Zip(options))
                block.GetBelow<SmartText>(withInactive: true)!.SetText(option, true);
            SetupIncorrectRowReview(row, question, _lightBlock);
            yield return Start(SpokenText.Say(_targets[question]));
        }
    }

    public void CheckAccessibility() => isAccessibility = ScreenReader.IsOn;

    protected override void Carry(PalabrasPolisilabasQuestionData question, int questionNumber)
    {
        _gameplayFSM.Set("skillName", question.SkillName);
        _targets.Add(question.Target);
        string[] options = [question.Target, question.Distractor1, question.Distractor2];
        options.Shuffle();
        _gameplayFSM.Set("optionTexts", options);
        _gameplayFSM.Set("target", question.Target);
        foreach (var (block, option) in _optionBlocks.Zip(options))
        {
            block.GetBelow<SmartText>(withInactive: true)?.SetText(option, true);
            CorrectAnswer.Mark(block, option.Says(question.Target));
        }
    }

    protected override bool MayLack(string field) => field == nameof(PalabrasPolisilabasQuestionData.InstructionSlowWord);

    public class PalabrasPolisilabasQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "";

        /// <summary>A word in its syllables, with '|' between them, to show what is meant.</summary>
        public string InstructionSlowWord = "";
        public string Target = "", Distractor1 = "", Distractor2 = "";
    }
}
