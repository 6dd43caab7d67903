using SkiaSharp;

namespace NV.Engine;

/// <summary>The parts of the picture that have changed, as a few rectangles. They may overlap.</summary>
sealed class Regions
{
    const int Most = 24;

    /// <summary>How many pixels cost about as much as drawing one region more.</summary>
    const int Slack = 2000;

    readonly List<SKRectI> _list = [];
    SKRectI _whole;

    public IReadOnlyList<SKRectI> List => _list;

    /// <param name="whole">The present size of the picture. Old regions may lie beyond it, if the picture was larger before.</param>
    public void Begin(SKRectI whole)
    {
        _whole = whole;
        _list.Clear();
    }

    public void Add(SKRectI region)
    {
        region = Pixels.Common(region, _whole);
        if (region.Width <= 0 || region.Height <= 0) return;
        // Whatever costs less drawn together becomes one, which may then swallow more.
        for (var i = 0; i < _list.Count; i++)
        {
            var both = Pixels.Union(_list[i], region);
            if (Pixels.Count(both) > Pixels.Count(_list[i]) + Pixels.Count(region) + Slack) continue;
            region = both;
            _list.RemoveAt(i);
            i = -1;
        }
        if (_list.Count == Most)
        {
            var nearest = 0;
            for (var i = 1; i < Most; i++)
                if (Growth(i, region) < Growth(nearest, region)) nearest = i;
            region = Pixels.Union(_list[nearest], region);
            _list.RemoveAt(nearest);
            Add(region);
            return;
        }
        _list.Add(region);
    }

    long Growth(int index, in SKRectI region) => Pixels.Count(Pixels.Union(_list[index], region)) - Pixels.Count(_list[index]);
}
