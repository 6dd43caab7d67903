using System.Text.Json.Nodes;
using NV.Activities;
using NV.Effects;
using NV.Input;

/// <summary>A thing is dragged to the place that a preposition names.</summary>
public class PutItThere : Component
{
    const int SlotsPerQuestion = 3;
    const float SizeTime = 0.1f;

    public TextAsset Json = null!;

    /// <summary>The text that shows the preposition.</summary>
    public SmartText Word = null!;
    internal StateMachine _gameplayFSM = null!;

    /// <summary>The pictures of the slots, three for each question.</summary>
    public Picture[] Slots = [];

    /// <summary>The pictures of what is dragged, one for each question.</summary>
    public Picture[] Artifacts = [];
    public SceneObject DragObject = null!;

    // All are placed by the dataset. Each question has a highlight for its target, and shows what is right when it is there.
    public SceneObject[] ArtifactIcons = [], StaticPieces = [], TargetHighlights = [], DropZones = [], Corrects = [];

    /// <summary>What is dragged and where to, one for each question; and the name of each slot.</summary>
    public AudioClip[] ArtifactAudio = [], TargetAudio = [], PrepAudio = [];

    /// <summary>Where pieces are that aren't seen.</summary>
    internal const float Away = -47;

    PutItThereDatasetData _datasetData = new();
    List<int> _questions = [];
    int _currentQuestion;

    public class PutItThereDatasetData
    {
        public List<Vector3> ArtifactIconLocations = [], TargetHighlightLocations = [], StaticPieceLocations = [];

        /// <summary>Where the slots of each question are, the right one first.</summary>
        public List<List<Vector3>> SlotLocations = [];
        public List<string> TargetPrepositions = [];

        /// <summary>What is asked for, in full; without it the preposition alone is.</summary>
        public List<string> TargetSentences = [];

        /// <summary>The names of the slots, three for each question, if they have any.</summary>
        public List<string> SlotNames = [];
    }

    /// <summary>A list of points within a list, which records can't hold.</summary>
    public class SlotLocationTemp
    {
        public List<Vector3> SlotLocation = [];
    }

    /// <summary>The sentence that says what is to be done, as it is read.</summary>
    public string Sentence => _datasetData.TargetSentences.ElementAtOrDefault(_currentQuestion) is { Length: > 0 } sentence ? sentence
        : Preposition;

    string Preposition => _datasetData.TargetPrepositions[_currentQuestion];

    /// <summary>A question's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _questions[turn - 1] + 1;

    public void Setup(int datasetNum)
    {
        _datasetData = ParseJson(datasetNum);
        _questions = [.. Enumerable.Range(0, _datasetData.TargetPrepositions.Count).Where(IsWhole)];
        _gameplayFSM.Set("totalQuestions", _questions.Count);
        SceneSetup();
        if (DragObject.Get<Clickable>() is { } drag)
        {
            drag.DragStart += BeginDrag;
            drag.DragEnd += EndDrag;
        }
        foreach (var zone in DropZones.Select(zone => zone.Get<DropZone>()).OfType<DropZone>())
        {
            zone.OnEnterDropZone += DropableOnOnEnterDropZone;
            zone.OnExitDropZone += DropableOnOnExitDropZone;
        }
    }

    public PutItThereDatasetData ParseJson(int dataset)
    {
        Log.Info($"Parsing JSON for dataset {dataset}");
        if (JSONHelper.Read(Json.Text) is not JsonArray all || all.ElementAtOrDefault(dataset - 1) is not JsonObject data) return new();
        var slots = ParseNestedList(data["SlotLocations"]);
        data.Remove("SlotLocations");
        var read = JsonRecord.Read<PutItThereDatasetData>(data);
        read.SlotLocations = slots;
        return read;
    }

    public List<List<Vector3>> ParseNestedList(JsonNode? node) => [.. (node?.AsArray() ?? []).Select(list =>
        JsonRecord.Read<SlotLocationTemp>(new JsonObject { [nameof(SlotLocationTemp.SlotLocation)] = list?.DeepClone() }).SlotLocation)];

