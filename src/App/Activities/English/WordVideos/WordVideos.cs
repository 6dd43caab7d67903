using System.Text.RegularExpressions;

namespace NV.Activities.WordVideos;

/// <summary>Words that the student opens one by one, each in a film and a sentence.</summary>
public class WordVideos : Component
{
    /// <summary>The file with the questions.</summary>
    public TextAsset Json = null!;

    internal StateMachine gameFsm = null!;

    WordVideosQuestionData[] _datasetData = [];

    /// <summary>The words, as many as the dataset has.</summary>
    public string[] Words => [.. _datasetData.Select(record => record.Word.Trim())];

    public void Setup(int datasetNum)
    {
        _datasetData = [.. JSONHelper.GetDatasetQuestionData<WordVideosQuestionData>(Json.Text, datasetNum)
            .With(record => record.Word, nameof(WordVideos))];
        gameFsm.Set("totalQuestionCount", _datasetData.Length);
        if (_datasetData is [var first, ..])
        {
            gameFsm.Set("hasIntroVideo", first.Video);
            gameFsm.Set("IsPreposition", first.IsPreposition);
        }
        else Log.Error("Malformed JSON, not enough words in the question.");
        foreach (var (i, word) in Words.Index()) gameFsm.Set($"Word{i + 1}", word);
    }

    /// <param name="buttonIndex">Of the word that the student chose, from 0 on.</param>
    public void SetupQuestion(int buttonIndex)
    {
        var record = _datasetData[buttonIndex];
        var word = record.Word.Trim();
        gameFsm.Set("sentenceText", record.Sentence);
        gameFsm.Set("word", word);
        gameFsm.Set("highlightWord", Regex.Match(record.Sentence, Regex.Escape(word) + "(s|d)?", RegexOptions.IgnoreCase).Value);
        gameFsm.Set("showCue", record.Cue);
    }

    public class WordVideosQuestionData
    {
        public int QuestionNumber;
        public string Word = "";

        /// <summary>A sentence that contains the word, also with "s" or "d" at its end.</summary>
        public string Sentence = "";

        /// <summary>Whether the words are prepositions; what the first record says holds for all.</summary>
        public bool IsPreposition;

        /// <summary>Whether a film comes before the words; what the first record says holds for all.</summary>
        public bool Video;
        public bool Cue;
    }
}
