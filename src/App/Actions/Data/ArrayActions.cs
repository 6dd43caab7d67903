namespace NV.Actions.Data;

/// <summary>Shuffles arrays alike: what stood at one index stays together.</summary>
public class MultipleArrayShuffle : OneShotAction
{
    [Output] public Var[] Arrays = [];

    protected override void Act()
    {
        if (Arrays.Length == 0) Log.Error("No arrays to shuffle!");
        else if (Arrays.Select(array => array.Items.Length).Distinct().Count() > 1) Log.Error("All arrays must be of equal size!");
        else Extensions.SyncArraysShuffle(Arrays);
    }
}

/// <summary>Shuffles objects together with their places.</summary>
public class ShufflePositions : OneShotAction
{
    [Output] public Var? Array;

    protected override void Act() => Array.ShufflePositions();
}

/// <summary>Closes the gaps that missing and destroyed things have left.</summary>
public class RemoveNullFromArrays : OneShotAction
{
    [Output] public Var[] Arrays = [];

    protected override void Act()
    {
        foreach (var array in Arrays)
            array.SetArrayValues(array.Items.Cast<object?>().Where(static item => item.Live?.ToString() is not (null or "null")));
    }
}

public class GameObjectArraySort : OneShotAction
{
    [Output] public Var<SceneObject?[]> array = null!;
    public SortTypeEnum SortType;

    public enum SortTypeEnum { GameObjectName }

    protected override void Act()
    {
        if (SortType == SortTypeEnum.GameObjectName)
            array.Value = [.. array.Value.OrderBy(static target => target.Live?.Name, StringComparer.CurrentCulture)];
    }
}
