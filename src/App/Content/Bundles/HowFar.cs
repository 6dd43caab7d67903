namespace AssetBundles;

/// <summary>Writes how much is there of the content that the student waits for, while the media server still makes it.</summary>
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
