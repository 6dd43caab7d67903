namespace NV.Activities.PuntosYRazonesPractica;

/// <summary>Lifts the roof of a tent a little with each peg that holds.</summary>
public class RisingTent : Component
{
    const float Lowest = 0.7f, RiseTime = 0.4f;

    internal SceneObject _roof = null!;

    int _pegs;

    public void Lie()
    {
        _pegs = 0;
        _roof.IsActive = false;
    }

    public void Rise()
    {
        var height = _roof.Get<Sprite>()!.Size.Y;
        if (_pegs == 0) Stand(Lowest - 0.1f, height, 0);
        _roof.IsActive = true;
        Stand(Lowest + (1 - Lowest) * _pegs++ / 3f, height, RiseTime);
    }

    /// <summary>Raises the tent to a part of its height; its foot stays on the ground.</summary>
    void Stand(float part, float height, float seconds)
    {
        Tween.Scale(_roof, new Vector3(1, part, 1), seconds).Ease(Ease.OutBack);
        Tween.MoveLocal(_roof, new(0, -height * (1 - part) / 2, 0), seconds).Ease(Ease.OutBack);
    }
}
