namespace NV.Input;

/// <summary>Lets chance decide which of some objects are seen.</summary>
public class RandomizerManager : Component
{
    internal List<Randomize> _randomObjects = [];

    /// <summary>The chance that an object which stays in sight also stays as it is.</summary>
    public float UpdateChance = 1;

    /// <summary>The chance to be seen, in spite of its name.</summary>
    public float HideChance;

    public void IncreaseEntropy()
    {
        foreach (var target in _randomObjects)
        {
            target.Object.IsActive = Chance.Float() <= HideChance;
            if (target.Object.IsActive && Chance.Float() > UpdateChance) target.Randomizer();
        }
    }
}
