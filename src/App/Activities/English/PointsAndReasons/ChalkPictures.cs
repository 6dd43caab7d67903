namespace NV.Activities;

/// <summary>Pictures on the blackboard, each for a point: with each reason one more part of it is drawn.</summary>
public class ChalkPictures : Component
{
    const float DrawTime = 0.8f;

    /// <summary>The pictures, each of which holds its parts.</summary>
    internal SceneObject[] _pictures = [];
    internal SceneObject _chalk = null!;

    ChalkPart[] _parts = [];
    int _drawn;

    /// <param name="number">From 0; after the last one they come again.</param>
    public void Begin(int number)
    {
        foreach (var (i, picture) in _pictures.Index()) picture.IsActive = i == number % _pictures.Length;
        _parts = [.. _pictures[number % _pictures.Length].GetAllBelow<ChalkPart>()];
        foreach (var part in _parts) part.Wipe();
        (_drawn, _chalk.IsActive) = (0, false);
    }

    public void DrawNext()
    {
        if (_drawn < _parts.Length) _parts[_drawn++].Draw(_chalk, DrawTime);
    }

    /// <summary>Draws the reasons that the child hasn't found: they count, too.</summary>
    public void DrawRest()
    {
        while (_drawn < _parts.Length) DrawNext();
    }
}
