using System.Globalization;
using NV.Activities;
using NV.Input;

// What is asked, and how a wrong answer leads back into the book.
public partial class UnderstandWhatIRead
{
    const int MostAnswers = 4;

    /// <summary>How wide a page is, in units of the tablet, and for how many seconds a picture is shown.</summary>
    const float PageWidth = 8, LookTime = 2;

    /// <summary>The letters that the names of clips end with which are heard one after the other.</summary>
    const string Sequence = "abcdef";

    /// <summary>The part of the question that is shown where it can be heard.</summary>
    internal const string Speaker = "Speaker";

    /// <summary>Holds the text of the question, and says it when it is tapped.</summary>
    internal SceneObject _questionObject = null!;

    /// <summary>The short text that takes the place of the question once an answer was wrong.</summary>
    internal SmartText _shortQuestionText = null!;

    /// <summary>The sign that tells what helps after a wrong answer: the text, or the picture.</summary>
    internal Sprite _feedbackIcon = null!;

    /// <summary>A picture below the question, which moves the answers down by its place.</summary>
    internal Sprite _graphicOrganizer = null!;
    internal float _organizerHeight;

    /// <summary>The board with the answers.</summary>
    internal SceneObject _choicesObject = null!;

    /// <summary>The highlight that lies over a page.</summary>
    internal Sprite _pageHighlight = null!;

    /// <summary>The answers, and whether each can still be chosen.</summary>
    readonly OrderedDictionary<Clickable, bool> _choices = [];

    UWIRQuestionData _question = new();
    List<int> _answerOrder = [], _currentFeedbackPages = [];
    int _curQuestionNumber, _curFeedbackPage;
    string _questionSuffix = "";
    Vector3? _choicesPlace;
    Routine? _highlighting;

    SmartText QuestionText => _questionObject.GetBelow<SmartText>(withInactive: true)!;
    bool IsAboutWord => _question.Type == "vocabulary";

    /// <summary>Prepares a question: everything of it is there before it is asked, so nothing of it can come late.</summary>
    /// <param name="questionNumber">From 0 on.</param>
    public IEnumerator<Wait> SetupQuestion(int questionNumber)
    {
        (_curQuestionNumber, _curFeedbackPage) = (questionNumber, 0);
        _question = _questions[_curQuestionNumber];
        _questionSuffix = _segment == Segment.Full ? _question.Place.ToString(CultureInfo.InvariantCulture)
            : _segment.ToString().ToLowerInvariant();
        foreach (var place in _question.IncorrectPages.Where(place => !IsInBook(place)))
            Log.Warning($"'{_json.Name}', question {_question.Place}: '{nameof(_question.IncorrectPages)}' names page {place.PageNumber}, "
                + $"which the book doesn't have.");
        _question.IncorrectPages = Array.FindAll(_question.IncorrectPages, IsInBook);
        _currentFeedbackPages = [.. _question.IncorrectPages.Select(place => place.PageNumber).Distinct()];
        var isHeard = _question.PlaysQaAudio == "true";
        _gameplayFSM.Set("curSkill", _question.Skill);
        _gameplayFSM.Set("numAnswers", _question.Answers.Length);
        _gameplayFSM.Set("vocabQuestion", IsAboutWord);
        _gameplayFSM.Set("playQaAudio", isHeard);
        _gameplayFSM.Set("hasQaAudio", isHeard);

        var organizer = Load<Picture>("graphicorganizer." + _questionSuffix, _datasetBundle);
        var icon = Load<Picture>("feedbackicon." + _questionSuffix, _datasetBundle);
        var voice = Load<AudioClip>(_question.Question);
        var again = Load<AudioClip>(_currentFeedbackPages.Count > 1 ? "UWIR_27" : "UWIR_26");
        Yieldable[] all = [organizer, icon, voice, again];
        while (!Array.TrueForAll(all, step => step.IsComplete())) yield return Wait.Frame;
        var said = isHeard ? voice.Result : null; // else the child reads it
        _gameplayFSM.Set("questionAudio", said);
        _gameplayFSM.Set("readPageAgainAudio", again.Result);
        _feedbackIcon.Picture = icon.Result;

        QuestionText.Text = _question.Question;
        _shortQuestionText.Text = _question.StubQuestion == "" ? _question.Question : _question.StubQuestion;
        _questionObject.Child(Speaker)!.IsActive = isHeard;
        _questionObject.Get<PlayAudioOnClick>()!.AudioClip = said;
        ShowShortQuestion(false);
        DealAnswers();
        Place(organizer.Result);
        Tidy();
        ResetPageButtons(_pageNumberLimit);
        if (_segment == Segment.Pre) yield break;

        _gameplayFSM.Set("questionHighlightString", Array.ConvertAll(_question.HighlightOnFb, text => text.Trim()));
        yield return Start(SetupFeedback("incorrectfb1", "incorrectfb1", "incorrectfb1Language"));
        yield return Start(SetupFeedback("summary", "summaryAudio", "summaryLanguageAudio"));
        yield return Start(SetupFeedbackSequence("incorrectfb2"));
        yield return Start(SetupFeedbackSequence("incorrectfb3"));
    }

