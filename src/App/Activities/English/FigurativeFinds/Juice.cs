namespace NV.Activities.FigurativeFinds;

/// <summary>The juice in a blender, which rises with each answer.</summary>
public class Juice : Component
{
    /// <summary>How high the first answer lets it rise, as a part of the full blender: it is to be seen above the label.</summary>
    const float First = 0.78f;

    const float RiseTime = 0.6f;

    internal int _answers;
    int _given;

    public void Rise()
    {
        _given++;
        Tween.Scale(Object, Axis.Y, First + (1 - First) * (_given - 1) / (_answers - 1), RiseTime);
    }
}
