namespace NV.Activities.PrefijosYSufijosIntroduccion;

/// <summary>Two halves of a leaf with the parts of a word, which come together.</summary>
public class Leaf : Component
{
    /// <summary>How many seconds the halves are apart, and how many they close; and how many units are between their edges.</summary>
    const float Apart = 0.8f, Closing = 0.4f, Between = 0.07f;

    internal SceneObject _left = null!, _right = null!;
    internal PrefijosYSufijosIntroduccion _script = null!;

    float _leftX, _rightX;

    /// <summary>Shows the base and the affix, and then the word that they make.</summary>
    public IEnumerator<Wait> Join(int question, string before, string after)
    {
        _script.PrePart!.SetText(before, true);
        _script.PostPart!.SetText(after, true);
        Place(_leftX, _rightX, 0);
        yield return Wait.Seconds(Apart);
        _script.SwapWords(question);
        Place(_leftX + Between, _rightX - Between, Closing);
        yield return Wait.Seconds(Closing);
    }

    protected override void Created() => (_leftX, _rightX) = (_left.LocalPosition.X, _right.LocalPosition.X);

    void Place(float left, float right, float seconds)
    {
        Tween.MoveLocal(_left, Axis.X, left, seconds);
        Tween.MoveLocal(_right, Axis.X, right, seconds);
    }
}
