namespace NV.Input;

/// <summary>Turns the cards of a <see cref="FlipPuzzle"/> on the screen: the chosen one, and then those that it wins.</summary>
public class TurnedCards : Component
{
    internal FlipPuzzle _puzzle;

    /// <summary>What is laid around a card, by the number of its owner.</summary>
    internal Picture?[] _frames = [];

    public IEnumerator<Wait> Turn(SceneObject? card, int player)
    {
        const float time = 0.4f;
        if (card.Live is not { } chosen || _puzzle.FlipSingle(chosen, player, true) == null) yield break;
        Show(chosen, player, time);
        yield return Wait.Seconds(time);
        var won = _puzzle.PropegateFlip(chosen, player).OfType<SceneObject>().ToList();
        foreach (var neighbour in won) Show(neighbour, player, time);
        if (won.Count > 0) yield return Wait.Seconds(time);
    }

    void Show(SceneObject card, int player, float time)
    {
        Tween.RotateLocal(card, Vector3.Zero, time);
        if (_frames.ElementAtOrDefault(player) is not { } picture) return;
        var frame = card.Child("frame") ?? new SceneObject("frame") { new Sprite { Order = 1 } };
        if (frame.Parent == null) card.Add(frame);
        var look = frame.Get<Sprite>()!;
        (look.Picture, look.Size) = (picture, card.Get<Sprite>()!.Size * 1.06f);
    }
}
