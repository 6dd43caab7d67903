namespace NV.Baker.Tests;

/// <summary>Boards that a machine fills with answers of its own.</summary>
static class Templates
{
    /// <summary>Choices are dealt over places; the right one is the only one left when help is needed.</summary>
    [Recipe]
    static ProgramScene ChoiceTemplate()
    {
        var play = new StateMachine("Play");
        play.Int("Number of Corrects");
        var help = play.Thing("Help");
        Var<string[]> right = new(["apple"]), wrong = new(["hammer", "boat"]);
        var choice = Choice(220, 96);
        var places = Places(3, 260, 400);
        var template = new ClickAndDragManager { ChoiceTemplate = choice, ChoiceParent = new("Choices"), ChoiceLocations = places };
        play.States =
        [
            new("Deal")
            {
                Call(template, t => t.AnswersAsStrings(right, wrong, true)), Call(template, t => t.SetupQuestion()),
                Call(template, t => t.Shuffle()), new Delay(4), Then("Help"),
            },
            new("Help") { Call(template, t => t.ForceCorrectChoice(), help) },
        ];
        return new("ChoiceTemplate")
        {
            Art.Background("market"), Paper.Asks("Which one can you eat?"), choice, template.ChoiceParent, places,
            new SceneObject("Template") { template, play },
        };
    }

    /// <summary>
    /// Each word has a zone of its own. The first drag is shown; then all are filled in any order, and the check sends wrong ones back.
    /// </summary>
    [Recipe]
    static ProgramScene DragTemplate()
    {
        var play = new StateMachine("Play");
        play.Int("Number of Corrects");
        Var<SceneObject?> word = play.Thing("Word"), zone = play.Thing("Zone");
        Var<bool> isFull = play.Bool("IsFull");
        var wrong = play.Declare<SceneObject[]>("Wrong", []);
        Var<string[]> words = new(["perro", "gato", "pato"]), labels = new(["dog", "cat", "duck"]), none = new([]);

        var choice = Choice(200, 84).Draggable();
        var target = Dragging.Gap(220, 92);
        target.Add(new CorrectAnswer());
        var label = Texts.Passage("", 42, alignment: TextAlignment.Center).Object.Beside(0, -78);
        target.Add(label);
        SceneObject picture = new("Drop Zone Image") { new Sprite() }, places = Places(3, 280, 540), targets = Places(3, 280, 330);
        target.Add(picture);
        var check = Controls.Button("Check", 200, Colors.Leaf).At(1060, 94);
        var template = new MultiDragManager
        {
            ChoiceTemplate = choice, ChoiceParent = new("Choices"), ChoiceLocations = places, DropZoneTemplate = target,
            DropZoneParent = new("Zones"), DropZoneLocations = targets,
        };
        var clicks = new Clickable();
        check.Add(clicks);
        play.States =
        [
            new("Deal")
            {
                Call(template, t => t.AnswersAsStrings(words, none, labels, true)), Call(template, t => t.SetupQuestion()),
                new Delay(0.5f), Then("Show how"),
            },
            new("Show how") { new ForceDragUsingUpdate { Path = [At(360, 540), At(360, 330)], Time = 1.2f }, Then("Take back") },
            new("Take back") { new Delay(0.6f), Call(template, t => t.SetupQuestion()), Then("Play") },
            new("Play")
            {
                new WaitForDragInput { DropZoneObject = new(template.DropZoneParent), UseChildrenDropZones = true,
                    TriggeringGameObject = word, TriggeredGameObject = zone, HoverColor = null },
                new WaitForInput { ClickableObject = clicks, EventToCall = "Check", Wait = false }, On("Check", "Check"), Then("Place"),
            },
            new("Place") { Call(template, t => t.DropOnZone(word!, zone!)), Then("Play") },
            new("Check")
            {
                Call(template, t => t.AllDropZonesOccupied(), isFull), new If(isFull, "Judge", "More"), On("Judge", "Judge"),
                On("More", "Play"),
            },
            new("Judge")
            {
                Call(template, t => t.GetIncorrectSelections(), wrong), Call(template, t => t.HandleIncorrects(wrong)), Then("Play"),
            },
        ];
        return new("DragTemplate")
        {
            Art.Background("classroom"), Paper.Asks("Drag each word to its partner."), targets, target, template.DropZoneParent, places,
            choice, template.ChoiceParent, check, new SceneObject("Template") { template, play },
        };

        static Var<Vector2> At(float x, float y) => new Vector2(x - 640, 360 - y) / Stage.PixelsPerUnit;
    }

    static SceneObject Choice(float width, float height)
    {
        var tile = Paper.WordTile("", width, height);
        tile.GetBelow<Label>()!.Object.Add(new SmartText());
        tile.Add(new CorrectAnswer());
        tile.Add(new SceneObject("Answer Image") { new Sprite() });
        return tile;
    }

    static SceneObject Places(int count, float step, float y) =>
        Stage.Group("Places", Enumerable.Range(0, count).Select(i => new SceneObject("Place").Beside((i - (count - 1) / 2f) * step, 0)))
            .At(640, y);
}
