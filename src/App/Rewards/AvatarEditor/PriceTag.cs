using System.Globalization;
using NV.Effects;

namespace NV.Rewards;

/// <summary>What an item's button says: some words, or a price beside a booster bit.</summary>
public class PriceTag : Component
{
    const float Gap = 0.05f;

    internal Label _text = null!;
    internal Sprite _bit = null!;

    public void Show(string text, Color color)
    {
        (_text.Text, _text.Color) = (text, color);
        _bit.Object.IsActive = false;
        Move(_text, 0);
    }

    public void ShowPrice(int price, Color color, bool isEnough)
    {
        Show(price.ToString(CultureInfo.InvariantCulture), color);
        _bit.Object.IsActive = true;
        _bit.Color = Color.White.WithAlpha(isEnough ? 1 : 0.45f);
        Move(_text, (_bit.Size.X + Gap) / 2);
        Move(_bit, -(_text.PreferredSize.X + Gap) / 2);
    }

    /// <summary>Lets the price breathe, or not: the next tap pays it.</summary>
    public void Breathe(bool isOn) => Get<PulseScale>()!.IsOn = isOn;

    static void Move(Visual part, float x) => part.Object.LocalPosition = part.Object.LocalPosition with { X = x };
}
