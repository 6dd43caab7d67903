using AssetBundles;
using NV.Input;

namespace NV.Activities;

/// <summary>One of the answers that a question of a test offers. Chosen or not, it never tells whether it is right.</summary>
public class TestAnswer : Component
{
    internal Label _word = null!;
    internal Sprite? _picture;

    /// <summary>Shown while it is chosen.</summary>
    internal SceneObject _chosen = null!;

    /// <summary>The same before the text, and what it takes the place of.</summary>
    internal SceneObject? _chosenMark, _mark;

    /// <summary>What the records call it.</summary>
    public string Said { get; private set; } = "";
    public bool IsRight { get; private set; }

    public bool IsChosen
    {
        get => _chosen.IsActive;
        set
        {
            _chosen.IsActive = value;
            _chosenMark.Live?.IsActive = value;
            _mark.Live?.IsActive = !value;
        }
    }

    public Clickable Clickable => Get<Clickable>()!;

    /// <param name="id">The name of its object from now on.</param>
    /// <param name="picture">The name of a picture that stands for the text.</param>
    public IEnumerator<Wait> Show(string id, string text, string? picture, bool isRight)
    {
        (Object.Name, Object.IsActive, IsChosen, IsRight, Said) = (id, true, false, isRight, picture ?? text);
        CorrectAnswer.Mark(Object, isRight);
        _word.Text = text;
        _picture.Live?.Picture = null;
        if (picture == null || _picture == null) yield break;
        var loading = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(picture);
        while (!loading.IsComplete()) yield return Wait.Frame;
        _picture.Picture = loading.Result;
        if (!loading.Success) _word.Text = picture;
    }
}
