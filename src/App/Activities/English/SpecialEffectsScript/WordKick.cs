namespace NV.Activities;

/// <summary>Kicks the ball with the missing word to its place in a sentence, where the word stays.</summary>
public class WordKick : Component
{
    const float FlightTime = 0.45f, Depth = -0.5f, GoneTime = 0.25f;

    internal ChoiceBoard _balls = null!;
    internal SmartText _sentence = null!;
    internal Color _found;

    /// <summary>Kicks the ball with a word, which comes to light in the sentence. That is whole by then.</summary>
    public void Kick(string word)
    {
        var ball = _balls.RightCard.Object;
        var place = new Vector3(_sentence.WordRect(word, 0).Center, Depth);
        _sentence.HighlightWord(word, 0, additive: true, Color.Clear);
        ball.Position = ball.Position with { Z = Depth };
        _ = new Sequence
        {
            Tween.Move(ball, place, FlightTime).Ease(Ease.OutQuad), () => _sentence.HighlightWord(word, 0, additive: true, _found),
            Tween.Scale(ball, 0, GoneTime).Ease(Ease.InBack),
        };
    }
}
