using NV.Activities;
using NV.Input;

/// <summary>Words that are found from clues: one is heard, one may be seen in a film, and one in a picture.</summary>
public class NameThatWord : DatasetScript<NameThatWord.namethatwordQuestionData>
{
    /// <summary>The clips of the words that datasets ask for. The lists after it have something for each, or a gap.</summary>
    internal List<AudioClip?> _wordAudio = [];
    internal List<AudioClip?> _questionAudio = [], _questionCorrectAudio = [], _targetL1ClueAudio = [], _targetL2ClueAudio = [];
    internal List<Picture?> _clueSprite = [];

    /// <summary>The clips of words that are never asked for.</summary>
    internal List<AudioClip?> _distractorAudios = [];

    internal Sprite _clueSpriteRender = null!;
    internal SmartText[] _answerSmartTextsFields = [];

    protected internal override string? CountVariable => "NumQuestions";
    protected internal override IReadOnlyList<QuestionVariable> Variables => [];

    public void StartQuestion(int questionNumber) => SetupQuestion(questionNumber);

    /// <summary>The word that a clip says: it is named after that.</summary>
    public string TextOf(AudioClip? clip) => clip.Live?.Name ?? "";

    /// <summary>What the screen reader comes to first: an answer that can still be chosen.</summary>
    public SceneObject GetOptionObjectForA11yFocus() =>
        (Array.Find(_answerSmartTextsFields, answer => ClickableOf(answer) is { Enabled: true }) ?? _answerSmartTextsFields[0]).Object;

    /// <summary>Whether a field may be empty: without a clip of another name, a word has that of its own.</summary>
    protected override bool MayLack(string field) =>
        field == nameof(namethatwordQuestionData.VideoName) || field.EndsWith("Media", StringComparison.Ordinal);

    protected override void Carry(namethatwordQuestionData question, int questionNumber)
    {
        string[] clips = [.. question.Clips.Zip(question.Words, (clip, text) => clip == "" ? text : clip)];
        var word = _wordAudio.FindLastIndex(clip => clip?.Name.Says(clips[0]) == true);
        if (word < 0) Log.Error($"'{_json.Name}', question {NumberIn(question)}: there are no clues for '{clips[0]}'.");
        Write("AudioClue", Of(_questionAudio));
        Write("AudioAnswer", Of(_questionCorrectAudio));
        Write("TargetL1", Of(_targetL1ClueAudio));
        Write("TargetL2", Of(_targetL2ClueAudio));
        Write("Clue2Video", question.VideoName);
        Write("AnswerWords", question.Words);
        Write("AnswerClips", clips);
        var picture = question.GraphicName == null ? null : Of(_clueSprite);
        Write("hasImageClue", picture != null);
        _clueSpriteRender.Picture = picture;
        AssignRandomAnswer(questionNumber, Named(_wordAudio, clips[0]), Distractor(clips[1]), Distractor(clips[2]), Distractor(clips[3]));

        T? Of<T>(List<T?> clues) where T : class => clues.ElementAtOrDefault(word);
        AudioClip? Distractor(string media) => Named(_distractorAudios, media) ?? Named(_wordAudio, media);
        static AudioClip? Named(List<AudioClip?> clips, string media) => clips.Find(clip => clip?.Name.Says(media) == true);
    }

    void AssignRandomAnswer(int questionNumber, AudioClip? target, AudioClip? distractor1, AudioClip? distractor2, AudioClip? distractor3)
    {
        var question = _datasetData[questionNumber - FirstQuestion];
        int[] spots = [0, 1, 2, 3];
        spots.Shuffle();
        SetAnswer(spots[0], target, question.Target, correct: true);
        SetAnswer(spots[1], distractor1, question.Distractor1, correct: false);
        SetAnswer(spots[2], distractor2, question.Distractor2, correct: false);
        SetAnswer(spots[3], distractor3, question.Distractor3, correct: false);
    }

    void SetAnswer(int spot, AudioClip? clip, string text, bool correct)
    {
        var label = _answerSmartTextsFields[spot];
        label.SetText(text, true);
        var answer = ClickableOf(label)!;
        answer.Enabled = true;
        answer.Get<AccessibleButton_3D>()?.IsOn = true;
        answer.Get<StateMachine>()?.Set("ClickAudio", clip);
        CorrectAnswer.Mark(answer.Object, correct);
        if (!correct) return;
        Write("CorrectButton", answer.Object);
        Write("TargetAudio", clip);
    }

    static Clickable? ClickableOf(SmartText answer) => answer.Object.GetAbove<Clickable>();

    public class namethatwordQuestionData
    {
        public string Target = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";

        /// <summary>The names of the clips that say these words.</summary>
        public string TargetMedia = "", Distractor1Media = "", Distractor2Media = "", Distractor3Media = "";

        internal string[] Words => [Target, Distractor1, Distractor2, Distractor3];
        internal string[] Clips => [TargetMedia, Distractor1Media, Distractor2Media, Distractor3Media];

        /// <summary>The picture's name; null if the question has none.</summary>
        public string? GraphicName;
        public string VideoName = "";
    }
}
