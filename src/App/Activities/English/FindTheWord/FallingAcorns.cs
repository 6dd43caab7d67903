using NV.Input;

namespace NV.Activities.FindTheWord;

/// <summary>A word that was found falls out of its text as an acorn, and stays.</summary>
public class FallingAcorns : Component
{
    const float FallTime = 0.7f, WrongTime = 0.7f, Rise = 1.2f;

    static readonly Color _right = "#FFDF7E", _wrong = "#FFC9C3";

    internal SceneObject _text = null!;

    /// <summary>The acorns, each in its place.</summary>
    internal WordPicture[] _acorns = [];

    int _fallen;

    /// <summary>Lets the right one among the words fall, whatever was tapped.</summary>
    /// <param name="entry">How the glossary has it: that is kept.</param>
    public IEnumerator<Wait> Fall(string entry)
    {
        if (_text.Children.FirstOrDefault(button => CorrectAnswer.IsRight(button)) is not { } word) yield break;
        Mark(word, isRight: true);
        var sign = _acorns[_fallen++ % _acorns.Length];
        var acorn = sign.Object;
        var place = acorn.Position;
        sign._word.Text = entry == "" ? word.Name : entry;
        acorn.IsActive = true;
        acorn.Position = word.Position with { Z = place.Z };
        acorn.LocalScale = new(0.3f, 0.3f, 1);
        Tween.Scale(acorn, 1, FallTime);
        var top = (acorn.Position + place) / 2 + new Vector3(0, Rise, 0);
        yield return Tween.Follow(acorn, new MotionPath([acorn.Position, top, place]), FallTime).Ease(Ease.InSine);
    }

    public IEnumerator<Wait> ShowWrong(SceneObject? word)
    {
        if (word.Live is not { } tapped) yield break;
        Mark(tapped, isRight: false);
        yield return Wait.Seconds(WrongTime);
        _text.Get<SmartText>()!.UnHighlight(HighlightType.Mark);
    }

    protected override void Created()
    {
        foreach (var acorn in _acorns) acorn.Object.IsActive = false;
    }

    void Mark(SceneObject word, bool isRight)
    {
        AudioManager.PlayOutcome(isRight);
        var same = _text.Children.Where(button => button.Name == word.Name).ToList();
        _text.Get<SmartText>()!.MarkWord(word.Name, same.IndexOf(word), isRight ? _right : _wrong, 0);
    }
}
