using System.Globalization;

namespace NV.Common;

/// <summary>Shows a number in pictures of digits, and counts to new ones.</summary>
public class NVScoreboard : Component
{
    const int MostDigits = 9; // of a whole number

    internal int _value, _numberOfDigits;

    /// <summary>How many seconds a count takes.</summary>
    internal float _lerpTime = 2;

    /// <summary>The space between two digits.</summary>
    internal float _imagePadding;
    internal bool _padZeros;

    /// <summary>The pictures of the digits, from 0 to 9.</summary>
    internal Picture[] _digits = [];

    Sprite[] _numbers = [];

    public void Setup()
    {
        var width = _digits.Max(digit => digit.Size.X);
        _numbers = new Sprite[_numberOfDigits];
        for (var i = 0; i < _numberOfDigits; i++)
        {
            _numbers[i] = new(_digits[0]);
            Object.Add(new SceneObject($"Digit_{i}") { _numbers[i] });
            _numbers[i].Object.LocalPosition = new((width + _imagePadding) * i, 0, -0.01f);
        }
    }

    public void UpdateScoreboard()
    {
        _value = Math.Clamp(_value, 0, _numberOfDigits > MostDigits ? int.MaxValue : (int)Math.Pow(10, _numberOfDigits) - 1);
        var text = _value.ToString(CultureInfo.InvariantCulture).PadLeft(_numberOfDigits, _padZeros ? '0' : ' ');
        for (var i = 0; i < _numberOfDigits; i++)
        {
            _numbers[i].Object.IsActive = text[i] != ' ';
            if (text[i] != ' ') _numbers[i].Picture = _digits[text[i] - '0'];
        }
    }

    public void SetValue(int value) => Tween.Value(this, static board => board._value, static (board, value) => board.Show(value), value,
        Math.Max(0, _lerpTime));

    protected override void Created() => Setup();
    protected override void SwitchedOn() => UpdateScoreboard();

    void Show(int value)
    {
        _value = value;
        UpdateScoreboard();
    }
}
