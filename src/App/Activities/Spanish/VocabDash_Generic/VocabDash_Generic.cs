using NV.Actions.Input;
using NV.Input;

/// <summary>The run whose words are also heard, and whose questions come with a picture of what is meant.</summary>
public class VocabDash_Generic : VocabDash
{
    /// <summary>Shows what the word of the question is.</summary>
    internal Sprite _TargetIconRenderer = null!;

    /// <summary>The clips of the words, one for each question of the dataset.</summary>
    internal List<AudioClip> _targetWords = [], _distractor1s = [], _distractor2s = [], _distractor3s = [];
    internal List<Picture> _targetIcons = [];

    /// <summary>The machines of scenery that moves by itself, as fast as it is told by "MoveSpeed".</summary>
    internal List<StateMachine> objectMoverFsms = [];

    readonly List<VocabDashData_Generic> _play = [];

    public class VocabularioDeLecturaPracticaG2VocabDashQuestionData
    {
        public int QuestionNumber;

        /// <summary>The question's place in the data, by which the scene has its voices and its picture.</summary>
        [Place, NonSerialized] public int PlaceInData;
        [Needed] public string TargetWord = "", ShortDefinition = "";
        public string SkillName = "", Definition = "", Distracter1 = "", Distracter2 = "", Distracter3 = "";
    }

    /// <summary>A question with what the scene has for it.</summary>
    public class VocabDashData_Generic : VocabDashData
    {
        /// <summary>The clips of the options, in the order of the words.</summary>
        public AudioClip?[] optionAudios = [];
        public Picture? targetIcon;
    }

    public override void SetupQuestion()
    {
        if (_questionNumber >= _play.Count) return;
        base.SetupQuestion();
        var question = _play[_questionNumber];
        _TargetIconRenderer.Picture = question.targetIcon;
        foreach (var choice in _choices)
        {
            var audio = choice.Object.GetAbove<Clickable>()!.Object.GetOrAdd<InteractiveAudio>();
            audio.AudioClips = [question.optionAudios[question.WordList.IndexOf(choice.Text)]];
            (audio.Channel, audio.InteractionMode) = (AudioChannel.SingleSound, InteractionStates.PointerClick);
        }
    }

    protected override float AutomationScale => 5;
    protected override int FruitKinds => 3;

    protected override void SetupDataset(int dataset)
    {
        var questions = JSONHelper.GetDatasetQuestionData<VocabularioDeLecturaPracticaG2VocabDashQuestionData>(_json.Text, dataset,
            "VocabularioDeLecturaPracticaG2VocabDash");
        _play.AddRange(questions.Select(question => new VocabDashData_Generic
        {
            Skill = question.SkillName, Question = question.ShortDefinition,
            WordList = [question.TargetWord, question.Distracter1, question.Distracter2, question.Distracter3],
            optionAudios = [.. new[] { _targetWords, _distractor1s, _distractor2s, _distractor3s }
                .Select(clips => clips.ElementAtOrDefault(question.PlaceInData - 1))],
            targetIcon = _targetIcons.ElementAtOrDefault(question.PlaceInData - 1),
        }));
        Ask(_play);
    }

    protected override void UpdatePath(float deltaZ)
    {
        base.UpdatePath(deltaZ);
        foreach (var machine in objectMoverFsms) machine.Set("MoveSpeed", -2 * deltaZ);
    }

    protected override void GateIsPlaced(Animator? gate) => gate.Live?.SetTrigger("Idle");
}
