namespace NV.Activities.CognadosPractica;

/// <summary>What the words mean lies in the suitcase that says the same, once it is open.</summary>
public class Luggage : WordPicture
{
    const float Above = 0.41f, Size = 0.55f;

    internal ChoiceBoard _cases = null!;

    /// <summary>What asks, and what is seen on it in place of a picture.</summary>
    internal WordPicture _ticket = null!;
    internal SceneObject _stamp = null!;

    public void Unpack() => _picture!.Picture = null;

    public IEnumerator<Wait> Pack(string word)
    {
        yield return Start(Show(word));
        _picture!.Size = new(Size);
        Object.Position = _cases.RightCard.Object.ToWorld(new(0, Above, 0)) with { Z = Object.Position.Z };
    }

    protected override void Update() => _stamp.IsActive = _ticket._picture.Live is { Picture: null };
}
