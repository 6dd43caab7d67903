using NV.Input;

namespace NV.Activities.RaicesCulturales;

/// <summary>
/// Two questions about a country. Their answers are texts, pictures or sounds, of which one or several are right.
/// </summary>
public class RaicesCulturales : DatasetScript<RaicesCulturalesQuestionData>
{
    internal const string OneRight = "MultiChoice";
    const string Unselected = " unselected";

    /// <summary>The number of the first wrong answer where several are right.</summary>
    const int MostRight = 3;

    /// <summary>The machines that learn which kind of answer is in play: where one is right, and where several are.</summary>
    internal StateMachine? _multichoiceFSM, _multiselectFSM;

    /// <summary>Shows the country; what frames it is its child "Outline".</summary>
    internal SceneObject countryTarget = null!;
    internal SceneObject[] optionGos = [];

    int questionNumber;

    public string AnswerType => Has("Corrects") ? "Text" : Has($"CorrectSprites_q{questionNumber}") ? "Image" : "Audio";

    /// <summary>How many options the present question needs, also those that it leaves free.</summary>
    public int MostOptions => Has("Corrects") ? FirstWrong + Texts("Distractors").Length : FirstWrong + Texts("DistractorsAltText").Length;

    int FirstWrong => _gameplayFSM.Get<string>("QuestionType") == OneRight ? 1
        : Math.Max(MostRight, Math.Max(Texts("Corrects").Length, Texts("CorrectsAltText").Length));

    /// <summary>Writes the answers of the question on the options, and marks them.</summary>
    public void InitializeOptionsData(SceneObject optionsParent)
    {
        for (var number = 1; number <= 2; number++) CountOptions(number);
        optionGos = [.. optionsParent.Children];
        var named = Has("Corrects") ? "" : "AltText";
        string[] right = Texts("Corrects" + named), wrong = Texts("Distractors" + named);
        var firstWrong = FirstWrong;
        foreach (var (i, option) in optionGos.Index())
        {
            var text = (i < firstWrong ? right.ElementAtOrDefault(i) : wrong.ElementAtOrDefault(i - firstWrong)) ?? "";
            option.GetBelow<SmartText>(withInactive: true)!.SetText(text, true);
            option.GetBelow<ScreenReaderElement>(withInactive: true)?.Text = text + (named == "" ? Unselected : "");
            CorrectAnswer.Mark(option, i < firstWrong && text != "");
        }
    }

    public void SetAnswerType()
    {
        foreach (var machine in (StateMachine?[])[_multichoiceFSM, _multiselectFSM]) machine.Live?.Set("AnswerType", AnswerType);
    }

    /// <summary>Frames the country while the screen reader is there: its own outline takes the place of the reader's frame.</summary>
    public void Highlight(bool b, SceneObject? selectionSource) => countryTarget.Child("Outline")?.IsActive = b;

    protected override bool MayLack(string field) => true;

    protected override void Carry(RaicesCulturalesQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        this.questionNumber = question.QuestionNumber;
    }

    void CountOptions(int number)
    {
        if (_datasetData.ElementAtOrDefault(number - 1) is not { } question) return;
        var kind = question.Corrects.Length > 0 ? "" : Has($"CorrectSprites_q{number}") ? $"Sprites_q{number}" : $"Audios_q{number}";
        var (right, wrong) = kind == "" ? (question.Corrects.Length, question.Distractors.Length)
            : (Count("Correct" + kind), Count("Distractor" + kind));
        if (question.QuestionType != OneRight) _gameplayFSM.Set($"MS/Q{number}/CorrectsCount", right);
        _gameplayFSM.Set($"{(question.QuestionType == OneRight ? "MC" : "MS")}/Q{number}/DistractorsCount", wrong);
    }

    string[] Texts(string variable) => _gameplayFSM.Get<string[]>(variable) ?? [];
    int Count(string variable) => (_gameplayFSM.Find(variable)?.Boxed as Array)?.Length ?? 0;
    bool Has(string variable) => Count(variable) > 0;
}

public class RaicesCulturalesQuestionData
{
    public int DataSet;
    [Variable] public int QuestionNumber;
    [Variable] public string SkillName = "", Question = "";

    /// <summary>The kind of question: "MultiChoice" where one answer is right.</summary>
    [Variable, OneOf(RaicesCulturales.OneRight)] public string QuestionType = "";

    /// <summary>The answers, right and wrong. Where they are pictures or sounds, there are only their names.</summary>
    [Variable] public string[] Corrects = [], CorrectsAltText = [], Distractors = [], DistractorsAltText = [];
}
