namespace NV.Activities.SilabasPicaPica;

/// <summary>
/// In the first part of a dataset a syllable is missing in each word, in the second one two letters. Each has its machine.
/// </summary>
public class SilabasPicaPica : Component
{
    const char Blank = '_';

    internal TextAsset _json = null!;
    internal StateMachine _partOneFsm = null!, _partTwoFsm = null!;

    List<SilabasPicaPicaQuestionData> _datasetData = [];
    int _numPartOneQuestions, _numPartTwoQuestions;
    SilabasPicaPicaQuestionData _question = new();

    /// <summary>What the present word counts for.</summary>
    public string Skill => _question.SkillName;
    public string Word => _question.TargetWord;
    /// <summary>The present word, with '_' for each missing letter.</summary>
    public string WithBlanks => _question.TargetWithBlanks;

    /// <summary>What is missing, in order, and then what belongs nowhere.</summary>
    public string[] Choices
    {
        get
        {
            string[] right = [_question.TargetSyllable, _question.TargetLetter1, _question.TargetLetter2],
                wrong = [_question.Distractor1, _question.Distractor2, _question.Distractor3, _question.Distractor4];
            return [.. right.Concat(wrong.Except(right, Wording.Comparer)).Where(text => text != "")]; // nothing is both, or wrong twice
        }
    }

    /// <summary>Reads a dataset. The first word without a syllable begins its second part.</summary>
    public void SetupDataset(int dataset)
    {
        _datasetData = JSONHelper.GetDatasetQuestionData<SilabasPicaPicaQuestionData>(_json.Text, dataset, "silabaspicapica");
        _numPartOneQuestions = _datasetData.FindIndex(question => string.IsNullOrEmpty(question.TargetSyllable));
        if (_numPartOneQuestions < 0) _numPartOneQuestions = _datasetData.Count;
        _numPartTwoQuestions = _datasetData.Count - _numPartOneQuestions;
        _partOneFsm.Set("TotalQuestions", _numPartOneQuestions);
        _partTwoFsm.Set("TotalQuestions", _numPartTwoQuestions);
        _partOneFsm.Set("TotalQuestionsBetweenBothParts", _datasetData.Count);
    }

    /// <summary>Sets up the question of that number, in whichever part it is.</summary>
    /// <param name="number">From 1 on.</param>
    public void SetupQuestion(int number)
    {
        if (number <= _numPartOneQuestions) SetupPartOneQuestion(number);
        else SetupPartTwoQuestion(number - _numPartOneQuestions);
    }

    public void SetupPartOneQuestion(int questionNumber)
    {
        _question = _datasetData[questionNumber - 1];
        _partOneFsm.Set("QuestionNumber", _question.QuestionNumber);
        _partOneFsm.Set("TargetWord", _question.TargetWord);
        _partOneFsm.Set("TargetWithBlanks", _question.TargetWithBlanks);
        _partOneFsm.Set("TargetSyllable", _question.TargetSyllable);
        _partOneFsm.Set("Distractor1", _question.Distractor1);
        _partOneFsm.Set("Distractor2", _question.Distractor2);
        _partOneFsm.Set("TargetSyllableLength", _question.TargetSyllable.Length);
        _partOneFsm.Set("TargetSyllableStartIndex", _question.TargetWithBlanks.IndexOf(Blank));
    }

    public void SetupPartTwoQuestion(int questionNumber)
    {
        var index = _numPartOneQuestions + questionNumber - 1;
        _question = _datasetData[index];
        _partTwoFsm.Set("QuestionNumber", _question.QuestionNumber - _numPartOneQuestions);
        _partTwoFsm.Set("TargetLetter1", _question.TargetLetter1);
        _partTwoFsm.Set("TargetLetter2", _question.TargetLetter2);
        _partTwoFsm.Set("Distractor1", _question.Distractor1);
        _partTwoFsm.Set("Distractor2", _question.Distractor2);
        _partTwoFsm.Set("Distractor3", _question.Distractor3);
        _partTwoFsm.Set("Distractor4", _question.Distractor4);
        _partTwoFsm.Set("TargetWithBlanks", _question.TargetWithBlanks.Replace("_", "_ ", StringComparison.Ordinal));
        _partTwoFsm.Set("TotalQuestionIndex", index);
        _partTwoFsm.Set("TotalQuestionNumberBetweenBothParts", index + 1);
    }

    public class SilabasPicaPicaQuestionData : IAfterDeserialize, IChecksItself
    {
        public int QuestionNumber;
        public string SkillName = "", TargetLetter1 = "", TargetLetter2 = "", TargetSyllable = "";
        [Needed] public string TargetWord = "", TargetWithBlanks = "";
        public string Distractor1 = "", Distractor2 = "", Distractor3 = "", Distractor4 = "";

        string Missing => TargetSyllable + TargetLetter1 + TargetLetter2;

        string? IChecksItself.Fault => Missing == "" ? $"'{nameof(TargetSyllable)}' is missing." : null;

        /// <summary>Finds the word by what is missing, or what is missing by the word.</summary>
        void IAfterDeserialize.AfterDeserialize()
        {
            var missing = new Queue<char>(Missing);
            if (TargetWord == "")
                TargetWord = string.Concat(TargetWithBlanks.Select(letter =>
                    letter == Blank && missing.TryDequeue(out var found) ? found : letter));
            if (Missing != "" || TargetWord.Length != TargetWithBlanks.Length) return;
            var found = string.Concat(TargetWord.Where((_, i) => TargetWithBlanks[i] == Blank));
            if (Distractor1.Length > 1) TargetSyllable = found;
            else if (found != "") (TargetLetter1, TargetLetter2) = (found[..1], found[1..]);
        }
    }
}
