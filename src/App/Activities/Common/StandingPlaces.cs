using System.Text.RegularExpressions;
using NV.Input;

namespace NV.Activities;

/// <summary>
/// Places at a piece of furniture, with a pin at each that is free. What is put there lands in it, behind it or before it, and is partly
/// hidden then.
/// </summary>
public partial class StandingPlaces : ScenePlaces
{
    /// <summary>How high a thing jumps into its place, and the depth at which nothing hides it.</summary>
    const float Jump = 0.35f, InFront = 0;
    const float JumpTime = 0.2f, FallTime = 0.15f;

    /// <summary>The pins, one for each place.</summary>
    internal SceneObject[] _pins = [];

    /// <summary>
    /// Things stay where they were put for the questions to come, so <see cref="ScenePlaces._placed"/> has one thing for each question.
    /// </summary>
    internal bool _stays;

    /// <summary>
    /// All spots, by phrase and place, and how an eye finds them: whoever can't see them still has to know what the phrase means.
    /// </summary>
    internal string[] _phrases = [], _seen = [];
    internal Vector3[] _spots = [];

    /// <summary>The number of the scene for each spot; empty if there is only one scene.</summary>
    internal int[] _scenes = [];

    /// <summary>The sentence for places about which the data have none, with '…' for the place.</summary>
    internal string _anySentence = "";

    int _question = -1, _scene = -1;

    IEnumerable<int> Spots => Enumerable.Range(0, _spots.Length).Where(spot => _scene < 0 || _scenes[spot] == _scene);

    /// <summary>Goes to one of several scenes, by its number from 1 on.</summary>
    public void Enter(int scene) => _scene = _scenes.Contains(scene - 1) ? scene - 1 : -1;

    /// <summary>Names the places that have no name in the data: by what is asked for there, or by the nearest spot.</summary>
    /// <param name="sentences">For each place, as far as there are any.</param>
    public string[] Name(string[] phrases, string[] sentences)
    {
        string[] names = [.. phrases];
        for (var i = 0; i < names.Length; i++)
        {
            var (sentence, place) = (sentences.ElementAtOrDefault(i) ?? "", _places[i].Object.Position);
            if (_places[i].Get<Sprite>() is { Picture: null }) continue; // it takes no part
            if (names[i] == "" && NamedThing.Match(sentence) is { Success: true } thing)
                names[i] = sentence[(thing.Index + thing.Length)..].Trim(' ', '.', '!');
            if (names[i] == "") names[i] = Spots.Where(spot => !names.Contains(_phrases[spot]))
                .OrderBy(spot => Distance(spot, place)).Select(spot => _phrases[spot]).FirstOrDefault("");
        }
        return names;
    }

    /// <summary>The sentence of the data, or one about the place.</summary>
    public string Say(string sentence, string phrase) =>
        sentence != "" ? sentence : _anySentence.Replace("…", phrase, StringComparison.Ordinal);

    /// <summary>
    /// Says what can be chosen, and shows only the places at the piece of furniture that is asked for, unless there is but one.
    /// </summary>
    /// <param name="sentence">It names the thing.</param>
    /// <param name="phrases">What the places are called, by their numbers.</param>
    public void Offer(string sentence, string[] phrases)
    {
        var asked = phrases[Array.FindIndex(_places, place => CorrectAnswer.IsRight(place.Object))].Split(' ')[^1];
        var areAll = phrases.Count(phrase => phrase.EndsWith(asked, StringComparison.Ordinal)) < 2;
        _thing.Get<ScreenReaderElement>()?.Text = NamedThing.Match(sentence).Value;
        for (var i = 0; i < _places.Length; i++)
        {
            var place = _places[i].Object;
            place.IsActive = i < phrases.Length && phrases[i] != "" && (areAll || phrases[i].EndsWith(asked, StringComparison.Ordinal));
            if (place.IsActive) place.Get<ScreenReaderElement>()?.Text = SeenAt(phrases[i], place.Position);
        }
    }

    /// <summary>Shows the thing where it belongs, until the question begins.</summary>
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

    /// <summary>The words for a place, by its phrase or, if the data use another phrase, by the nearest spot.</summary>
    string SeenAt(string phrase, Vector3 place) =>
        _seen[Spots.MinBy(spot => (_phrases[spot] != phrase, Distance(spot, place)))];

    /// <summary>How far a thing is from a place, as one sees it: the data say in many ways what is before or behind furniture.</summary>
    float Distance(int spot, Vector3 place) => Vector2.Distance(new(_spots[spot].X, _spots[spot].Y), new(place.X, place.Y));

    /// <summary>Finds a thing that is named, such as "the cat" or "la pelota".</summary>
    [GeneratedRegex(@"\b(the|el|la|los|las|un|una) \w+", RegexOptions.IgnoreCase)]
    private static partial Regex NamedThing { get; }
}