    bool IsInBook(UWIRFeedbackPage place) => place.PageNumber >= 0 && place.PageNumber < _numberButtons.Count;

    /// <summary>Opens the first page that tells more. No others can be opened.</summary>
    public void SetupFirstIncorrect()
    {
        if (_currentFeedbackPages.Count == 0) return;
        LimitPageButtons();
        SelectPageButton(_currentFeedbackPages[0]);
    }

    /// <summary>Goes on to the next line that tells more; true if the book was turned for it.</summary>
    public bool SetupNextFeedbackPage()
    {
        if (_book.Live is not { } book || _curFeedbackPage >= _question.IncorrectPages.Length)
        {
            _highlighting?.Stop();
            _pageHighlight.Picture = null;
            _gameplayFSM.Set("endPageFeedback", true);
            return false;
        }
        var page = _question.IncorrectPages[_curFeedbackPage].PageNumber;
        var isOther = page != book.CurrentPageNumber;
        if (isOther || _curFeedbackPage == 0)
        {
            _highlighting?.Stop();
            _highlighting = Start(Highlight(_curFeedbackPage + 1));
        }
        if (isOther) SelectPageButton(page);
        _curFeedbackPage++;
        return isOther;
    }

    /// <summary>Reads the line that was gone to last.</summary>
    public IEnumerator<Wait> ReadCurFeedbackLine()
    {
        if (_book.Live is not { } book || _curFeedbackPage == 0) yield break;
        var place = _question.IncorrectPages[_curFeedbackPage - 1];
        if (place.PageNumber > 0) yield return Start(book.ReadLineOnPage(place.Line - 1, place.Box - 1));
        else yield return Wait.Seconds(LookTime);
    }

    public void HighlightCurrentGlossaryWord() =>
        _book.Live?.HighlightWordOnCurrentPage(_question.GlossaryWord, _question.GlossaryWordBox - 1, 0);

    public void UnhighlightCurrentGlossaryWord() => _book.Live?.UnHighlightPage();

    /// <summary>Opens the card of the word that the question is about.</summary>
    public IEnumerator<Wait> LaunchGlossary()
    {
        if (_book.Live is { } book) yield return Start(book.ReadGlossaryEntry(_question.GlossaryWordBox - 1, _question.GlossaryWord));
    }

    public void CloseGlossary()
    {
        if (_book.Live?._glossaryManager is { IsActive: true } card) card.CloseGlossary();
    }

    /// <summary>Lets only the right answer be chosen from now on.</summary>
    public void SetupForceCorrect()
    {
        foreach (var choice in _choices.Keys.Select(choice => choice.Object).Where(choice => choice.IsActive))
        {
            var isRight = CorrectAnswer.IsRight(choice);
            choice.Get<ChoiceCard>()!.IsOpen = isRight;
            if (isRight) _gameplayFSM.Set<SceneObject?>("correctAnswerObject", choice);
        }
    }

    /// <summary>Brings what is said to an answer that was given before the book was read.</summary>
    public IEnumerator<Wait> GetPreSummary(SceneObject submittedAnswer)
    {
        if (AnswerOf(submittedAnswer) is >= 0 and var answer)
            yield return Start(SetupFeedback("summary", "summaryAudio", "summaryLanguageAudio", $".{answer + 1}"));
    }

    public void IncorrectAnswerSelected(SceneObject selectedAnswer)
    {
        if (AnswerOf(selectedAnswer) is not (>= 0 and var answer)) return;
        _choices[selectedAnswer.Get<Clickable>()!] = false;
        _gameplayFSM.Set("selectedAnswerIndex", answer);
    }

