using NV.Activities.ExploreEverydayWords;

namespace NV.Baker.English;

static class ExploreEverydayWordsScene
{
    const int Icons = 5;

    /// <summary>The child puts things into a picture wherever it likes, and hears what they are called.</summary>
    [Recipe("K-1", Trains.Vocabulary)]
    static Activity ExploreEverydayWords()
    {
        const float Step = 150;
        var play = new StateMachine("Gameplay");
        Var<SceneObject?> thing = play.Thing("Thing");
        Var<bool> isNew = play.Bool("IsNew"), isDone = play.Bool("IsDone");
        var icons = Stage.Row("Icons", 546, Step, [.. Enumerable.Range(1, Icons).Select(number => Icon($"icon{number}"))]);
        var tray = Paper.Panel(Icons * Step + 24, 120, 32).At(640, 546);
        var script = new ExploreEverydayWordsScript { _icons = [.. icons.Children] };
        var area = new SceneObject("Picture") { new BoxCollider(8, 3.1f), new DropZone() }.At(640, 304);
        SceneObject?[] things = [.. icons.Children], places = [area];
        var mascot = Cast.Mascot().WithVisitor("honey-bee#!thread,plate", 70, 190);
        var (speech, hand) = (Paper.Speech(), Dragging.HelpingHand());

        play.States =
        [
            new("Start")
            {
                new AnswersSetup(), new SetupProgress { Count = Icons }, new SetNavBarNextButtonDisplay(),
                Call(script, s => s.SetupPolygonColliders()),
                Call(script, s => s.EnableAllPlayAudioOnClick(icons)), Then("Invite"),
            },
            new("Invite") { Voice.Introduce("Drag everything into the picture!", es: "¡Arrastra todo al dibujo!"),
                Call(hand, h => h.ShowOnce(icons.Children[0], area)), Then("Wait") },
            new("Wait")
            {
                new WaitForAnyInput { ParentObject = icons, InteractionType = InteractionStates.DragStart, StoreClickedGameObject = thing,
                    EventToCall = "Held" },
                Drop(), On("Held", "Hold"), On("Dropped", "Place"), On("Returned", "Return"),
            },
            new("Hold") { Call(script, s => s.SetIconPositionLimits(thing)), Drop(), On("Dropped", "Place"), On("Returned", "Return") },
            new("Return") { Call(script, s => s.DisableIconLimitPosition(thing)), Then("Wait") },
            new("Place") { Call(script, s => s.DisableIconLimitPosition(thing)), Call(script, s => s.Place(thing), isNew),
                new If(isNew, "New", "Known"), On("New", "Praise"), On("Known", "Wait") },
            new("Praise") { new SetProgress { Value = ProgressState.Correct }, Call(mascot, m => m.Feel(MascotMood.Happy)),
                Call(script, s => s.AreAllPlaced, isDone), new If(isDone, "Done", "More"), On("Done", "End"), On("More", "Wait") },
            new("End") { new Hide(tray), new Delay(1), Then("Finish") },
            new("Finish") { States.Complete() },
        ];
        return new("ExploreEverydayWords", datasets: "1-3")
        {
            new SceneObject("Scene") { new Sprite("scene") { Order = -1 }, new PlaceBeyond() }, tray, area, script, play, icons,
            mascot.Object, speech.Object, hand.Object,
        };

        MachineAction[] Drop() =>
        [
            new WaitForDragAndDropInput { Dragables = new(things), DropZones = new(places),
                InteractionType = DragInteractionStates.DropOnZone,
                Dragable = thing, HoverColor = null, EventToCall = "Dropped" },
            new WaitForDragAndDropInput { Dragables = new(things), DropZones = new(places),
                InteractionType = DragInteractionStates.DropOutOfZone,
                HoverColor = null, EventToCall = "Returned" },
        ];
    }

    /// <summary>Makes an icon: small on its tray, and as large as it is in the picture.</summary>
    static SceneObject Icon(string name)
    {
        var dragging = Dragging.Free();
        dragging.dropZoneBehavior = DropZoneBehavior.STAY_WHERE_DROPPED;
        return new SceneObject(name)
        {
            new Sprite(name) { Order = 1 }, new BoxCollider(), new Clickable(), dragging, new LimitPosition { IsOn = false },
            new ScaleToSizeByLocation { StartSize = new(0.84f, 0.84f), IsX = false, StartAt = -1.3f, EndtAt = -0.6f },
            new PlayAudioOnClick { AudioClip = name, _mode = InteractionStates.PointerDown, IsOn = false },
        }.Reads(name.Replace("icon", "Picture ", StringComparison.Ordinal));
    }
}
