namespace NV.Baker;

/// <summary>
/// The states of one question. Each method below is a step of it, in the order in which a child meets them:
/// <code>
/// (Before) → Show → (Check) → Ask → Listen → (Look) → (Submit) → Judge → Right → (Found) → (Meet) → Tell → (Remark) → the next one
///                      |              ↑         |                  |         parts that     ↑
///                  Pass over          |         ↓                  ↓         are missing    | after too many
///                      ↓              |       More              Wrong            ↓          | wrong answers
///                 the next one        |     another step          |            More         |
///                                     |                        (Help)                       |
///                                     └────────────────────────── Again ────────────────────┘
/// </code>
/// What stands in brackets is only there for exercises that need it. In a test, "Taken" follows "Judge", whatever the answer is.
/// </summary>
sealed class QuestionStates(StateMachine play, Mascot mascot, Exercise exercise, Var<int> number, bool isTest)
{
    /// <summary>Wrong answers to this question, tries as records count them, and which answer it was.</summary>
    readonly Var<int> _misses = play.Int("Misses"), _attempt = play.Int("Attempt"), _response = play.Int("Response");

    /// <summary>How many wrong answers there were to exercises before this one that share its coin.</summary>
    readonly Var<int> _shared = play.Int("SharedMisses");

    /// <summary>Whether an exercise that shares the coin has been answered, and has no coin yet.</summary>
    readonly Var<bool> _isShared = play.Bool("SharesCoin");

    readonly Var<bool> _isRight = play.Bool("IsRight");

    /// <summary>The number by which its author knows the question.</summary>
    readonly Var<int> _own = play.Has(States.OwnNumber) ? play.Int(States.OwnNumber) : number;

    /// <summary>Ends what is still being said of the question.</summary>
    readonly MachineAction[] _endsQuestion = exercise.Ask.Any(action => action is SayInstruction) ? [new EndQuestion()] : [];

    public State[] All()
    {
        foreach (var wait in exercise.Answer.OfType<WaitForAnyInput>()) wait.TakesEarly = true;
        foreach (var wait in exercise.Answer.OfType<WordWait>()) wait.TakesEarly = true;
        exercise.Close();
        State[] states =
        [
            .. States.StepsBefore(exercise, At, On(Transition.Failed, At("Pass over"))), Show(), .. Check(), PassOver(), Ask(), Listen(),
            .. Look(), .. More(), .. Submit(), Judge(), Wrong(), .. Help(), Again(), Right(), .. Found(), .. Meet(), Tell(), .. Remark(),
            Taken(),
        ];
        states.PassedWithoutTexts(exercise.IsOptional ? exercise.Next : At("Pass over"), TextsNeeded.Of(exercise),
            isFault: !exercise.IsOptional);
        return states;
    }

    /// <summary>Brings onto the screen what is asked, and its answers.</summary>
    State Show() => new(At(States.FirstAfterBefore(exercise)))
    {
        new HandsOff(), new BeginTries { Misses = _misses, Attempts = _attempt }, Call(mascot, m => m.Feel(MascotMood.Neutral)),
        isTest || exercise.IsTest ? [new NavBarEnableTestingReminder()] : [],
        new SetNavBarNextButtonDisplay
        {
            CenterButtonStyle = exercise.IsSubmitted ? NavBarManager.NextButtonStyle.SUBMIT : NavBarManager.NextButtonStyle.NEXT_ACTIVITY,
        },
        exercise.Show, Then(At(IsChecked ? "Check" : "Ask")), On(Transition.Failed, At("Pass over")),
    };

    /// <summary>Checks whether the question can be asked: some have no text, no choice, or no right answer.</summary>
    State[] Check() => !IsChecked ? [] :
    [
        new(At("Check"))
        {
            exercise.Check,
            exercise is { Answers: { } answers, IsJudged: true } ? [new IfNoneIsRight { Answers = answers, Then = "Skip" }] : [],
            exercise.Subject is { } subject ? [new If(subject, "==", "", "Skip")] : [],
            exercise.IsAskable is { } isAskable ? [new If(isAskable, "Ask", "Skip")] : [],
            Then(At("Ask")), On("Ask", At("Ask")), On("Skip", exercise.IsOptional ? exercise.Next : At("Pass over")),
        },
    ];

