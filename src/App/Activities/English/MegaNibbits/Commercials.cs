namespace NV.Activities;

/// <summary>Short advertisements that fill the screen for a moment.</summary>
public class Commercials : Component
{
    const float Turn = 0.35f, Rest = 0.6f;

    /// <summary>The advertisements. Each has the name of a commercial, and of the clip that it says.</summary>
    internal SceneObject[] _spots = [];

    /// <summary>Shows the advertisement that a question names; none if it names none.</summary>
    public IEnumerator<Wait> Show(string name)
    {
        if (Array.Find(_spots, spot => spot.Name.Says(name)) is not { } spot) yield break;
        spot.IsActive = true;
        spot.LocalScale = new(0, 0, 1);
        Tween.Scale(spot, 1, Turn).Ease(Ease.OutBack);
        yield return Start(SpokenText.Say(name));
        yield return Wait.Seconds(Rest);
        Tween.Scale(spot, 0, Turn);
        yield return Wait.Seconds(Turn);
        spot.IsActive = false;
    }

    protected override void Created()
    {
        foreach (var spot in _spots) spot.IsActive = false;
    }
}
