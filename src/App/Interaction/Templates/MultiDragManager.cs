namespace NV.Input;

/// <summary>
/// Each right choice is dragged to a zone of its own. In rounds, one zone at a time is asked for; or all are filled in any order, and
/// then checked: wrong choices go back, right ones stay.
/// </summary>
public class MultiDragManager : TemplateManager
{
    /// <summary>How far below the middle of its zone a choice is shown.</summary>
    const float BelowZone = 1.15f;

    /// <summary>The zone that is copied for each right choice, and hidden.</summary>
    public SceneObject DropZoneTemplate;
    public SceneObject DropZoneParent;

    /// <summary>The object whose children are the places of the zones.</summary>
    public SceneObject DropZoneLocations;

    readonly List<string?> _dropZoneTexts = [];
    readonly List<Picture?> _dropZoneSprites = [];

    /// <summary>The pairs that are done: they stay in sight until the next question.</summary>
    readonly List<SceneObject> _solved = [];

    /// <summary>The choice that lies on each zone.</summary>
    Dictionary<SceneObject, SceneObject> _currentSelections = [];

    /// <summary>The zones, each with the number of its choice.</summary>
    public List<SceneObject> DropZones { get; } = [];

    public override void AnswersAsStrings(string[] corrects, string[] distractors, bool clearPrevious)
    {
        base.AnswersAsStrings(corrects, distractors, clearPrevious);
        _skillIds.AddRange([.. corrects, .. distractors]);
    }

    public override void AnswersAsImages(Picture[] corrects, Picture[] distractors, bool clearPrevious)
    {
        base.AnswersAsImages(corrects, distractors, clearPrevious);
        _skillIds.AddRange(corrects.Concat(distractors).Select(picture => picture.Name));
    }

    /// <param name="dropzones">What the zones say.</param>
    public virtual void AnswersAsStrings(string[] corrects, string[] distractors, string[] dropzones, bool clearPrevious)
    {
        AnswersAsStrings(corrects, distractors, clearPrevious);
        if (clearPrevious) ClearDropzoneData();
        _dropZoneTexts.AddRange(dropzones);
    }

    /// <param name="dropzones">What the zones show.</param>
    public virtual void AnswersAsImages(Picture[] corrects, Picture[] distractors, Picture[] dropzones, bool clearPrevious)
    {
        AnswersAsImages(corrects, distractors, clearPrevious);
        if (clearPrevious) ClearDropzoneData();
        _dropZoneSprites.AddRange(dropzones);
    }

    public void ClearDropzoneData()
    {
        _currentSelections = [];
        _dropZoneTexts.Clear();
        _dropZoneSprites.Clear();
    }

    public override void SetupQuestion()
    {
        _currentSelections = [];
        DropZoneTemplate.IsActive = false;
        foreach (var old in DropZones.Concat(_solved)) old.Live?.Destroy();
        DropZones.Clear();
        _solved.Clear();
        base.SetupQuestion();
        if (DropZones.Count > 0) SetupRound(0);
    }

    public override bool SetupChoice(int number)
    {
        if (!base.SetupChoice(number)) return false;
        if (number < TotalCorrectAnswers) SetupDropZone(number).Get<DropZone>()!._desiredDropObject = Choices[number];
        return true;
    }

    public SceneObject SetupDropZone(int number)
    {
        var zone = DropZoneTemplate.Copy(DropZoneParent, DropZoneLocations.Children[number].Position);
        DropZones.Add(zone);
        zone.IsActive = true;
        var (text, picture) = (_dropZoneTexts.ElementAtOrDefault(number), _dropZoneSprites.ElementAtOrDefault(number));
        if (!string.IsNullOrEmpty(text) || picture.Live != null) zone.ShowAnswer(text, picture, "Drop Zone Image", "DropZone - ");
        CorrectAnswer.Mark(zone, _corrects[number], _skillIds.ElementAtOrDefault(number));
        return zone;
    }

