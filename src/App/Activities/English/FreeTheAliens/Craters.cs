using NV.Input;

namespace NV.Activities.FreeTheAliens;

/// <summary>The craters in which aliens live.</summary>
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

    /// <summary>Lets those who have been freed come back, one after the other, and cheer.</summary>
    public IEnumerator<Wait> Celebrate(Spawner spawner, string letter)
    {
        const float Step = 0.12f;
        foreach (var crater in Enumerable.Range(0, _craters.Length).Where(crater => crater % 3 != 1))
        {
            var alien = spawner.SpawnNewObject()!; // from places of its own, which are the craters
            Settle(alien, crater);
            alien.FindBelow("Letter")!.Get<SmartText>()!.SetText(letter, true);
            alien.Get<StateMachine>()!.Send("Cheer");
            yield return Wait.Seconds(Step);
        }
    }
}
