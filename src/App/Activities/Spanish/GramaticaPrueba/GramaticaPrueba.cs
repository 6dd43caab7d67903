using NV.Network.Cloud.Session;

namespace NV.Activities.GramaticaPrueba;

/// <summary>Asks for up to four words among six.</summary>
public class GramaticaPrueba : DatasetScript<GramaticaPrueba.gramaticapruebaQuestionData>
{
    /// <summary>How large boxes are that have no first word, since they hold single signs; and how large all others are.</summary>
    static readonly Vector2 _smallBox = new(100), _box = new(200, 65);

    /// <summary>The pictures, each seen with the questions that say one of the words in its name.</summary>
    internal Image[] _questionImages = [];

    /// <summary>The texts in the boxes: what is to be found, and two others.</summary>
    internal SmartText[] _questionText = [];

    protected internal override int FirstQuestion => 0;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set("GrammarConcept", _datasetData.FirstOrDefault()?.GrammarConcept ?? "");
    }

    /// <summary>Gives every box this size.</summary>
    public void SizeItemBoxes(Vector2 size)
    {
        foreach (var text in _questionText) text.Object.Parent!.Rectangle!.Size = size;
    }

    public void LogToKibana(string message)
    {
        if (SessionData.Instance.SessionActive) LogHandler.ForceLog(new LogEntry { Message = message });
    }

    /// <summary>The prompt, or what the dataset is about.</summary>
    public string Asked { get; private set; } = "";

    protected override bool MayLack(string field) => field != "SkillName";

    protected override void Carry(gramaticapruebaQuestionData question, int questionNumber)
    {
        _gameplayFSM.Set("SkillName", question.SkillName);
        _gameplayFSM.Set("Prompt", question.Prompt);
        _gameplayFSM.Set("NumberOfTargets", question.NumberOfTargets);
        string[] said = [question.Prompt, question.GrammarConcept, .. _datasetData.Select(other => other.GrammarConcept)];
        Asked = said.FirstOrDefault(text => text != "", "");
        LacksText = false;
        if (Asked == "") Lacks("'Prompt' and 'GrammarConcept' are missing");
        SizeItemBoxes(question.Target1 == "" ? _smallBox : _box);
        string[] words = [question.Target1, question.Target2, question.Target3, question.Target4, question.Distractor1,
            question.Distractor2];
        foreach (var (text, word) in _questionText.Zip(words))
        {
            text.SetText(word, raiseEvent: true);
            text.Object.Parent!.IsActive = word != "";
        }
        foreach (var image in _questionImages)
            image.Object.IsActive = image.Object.Name.Split(' ').Any(word => Asked.WordOccurrenceCount(word) > 0);
    }

    public class gramaticapruebaQuestionData
    {
        public string SkillName = "", GrammarConcept = "", QuestionFindMore = "", Prompt = "";
        public int QuestionNumber, NumberOfTargets;
        public string Target1 = "", Target2 = "", Target3 = "", Target4 = "", Distractor1 = "", Distractor2 = "";
    }
}
