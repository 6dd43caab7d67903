using AssetBundles;

namespace NV.Activities;

// The passage of the present question, with pictures between its parts.
public abstract partial class TestRunner
{
    /// <summary>The name of a place without an option, and in that of what stays on a page while all else there makes way.</summary>
    protected const string NoOption = "default";

    /// <summary>The passage that was read last, and how far: 1 is its top.</summary>
    internal (string Text, float Place) LastRead { get; set; }

    int _activeAsyncCalls;

    public string GetPassageText()
    {
        var text = _currentTestQuestion.TestPassage?.Text ?? "";
        return text.EndsWith('\n') ? text : text + "\n";
    }

    public bool PassageHasInlineGraphics() => GetPassageText().Contains(TestContent.Inline);

    /// <summary>Makes a text or picture of each part. Only the objects named "default…" stay from before.</summary>
    public void SetupPassageWithInlineGraphics(SceneObject passageObject, SceneObject parent, SceneObject scrollView) =>
        SetupPassage(GetPassageText().Replace(TestContent.Inline, "|").Split('|'), passageObject, parent, scrollView);

    /// <summary>Shows a passage, and ends when that has its size.</summary>
    internal Routine SetupPassage(IEnumerable<string> parts, SceneObject passageObject, SceneObject parent, SceneObject scrollView)
    {
        foreach (var child in parent.Children.Where(child => !child.Name.Contains(NoOption)).ToList()) child.Destroy();
        parent.Get<Column>()!.IsOn = true;
        foreach (var (i, part) in parts.Index())
        {
            SceneObject section;
            if (TestContent.IsPicture(part))
            {
                section = parent.Add(new(part) { new Rectangle(), new Image() });
                Start(Illustrate(section.Get<Image>()!, part));
            }
            else
            {
                section = passageObject.Copy(parent);
                section.Name = "passageSection" + i;
                section.Get<Label>()!.Color = Color.Black;
                section.Get<SmartText>()!.Text = part;
            }
            section.IsActive = true;
            section.LocalScale = Vector3.One;
        }
        return Start(LayoutPassage(scrollView));
    }

    /// <summary>Makes the page as long as the passage, once all of it is there.</summary>
    public IEnumerator<Wait> LayoutPassage(SceneObject scrollView)
    {
        do yield return Wait.Frame;
        while (_activeAsyncCalls > 0);
        var helper = scrollView.Get<UIScrollViewHelper>()!;
        helper.IsOn = true;
        yield return Wait.Frame;
        helper.Setup(0);
    }

    IEnumerator<Wait> Illustrate(Image image, string name)
    {
        _activeAsyncCalls++;
        try
        {
            var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(name.Trim());
            while (!picture.IsComplete()) yield return Wait.Frame;
            if (image.IsDestroyed) yield break;
            image.Picture = picture.Result;
            image.SetNativeSize();
        }
        finally { _activeAsyncCalls--; }
    }
}
