namespace NV.Input;

/// <summary>
/// Makes a choice for each answer that a state machine hands over, right ones first, and puts them on its places. It never judges:
/// each choice carries a <see cref="CorrectAnswer"/>.
/// </summary>
public class TemplateManager : Component
{
    /// <summary>The object that is copied for each choice, and hidden.</summary>
    public SceneObject ChoiceTemplate;

    /// <summary>The object below which the copies go.</summary>
    public SceneObject ChoiceParent;

    /// <summary>The object whose children are the places of the choices.</summary>
    public SceneObject ChoiceLocations;

    /// <summary>Shuffles the choices over all places, and not only over the first ones.</summary>
    public bool ShuffleBetweenAll;

    protected readonly List<string?> _texts = [];
    protected readonly List<Picture?> _sprites = [];
    protected readonly List<string> _skillIds = [];
    protected readonly List<bool> _corrects = [];
    protected readonly List<AudioClip?> _clips = [];

    /// <summary>The choices in the order of the answers.</summary>
    public List<SceneObject> Choices { get; } = [];

    /// <summary>The choices as the student sees them.</summary>
    public List<SceneObject> OrderedChoices { get; protected set; } = [];

    /// <summary>How many right answers there were since the question began.</summary>
    public int NumberAnswered { get; private set; }

    public int TotalCorrectAnswers { get; private set; }

    public virtual void AnswersAsStrings(string[] corrects, string[] distractors, bool clearPrevious)
    {
        if (clearPrevious) ClearQuestionData();
        _texts.AddRange([.. corrects, .. distractors]);
        MarkNew(_texts.Count, corrects.Length);
    }

    /// <summary>Pictures for the same choices as texts given before, or for choices of their own.</summary>
    public virtual void AnswersAsImages(Picture[] corrects, Picture[] distractors, bool clearPrevious)
    {
        if (clearPrevious) ClearQuestionData();
        _sprites.AddRange([.. corrects, .. distractors]);
        MarkNew(_sprites.Count, corrects.Length);
    }

    public void AttachAudio(AudioClip[] corrects, AudioClip[] distractors) => _clips.AddRange([.. corrects, .. distractors]);
    public void AttachAudio(AudioClip[] audios) => _clips.AddRange(audios);

    public void ClearQuestionData()
    {
        _texts.Clear();
        _sprites.Clear();
        _corrects.Clear();
        _skillIds.Clear();
        _clips.Clear();
    }

    public virtual void SetupQuestion(string json) => SetupQuestion();

    /// <summary>Builds the question from the answers; the choices of the one before are gone.</summary>
    public virtual void SetupQuestion()
    {
        (NumberAnswered, TotalCorrectAnswers) = (0, _corrects.Count(isCorrect => isCorrect));
        Get<StateMachine>()!.Set("Number of Corrects", TotalCorrectAnswers);
        foreach (var choice in Choices) choice.Live?.Destroy();
        Choices.Clear();
        for (var number = 0; SetupChoice(number);) number++;
        OrderedChoices = [.. Choices];
        ChoiceTemplate.IsActive = false;
    }

    /// <summary>Makes the choice for an answer; false if there is no such answer.</summary>
    public virtual bool SetupChoice(int number)
    {
        var (text, picture) = (_texts.ElementAtOrDefault(number), _sprites.ElementAtOrDefault(number));
        if (string.IsNullOrEmpty(text) && picture.Live == null) return false;
        var choice = ChoiceTemplate.Copy(ChoiceParent, ChoiceLocations.Children[number].Position);
        Choices.Add(choice);
        choice.IsActive = true;
        choice.ShowAnswer(text, picture, "Answer Image", "Choice - ");
        choice.Get<NVButton>()?.NormalState();
        CorrectAnswer.Mark(choice, _corrects[number], _skillIds.ElementAtOrDefault(number));
        if (number < _clips.Count) choice.SayOnly(_clips[number]);
        return true;
    }

    public void Shuffle()
    {
        var places = (ShuffleBetweenAll ? ChoiceLocations.Children : Choices).Select(place => place.Position).ToArray();
        var order = Enumerable.Range(0, places.Length).ToArray();
        order.Shuffle();
        for (var i = 0; i < Choices.Count; i++) Choices[i].Position = places[order[i]];
        OrderedChoices = [.. Choices.Index().OrderBy(choice => order[choice.Index]).Select(choice => choice.Item)];
    }

    public SceneObject[] GetChoices() => [.. Choices];
    public SceneObject[] GetChoicesOrderedVisably() => [.. OrderedChoices];

    /// <summary>The right answer whose turn it is.</summary>
    public SceneObject GetNextAnswer() => Choices[NumberAnswered];

    /// <summary>Counts a right answer. A count beyond the last one forgets the answers.</summary>
    public virtual void AnsweredCorrect(SceneObject? go)
    {
        if (NumberAnswered < TotalCorrectAnswers) NumberAnswered++;
        else ClearQuestionData();
    }

    /// <summary>The right choice, the only one that still takes clicks.</summary>
    public virtual SceneObject? ForceCorrectChoice()
    {
        SceneObject? found = null;
        foreach (var choice in Choices.Where(choice => choice != null))
            if (CorrectAnswer.IsRight(choice)) found = choice;
            else choice.Get<Clickable>()?.Enabled = false;
        return found;
    }

    /// <summary>Marks what has been added by its place among all answers: only the first lot has right ones.</summary>
    void MarkNew(int count, int corrects)
    {
        while (_corrects.Count < count) _corrects.Add(_corrects.Count < corrects);
    }
}
