using NV.Input;

namespace NV.Activities.NoteThis;

/// <summary>The notes of a word that has been spelled. They hang together, and are dragged as one.</summary>
public class JoinedNotes : Component
{
    const float MoveTime = 0.4f, Lean = 5, Lower = 0.08f;

    /// <summary>The notes, each with a letter.</summary>
    internal SceneObject[] _notes = [];

    /// <summary>How far it is from one note to the next.</summary>
    internal float _step;

    Vector3 _home;

    /// <summary>Takes the notes from where they have been put together.</summary>
    public IEnumerator<Wait> Take(LetterBoard board)
    {
        var spelled = board.Spelled;
        _notes = _notes.Grown(spelled.Count);
        (Object.LocalPosition, Object.LocalScale, Object.LocalAngle) = (_home, Vector3.One, 0);
        Get<ScreenReaderElement>()!.Text = string.Concat(spelled.Select(letter => letter.Letter));
        foreach (var note in _notes) note.IsActive = false;
        foreach (var (i, letter) in spelled.Index())
        {
            var (note, aside) = (_notes[i], i - (spelled.Count - 1) / 2f);
            note.IsActive = true;
            note.Get<Sprite>()!.Picture = letter.Object.GetBelow<Sprite>()!.Picture;
            note.GetBelow<Label>()!.Text = letter.Letter;
            note.Position = letter.Object.Position with { Z = note.Position.Z };
            note.LocalAngle = 0;
            Tween.MoveLocal(note, new(aside * _step, -aside * Lower, -0.01f * i), MoveTime);
            Tween.RotateLocal(note, new(0, 0, -Math.Sign(aside) * Lean), MoveTime);
        }
        Get<BoxCollider>()!.Size = new(spelled.Count * _step, _step);
        yield return Wait.Seconds(MoveTime);
    }

    /// <summary>Lays the notes into a gap.</summary>
    public IEnumerator<Wait> LieIn(SceneObject gap)
    {
        const float Part = 0.95f;
        yield return Wait.Frame; // by then they have been dropped
        Tweens.Grab(Object);
        var (room, note, others) = (gap.Get<BoxCollider>()!.Bounds, _notes[0].Get<Sprite>()!.Size, _notes.Count(note => note.IsActive) - 1);
        var size = note + new Vector2(others * _step, others * Lower);
        Tween.Move(Object, gap.Position with { Z = Object.Position.Z }, MoveTime / 2);
        yield return Tween.Scale(Object, Part * Math.Min(1, Math.Min(room.Size.X / size.X, room.Size.Y / size.Y)), MoveTime / 2);
    }

    protected override void Created() => _home = Object.LocalPosition;
}
