namespace NV.Input;

/// <summary>
/// A question that is answered with a sling: each choice has a zone on the other side of the sling's place, and a pull there aims at the
/// choice.
/// </summary>
public class SlingshotManager : TemplateManager
{
    /// <summary>What is added to the reach of the sling on each side.</summary>
    public float ExtraSpread = -0.15f;

    /// <summary>How much a pull to the side turns the aim.</summary>
    public float HorizontalFalloff = 1;
    public float VerticalStrength = 3;

    /// <summary>Draws far zones nearer to the middle.</summary>
    public float DropZoneFalloff;

    /// <summary>Whether a choice is highlighted, or says its word, while the sling is held over its zone.</summary>
    public bool HighlightRelatedTarget, PlayRelatedAudioOnEnter;

    /// <summary>The sling, which is dragged.</summary>
    public SceneObject Draggable;

    /// <summary>The zone that is copied for each choice, and hidden.</summary>
    public SceneObject DropZoneTemplate;

    bool _setup;
    ProjectilePath _projectilePath;
    float _neturalX;
    Vector2 _xBounds;

    /// <summary>The zones from left to right, like <see cref="TemplateManager.OrderedChoices"/>.</summary>
    public SceneObject[] DropZones { get; private set; } = [];

    public override void AnswersAsStrings(string[] corrects, string[] distractors, bool clearPrevious)
    {
        WarnOfSeveral(corrects.Length);
        base.AnswersAsStrings(corrects, distractors, clearPrevious);
        _skillIds.AddRange([.. corrects, .. distractors]);
    }

    public override void AnswersAsImages(Picture[] corrects, Picture[] distractors, bool clearPrevious)
    {
        WarnOfSeveral(corrects.Length);
        base.AnswersAsImages(corrects, distractors, clearPrevious);
        _skillIds.AddRange(corrects.Concat(distractors).Select(picture => picture.Name));
    }

    public override void SetupQuestion()
    {
        Setup();
        DropZoneTemplate.IsActive = false;
        foreach (var zone in DropZones) zone.Live?.Destroy();
        base.SetupQuestion();
        if (ShuffleBetweenAll)
        {
            var places = ChoiceLocations.Children.Select(place => place.Position).ToArray();
            places.Shuffle();
            foreach (var (choice, place) in OrderedChoices.Zip(places)) choice.Position = place;
        }
        _xBounds = new(float.PositiveInfinity, float.NegativeInfinity);
        var zones = OrderedChoices.Select(MakeZone).ToArray();
        if (Draggable.Get<LimitPosition>() is { } limit)
            (limit.Min, limit.Max) = (limit.Min with { X = _xBounds.X }, limit.Max with { X = _xBounds.Y });
        Mix(zones);
    }

    /// <summary>The right zone, the only one that is left.</summary>
    public override SceneObject? ForceCorrectChoice()
    {
        SceneObject? found = null;
        for (var i = 0; i < DropZones.Length; i++)
        {
            if (DropZones[i].Live is not { } zone) continue;
            if (CorrectAnswer.IsRight(zone)) found = zone;
            else
            {
                zone.Get<DropZone>()?.Destroy();
                OrderedChoices[i].Get<Clickable>()?.Enabled = false;
            }
        }
        return found;
    }

    public SceneObject? GetNextDropZone() => DropZones.ElementAtOrDefault(NumberAnswered);

    /// <summary>The choice that is shot at from a zone.</summary>
    public SceneObject? GetAssociatedVisuals(SceneObject droppedOn) =>
        Array.IndexOf(DropZones, droppedOn) is >= 0 and var number ? OrderedChoices[number] : null;

    public void Setup()
    {
        if (_setup) return;
        _setup = true;
        _neturalX = Draggable.Position.X;
        _projectilePath = Object.GetAllBelow<ProjectilePath>(withInactive: true).First();
        _projectilePath.IsOn = false;
        var clickable = Draggable.Get<Clickable>()!;
        clickable.PointerDown += (_, _) =>
        {
            _projectilePath.IsOn = true;
            Aim(0);
        };
        clickable.Drag += (_, _) => Aim(_neturalX - Math.Clamp(Draggable.Position.X, _xBounds.X, _xBounds.Y));
        clickable.PointerUp += (_, _) =>
        {
            _projectilePath.IsOn = false;
            Draggable.Get<NVButton>()?.NormalState();
        };
    }

    /// <summary>A pull to the left aims to the right.</summary>
    void Aim(float pull)
    {
        var way = new Vector3(HorizontalFalloff * pull, VerticalStrength, 0);
        _projectilePath.SetDirection(way.Length() > 1e-5f ? Vector3.Normalize(way) : Vector3.Zero);
    }

    SceneObject MakeZone(SceneObject choice)
    {
        var place = choice.Position with { X = 2 * _neturalX - choice.Position.X };
        var zone = DropZoneTemplate.Copy(ChoiceParent, place);
        (zone.IsActive, zone.Name) = (true, $"Dropzone - {choice.Name}");
        CorrectAnswer.Mark(zone, CorrectAnswer.IsRight(choice));
        if (HighlightRelatedTarget || PlayRelatedAudioOnEnter) Relate(zone.Get<DropZone>()!, choice);
        if (zone.Get<Collider>() is { } collider)
        {
            var (middle, reach) = (place.X + collider.Offset.X, collider.Bounds.Size.X / 2 + ExtraSpread);
            _xBounds = new(Math.Min(_xBounds.X, middle - reach), Math.Max(_xBounds.Y, middle + reach));
        }
        return zone;
    }

    void Relate(DropZone zone, SceneObject choice)
    {
        zone.OnEnterDropZone += (_, _) =>
        {
            if (choice.Live?.Get<NVButton>() is not { ButtonState: not NVButtonState.Disable } button) return;
            if (HighlightRelatedTarget) button.HoverState();
            if (PlayRelatedAudioOnEnter) choice.Get<InteractiveAudio>()?.PlayAudio();
        };
        zone.OnExitDropZone += (_, _) =>
        {
            if (HighlightRelatedTarget && choice.Live?.Get<NVButton>() is { ButtonState: not NVButtonState.Disable } button)
                button.NormalState();
        };
    }

    /// <summary>Lets chance decide which choice stands where, and puts the zones on the other side.</summary>
    void Mix(SceneObject[] zones)
    {
        var places = Choices.Select(choice => choice.Position).OrderBy(place => place.X).ToArray();
        var order = Enumerable.Range(0, places.Length).ToArray();
        order.Shuffle();
        (var choices, DropZones) = (new SceneObject[places.Length], new SceneObject[places.Length]);
        var sling = Draggable.Position;
        for (var i = 0; i < places.Length; i++)
        {
            var place = places[order[i]];
            var mirrored = 2 * _neturalX - place.X;
            Choices[i].Position = place;
            zones[i].Position = new(mirrored - mirrored * DropZoneFalloff * Math.Abs(mirrored - _neturalX), sling.Y, sling.Z + 1);
            (choices[order[i]], DropZones[order[i]]) = (Choices[i], zones[i]);
        }
        OrderedChoices = [.. choices];
    }

    static void WarnOfSeveral(int corrects)
    {
        if (corrects > 1) Log.Warning("More than 1 correct answer provided for a SINGLE draggable, many dropzone question");
    }
}
