/// <summary>The panels of a comic, laid out in rows.</summary>
public class VocabularioComico : Component
{
    internal int Dataset;
    internal SceneObject[] panels = [], panelHighlights = [];
    internal StateMachine _gameplayFSM = null!;

    internal int rows = 2;
    internal float startXPos = -3.93f, startYPos = 1.69f, spacing = 0.15f, scale = 0.475f;

    public void Setup()
    {
        _gameplayFSM.Set<SceneObject?[]>("panels", panels);
        _gameplayFSM.Set<SceneObject?[]>("panelHighlights", panelHighlights);
        ScaleAndPositionImages(panels, rows, spacing, scale);
    }

    /// <summary>Makes the panels smaller, and places them from the left to the right and down.</summary>
    public void ScaleAndPositionImages(SceneObject[] sprites, int rows, float spacing, float scale)
    {
        var perRow = Math.Max(1, sprites.Length / rows);
        var (x, y, last) = (startXPos, startYPos, Vector2.Zero);
        foreach (var (i, panel) in sprites.Index())
        {
            panel.LocalScale = new(scale, scale, scale);
            var row = i / perRow;
            if (i % perRow == 0) (x, y) = (startXPos + spacing, y - (last.Y * row + spacing));
            else x += last.X + spacing;
            panel.Position = new(x, y, 0);
            last = panel.Get<Sprite>()!.Size * scale;
        }
    }
}
