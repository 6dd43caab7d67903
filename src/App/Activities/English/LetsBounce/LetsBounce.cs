using System.Reflection;
using NV.Activities;
using NV.Input;

/// <summary>The sounds of words, each on something that bounces. Its records are single sounds; the first of each word names it.</summary>
public class LetsBounce : DatasetScript<LetsBounceQuestion>
{
    /// <summary>How many sounds each word has.</summary>
    readonly List<int> _numBouncers = [];
    int _wordsPlayed, _questionsPlayed;

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _numBouncers.Clear();
        (_wordsPlayed, _questionsPlayed) = (0, 0);
        var words = new List<string>();
        if (_datasetData is [{ Word: "" }, ..])
            Log.Warning($"'{_json.Name}', dataset {dataset}, question 1: '{nameof(LetsBounceQuestion.Word)}' is missing.");
        foreach (var record in _datasetData)
        {
            if (record.Word != "" || words.Count == 0)
            {
                words.Add(record.Word);
                _numBouncers.Add(0);
            }
            _numBouncers[^1]++;
        }
        _gameplayFSM.Set<string[]>("targetWords", [.. words]);
    }

    /// <summary>Tells the machine how many sounds the next word has.</summary>
    public void NumBouncers() => _gameplayFSM.Set("numBouncers", _numBouncers.ElementAtOrDefault(_wordsPlayed));

    /// <summary>Shows the sounds of the next word; after the last one, nothing more.</summary>
    public void SetupNextQuestions()
    {
        if (_wordsPlayed >= _numBouncers.Count) return;
        var sounds = GetBouncerTexts();
        foreach (var (i, bouncer) in (_gameplayFSM.Get<SceneObject[]>("bouncers") ?? []).Index())
        {
            if (bouncer == null) continue;
            bouncer.IsActive = i < sounds.Count;
            if (i >= sounds.Count) continue;
            bouncer.GetBelow<SmartText>(withInactive: true)?.SetText(sounds[i], true);
            bouncer.GetBelow<CorrectAnswer>(withInactive: true)?.Id = $"{i}";
        }
        _wordsPlayed++;
        _gameplayFSM.Set("questionNumber", _gameplayFSM.Get<int>("questionNumber") + 1);
    }

    protected override bool MayLack(string field) => field == nameof(LetsBounceQuestion.Word);

    List<string> GetBouncerTexts()
    {
        var records = _datasetData.Skip(_questionsPlayed).Take(_numBouncers[_wordsPlayed]).ToList();
        _questionsPlayed += records.Count;
        _gameplayFSM.Set<string[]>("skillNames", [.. records.Select(record => record.SkillName)]);
        _gameplayFSM.Set<string[]>("targetWordSounds", [.. records.Select(record => record.Sound)]);
        return [.. records.Select(record => record.Sound)];
    }
}

public class LetsBounceQuestion
{
    public int QuestionNumber;

    /// <summary>The word; it is empty in the records of its further sounds.</summary>
    public string Word = "";
    public string Sound = "", SkillName = "";
}
