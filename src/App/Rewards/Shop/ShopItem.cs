using NV.Input;

namespace NV.Rewards;

/// <summary>A button of a shop: a thing with its price, or a kind of things.</summary>
public class ShopItem : Component, IPointerClick
{
    /// <summary>How pale is what costs too much.</summary>
    const float Pale = 0.45f;

    internal Clickable ButtonClickable = null!;
    internal SmartText NameText = null!;
    internal SmartText? CostText;
    internal Sprite IconImage = null!;

    /// <summary>
    /// The room for the picture, which stands in the middle of its lower edge, as large as fits. Without one it keeps its place.
    /// </summary>
    internal Vector2 _room;

    /// <summary>How much of a price that is too high is there, on a bar.</summary>
    internal Slider? _savings;
    internal SceneObject? _savingsBar;

    /// <summary>What is seen if the student has one.</summary>
    internal SceneObject? _owned;

    /// <summary>The colour of a kind's picture while another kind is chosen; the chosen one's is white.</summary>
    internal Color _otherColor = Color.White;

    bool _isTooDear;

    /// <summary>Raised when the student taps what costs too much.</summary>
    public event Action? Refused;

    public void ShowChosen(bool isChosen)
    {
        IconImage.Color = isChosen ? Color.White : _otherColor;
        Get<ScreenReaderElement>()?.IsChosen = isChosen;
    }

    public void ShowPicture(Picture picture)
    {
        IconImage.Picture = picture;
        if (_room == default) return;
        IconImage.Size = picture.Size * Math.Min(_room.X / picture.Size.X, _room.Y / picture.Size.Y);
        IconImage.Object.LocalPosition = IconImage.Object.LocalPosition with { Y = IconImage.Size.Y / 2 };
    }

    /// <summary>What costs too much is gray, and says how much is still to be earned.</summary>
    public void ShowCost(int bits, int cost, bool isOwned)
    {
        var isEnough = bits >= cost;
        ButtonClickable.Enabled = isEnough;
        _isTooDear = !isEnough && bits >= 0; // else nobody knows yet
        IconImage.Color = isEnough ? Color.White : new(0.7f, 0.72f, 0.78f, 0.8f);
        if (CostText.Live is { TextComponent: var price }) price.Color = price.Color.WithAlpha(isEnough ? 1 : Pale);
        _savingsBar.Live?.IsActive = !isEnough;
        _savings.Live?.Value = Math.Clamp(bits / (float)Math.Max(cost, 1), 0, 1);
        _owned.Live?.IsActive = isOwned;
        if (Get<ScreenReaderElement>() is { } read) TellMissing(read, cost, bits);
    }

    /// <summary>Refuses a thing that costs too much. Several taps in a row are one: the word would be heard again and again.</summary>
    void IPointerClick.PointerClick(PointerEvent e)
    {
        if (_isTooDear && !Clickable.InputDisabled && e.Take()) Callbacks.Run(Refused);
    }

    internal static void TellMissing(ScreenReaderElement read, int cost, int bits)
    {
        read.HasCustomHint = bits < cost && bits >= 0; // else nobody knows yet
        read.HintText = ShellTexts.With($"{cost - bits} more to earn").In(read.SpokenLanguage);
    }
}
