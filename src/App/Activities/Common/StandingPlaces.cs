using System.Text.RegularExpressions;
using NV.Input;

namespace NV.Activities;

/// <summary>
/// Places at a piece of furniture, with a pin at each that is free. What is put there lands in it, behind it or before it, and is partly
/// hidden then.
/// </summary>
public partial class StandingPlaces : ScenePlaces
{
    /// <summary>How high a thing jumps into its place, and in which depth it isn't hidden.</summary>
    const float Jump = 0.35f, InFront = 0;
    const float JumpTime = 0.2f, FallTime = 0.15f;

    /// <summary>The pin of each place.</summary>
    internal SceneObject[] _pins = [];

    /// <summary>What was put somewhere stays there for the questions to come: <see cref="_placed"/> has one for each of them.</summary>
    internal bool _stays;

    /// <summary>
    /// All spots, by phrase and place, and how an eye finds them: who can't see them still has to know what the phrase means.
    /// </summary>
    internal string[] _phrases = [], _seen = [];
    internal Vector3[] _spots = [];

    int _question = -1;

    /// <summary>Says what can be chosen, and shows only the places at the piece of furniture that is asked for.</summary>
    /// <param name="sentence">It names the thing.</param>
    /// <param name="phrases">What the places are called, by their numbers.</param>
    public void Offer(string sentence, string[] phrases)
    {
        var asked = phrases[Array.FindIndex(_places, place => CorrectAnswer.IsRight(place.Object))].Split(' ')[^1];
        _thing.Get<ScreenReaderElement>()?.Text = NamedThing.Match(sentence).Value;
        for (var i = 0; i < _places.Length; i++)
        {
            var place = _places[i].Object;
            place.IsActive = i < phrases.Length && phrases[i].EndsWith(asked, StringComparison.Ordinal);
            if (place.IsActive) place.Get<ScreenReaderElement>()?.Text = SeenAt(phrases[i], place.Position);
        }
    }

    /// <summary>The thing is seen where it belongs, until the question begins.</summary>
    public IEnumerator<Wait> ShowHow()
    {
        ShowPins(false);
        return Land(_placed[0], _places[0].Object.Position);
    }

    /// <summary>The thing is seen at the place that is written on a card, until the question begins.</summary>
    public IEnumerator<Wait> ShowWhere(SceneObject? card)
    {
        Clear();
        ShowPins(false);
        var sentence = ScreenReaderElement.WrittenOn(card!);
        var spot = Array.FindIndex(_phrases, phrase => sentence.Contains(phrase, StringComparison.Ordinal));
        return Land(_placed[0], _spots[Math.Max(0, spot)]);
    }

    public override void LetTake(bool isFree)
    {
        base.LetTake(isFree);
        if (isFree) ShowPins(true);
    }

    public override void Clear(int right = 0)
    {
        _question++;
        base.Clear(right);
        ShowPins(true);
    }

    protected override void Empty()
    {
        if (!_stays) base.Empty();
    }

    protected override void Put(int place)
    {
        ShowPins(false);
        Start(Land(_placed[_stays ? _question % _placed.Length : place], _places[place].Object.Position));
    }

    IEnumerator<Wait> Land(SceneObject placed, Vector3 place)
    {
        var (thing, above) = (_thing.Object, place + new Vector3(0, Jump, 0));
        placed.Get<Sprite>()!.Picture = thing.Get<Sprite>()!.Picture;
        placed.Position = thing.Position with { Z = InFront };
        (placed.IsActive, thing.IsActive) = (true, false);
        yield return Tween.Move(placed, above with { Z = InFront }, JumpTime);
        placed.Position = above;
        yield return Tween.Move(placed, place, FallTime);
    }

    void ShowPins(bool areSeen)
    {
        foreach (var pin in _pins) pin.IsActive = areSeen;
    }

    /// <summary>Where the data call a place something else, its spot tells.</summary>
    string SeenAt(string phrase, Vector3 place) =>
        _seen[Enumerable.Range(0, _spots.Length).MinBy(spot => (_phrases[spot] != phrase, Vector3.Distance(_spots[spot], place)))];

    /// <summary>"the cat", "la pelota".</summary>
    [GeneratedRegex(@"\b(the|el|la) \w+", RegexOptions.IgnoreCase)]
    private static partial Regex NamedThing { get; }
}
