namespace NV.Activities.VocabularioDeLecturaPracticaG2;

/// <summary>Lets somebody else come to the window with each question, who is glad of the book.</summary>
public class Guests : Component
{
    /// <summary>The objects with the guests who wait, and with the same ones when they are glad, in the same order.</summary>
    internal SceneObject _waiting = null!, _glad = null!;

    int _count = -1;

    public void Come()
    {
        _count++;
        Show(isGlad: false);
    }

    public void Thank() => Show(isGlad: true);

    void Show(bool isGlad)
    {
        var present = _count % _waiting.Children.Count;
        foreach (var (group, isSeen) in new[] { (_waiting, !isGlad), (_glad, isGlad) })
            foreach (var (i, guest) in group.Children.Index()) guest.IsActive = isSeen && i == present;
        if (isGlad) _glad.Children[present].Jump(0.15f);
    }
}
