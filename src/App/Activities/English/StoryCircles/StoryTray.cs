namespace NV.Activities.StoryCircles;

/// <summary>Shows both stories side by side: who is in them, where they happen, what goes wrong, and what helps.</summary>
public class StoryTray : Component
{
    static readonly string[] _parts = ["Title", "Character", "Setting", "Problem", "Solution"];

    internal StateMachine _gameplayFSM = null!;
    internal SceneObject _card = null!;

    /// <summary>The texts on both sides, one for each part; the titles have nothing between them.</summary>
    internal Label[] _left = [], _right = [];
    internal SceneObject[] _names = [];

    /// <summary>Comes part by part, and each is read; the clip of a title would tell its whole story.</summary>
    public IEnumerator<Wait> Tell()
    {
        foreach (var thing in _left.Concat(_right).Select(text => text.Object).Concat(_names)) thing.IsActive = false;
        _card.IsActive = true;
        try
        {
            foreach (var (i, part) in _parts.Index())
            {
                if (i > 0) _names[i - 1].IsActive = true;
                foreach (var (text, side) in new[] { (_left[i], "Left"), (_right[i], "Right") })
                {
                    text.Text = _gameplayFSM.Get<string>($"TrayData/{side}{part}") ?? "";
                    text.Object.IsActive = true;
                    if (i > 0) yield return Start(SpokenText.Say(text.Text));
                }
            }
            yield return Wait.Seconds(1);
        }
        finally { _card.Live?.IsActive = false; }
    }

    protected override void Created() => _card.IsActive = false;
}
