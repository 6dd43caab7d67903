using NV.Animation;

namespace NV.Common;

/// <summary>A tile that waits for a phrase, with a thing that plays along once it has come.</summary>
public class FoundPhrase : Component
{
    const float FlightTime = 0.45f;

    /// <summary>Letters for which there is room.</summary>
    const int Longest = 38;

    internal SceneObject _empty = null!, _full = null!;

    /// <summary>Left out where the thing alone tells that something was found.</summary>
    internal Label? _words;

    /// <summary>After a first state, in which all is at rest, it has "right".</summary>
    internal Animator _game = null!;

    public void Empty()
    {
        Tweens.Stop(_full);
        _empty.IsActive = true;
        _full.IsActive = false;
        _game.Play("waits");
    }

    /// <param name="start">Where it comes from.</param>
    public void Fill(string words, Vector3 start)
    {
        _words.Live?.Text = Shortened(words);
        _full.IsActive = true;
        var place = _empty.Position with { Z = _full.Position.Z };
        _full.Position = start with { Z = place.Z };
        _full.LocalScale = new(0.5f, 0.5f, 1);
        Tween.Scale(_full, 1, FlightTime);
        Tween.Move(_full, place, FlightTime).Ease(Ease.OutCubic).Then(Arrive);
    }

    /// <summary>All of it still stands in the passage.</summary>
    static string Shortened(string words)
    {
        if (words.Length <= Longest) return words;
        var end = words.LastIndexOf(' ', Longest);
        return words[..(end > 0 ? end : Longest)].TrimEnd(',', ';', ':') + "\u00A0…";
    }

    void Arrive()
    {
        _empty.IsActive = false;
        _game.Play("right");
    }
}