    /// <summary>Lets question and answers be tapped, or not. Answers that were wrong stay as they are.</summary>
    public void EnableQuestion(bool enable)
    {
        foreach (var clickable in _questionObject.GetAllBelow<Clickable>()) clickable.IsOn = enable;
        foreach (var (choice, isOpen) in _choices)
            if (isOpen) choice.IsOn = enable;
    }

    public void HideDistractors()
    {
        foreach (var choice in _choices.Keys) choice.Object.IsActive &= CorrectAnswer.IsRight(choice.Object);
    }

    /// <summary>
    /// After a first wrong answer the child sees and hears what the book says: the lines one by one, or the card of the word. Another one
    /// leaves the right answer.
    /// </summary>
    public IEnumerator<Wait> LookAgain(int misses)
    {
        if (misses > 1)
        {
            yield return Say(_gameplayFSM.Get<AudioClip[]>("incorrectfb2Language"), _gameplayFSM.Get<AudioClip[]>("incorrectfb2"));
            SetupForceCorrect();
            yield break;
        }
        EnableQuestion(false);
        ShowShortQuestion(true);
        SetupFirstIncorrect();
        EnablePageButtons(false);
        SetReadable(false);
        StartBlinkingFeedbackPages();
        yield return Say([_gameplayFSM.Get<AudioClip>("incorrectfb1Language")], [_gameplayFSM.Get<AudioClip>("incorrectfb1")]);
        yield return Start(IsAboutWord ? ShowWord() : ShowLines());
        StopBlinkingFeedbackPages();
        SetReadable(true);
        ResetPageButtons(_pageNumberLimit);
        EnableQuestion(true);
    }

    static Yieldable Say(IReadOnlyList<AudioClip?>? own, IReadOnlyList<AudioClip?>? taught) =>
        AudioManager.Instance!.PlayLanguageAudio(own ?? [], taught ?? [], AudioChannel.SingleSound, false, null);

    IEnumerator<Wait> ShowWord()
    {
        HighlightCurrentGlossaryWord();
        yield return Start(LaunchGlossary());
        while (_book.Live?._glossaryManager is { IsActive: true } card && card.Get<StateMachine>() is { ActiveStateName: not "Wait" })
            yield return Wait.Frame;
    }

    IEnumerator<Wait> ShowLines()
    {
        if (_currentFeedbackPages is not ([] or [0])) yield return Say([], [_gameplayFSM.Get<AudioClip>("readPageAgainAudio")]);
        _gameplayFSM.Set("endPageFeedback", false);
        while (true)
        {
            SetupNextFeedbackPage();
            if (_gameplayFSM.Get<bool>("endPageFeedback")) break;
            yield return Start(ReadCurFeedbackLine());
        }
        if (_book.Live is not { CurrentPageNumber: > 0 } book) yield break;
        foreach (var (i, place) in _question.IncorrectPages.Where(place => place.PageNumber == book.CurrentPageNumber).Index())
            book.CurrentPage.LightLine(place.Line - 1, place.Box - 1, isFurther: i > 0);
    }

    IEnumerator<Wait> Highlight(int entry)
    {
        var picture = Load<Picture>(string.Create(CultureInfo.InvariantCulture, $"pagehighlight.{_questionSuffix}.{entry}"),
            _datasetBundle);
        while (!picture.IsComplete()) yield return Wait.Frame;
        _pageHighlight.Picture = picture.Result;
        if (picture.Result.Live is { } shown) _pageHighlight.Object.LocalScale = new(PageWidth / shown.Size.X, PageWidth / shown.Size.X, 1);
    }

    /// <param name="answer">What is said about that one alone.</param>
    IEnumerator<Wait> SetupFeedback(string name, string variable, string languageVariable, string answer = "")
    {
        var clip = $"{name}.{_questionSuffix}{answer}";
        var (taught, own) = (Load<AudioClip>(clip, _datasetBundle), _languageBundle == "" ? null : Load<AudioClip>(clip, _languageBundle));
        while (!taught.IsComplete() || own?.IsComplete() == false) yield return Wait.Frame;
        SetGameplayObjectVariable(taught.Result, variable);
        SetGameplayObjectVariable(own?.Result, languageVariable);
    }

