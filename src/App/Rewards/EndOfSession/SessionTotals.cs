using System.Globalization;

namespace NV.Rewards;

/// <summary>Shows what was done in a session, in numbers and as a bar of the colours of its booster bits.</summary>
public class SessionTotals : Component
{
    const float GrowTime = 0.8f;

    internal Label _time = null!, _words = null!, _books = null!, _activities = null!;

    /// <summary>What stands below the numbers of words, books and activities, and what does when there is one alone.</summary>
    internal Label[] _names = [];
    internal string[] _ones = [];

    /// <summary>The numbers of blue, green, red, silver, yellow and orange bits.</summary>
    internal Label[] _bits = [];

    /// <summary>The bar's parts in the same order, as long as the whole bar.</summary>
    internal Sprite[] _parts = [];

    /// <param name="time">Minutes and seconds: "03:25". Whoever hears it gets the minutes.</param>
    public void ShowTime(string time)
    {
        _time.Text = time;
        if (_time.Object.GetAbove<ScreenReaderElement>() is not { } read || !int.TryParse(time.Split(':')[0], out var minutes)) return;
        read.Text = (minutes == 1 ? ShellTexts.With($"{minutes} minute") : ShellTexts.With($"{minutes} minutes")).In(read.SpokenLanguage);
    }

    public void ShowWork(int words, int books, int activities)
    {
        (_words.Text, _books.Text, _activities.Text) = (Text(words), Text(books), Text(activities));
        foreach (var (i, number) in new[] { words, books, activities }.Index())
            if (number == 1) _names[i].Text = _ones[i];
    }

    public void ShowBits(int blue, int green, int red, int silver, int yellow, int orange)
    {
        int[] bits = [blue, green, red, silver, yellow, orange];
        var (all, before) = (Math.Max(1, bits.Sum()), 0);
        for (var i = 0; i < bits.Length; i++)
        {
            _bits[i].Text = Text(bits[i]);
            var (part, width) = (_parts[i].Object, _parts[i].Size.X);
            part.IsActive = bits[i] > 0;
            float start = before / (float)all, size = 1 - start, place = start / 2; // the next part covers the rest
            part.LocalScale = new(0, 1, 1);
            part.LocalPosition = new(-width / 2, part.LocalPosition.Y, part.LocalPosition.Z);
            Tween.Scale(part, Axis.X, size, GrowTime);
            Tween.MoveLocal(part, Axis.X, place * width, GrowTime);
            before += bits[i];
        }
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
