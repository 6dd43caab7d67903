using NV.Recording;

namespace NV.Baker;

/// <summary>What the child says, and hears again.</summary>
public static class Recordings
{
    /// <summary>
    /// Records the child with the panel of the bar, for <see cref="RunRecordingModule"/>: it speaks, hears itself, perhaps speaks again,
    /// and sends that by the check.
    /// </summary>
    public static SceneObject RecordingModule()
    {
        var module = new StateMachine("Recording Module") { IsOn = false };
        var steps = new RecordingSteps();
        Var<SceneObject?> caller = module.Thing(".Return Recording FSM GO");
        Var<string> machine = module.Text(".Return Recording FSM Name"), variable = module.Text(".Return Recording Store Variable Name"),
            finishing = module.Text(".Finishing Event"), name = module.Text(".Recording Name");
        Var<bool> mayRepeat = module.Bool(".Allow Rerecording"), closes = module.Bool(".Close Module When Finished"),
            isSilent = module.Bool(".Skip Instructions"), isHeard = module.Bool("IsHeard");
        Var<float> longest = module.Float(".Maximum Record Time"), shortest = module.Float(".Minimum Record Time");
        var clip = module.Declare<AudioClip?>("Clip");
        module.States =
        [
            new("Open")
            {
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.SUBMIT },
                Allow(record: true), new SetNavBarRecordButtonDisplay(), new OpenRecordModule { Wait = false },
                Tells("Recording"), Then("Wait"),
            },
            new("Wait") { new NavBarPulsateButton { Button = NavButtons.RecordAndStop }, Then("Begin") },
            new("Begin")
            {
                Allow(record: false),
                new StartRecording { RecordingName = name, TurnOnRecordOverlay = true },
                new SetNavBarRecordButtonDisplay { RecordButtonStyle = RecordModuleManager.RecordButtonStyle.STOP_RECORDING },
                new Delay(shortest), On("Resumed After Pause", "Interrupted"), Then("Record"),
            },
            new("Record")
            {
                Call(steps, s => s.Allow(true, false)), Await(NavButtons.RecordAndStop, "Stop"), new Delay(longest), On("Stop", "Stop"),
                On("Resumed After Pause", "Interrupted"), Then("Stop"),
            },
            new("Interrupted") { new SetRecordingOverlayEnabled { Enable = false }, Then("Open") }, // a pause leaves nothing of a recording
            new("Stop") { new StopRecording { SaveTo = clip }, new SetNavBarRecordButtonDisplay(), Tells("Submit"), Then("Choose") },
            new("Choose")
            {
                Call(steps, s => s.HasSound(clip), isHeard), Call(steps, s => s.Allow(mayRepeat, isHeard)),
                Await(NavButtons.ReplayRecording, "Hear", isOptional: true),
                Await(NavButtons.RecordAndStop, "Again", isOptional: true),
                States.HandsIn(module), On("Hear", "Hear"), On("Again", "Repeat"), Then("Send"),
            },
            new("Hear") { Tells("Playback"), Then("Play") }, new("Play") { Call(steps, s => s.Play(clip)), Then("Choose") },
            new("Repeat") { Tells("Record Again"), Then("Begin") },
            new("Send")
            {
                States.KnowsTheCheck(module), Call(steps, s => s.StopPlaying()), new UploadRecordings(),
                Allow(record: false), new If(closes, "Close", "Return"), On("Close", "Close"),
                On("Return", "Return"),
            },
            new("Close") { new CloseRecordModule { Wait = false }, Then("Return") },
            new("Return") { Call(steps, s => s.Return(caller, machine, variable, finishing, clip)) },
        ];
        return new("RecordingModule") { module, steps };

        MachineAction[] Allow(bool record) =>
            [new SetNavBarNextButtonEnabled { IsEnabled = false }, Call(steps, s => s.Allow(record, false))];

        static SetNavbarButtonEvent Await(NavButtons button, string eventName, bool isOptional = false) =>
            new() { Button = button, EventToCall = eventName, Wait = false, IsOptional = isOptional };

