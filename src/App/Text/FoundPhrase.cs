using NV.Activities;

namespace NV.Common;

/// <summary>A tile that waits for a phrase, with a thing that plays along once it has come.</summary>
public class FoundPhrase : Component
{
    const float FlightTime = 0.6f;

    internal SceneObject _empty = null!, _full = null!;

    /// <summary>The words on the tile. Left out if the thing alone shows that something was found.</summary>
    internal Label? _words;

    /// <summary>Covers the place for the words if no words come there.</summary>
    internal SceneObject? _cover;

    /// <summary>Moves the thing. In its first state everything is at rest; "right" plays when a phrase has come.</summary>
    internal Animator _game = null!;

    public void Empty()
    {
        Tweens.Stop(_full);
        _empty.IsActive = true;
        _full.IsActive = false;
        _cover.Live?.IsActive = false;
        _game.Play("waits");
    }

    /// <summary>Looks as if a phrase had come, but without words.</summary>
    public void Finish()
    {
        _game.Play("right", 1);
        _cover.Live?.IsActive = true;
    }

    /// <param name="start">Where it comes from.</param>
    /// <param name="then">Once it is there.</param>
    public void Fill(string words, Vector3 start, Action then)
    {
        _words.Live?.Text = words;
        if (_words.Live is { } text)
        {
            if (text.Layout.DotsAfter >= 0) Log.Warning($"'{words}' is too long for a tile.");
            WordPicture.TellIfSmall(text.Size, words);
        }
        _full.IsActive = true;
        var place = _empty.Position with { Z = _full.Position.Z };
        _full.Position = start with { Z = place.Z };
        _full.LocalScale = new(0.5f, 0.5f, 1);
        Tween.Scale(_full, 1, FlightTime);
        Tween.Move(_full, place, FlightTime).Ease(Ease.OutCubic).Then(() =>
        {
            Arrive();
            then();
        });
    }

    void Arrive()
    {
        _empty.IsActive = false;
        _game.Play("right");
    }
}
