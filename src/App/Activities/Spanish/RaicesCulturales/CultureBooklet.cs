using AssetBundles;
using NV.Input;

namespace NV.Activities.RaicesCulturales;

/// <summary>The booklet of a journey: it brings pictures and sounds of a question along, and keeps a mark of each right stamp.</summary>
public class CultureBooklet : Component
{
    internal RaicesCulturales _script = null!;
    internal StateMachine _play = null!;

    /// <summary>The stamps with texts, with pictures, and with sounds.</summary>
    internal ChoiceBoard[] _stamps = [];

    /// <summary>Where stamps with texts and sounds leave their marks, and those with pictures; and the marks.</summary>
    internal StampedPage _wide = null!, _round = null!;

    /// <summary>The element that frames the country for whoever hears the screen.</summary>
    internal ScreenReaderElement _country = null!;

    readonly HashSet<ChoiceCard> _stamped = [];
    int _kind;

    StampedPage Page => _kind == 1 ? _round : _wide;

    /// <summary>Describes the picture to whoever can't see it.</summary>
    public void Describe(string picture) => _country.Text = picture;

    /// <summary>Opens the page of a question.</summary>
    public IEnumerator<Wait> Open(int question)
    {
        _script.SetupQuestion(question);
        foreach (var side in (string[])["Correct", "Distractor"]) yield return Start(Load(side, question));
        _kind = Array.IndexOf(["Text", "Image", "Audio"], _script.AnswerType);
        _stamps[_kind].MakeRoom(_script.MostOptions);
        _script.InitializeOptionsData(_stamps[_kind].Object);
        _script.SetAnswerType();
        _play.Set("Kind", _kind);
        _stamped.Clear();
        _wide.Clear();
        _round.Clear();
        Page.Open(_stamps[_kind]._cards.Count(card => CorrectAnswer.IsRight(card.Object)));
    }

    /// <summary>Presses all stamps that are right and haven't left their marks yet.</summary>
    public IEnumerator<Wait> StampAll()
    {
        foreach (var card in _stamps[_kind]._cards)
            if (card is { Object.IsActive: true, Number: 0 }) yield return Start(Stamp(card.Object));
    }

    public IEnumerator<Wait> Stamp(SceneObject? stamp)
    {
        if (stamp.Live?.Get<ChoiceCard>() is not { } card || !_stamped.Add(card)) yield break;
        yield return Start(Page.Press(_stamped.Count - 1, card.Word));
    }

    protected override void SwitchedOn() => _country.Highlighted += OnHighlight;
    protected override void SwitchedOff() => _country.Highlighted -= OnHighlight;

    void OnHighlight(object? sender, HighlightArgs e) => _script.Highlight(e.IsHighlighted, _country.Object);

    /// <summary>Answers without a text have names, by which their pictures or sounds are found.</summary>
    IEnumerator<Wait> Load(string side, int number)
    {
        var names = _play.Get<string[]>("Corrects") is { Length: > 0 } ? [] : _play.Get<string[]>(side + "sAltText") ?? [];
        var bundles = AssetBundleManager.Instance!;
        var pictures = bundles.LoadAssetsAsync<Picture>(names, supressFileNotFound: true);
        while (!pictures.IsComplete()) yield return Wait.Frame;
        Picture[] found = [.. pictures.Result.OfType<Picture>()];
        _play.Set($"{side}Sprites_q{number}", found);
        if (found.Length > 0 || names.Length == 0) yield break;
        var sounds = bundles.LoadAssetsAsync<AudioClip>(names);
        while (!sounds.IsComplete()) yield return Wait.Frame;
        _play.Set($"{side}Audios_q{number}", sounds.Result.OfType<AudioClip>().ToArray());
    }
}