    public void SceneSetup()
    {
        SetupItemsLocation(ArtifactIcons, _datasetData.ArtifactIconLocations);
        SetupItemsLocation(StaticPieces, _datasetData.StaticPieceLocations);
        SetupItemsLocation(TargetHighlights, _datasetData.TargetHighlightLocations);
    }

    public void SetupItemsLocation(SceneObject[] items, List<Vector3> locations)
    {
        foreach (var (item, location) in items.Zip(locations)) item.Position = location;
    }

    /// <param name="questionNumber">Counted from 0.</param>
    public void LoadQuestion(int questionNumber)
    {
        var question = _currentQuestion = _questions[questionNumber];
        _gameplayFSM.Set("VideoName", $"Prep{question + 1}");
        Word.Text = Preposition;
        _gameplayFSM.Set("scoreSkill", Word.Text.Replace(' ', '_'));
        for (var zone = 0; zone < SlotsPerQuestion; zone++)
        {
            SetupDropZone(zone);
            _gameplayFSM.Set($"Prep{zone + 1}Audio", PrepAudio.ElementAtOrDefault(question * SlotsPerQuestion + zone));
        }
        _gameplayFSM.Set("targetAudio", TargetAudio.ElementAtOrDefault(question));
        _gameplayFSM.Set("wordAudio", Of(ArtifactAudio));
        _gameplayFSM.Set("target", Of(TargetHighlights));
        _gameplayFSM.Set("correctArtifact", Of(Corrects));
        Of(Corrects).Position = _datasetData.SlotLocations[question][0];
        DragObject.Get<Sprite>()!.Picture = Of(Artifacts);
    }

    public void SetupDropZone(int zone)
    {
        var places = _datasetData.SlotLocations[_currentQuestion];
        DropZones[zone].Position = zone < places.Count ? places[zone] : new(0, Away, 0);
        DropZones[zone].Get<Sprite>()!.Picture = Slots[(_currentQuestion * SlotsPerQuestion + zone) % Slots.Length];
        DropZones[zone].Name = NameOfSlot(zone);
    }

    /// <summary>What a slot of the question is called; the right one is number 0.</summary>
    public string NameOfSlot(int zone)
    {
        var names = _datasetData.SlotNames.Skip(_currentQuestion * SlotsPerQuestion).Take(SlotsPerQuestion).ToList();
        return names.Count == SlotsPerQuestion && names.TrueForAll(name => name != "") ? names[zone]
            : zone == 0 ? $"{Preposition} it" : $"place {zone + 1} at it";
    }

    /// <summary>The thing that belongs to the present question. They come again when there are more questions.</summary>
    T Of<T>(T[] things) => things[_currentQuestion % things.Length];

    /// <summary>Whether a question has a preposition, and two places at least.</summary>
    bool IsWhole(int question)
    {
        var missing = _datasetData.TargetPrepositions[question] == "" ? nameof(_datasetData.TargetPrepositions)
            : _datasetData.SlotLocations.ElementAtOrDefault(question) is not { Count: > 1 } ? nameof(_datasetData.SlotLocations) : "";
        if (missing != "") Log.Warning($"'{Json.Name}', question {question + 1} is left out: it has no '{missing}'.");
        return missing == "";
    }

    public string[] NamesOfSlots => [.. Enumerable.Range(0, SlotsPerQuestion).Select(NameOfSlot)];

    public IEnumerator<Wait> SayNameOfSlot(int zone) =>
        SpokenText.Read((PrepAudio.ElementAtOrDefault(_currentQuestion * SlotsPerQuestion + zone), null));

    public void BeginDrag(object? sender, PointerEventArgs e) => Tween.Scale(((Component)sender!).Object, 0.5f, SizeTime);
    public void EndDrag(object? sender, PointerEventArgs e) => Tween.Scale(((Component)sender!).Object, 1, SizeTime);

    /// <summary>Makes a slot grey again that nothing is above any more.</summary>
    public void DropableOnOnExitDropZone(object? sender, GameObjectArgs e) =>
        ((Component)sender!).Object.GetOrAdd<GrayEffect>().IsOn = true;

    public void DropableOnOnEnterDropZone(object? sender, GameObjectArgs e) => ((Component)sender!).Get<GrayEffect>()?.IsOn = false;
}
