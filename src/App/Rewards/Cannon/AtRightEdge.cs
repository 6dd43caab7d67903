namespace NV.Rewards.Cannon;

/// <summary>Keeps a thing beside the next button, however wide the window is.</summary>
public class AtRightEdge : Component
{
    /// <summary>How many units it stays away from the edge.</summary>
    internal float _gap;

    protected override void SwitchedOn() => Update();

    protected override void Update()
    {
        if (Camera.Main is { } camera) Object.Position = Object.Position with { X = camera.ViewportToWorld(Vector2.One).X - _gap };
    }
}