    State PassOver() => new(At("Pass over"))
    {
        Counts(new PassOver
        {
            QuestionNumber = _own, Steps = exercise.HasCoin ? 1 : 0, IsShared = exercise.HasCoin ? _isShared : false, Misses = _shared,
            Part = exercise.Name,
            Texts = TextsNeeded.ReadBy([.. exercise.Before.SelectMany(step => step), .. exercise.Show, .. exercise.Check]),
        }),
        EndsSharing(), Then(exercise.Next),
    };

    /// <summary>Asks the question, which records know from here on.</summary>
    State Ask() => new(At("Ask"))
    {
        new ForgetClicks(),
        Counts(new EnterQuestion
        {
            QuestionType = exercise.IsJudged ? exercise.RecordType : ScoredQuestionType.NoDistractor, QuestionNumber = number,
            AnswerParent = exercise.Answers, UseObjectName = exercise.AreNamed,
        }),
        Then(At("Listen")),
    };

    /// <summary>Lets the question be heard, while the child may answer at once.</summary>
    State Listen() => new(At("Listen")) { exercise.Ask, exercise.Answer, On(exercise.AnsweredBy, At(Answered)) };

    /// <summary>Looks after each step of an answer whether it is one already.</summary>
    State[] Look() => exercise.IsAnswer is not { } isAnswer ? [] :
        [new(At("Look")) { exercise.Look, new If(isAnswer, "Done", "More"), On("Done", At(Given)), On("More", At("More")) }];

    /// <summary>Lets the child go on with its answer, or give the next one.</summary>
    State[] More()
    {
        if (exercise is { IsAnswer: null, IsComplete: null }) return [];
        var further = exercise.Further ?? (IsSearch ? States.StillMore() : null);
        return [new(At("More")) { exercise.Answer, further == null ? [] : [further], Then(At(Answered)) }];
    }

    /// <summary>Lets the child change its answer until it taps the check in the bar.</summary>
    State[] Submit() => !exercise.IsSubmitted ? [] :
    [
        new(At("Submit"))
        {
            States.HandsIn(play), exercise.Change, On("Changed", At("Change")), Then(At("Submitted")),
        },
        new(At("Change")) { new NavBarStopPulsateButton { DisableButton = true }, Then(At(Answered)) },
        new(At("Submitted"))
        {
            States.KnowsTheCheck(play), new SetNavBarNextButtonEnabled { IsEnabled = false },
            Then(At(exercise.IsAnswer == null ? "Judge" : "Look again")),
        },
        .. exercise.IsAnswer is not { } isAnswer ? [] : (State[]) // part of it may have been taken away
        [
            new(At("Look again"))
            {
                exercise.Look, new If(isAnswer, "Done", "More"), On("Done", At("Judge")), On("More", At("More")),
            },
        ],
    ];

    /// <summary>Finds out whether it is right, and records that.</summary>
    State Judge() => !exercise.IsJudged
        ? new(At("Judge")) { exercise.Judge, new ScoringAttempt { IsCorrect = true }, Then(At(isTest ? "Taken" : "Right")) }
        : new(At("Judge"))
        {
            HasParts ? [] : [new Add(_attempt, 1)], new Set(_response, 0), exercise.Judge,
            Counts(exercise.CountsParts
                ? new ScorePart { SkillName = exercise.SkillOfQuestion ?? exercise.Skills[0], IsCorrect = _isRight }
                : new ScoringAttempt { SkillName = exercise.Skills[0], IsCorrect = _isRight }),
            HasParts ? [] : Saves(_isRight),
            new If(_isRight, "Right", "Wrong"),
            On("Right", At(isTest ? "Taken" : "Right")), On("Wrong", At(isTest ? "Taken" : "Wrong")),
        };

    State Wrong() => new(At("Wrong"))
    {
        exercise.IsChosen ? new Set(_misses, _attempt) : new Add(_misses, 1), HasParts ? [new Set(_attempt, _misses), .. Saves(false)] : [],
        Call(mascot, m => m.Feel(MascotMood.Thinking)), exercise.Wrong, Then(At(exercise.Helps.Length == 0 ? "Again" : "Help")),
    };

    /// <summary>Lets what explains the question be heard to its end.</summary>
    State[] Help() => exercise.Helps.Length == 0 ? [] : [new(At("Help")) { new HoldStudentState(), exercise.Helps, Then(At("Again")) }];

