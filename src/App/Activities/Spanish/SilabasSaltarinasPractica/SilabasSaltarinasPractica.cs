using NV.Input;

namespace NV.Activities;

/// <summary>
/// Syllables on three things that bounce. Once all of the dataset have been asked, any of them follows, but never the same syllable twice
/// running.
/// </summary>
public class SilabasSaltarinasPractica : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gamePlayFSM = null!;

    /// <summary>The clips by the question's place in the dataset, where the content has them.</summary>
    internal AudioClip?[] _targetWordAudio = [];

    /// <summary>The objects that bounce, each with a machine of its own.</summary>
    internal SceneObject[] _bouncers = [];

    readonly List<string> _correctSyllables = [];
    List<SilabasSaltarinasPracticaQuestionData> _datasetData = [];
    int _currentIndex, _previousIndex, _wordsPlayed;

    /// <summary>How many rounds there are: the whole dataset, and half of it once more.</summary>
    public int Rounds => SetSize + SetSize / 2;

    int SetSize => _datasetData.Count;

    public void SetupDataset(int dataset)
    {
        _datasetData = JSONHelper.GetDatasetQuestionData<SilabasSaltarinasPracticaQuestionData>(_json.Text, dataset, _json.Name);
        foreach (var question in _datasetData) question.TakeListed();
        _gamePlayFSM.Set("totalQuestions", _datasetData.Count);
        _correctSyllables.Clear();
    }

    /// <summary>Shows a word's syllables, and answers its clip.</summary>
    public AudioClip? SetupQuestion(int questionNumber)
    {
        (_previousIndex, _currentIndex) = (_currentIndex, questionNumber % SetSize);
        if (_currentIndex == 0 && _wordsPlayed >= SetSize) _gamePlayFSM.Set("attemptNumber", _gamePlayFSM.Get<int>("attemptNumber") + 1);
        var texts = GetBouncerTexts();
        var question = _datasetData[_currentIndex];
        texts.ShuffleInRow();
        foreach (var (bouncer, text) in _bouncers.Zip(texts.OrderBy(text => text == ""))) // whoever has none stays away
        {
            bouncer.Children[0].GetBelow<SmartText>(withInactive: true)?.SetText(text, true);
            var isRight = text.Says(question.TargetSound);
            CorrectAnswer.Mark(bouncer, isRight, isRight ? "0" : $"{1 + question.Distractors.IndexOf(text)}");
            bouncer.Get<StateMachine>()?.Send("Reset");
        }
        _wordsPlayed++;
        _gamePlayFSM.Set("skillName", question.SkillName);
        _gamePlayFSM.Set("questionNumber", _currentIndex + 1);
        question.Distractors.AddRange([question.Distractor1, question.Distractor2]);
        return _targetWordAudio.ElementAtOrDefault(_currentIndex);
    }

    string[] GetBouncerTexts()
    {
        if (_wordsPlayed < SetSize) _correctSyllables.Add(_datasetData[_currentIndex].TargetSound);
        else if (_correctSyllables.Exists(syllable => !syllable.Says(_correctSyllables[_previousIndex]))) // else there is no other
            do _currentIndex = Chance.Int(0, _correctSyllables.Count);
            while (_correctSyllables[_currentIndex].Says(_correctSyllables[_previousIndex]));
        var question = _datasetData[_currentIndex];
        return [question.TargetSound, question.Distractor1, question.Distractor2];
    }

    public class SilabasSaltarinasPracticaQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", Distractor1 = "", Distractor2 = "";
        [Needed] public string TargetSound = "";
        public List<string> Distractors = [];

        /// <summary>Takes over wrong syllables that stand in the list alone.</summary>
        internal void TakeListed()
        {
            foreach (var other in Distractors.Except(["", Distractor1, Distractor2, TargetSound]))
                if (Distractor1 == "") Distractor1 = other;
                else if (Distractor2 == "") Distractor2 = other;
        }
    }
}
