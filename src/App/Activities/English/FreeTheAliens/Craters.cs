namespace NV.Activities.FreeTheAliens;

/// <summary>Where aliens live.</summary>
public class Craters : Component
{
    internal SceneObject[] _craters = [];

    /// <summary>Puts an alien into a crater, between its far and its near edge.</summary>
    public void Settle(SceneObject alien, int crater)
    {
        var home = _craters[crater];
        (alien.Position, alien.Scale) = (home.Position - new Vector3(0, 0, 0.1f), home.Scale);
        alien.Get<StateMachine>()!.Set("Crater", crater);
    }
}