    /// <summary>Asks the question again, or shows the right answer.</summary>
    State Again() => new(At("Again"))
    {
        exercise.Return,
        exercise.IsOver is { } isOver ? new If(isOver, "Tell", "Listen") : new If(_misses, "<", exercise.MostMisses, "Listen", "Tell"),
        On("Listen", At("Listen")), On("Tell", Known),
    };

    State Right() => new(At("Right"))
    {
        exercise.IsChosen ? [new Set(_misses, _attempt), new Add(_misses, -1)] : [],
        Call(mascot, m => m.Feel(MascotMood.Happy)), exercise.Found, Then(exercise.IsComplete == null ? Known : At("Found")),
    };

    /// <summary>Looks, when one of several right answers is found, whether there are more.</summary>
    State[] Found() => exercise.IsComplete is not { } isComplete ? [] :
    [
        new(At("Found"))
        {
            exercise.CountsParts ? [new Set(_attempt, 0)] : [],
            new If(isComplete, "Whole", "More"), On("Whole", At("Whole")), On("More", At("More")),
        },
        new(At("Whole")) { HasParts ? [new Set(_attempt, _misses), new Add(_attempt, 1), .. Saves(true)] : [], Then(Known) },
    ];

    /// <summary>Lets the right answer go to its place.</summary>
    State[] Meet() => exercise.Meet.Length == 0 ? [] : [new(At("Meet")) { exercise.Meet, Then(At("Tell")) }];

    /// <summary>Lets the right answer be seen and heard, and the coin be earned.</summary>
    State Tell() => new(At("Tell"))
    {
        _endsQuestion, exercise.SharesCoin || exercise.HasCoin ? [new Add(_shared, _misses)] : [],
        exercise.SharesCoin ? [new Set(_isShared, true)] : [],
        exercise.HasCoin ? Counts(new SetProgressByNumber { Value = _shared }) : [], EndsSharing(), exercise.Tell,
        new Settle { Misses = _misses, Answers = exercise.Answers }, Then(exercise.Remark.Length == 0 ? exercise.Next : At("Remark")),
    };

    State[] Remark()
    {
        if (exercise.Remark.Length == 0) return [];
        State[] states = exercise.CanSkipRemark ? States.Told(At("Remark"), exercise.Next, exercise.Remark)
            : [new(At("Remark")) { exercise.Remark, Then(exercise.Next) }];
        states[0].PassedWithoutTexts(exercise.Next);
        return states;
    }

    /// <summary>Takes an answer in a test: nobody hears whether it was right.</summary>
    State Taken() => new(At("Taken"))
    {
        _endsQuestion, new SetProgress(), exercise.Take, new Delay(0.8f), Then(exercise.Next),
    };

    /// <summary>Whether several things are to be tapped, and nothing on the screen tells how many.</summary>
    bool IsSearch => exercise is { IsComplete: not null, IsAnswer: null } && exercise.Answer.Any(action => action is WaitForAnyInput);

    bool IsChecked => exercise is not { IsAskable: null, Subject: null, Answers: null };

    /// <summary>Whether the question has parts: it is right only if all of them were, without a miss.</summary>
    bool HasParts => exercise is { IsComplete: not null, CountsParts: false } && !isTest;

    /// <summary>The state after what the child has done, after a whole answer, and once the right one is known.</summary>
    string Answered => exercise.IsAnswer == null ? Given : "Look";
    string Given => exercise.IsSubmitted ? "Submit" : "Judge";
    string Known => At(exercise.Meet.Length == 0 ? "Tell" : "Meet");

    string At(string state) => States.StateOf(exercise, state);

    MachineAction[] EndsSharing() => exercise.HasCoin ? [new Set(_shared, 0), new Set(_isShared, false)] : [];

    /// <summary>What comes before the first question, or after the last one, isn't recorded.</summary>
    MachineAction[] Counts(params MachineAction[] actions) => exercise.IsPractice ? [] : actions;

    MachineAction[] Saves(Var<bool> isSaidRight) => Counts([.. exercise.Skills.Select((skill, i) => new SaveForSkill
    {
        IdString = skill, Before = exercise.Skills[..i],
        IsCorrect = isSaidRight, QuestionNumber = number, ResponseNumber = _response, AttemptNumber = _attempt,
    })]);
}
