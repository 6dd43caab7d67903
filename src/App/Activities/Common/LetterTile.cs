using NV.Effects;
using NV.Input;

namespace NV.Activities;

/// <summary>A letter, or a few of them, on a thing that is dragged into a word.</summary>
public class LetterTile : Component
{
    /// <summary>How many seconds a letter flies that is thrown.</summary>
    public const float FlightTime = 0.7f;

    internal SmartText _letter = null!;

    /// <summary>What is shown for a moment where the letter doesn't belong.</summary>
    internal SceneObject _wrong = null!;

    /// <summary>Plays along once the word is right: after a first state, in which all is at rest, it has "right".</summary>
    internal Animator? _game;

    public string Letter
    {
        get => _letter.Text;
        set
        {
            _letter.SetText(value, true);
            Object.Name = value;
        }
    }

    public void Cheer()
    {
        const float TurnTime = 0.2f;
        _game.Live?.Play("right");
        if (Object.LocalAngle != 0) Tween.RotateLocal(Object, default, TurnTime);
    }

    public void MarkWrong(bool isWrong)
    {
        _wrong.IsActive = isWrong;
        if (isWrong) Object.Shake();
    }

    /// <summary>Throws the letter to a place: it flies there in an arc, and is gone.</summary>
    public void ThrowTo(Vector3 place)
    {
        const float Far = 0.45f;
        Object.Throw(place, Far, FlightTime).Then(() => Object.IsActive = false);
    }
}