        CallMethod Tells(string instructions)
        {
            Var<AudioClip?[]> own = module.Declare<AudioClip?[]>($"{instructions} Instructions L1", []),
                taught = module.Declare<AudioClip?[]>($"{instructions} Instructions L2", []);
            return Call(steps, s => s.Tell(own, taught, isSilent));
        }
    }

    /// <summary>Turns a "studio-microphone" of the place into the button that records.</summary>
    public static void Records(this SceneObject microphone)
    {
        const float FromMiddle = 27, Beside = 116; // in the art's own pixels
        var look = microphone.Get<Sprite>()!;
        var scale = look.Size.Y * Stage.PixelsPerUnit / 430;
        var waves = Art.Of("studio-microphone-on#waves", look.Size.Y * Stage.PixelsPerUnit);
        waves.IsActive = false;
        microphone.Add(waves);
        microphone.Add(new StandingMicrophone { _record = Stage.Units(0, FromMiddle * scale),
            _replay = Stage.Units(Beside * scale, FromMiddle * scale),
            _waves = waves });
    }

    /// <summary>
    /// The child speaks, can listen to itself, and sends the recording; nobody judges it. The text may stand on anything. It counts as
    /// practised if anything can be heard on the recording.
    /// </summary>
    /// <param name="says">Shows or says the text.</param>
    /// <param name="called">What names the recording, if that isn't the text.</param>
    public static Exercise Speaks(Rounds rounds, WordPicture says, string say, string es, Var<string> skill, Var<string> text,
        Var<string>? called = null)
    {
        var name = called ?? text;
        var (play, module) = (rounds.Play, RecordingModule());
        var (recording, practised) = (play.Declare<AudioClip?>("Recording"), play.Text("Practised"));
        return Asking.Ask(rounds, says, say, es, text, [], module, (show, ask) => new(practised)
        {
            Show = show, Ask = ask, RecordType = ScoredQuestionType.NoDistractor, AnsweredBy = "Recorded",
            Answer =
            [
                new RunRecordingModule
                {
                    RecordingModule = new(module), FinishingEvent = "Recorded", StoreRecording = recording, RecordingName = name,
                    MaximumRecordTime = 20, MinimumRecordTime = 1,
                },
            ],
            Judge =
            [
                .. Exercises.RecordFree(name, name), new Set(play.Bool("IsRight"), true),
                Call(module.Get<RecordingSteps>()!, s => s.PractisedIn(recording, skill), practised),
            ],
        });
    }

    /// <summary>The child reads passages aloud, each on a card under the title of its book.</summary>
    /// <param name="question">As it is read.</param>
    /// <param name="listener">Stands beside the page, and is glad once it has been read.</param>
    public static IEnumerable<SceneObject> ReadAloud(Rounds rounds, Mascot listener, string question, Var<string> skill, Var<string> title,
        Var<string> passage)
    {
        const float Width = 548, Height = 436, Edge = 32, Title = 44, Size = 28, LineHeight = 41, Room = Height - Title - 1.5f * Edge;
        var heading = Texts.Fitting(36, Width - 2 * Edge);
        heading.Get<Label>()!.Face = FontFace.Title;
        heading.Add(new SmartText());
        var text = Texts.Paragraph("", Size);
        text.Get<Label>()!.LineSpacing = LineHeight / Size / FontFace.Reading.LineHeight;
        var page = Texts.Scrolling(Width - 2 * Edge + 24, Room, text);
        var card = Paper.Card(Width, Height, 36, heading.Beside(0, Edge + Title / 2 - Height / 2),
            page.Beside(12, (Height - Room - Edge) / 2))
            .At(842, 254);
        card.Add(new LongText());

        var (module, mascot, play) = (RecordingModule(), listener, rounds.Play);
        var name = play.Text("Reading");
        play.States = States.OneAfterTheOther(rounds with { AreMixed = false }, mascot, isTest: false, [], (_, number) =>
        [
            new("Deal")
            {
                Call(mascot, m => m.Feel(MascotMood.Neutral)),
                Call(heading.Get<SmartText>()!, t => t.SetText(title, false)), Call(text.Get<SmartText>()!, t => t.SetText(passage, false)),
                Call(page.Get<UIScrollViewHelper>()!, v => v.BeginAtTop()),
                Call(module.Get<RecordingSteps>()!, s => s.NameOf(title, passage), name),
                Then("Record"),
            },
            .. Recorded(play, mascot, module, Voice.Asks(play,
                "Tap the microphone, and read this aloud. Then tap it again.",
                es: "Toca el micrófono y lee esto en voz alta. Luego tócalo otra vez."), skill, name, number, longest: 90, name: "{0} {1}"),
        ]);
        return [mascot.Object, mascot.Asks(question, BubbleAt.Above, 310, 68).Object, card, module];
    }

    /// <summary>
    /// The states from "Record" to "Following": the child speaks, and sends the recording. If nothing can be heard on it, the activity goes
    /// on all the same, and the records say nothing about the skill.
    /// </summary>
    /// <param name="what">Names it in the records.</param>
    /// <param name="longest">Seconds.</param>
    /// <param name="name">That of the recording, for whoever listens to it later.</param>
    /// <param name="called">What stands in it, if that isn't what names it in the records.</param>
    /// <param name="further">Another skill that it counts for.</param>
    public static State[] Recorded(StateMachine play, Mascot mascot, SceneObject module, MachineAction[] asks, Var<string> skill,
        Var<string> what, Var<int> number, float longest, string name = "{0}", Var<string>? called = null,
        Var<string>? further = null)
    {
        var recordingName = play.Text("RecordingName");
        var recording = play.Declare<AudioClip?>("Recording");
        var isHeard = play.Bool("IsHeard");
        return
        [
            new("Record")
            {
                new EnterQuestion { QuestionNumber = number, QuestionType = ScoredQuestionType.NoDistractor }, asks,
                new Format(recordingName, name + "|{1}", called ?? what, number),
                new RunRecordingModule
                {
                    RecordingModule = new(module), FinishingEvent = "Recorded", StoreRecording = recording,
                    RecordingName = recordingName, MaximumRecordTime = longest, MinimumRecordTime = 1,
                },
                On("Recorded", "Recorded"),
            },
            new("Recorded")
            {
                Call(module.Get<RecordingSteps>()!, s => s.HasSound(recording), isHeard), new If(isHeard, "Heard", "Unheard"),
                On("Heard", "Score the reading"), On("Unheard", "Thank"),
            },
            new("Score the reading")
            {
                Exercises.RecordFree(what, what), new ScoringAttempt { SkillName = skill, IsCorrect = true },
                new[] { skill, further }.OfType<Var<string>>().Select(practised => new SaveForSkill
                {
                    IdString = practised, IsCorrect = true, QuestionNumber = number, ResponseNumber = 0, AttemptNumber = 1,
                }),
                Then("Thank"),
            },
            new("Thank")
            {
                Call(mascot, m => m.Feel(MascotMood.Happy)), new SetProgress { Value = ProgressState.Correct }, new Delay(1.2f),
                Then("Following"),
            },
        ];
    }
}
