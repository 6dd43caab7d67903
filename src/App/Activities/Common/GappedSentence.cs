namespace NV.Activities;

/// <summary>A sentence of the dataset with room for a word at its '…'.</summary>
public class GappedSentence : WordPicture
{
    /// <summary>Lies in that room.</summary>
    internal SceneObject _gap = null!;

    /// <summary>Letters that take as much room, and are never seen.</summary>
    internal string _room = "";

    protected override void OnShown()
    {
        var start = Word.IndexOf('…', StringComparison.Ordinal);
        _gap.IsActive = start >= 0;
        if (start < 0) return;
        _word.Text = Word.Replace("…", $"<alpha=#00>{_room}<alpha=#FF>", StringComparison.Ordinal);
        var layout = _word.GetForcedTextInfo();
        var room = layout.BoxOf(layout.CharacterOfText(start), _room.Length);
        _gap.Position = _word.Object.ToWorld(new(room.Center, 0)) with { Z = _gap.Position.Z };
        _gap.LocalScale = new Vector3(Math.Min(1, room.Width / _gap.Get<BoxCollider>()!.Size.X)); // where a long text is smaller
    }
}
