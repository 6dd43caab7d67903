using System.Globalization;

/// <summary>Words in single sounds, each on a rock; the rocks of every question have their own place in the scene.</summary>
public class MonsterBlend : Component
{
    /// <summary>Where rocks stand from the left, by their number.</summary>
    static readonly Dictionary<int, float[]> _places = new()
    {
        [2] = [-1.25f, 1.25f], [3] = [-1.67f, 0, 1.67f], [4] = [-1.875f, -0.625f, 0.625f, 1.875f],
    };

    static readonly string[] _slots = ["Ones", "Twos", "Threes", "Fours"];

    internal TextAsset Json = null!;
    internal StateMachine _gameplayFsm = null!;

    Question[] _questions = [];

    public void Setup(int dataset) => _questions = SetupQuestion(ParseJson(dataset));

    public int QuestionsInAll => _questions.Length;

    /// <summary>A question's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _questions[turn - 1].Place;

    /// <summary>Makes rocks for each question, however many there are.</summary>
    /// <param name="groups">Those of the scene, a group for each.</param>
    public SceneObject?[] MakeRoom(SceneObject?[] groups)
    {
        var (machine, all) = (_gameplayFsm.Get<StateMachine>()!, groups.OfType<SceneObject>().ToArray().Grown(_questions.Length));
        foreach (var name in _slots.SelectMany(slot => (string[])["Rock" + slot, "Phoneme" + slot]))
            if (machine.Get<SceneObject[]>(name) is [var first, ..] known && first.Parent == all[0])
                machine.Set<SceneObject[]>(name, [.. known, .. all.Skip(known.Length).Select(group => group.Children[first.Index])]);
        return all;
    }

    /// <summary>Shows the rocks of one question alone.</summary>
    public SceneObject? Show(SceneObject?[] groups, int question)
    {
        foreach (var (i, group) in groups.Index()) group.Live?.IsActive = i == question;
        return groups[question];
    }

    /// <summary>The word, then the two that it isn't. A word that doesn't fit on the rocks can't be asked.</summary>
    public string[] GetQuestionData(int index)
    {
        var (question, sounds) = (_questions[index], GetPhonemeCount(index));
        if (_places.ContainsKey(sounds)) return [question.TargetText, question.Distractor1Text, question.Distractor2Text];
        Log.Warning($"'{question.TargetText}' has {sounds} sounds, for which there are no rocks.");
        return ["", "", ""];
    }

    public string GetTargetWord(int index) => _questions[index].TargetText;
    public int GetPhonemeCount(int index) => _questions[index].PhonemeTexts.Length;
    public string[] GetPhonemes(int index) => [.. _questions[index].PhonemeTexts];
    public int GetQuestionNumber(int index) => int.Parse(_questions[index].QuestionNumber, CultureInfo.InvariantCulture);
    public Color GetHightlightColor() => new(0.15686275f, 1, 0);

    /// <summary>Puts as many rocks side by side as each word has sounds.</summary>
    public void SetRockAndTextPosition()
    {
        var machine = _gameplayFsm.Get<StateMachine>()!; // the first one there
        for (var question = 0; question < _questions.Length; question++)
        {
            if (!_places.TryGetValue(GetPhonemeCount(question), out var places)) continue;
            for (var slot = 0; slot < places.Length; slot++)
            {
                if (Find("Rock", slot, question) is { } rock)
                {
                    rock.LocalPosition = rock.LocalPosition with { X = places[slot] };
                    rock.IsActive = true;
                }
                if (Find("Phoneme", slot, question) is { } text) text.LocalPosition = text.LocalPosition with { X = places[slot] };
            }
        }

        SceneObject? Find(string kind, int slot, int question) =>
            machine.Get<SceneObject[]>(kind + _slots[slot])?.ElementAtOrDefault(question).Live;
    }

    MonsterBlendData ParseJson(int dataset) => JSONHelper.GetDatasetRecord<MonsterBlendData>(Json.Text, dataset);

    static Question[] SetupQuestion(MonsterBlendData datasetData) => [.. datasetData.Questions.Select(data => new Question
    {
        Place = data.Place, QuestionNumber = data.QuestionNumber, PhonemeTexts = data.PhonemeTexts, TargetText = data.TargetText,
        Distractor1Text = data.Distractor1Text, Distractor2Text = data.Distractor2Text,
    })];

    public class Question : QuestionData;
}

public class MonsterBlendData
{
    public QuestionData[] Questions = [];
}

public class QuestionData
{
    [Place, NonSerialized] public int Place;

    /// <summary>The question's number in digits.</summary>
    public string QuestionNumber = "";

    /// <summary>The sounds of the word, two to four.</summary>
    [Needed] public string[] PhonemeTexts = [];
    [Needed] public string TargetText = "";
    public string Distractor1Text = "", Distractor2Text = "";
}
