using NV.Input;

namespace NV.Activities.Velosilabas;

/// <summary>Syllables fly past, and those that are heard are to be caught.</summary>
public class Velosilabas : Component
{
    /// <summary>How many syllables fly past at least for each that is asked; that one comes twice more.</summary>
    const int Fliers = 15;

    /// <summary>How many syllables a word usually has. There may be more.</summary>
    const int Usual = 3;

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    /// <summary>The clips by syllable, where the content has them.</summary>
    internal AudioClip?[] _targetSyllableAudios = [];

    string[] _syllables = [];
    int[] _questionSequence = [], _flierSequence = [];
    int _question, _flier;
    string _correctSyllable = "";

    /// <summary>What is to be caught now.</summary>
    public string CorrectSyllable => _correctSyllable;
    public string[] Syllables => _syllables;
    public string[] OtherSyllables => [.. _syllables.Where(syllable => syllable != _correctSyllable)];

    /// <summary>The number of the present syllable in the data.</summary>
    public int QuestionNumber => 1 + Array.IndexOf(_syllables, _correctSyllable);

    /// <summary>How many are still to fly past for the present question.</summary>
    public int FliersLeft => _flierSequence.Length - _flier;

    public void SetupDataset(int dataset)
    {
        var data = JSONHelper.GetDatasetQuestionData<VelosilabasQuestionData>(_json.Text, dataset, "Velosilabas").FirstOrDefault()
            ?? new();
        string[] said = [data.TargetSyllable1, data.TargetSyllable2, data.TargetSyllable3, data.TargetSyllable4, data.TargetSyllable5];
        _syllables = [.. said.Where(syllable => syllable != "").Distinct(Wording.Comparer)];
        for (var i = 0; i < Math.Max(Usual, Array.FindLastIndex(said, syllable => syllable != "")); i++)
            if (said[i] == "") Log.Warning($"'{_json.Name}', dataset {dataset}: 'TargetSyllable{i + 1}' is missing.");
        if (_syllables.Length == 1) _syllables = []; // with nothing else in the sky there is nothing to choose
        _questionSequence = [.. Enumerable.Range(0, 2 * _syllables.Length).Select(i => i % _syllables.Length)];
        _questionSequence.Shuffle();
        _question = 0;
        _gameplayFSM.Set("numQuestionSegments", _questionSequence.Length);
    }

    public void SetupNextQuestion()
    {
        if (_question >= _questionSequence.Length)
        {
            _gameplayFSM.Send("End Activity");
            return;
        }
        var target = _questionSequence[_question++];
        var rounds = (Fliers + _syllables.Length - 1) / _syllables.Length;
        _flierSequence = [.. Enumerable.Range(0, rounds * _syllables.Length).Select(i => i % _syllables.Length), target, target];
        _flierSequence.ShuffleInRow(number => _syllables[number], mayGo: number => number == target);
        _correctSyllable = _syllables[target];
        _gameplayFSM.Set("targetSyllableAudio", _targetSyllableAudios.ElementAtOrDefault(target));
        _flier = 0;
    }

    /// <summary>Gives a flier the next syllable; when there is none left, the question is over.</summary>
    public void SetupFlier(SceneObject flier)
    {
        if (_flier >= _flierSequence.Length)
        {
            flier.IsActive = false;
            _flier = 0;
            _gameplayFSM.Send("End Question Sequence");
            return;
        }
        var syllable = _syllables[_flierSequence[_flier++]];
        if (flier.GetBelow<SmartText>(withInactive: true) is { } label)
        {
            label.SetText(syllable, true);
            label.FontColor = new(0, 0, 0);
        }
        CorrectAnswer.Mark(flier, syllable == _correctSyllable);
    }

    public class VelosilabasQuestionData
    {
        public string TargetSyllable1 = "", TargetSyllable2 = "", TargetSyllable3 = "", TargetSyllable4 = "", TargetSyllable5 = "";
    }
}
