using System.Globalization;
using NV.Input;
using NVEAutomation;

/// <summary>
/// Helps the machines that open a textbook and ask for its parts: finds their clips, lets the title and the headings be dragged to their
/// names, closes what is done, and places the notes.
/// </summary>
public class TextExplorer : Component
{
    internal StateMachine _introFsm = null!, _tableofcontentsFsm = null!, _openBookFsm = null!;

    /// <summary>The clips, found by their names, in the taught language and in the student's own.</summary>
    internal List<AudioClip> _questionAudio = [], _l1Audio = [];

    /// <summary>Where the title and a heading are dropped; a child of each lights up meanwhile.</summary>
    internal SceneObject _titleDropBox = null!, _headingDropBox = null!;

    /// <summary>The texts that show what was dropped.</summary>
    internal SmartText _titleText = null!, _headingText = null!;
    internal SmartText? _otherTitleText, _otherHeadingText;

    internal SceneObject _boldWordsStickyNote = null!, _visualAidsStickyNote = null!;

    const float NoteDepth = -4;

    static readonly Vector3 _visualAidsPlace = new(-2.12f, -0.42f, NoteDepth);

    DropZone _headingDropZone = null!, _titleDropZone = null!;
    Sprite? _headingDropZoneRenderer, _titleDropZoneRenderer;
    SceneObject?[] _headings = [], _visualAids = [], _captions = [], _boldedGlossaryWords = [];

    /// <summary>The place of a word in the glossary, from 1 on; 0 if it isn't there.</summary>
    internal static int PlaceInGlossary(StateMachine book, SceneObject? word) => word.Live is not { } known ? 0
        : 1 + Array.FindIndex(Things(book, "GlossaryPageWords"), entry => entry.Live?.Name == known.Name);

    internal static AudioClip? Find(List<AudioClip> clips, string name) => clips.Find(clip => clip.Name.Says(name));

    internal static string Numbered(string name, int number) => name + number.ToString(CultureInfo.InvariantCulture);

    /// <param name="dataset">The scene brings the content of each.</param>
    public void Setup(int dataset)
    {
        _questionAudio.RemoveAll(clip => clip.Live == null);
        _introFsm.Set("TextBookTitleAudio", Find(_questionAudio, "textbooktitle"));
        _tableofcontentsFsm.Set("SectionTitleAudio", Find(_questionAudio, "sectiontitle"));
        (_headingDropZone, _headingDropZoneRenderer) = Take(_headingDropBox);
        (_titleDropZone, _titleDropZoneRenderer) = Take(_titleDropBox);
        AutomationManager.Instance.Live?.Track(_titleDropZone);
        AutomationManager.Instance.Live?.Track(_headingDropZone);

        static (DropZone, Sprite?) Take(SceneObject box) => (box.Get<DropZone>()!,
            box.Children.Select(child => child.GetBelow<Sprite>(withInactive: true)).FirstOrDefault(found => found != null));
    }

    public void LoadBookVariables()
    {
        _headings = Things(_openBookFsm, "Headings");
        _visualAids = Things(_openBookFsm, "VisualAids");
        _captions = Things(_openBookFsm, "Captions");
        _boldedGlossaryWords = Things(_openBookFsm, "BoldedGlossaryWords");
    }

    public void EnableDraggableHeadings()
    {
        foreach (var heading in _headings) heading.Live?.Get<Dragable>()?.IsOn = true;
        _headingDropZone.OnEnterDropZone += OnHeadingEnterDrop;
        _headingDropZone.OnExitDropZone += OnHeadingExitDrop;
        _headingDropZone.OnDropOnZone += OnHeadingDrop;
    }

    public void EnableDraggableTitle()
    {
        SectionTitle?.Get<Dragable>()?.IsOn = true;
        _titleDropZone.OnEnterDropZone += OnTitleEnterDrop;
        _titleDropZone.OnExitDropZone += OnTitleExitDrop;
        _titleDropZone.OnDropOnZone += OnTitleDrop;
    }

    public void DisableClickableHeadings() => DisableClickables(_headings);
    public void DisableClickableGlossaryWords() => DisableClickables(_boldedGlossaryWords);

