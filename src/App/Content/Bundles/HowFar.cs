namespace AssetBundles;

/// <summary>Shows how much of the content is ready while the media server is still making it.</summary>
public class HowFar : Component
{
    internal Label _label;

    int _shown = -1;

    protected override void Update()
    {
        if (BundleExchange.Percent == _shown) return;
        _shown = BundleExchange.Percent;
        _label.Text = _shown < 0 ? "" : $"{_shown} %";
    }
}
