using System.Text.Json.Nodes;
using AssetBundles;

namespace NV.Activities.WordSurvivor;

/// <summary>Words that are heard, each to be found among three.</summary>
public class WordSurvivor : Component
{
    /// <summary>The dataset that is played in place of one that isn't there.</summary>
    const int BaseDataset = 21;

    /// <summary>How many questions the longest dataset has.</summary>
    const int MostQuestions = 23;

    internal TextAsset jsonFile = null!;

    /// <summary>The machine that receives the question, in variables of these names.</summary>
    internal StateMachine variablesFSM = null!;
    internal string correctAnswerTextVariableName = "", correctAnswerAudioVariableName = "", correctAnswerAudioStretchVariableName = "",
        distractor1AudioVariableName = "", distractor2AudioVariableName = "", distractor1TextVariableName = "",
        distractor2TextVariableName = "", skillVariableName = "";

    /// <summary>The recordings, by question.</summary>
    internal AssetData[] questionAssetData = [.. Enumerable.Range(0, MostQuestions).Select(_ => new AssetData())];

    bool dataInitialized;
    int currentQuestion, numberOfQuestions, totalDatasets;
    DatasetData? currentDatasetData;
    QuestionJsonData[] _questionData = [];

    /// <summary>How many right answers there were so far.</summary>
    public int totalCorrect { get; private set; }

    public void SetupScene(int dataset)
    {
        if (questionAssetData.Length < MostQuestions)
            Log.Warning("questionAssetData is not large enough to hold the largest dataset/(s/)");
        if (!LoadDatasetData(dataset))
        {
            Log.Warning($"Failed to load dataset {dataset} from Json. Attempting to load dataset #{BaseDataset} (base dataset) instead.");
            LoadDatasetData(BaseDataset);
        }
        numberOfQuestions = currentDatasetData?.Question.Length ?? 0;
    }

    /// <summary>Loads what says the words of the dataset.</summary>
    public IEnumerator<Wait> LoadRecordings()
    {
        var questions = currentDatasetData?.Question ?? [];
        var loading = Array.ConvertAll(questions, question => Array.ConvertAll(
            [question.TargetWord, WordPicture.Slowly(question.TargetWord), question.Distractor1, question.Distractor2],
            name => AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(name)));
        while (Array.Exists(loading, clips => Array.Exists(clips, clip => !clip.IsComplete()))) yield return Wait.Frame;
        questionAssetData = Array.ConvertAll(loading, clips => new AssetData
        {
            correctAnswerAudio = clips[0].Result, correctAnswerAudioStretch = clips[1].Result, distractor1Audio = clips[2].Result,
            distractor2Audio = clips[3].Result,
        });
    }

    /// <summary>How many questions there are; -1 until a dataset has been read.</summary>
    public int GetNumberOfQuestions() => dataInitialized ? numberOfQuestions : -1;

    /// <summary>Loads a question. Those before it have been answered, or passed over.</summary>
    /// <param name="question">From 0 on.</param>
    public void LoadQuestion(int question)
    {
        currentQuestion = question;
        LoadNextQuestion();
    }

    /// <summary>A question's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _questionData[turn - 1].Place;

    public void LoadNextQuestion()
    {
        var question = currentDatasetData!.Question[currentQuestion];
        var recordings = questionAssetData.ElementAtOrDefault(currentQuestion) ?? new();
        variablesFSM.Set(correctAnswerTextVariableName, question.TargetWord);
        variablesFSM.Set(correctAnswerAudioVariableName, recordings.correctAnswerAudio);
        variablesFSM.Set(correctAnswerAudioStretchVariableName, recordings.correctAnswerAudioStretch);
        variablesFSM.Set(distractor1AudioVariableName, recordings.distractor1Audio);
        variablesFSM.Set(distractor2AudioVariableName, recordings.distractor2Audio);
        variablesFSM.Set(skillVariableName, question.SkillName);
        variablesFSM.Set(distractor1TextVariableName, question.Distractor1);
        variablesFSM.Set(distractor2TextVariableName, question.Distractor2);
    }

    /// <summary>Counts an answer and goes on. Answers whether that was the last question.</summary>
    public bool RegisterAnswer(bool correct)
    {
        currentQuestion++;
        if (correct) totalCorrect++;
        return currentQuestion >= (currentDatasetData?.Question.Length ?? 0);
    }

    bool LoadDatasetData(int dataset)
    {
        if (!dataInitialized) totalDatasets = (JSONHelper.Read(jsonFile.Text)?["Datasets"] as JsonObject)?.Count ?? 0;
        dataInitialized = true;
        Log.Info($"Total Datasets {totalDatasets}");
        if (dataset <= 0 || dataset > totalDatasets)
        {
            Log.Warning($"Selected Dataset ({dataset}) out of range.");
            return false;
        }
        _questionData = [.. JSONHelper.GetDatasetQuestionData<QuestionJsonData>(jsonFile.Text, dataset, "wordsurvivor")];
        currentDatasetData = new() { Dataset = dataset, Question = _questionData };
        return true;
    }

    public class DatasetData
    {
        public int Dataset;
        public QuestionJsonData[] Question = [];
    }

    public class QuestionJsonData
    {
        [Place, NonSerialized] public int Place;
        public int QuestionNumber, BookNumber;
        public string SkillName = "", WordType = "", EnglishFilename = "";
        [Needed] public string TargetWord = "";
        public string Distractor1 = "", Distractor2 = "", Distractor1AudioFilename = "", Distractor2AudioFilename = "";
    }

    /// <summary>What says the words of a question; the right one also slowly.</summary>
    public class AssetData
    {
        public AudioClip? correctAnswerAudio, correctAnswerAudioStretch, distractor1Audio, distractor2Audio;
    }
}