    /// <summary>Loads clips that are heard one after the other, in their order however they come.</summary>
    IEnumerator<Wait> SetupFeedbackSequence(string feedbackName)
    {
        foreach (var (arrayName, bundle) in new[] { (feedbackName, _datasetBundle), (feedbackName + "Language", _languageBundle) })
        {
            _gameplayFSM.Set<AudioClip[]>(arrayName, []);
            if (bundle == "") continue;
            foreach (var clip in Sequence.Select(letter => Load<AudioClip>($"{feedbackName}.{_questionSuffix}{letter}", bundle)).ToList())
            {
                while (!clip.IsComplete()) yield return Wait.Frame;
                AddAudioToArray(clip.Result, arrayName);
            }
        }
    }

    void AddAudioToArray(AudioClip? clip, string arrayName)
    {
        if (clip != null) _gameplayFSM.Set<AudioClip[]>(arrayName, [.. _gameplayFSM.Get<AudioClip[]>(arrayName) ?? [], clip]);
    }

    void SetGameplayObjectVariable(AudioClip? clip, string variable) => _gameplayFSM.Set(variable, clip);

    /// <summary>Deals as many answers as there is room for, the right one among them.</summary>
    void DealAnswers()
    {
        var wrong = Enumerable.Range(1, _question.Answers.Length - 1).ToList();
        wrong.Shuffle();
        _answerOrder = [0, .. wrong.Take(MostAnswers - 1)];
        _answerOrder.Shuffle();
        foreach (var (i, choice) in _choices.Keys.ToList().Index())
        {
            var isShown = _choices[choice] = i < _answerOrder.Count;
            choice.Object.IsActive = false; // else the check on the last answer would be seen on one of these
            choice.Object.GetBelow<SmartText>(withInactive: true)!.Text = isShown ? _question.Answers[_answerOrder[i]] : "";
            CorrectAnswer.Mark(choice.Object, isShown && (_segment == Segment.Pre || _answerOrder[i] == 0), _question.Skill);
        }
    }

    /// <summary>The index of what stands on a choice, whose name ends with its number; -1 for nothing.</summary>
    int AnswerOf(SceneObject choice)
    {
        var number = choice.Name[^1] - '1';
        return number >= 0 && number < _answerOrder.Count ? _answerOrder[number] : -1;
    }

    /// <summary>Shows the picture that belongs to the question. As many answers as there is room for become smaller below it.</summary>
    internal void Place(Picture? organizer)
    {
        const float Width = 2.95f, Height = 0.72f, Small = 0.85f;
        var (isShown, isFull) = (organizer != null, _answerOrder.Count == MostAnswers);
        _graphicOrganizer.Object.IsActive = isShown;
        _graphicOrganizer.Picture = organizer;
        _graphicOrganizer.Object.LocalScale = Vector3.Min(Vector3.One, SpriteHelpers.ScaleTo(_graphicOrganizer, Width, Height));
        var place = _choicesPlace ??= _choicesObject.LocalPosition;
        _choicesObject.LocalPosition = isShown ? place - new Vector3(0, isFull ? _organizerHeight / 2 : _organizerHeight, 0) : place;
        _choicesObject.LocalScale = isShown && isFull ? new(Small, Small, 1) : Vector3.One;
    }

    void ShowShortQuestion(bool isShort)
    {
        QuestionText.Object.IsActive = !isShort;
        _shortQuestionText.Object.IsActive = isShort;
        _feedbackIcon.Object.Parent!.IsActive = isShort && _feedbackIcon.Picture != null;
        if (!isShort) return;
        foreach (var text in _question.HighlightOnFb) _shortQuestionText.HighlightSentence(text.Trim(), 0, additive: true);
    }

    /// <summary>Sets whether the child can let the book read, and look up words.</summary>
    void SetReadable(bool isReadable)
    {
        if (_book.Live is not { } book) return;
        book._readButton!.Object.IsActive = isReadable && book.CurrentPageNumber > 0;
        book.GlossaryEnabled = isReadable;
    }

    /// <summary>Tidies the book up: nobody reads, no word is lit, and no card of one is open.</summary>
    void Tidy()
    {
        if (_book.Live is not { } book) return;
        book.Start(book.InterruptReadPage());
        book.UnHighlightPage();
        CloseGlossary();
    }
}