    public void DisableClickableImages()
    {
        DisableClickables(_visualAids);
        DisableClickables(_captions);
    }

    /// <param name="l1">In the student's own language.</param>
    public AudioClip? GetGlossaryWordAudioClip(SceneObject? clicked, bool l1) =>
        PlaceInGlossary(_openBookFsm, clicked) is not (> 0 and var place)
            ? null : !l1 ? Find(_questionAudio, Numbered("glossaryword", place))
        : Find(_l1Audio, Numbered("glossaryword", place)) ?? Find(_l1Audio, Numbered("glossaryl1word", place));

    public AudioClip? GetGlossaryDefAudioClip(SceneObject? clicked) =>
        PlaceInGlossary(_openBookFsm, clicked) is > 0 and var place ? Find(_questionAudio, Numbered("glossarydef", place)) : null;

    public void PlaceBoldWordStickyNote(int dataset)
    {
        float? height = dataset switch { 1 => -0.86f, 2 or 3 or 5 => -0.42f, 4 => 0.26f, 6 => 1.04f, _ => null };
        if (height is { } y) _boldWordsStickyNote.LocalPosition = new(1.84f, y, NoteDepth);
    }

    public void PlaceVisualAidStickyNote(int dataset) =>
        _visualAidsStickyNote.LocalPosition = dataset == 2 ? _visualAidsPlace with { X = 1.84f } : _visualAidsPlace;

    SceneObject? SectionTitle => _openBookFsm.Get<SceneObject?>("SectionTitle").Live;

    /// <summary>The things that a variable of the machine holds; none if it holds no objects of the scene.</summary>
    static SceneObject?[] Things(StateMachine machine, string name) => machine.Get<SceneObject?[]>(name) ?? [];

    static void DisableClickables(SceneObject?[] things)
    {
        foreach (var thing in things) thing.Live?.Get<Clickable>()?.IsOn = false;
    }

    void OnHeadingEnterDrop(object? sender, GameObjectArgs e) => _headingDropZoneRenderer.Live?.IsOn = true;
    void OnHeadingExitDrop(object? sender, GameObjectArgs e) => _headingDropZoneRenderer.Live?.IsOn = false;

    void OnHeadingDrop(object? sender, GameObjectArgs e)
    {
        if (Array.Find(_headings, known => known.Live is { } there && there == e.GameObject) is not { } heading) return;
        _headingDropZone.OnEnterDropZone -= OnHeadingEnterDrop;
        _headingDropZone.OnExitDropZone -= OnHeadingExitDrop;
        _headingDropZone.OnDropOnZone -= OnHeadingDrop;
        _headingDropZoneRenderer.Live?.IsOn = false;
        _openBookFsm.Set("DraggedHeading", heading);
        _openBookFsm.Send("HeadingDragComplete");
        Write(heading, _headingText, _otherHeadingText);
    }

    void OnTitleEnterDrop(object? sender, GameObjectArgs e) => _titleDropZoneRenderer.Live?.IsOn = true;
    void OnTitleExitDrop(object? sender, GameObjectArgs e) => _titleDropZoneRenderer.Live?.IsOn = false;

    void OnTitleDrop(object? sender, GameObjectArgs e)
    {
        if (SectionTitle is not { } title || title != e.GameObject) return;
        _titleDropZone.OnEnterDropZone -= OnTitleEnterDrop;
        _titleDropZone.OnExitDropZone -= OnTitleExitDrop;
        _titleDropZone.OnDropOnZone -= OnTitleDrop;
        _titleDropZoneRenderer.Live?.IsOn = false;
        title.Get<Dragable>()?.IsOn = false;
        title.Get<Clickable>()?.IsOn = false;
        _openBookFsm.Send("TitleDragComplete");
        Write(title, _titleText, _otherTitleText);
    }

    static void Write(SceneObject dropped, params ReadOnlySpan<SmartText?> labels)
    {
        var text = dropped.GetBelow<SmartText>()?.Text ?? "";
        foreach (var label in labels) label.Live?.Text = text;
    }
}
