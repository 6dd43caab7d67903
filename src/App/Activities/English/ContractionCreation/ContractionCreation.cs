using System.Globalization;
using System.Text.Json.Nodes;
using NV.Input;

namespace NV.Activities.ContractionCreation;

/// <summary>
/// The letters of two words are dragged onto pads that make a contraction, each of which has a tone. From the third question on, the
/// apostrophe has to be dragged, too.
/// </summary>
public class ContractionCreation : Component
{
    const string CurlyApostrophe = "’", InData = "*";

    /// <summary>In how many questions the apostrophe is there from the start.</summary>
    const int EasyQuestions = 2;

    const int LongContraction = 8;

    internal TextAsset _json = null!;
    internal StateMachine _gameplay = null!;

    /// <summary>The object that has the pool of pads, and the board that knows where letters belong.</summary>
    internal SceneObject _tonePadContainer = null!;

    /// <summary>The objects that have the pools of letters, one for each of the two words.</summary>
    internal SceneObject _letterContainer1 = null!, _letterContainer2 = null!;

    /// <summary>Where the apostrophe waits when it has to be dragged.</summary>
    internal SceneObject _apostropheContainer = null!;

    /// <summary>The text on a letter that is copied for the apostrophe.</summary>
    internal SmartText _letterTemplate = null!;

    /// <summary>The tones, by their names: "right_tone1" and so on.</summary>
    internal List<AudioClip> _toneAudio = [];

    /// <summary>
    /// The clips of each question's two words, and of what they make: "baseword1", "contractionword1", "contraction1", "contraction1_slow".
    /// </summary>
    internal List<AudioClip> _baseWordAudio = [], _contractionWordAudio = [], _contractionAudio = [], _contractionSlowAudio = [];

    readonly Dictionary<SceneObject, string> _baseLetters = [], _tonePads = [];
    readonly List<SceneObject> _automationDragableOrder = [], _correctLettersToHighlight = [];
    List<ContractPack> _questions = [];
    string[] _datasetOf = [];
    ContractPack _question = new();
    SceneObject? _apostropheTonePad;
    SceneObject _apostrophe = null!;
    DragMultipleChoice _dragMultipleChoice = null!;
    bool _apostrophePreAnswered;

    /// <summary>The contraction as it is written: "don’t".</summary>
    public string Contraction => string.Concat(_question.Contraction.Select(Character));

    /// <summary>The contraction with '_' for each letter that is to be dragged.</summary>
    public string Blanks =>
        string.Concat(_question.Contraction.Select(item => item == InData && _apostrophePreAnswered ? CurlyApostrophe : "_"));

    public void Setup(int dataset)
    {
        var number = dataset.ToString(CultureInfo.InvariantCulture);
        _questions = [.. JSONHelper.Read<ContractData>(_json.Text).TheContractions.Where(question => question.Dataset == number
            || question.Dataset == "")];
        _datasetOf = [.. (JSONHelper.Read(_json.Text)!["TheContractions"] as JsonArray)!.Select(entry => $"{entry?["Dataset"]}")];
        _gameplay.Set("numQuestions", _questions.Count);
        _dragMultipleChoice = _tonePadContainer.Get<DragMultipleChoice>()!;
        _apostrophe = _letterTemplate.Object.GetAbove<LetterTile>()!.Object.Copy(_gameplay.Object);
        _apostrophe.Get<LetterTile>()!.Letter = CurlyApostrophe;
    }

    /// <summary>The question's number among those of its dataset in the data, from 1 on.</summary>
    public int Number => _datasetOf.Take(JsonRecord.PlaceOf(_question)).Count(dataset => dataset == _question.Dataset);

    /// <param name="questionNum">From 0 on.</param>
    public void SetupQuestion(int questionNum)
    {
        foreach (var thing in _baseLetters.Keys.Concat(_tonePads.Keys)) thing.IsActive = false;
        _baseLetters.Clear();
        _tonePads.Clear();
        _automationDragableOrder.Clear();
        _correctLettersToHighlight.Clear();
        _question = _questions[questionNum];
        _apostrophePreAnswered = questionNum < EasyQuestions;
        if (questionNum == EasyQuestions) MakeRoom();
        _gameplay.Set("basewordArray", LayOut(_question.Baseword1, _letterContainer1));
        _gameplay.Set("contractionWordArray", LayOut(_question.Baseword2, _letterContainer2));
        _gameplay.Set("tonePadPadding", _question.Contraction.Length == LongContraction ? -0.15f : 0);
        foreach (var item in _question.Contraction) AddPad(item);
        PlaceApostrophe();
        _gameplay.Set<SceneObject?[]>("tonePads", [.. _tonePads.Keys]);
        _gameplay.Set("numTonePads", _question.Contraction.Length);
        _gameplay.Set("curSkill", _question.Skill);
        _gameplay.Set("skillQuestionNum", _questions.Take(questionNum + 1).Count(question => question.Skill == _question.Skill));
        SetClip("basewordAudio", _baseWordAudio, "baseword{0}");
        SetClip("contractionWordAudio", _contractionWordAudio, "contractionword{0}");
        SetClip("contractionAudio", _contractionAudio, "contraction{0}");
        SetClip("contractionSlowAudio", _contractionSlowAudio, "contraction{0}_slow");

        void SetClip(string variable, List<AudioClip> clips, string name) => _gameplay.Set(variable,
            clips.Find(clip => clip.Name == string.Format(CultureInfo.InvariantCulture, name, questionNum + 1)));
    }

