using AssetBundles;

namespace NV.Activities.WhatsTheStory;

/// <summary>
/// A board with a part for each thing that every story has. The pawn stands on the one that is asked for; the right card flies there, and
/// the pawn hops on.
/// </summary>
public class StoryBoard : Way
{
    const float HopTime = 0.4f, HopHeight = 0.7f;

    internal StoryPart[] _parts = [];

    /// <summary>Where it stands before the first question, and where it waits after the last one.</summary>
    internal SceneObject _pawn = null!;
    internal Vector3 _end;
    internal Sprite _pawnLook = null!;
    internal Picture _happy = null!;

    int _asked;

    /// <summary>Brings the place of the cards to this part, and loads its picture, which belongs to the book.</summary>
    public IEnumerator<Wait> Ask(int part, string title)
    {
        _asked = part;
        _places[0].LocalPosition = Above(_parts[part].Object.LocalPosition, _places[0]);
        _places[0].IsActive = true;
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>($"{title} {_parts[part].Object.Name}");
        while (!picture.IsComplete()) yield return Wait.Frame;
        _parts[part].Prepare(picture.Result);
    }

    /// <summary>Does nothing as a question begins: what is right stays on the board.</summary>
    public override void Begin() { }

    public override void Go(ChoiceCard answer) => Start(Take(answer));

    /// <summary>Writes texts on the parts that say more than the cards did.</summary>
    public void Complete(string[] texts)
    {
        foreach (var (part, text) in _parts.Zip(texts).Where(part => part.Second != "")) part.Fill(text);
    }

    /// <summary>Tells the whole story, part by part, in the middle of the table.</summary>
    public IEnumerator<Wait> TellAll()
    {
        const float Lifted = 1.08f, LiftTime = 0.15f, Down = 0.8f;
        Tween.MoveLocal(_pawn.Parent!, Axis.Y, -Down, HopTime);
        foreach (var part in _parts)
        {
            Tween.Scale(part.Object, Lifted, LiftTime);
            yield return Start(SpokenText.Say(part.Text));
            Tween.Scale(part.Object, 1, LiftTime);
        }
    }

    IEnumerator<Wait> Take(ChoiceCard answer)
    {
        var (card, part, angle) = (Above(answer), _parts[_asked], answer.Object.LocalAngle);
        Tween.Move(card, _places[0].Position with { Z = card.Position.Z }, _seconds).Ease(Ease.InOutSine);
        Tween.Scale(card, part.Size.X / Crowding.SizeOf(answer).X, _seconds);
        Tween.RotateLocal(card, default, _seconds);
        HopTo(_asked + 1 < _parts.Length ? Above(_parts[_asked + 1].Object.LocalPosition, _pawn) : _end);
        yield return Wait.Seconds(_seconds);
        yield return Wait.Frame;
        (card.IsActive, card.LocalAngle, _places[0].IsActive) = (false, angle, false);
        part.Fill(answer.Word);
        if (_asked + 1 == _parts.Length) _pawnLook.Picture = _happy;
    }

    void HopTo(Vector3 place)
    {
        Tween.MoveLocal(_pawn, Axis.X, place.X, HopTime).Ease(Ease.Linear);
        _ = new Sequence
        {
            Tween.MoveLocal(_pawn, Axis.Y, Math.Max(_pawn.LocalPosition.Y, place.Y) + HopHeight, HopTime / 2).Ease(Ease.OutQuad),
            Tween.MoveLocal(_pawn, Axis.Y, place.Y, HopTime / 2).Ease(Ease.InQuad),
        };
    }

    static Vector3 Above(Vector3 part, SceneObject thing) => part with { Z = thing.LocalPosition.Z };
}
