namespace NV.Activities;

/// <summary>A part of a picture on the blackboard that is drawn line by line, and then stands there as it was painted.</summary>
public class ChalkPart : Component
{
    internal Line[] _lines = [];
    internal SceneObject _finished = null!;

    Vector3[][] _ways = [];
    float _drawn;

    public void Wipe()
    {
        Tweens.Stop(Object);
        _finished.IsActive = false;
        Show(0);
    }

    /// <param name="chalk">Is where the line grows.</param>
    public void Draw(SceneObject chalk, float seconds)
    {
        chalk.IsActive = true;
        Tween.Value(this, static part => part._drawn, (part, drawn) =>
        {
            if (part.Show(drawn) is { } tip) chalk.Position = part.Object.ToWorld(tip) with { Z = chalk.Position.Z };
        }, 1, seconds).Then(() =>
        {
            (_finished.IsActive, chalk.IsActive) = (true, false);
            Show(0);
        });
    }

    protected override void Created()
    {
        _ways = [.. _lines.Select(line => Enumerable.Range(0, line.Count).Select(i => line[i]).ToArray())];
        Wipe();
    }

    /// <summary>Shows this part of all lines, one after the other: 1 is all of them.</summary>
    /// <returns>The last point.</returns>
    Vector3? Show(float part)
    {
        _drawn = part;
        var left = (int)MathF.Round(part * _ways.Sum(way => way.Length));
        Vector3? tip = null;
        foreach (var (line, way) in _lines.Zip(_ways))
        {
            var count = Math.Min(left, way.Length);
            line.SetPoints(way.AsSpan(0, count));
            line.IsOn = count > 0;
            if (count > 0) tip = way[count - 1];
            left -= count;
        }
        return tip;
    }
}