    /// <summary>Tells the board where the letters belong. Equal ones may stand for each other.</summary>
    public void ResetDragMultipleChoice()
    {
        List<SceneObject> letters = [.. _automationDragableOrder, .. _baseLetters.Keys.Except(_automationDragableOrder)];
        _dragMultipleChoice.ResetDraggablesAndLocations([.. letters.Select(letter => letter.Get<Dragable>()!)],
            [.. _tonePads.Keys.Where(pad => !_apostrophePreAnswered || pad != _apostropheTonePad).Select(pad => pad.Get<DropZone>()!)]);
        _dragMultipleChoice.GroupEqual([.. letters.Select(letter => _baseLetters[letter])]);
        _gameplay.Set<SceneObject?[]>("correctLettersToHighlight", [.. _automationDragableOrder, _apostrophe]);
    }

    public void MarkLetterCorrect(SceneObject selectedLetter) => _correctLettersToHighlight.Add(selectedLetter);

    static string Character(string item) => item == InData ? CurlyApostrophe : item;

    /// <summary>Makes room between the words, where the apostrophe waits from now on.</summary>
    void MakeRoom()
    {
        (_letterContainer1.LocalPosition, _letterContainer2.LocalPosition) = (new(-1.88f, 0, 0), new(1.97f, 0, 0));
        _apostropheContainer.IsActive = true;
    }

    SceneObject?[] LayOut(string word, SceneObject container) => [.. word.Letters().Select(character =>
    {
        var letter = container.Get<ObjectPool>()!.GetObject();
        letter.Get<LetterTile>()!.Letter = character;
        letter.Name = "letter_" + character;
        letter.Get<Clickable>()!.Enabled = true;
        _baseLetters[letter] = character;
        return letter;
    })];

    void AddPad(string item)
    {
        const float BarHeight = 0.83f, BarStep = 0.1f, BarDepth = -0.1f;
        var pad = _tonePadContainer.Get<ObjectPool>()!.GetObject();
        var character = Character(item);
        var isGiven = item == InData && _apostrophePreAnswered;
        if (item == InData)
        {
            _apostropheTonePad = pad;
            if (!isGiven) _automationDragableOrder.Add(_apostrophe);
        }
        else
        {
            var letter = _baseLetters.Where(letter => !_automationDragableOrder.Contains(letter.Key)).Select(letter => letter.Key)
                .Where(letter => _baseLetters[letter].Says(item)).MaxBy(letter => _baseLetters[letter] == item)!;
            letter.Get<LetterTile>()!.Letter = _baseLetters[letter] = item; // "it" has the letters for "It's"
            _automationDragableOrder.Add(letter);
        }
        pad.Name = "tonePad_" + character;
        _tonePads[pad] = character;
        var tone = Chance.Int(0, _toneAudio.Count);
        pad.Get<InteractiveAudio>()!.AudioClips = [_toneAudio[tone]];
        pad.Child("tone_bar")!.LocalPosition = new(0, BarHeight + BarStep * tone, BarDepth);
        pad.Get<Clickable>()!.Enabled = pad.Get<DropZone>()!.IsOn = !isGiven;
        if (isGiven) pad.Get<DropZone>()!.Close(); // what is dropped there goes back
        CorrectAnswer.Mark(pad, isGiven);
        var machine = pad.Get<StateMachine>()!;
        machine.Set("correctLetter", character);
        machine.Set("ignoreIncorrectReset", isGiven);
        machine.Set<SceneObject?>("storedDraggedLetterObject", isGiven ? _apostrophe : null);
    }

    void PlaceApostrophe()
    {
        const float Depth = -0.5f;
        _apostrophe.IsActive = true;
        _apostrophe.MoveTo(_apostrophePreAnswered ? _apostropheTonePad : _apostropheContainer);
        _apostrophe.LocalPosition = new(0, 0, Depth);
        _apostrophe.Get<Clickable>()!.Enabled = !_apostrophePreAnswered;
        _correctLettersToHighlight.Add(_apostrophe);
        if (!_apostrophePreAnswered) _baseLetters[_apostrophe] = CurlyApostrophe;
    }

    public class ContractData
    {
        public ContractPack[] TheContractions = [];
    }

    public class ContractPack : IChecksItself
    {
        [Needed] public string Baseword1 = "", Baseword2 = "";

        /// <summary>The dataset's number; without one the question belongs to all.</summary>
        public string Dataset = "";
        public string Skill = "";

        /// <summary>The letters of the contraction, with "*" for the apostrophe.</summary>
        [Needed] public string[] Contraction = [];

        /// <summary>
        /// All letters come from the two words, however these are written, and it ends like the second one: "it" and "is" make "It's".
        /// </summary>
        string? IChecksItself.Fault
        {
            get
            {
                var left = (Baseword1 + Baseword2).Letters().ToList();
                foreach (var letter in Contraction.Where(letter => letter != InData))
                    if (left.FindIndex(other => other.Says(letter)) is >= 0 and var place) left.RemoveAt(place);
                    else return $"'{nameof(Contraction)}' has “{letter}”, which “{Baseword1}” and “{Baseword2}” don't have.";
                return Contraction[^1].Says(Baseword2.Letters().Last()) ? null
                    : $"'{nameof(Contraction)}' doesn't end like “{Baseword2}”.";
            }
        }
    }
}