    /// <summary>Asks for a zone: only what belongs there is right.</summary>
    public void SetupRound(int round)
    {
        var id = DropZones[round].Get<CorrectAnswer>()!.Id;
        foreach (var choice in Choices)
        {
            if (choice.Get<CorrectAnswer>() is not { } marker) continue;
            marker.IsOn = marker.Id == id;
            choice.Get<Clickable>()?.Enabled = true;
        }
    }

    /// <summary>The one that is asked for, or none.</summary>
    public SceneObject? GetNextDropZone() => DropZones.ElementAtOrDefault(NumberAnswered);

    /// <summary>Ends a round that is done, and begins the next one.</summary>
    public void AnsweredCorrect(SceneObject go, SceneObject dropZoneObject)
    {
        go.Get<CorrectAnswer>()?.Destroy();
        if (NumberAnswered >= TotalCorrectAnswers) return;
        dropZoneObject.Get<DropZone>()!.IsOn = false;
        AnsweredCorrect(go);
        if (NumberAnswered < TotalCorrectAnswers) SetupRound(NumberAnswered);
    }

    /// <summary>What belongs on the zone that is asked for, the only choice that still takes clicks.</summary>
    public override SceneObject? ForceCorrectChoice()
    {
        SceneObject? found = null;
        var id = GetNextDropZone()?.Get<CorrectAnswer>()?.Id;
        foreach (var choice in Choices)
        {
            if (choice.Get<CorrectAnswer>() is not { } marker) continue;
            choice.Get<Clickable>()?.Enabled = marker.Id == id;
            if (marker.Id == id) found = choice;
        }
        return found;
    }

    /// <summary>Shows the solution at once.</summary>
    public void ForceCorrectDisplay()
    {
        foreach (var zone in DropZones)
            if (zone.Get<DropZone>()?._desiredDropObject.Live is { } choice) choice.Position = zone.Position - new Vector3(0, BelowZone, 0);
    }

    public void DropOnZone(SceneObject dragable, SceneObject dropzone)
    {
        _currentSelections[dropzone] = dragable;
        SwitchPair(dragable, dropzone, isOn: false);
    }

    public void RemoveFromZone(SceneObject dragable, SceneObject? dropzone)
    {
        if (_currentSelections.FirstOrDefault(pair => pair.Value == dragable).Key is not { } zone) return;
        dragable.Get<Dragable>()!.ReturnToStartPosition(true, true);
        _currentSelections.Remove(zone);
        SwitchPair(dragable, zone, isOn: true);
    }

    public bool AllDropZonesOccupied() =>
        _currentSelections.Count == DropZones.Count && _currentSelections.Values.All(choice => choice is { IsDestroyed: false });

    public SceneObject[] GetIncorrectSelections() =>
        [.. _currentSelections.Where(pair => pair.Key.Get<DropZone>()?._desiredDropObject != pair.Value).Select(pair => pair.Value)];

    /// <summary>Sends the wrong choices back, and leaves the others where they are, for good.</summary>
    public void HandleIncorrects(SceneObject[] incorrects)
    {
        _currentSelections = [];
        foreach (var choice in Choices.ToList())
        {
            var zone = DropZones.Find(zone => zone.Get<DropZone>()?._desiredDropObject == choice);
            if (incorrects.Contains(choice))
            {
                SwitchPair(choice, zone, isOn: true);
                choice.Get<Dragable>()!.ReturnToStartPosition(false, true);
            }
            else if (zone != null)
            {
                choice.Get<Clickable>()?.IsOn = false;
                DropZones.Remove(zone);
                Choices.Remove(choice);
                _solved.AddRange([zone, choice]);
            }
        }
    }

    static void SwitchPair(SceneObject choice, SceneObject? zone, bool isOn)
    {
        choice.Get<Dragable>()?.IsOn = isOn;
        zone?.Get<DropZone>()?.IsOn = isOn;
    }
}
