using NV.Common;
using NV.Engine;
using SkiaSharp;

namespace NV.Player;

/// <summary>Measures a long page of 2,000 characters, as no activity has more on one screen.</summary>
static class TextMeasures
{
    const string Sentence = "The red hen sat on a log, and the sun went down behind the <b>hills</b> while she told her chicks a story. ";

    static readonly string _page = string.Concat(Enumerable.Repeat(Sentence, 20));
    static readonly TextOptions _options = new() { Size = 18, Box = new(0, 0, 800, 600) };

    public static readonly Measure[] All =
    [
        new("text: lay out 2,000 characters again", 0.1, "ms", () => Measure.Milliseconds(200, () => TextLayout.Of(_page, _options))),
        new("text: draw 2,000 characters", 0.3, "ms", Draw),
        new("text: find the letter under the pointer", 0.1, "µs", () =>
        {
            var layout = TextLayout.Of(_page, _options);
            return Measure.Milliseconds(100_000, () => layout.CharacterAt(new(400, 300))) * 1000;
        }),
        new("text: highlight one more word of 2,000 characters", 0.5, "ms", Highlight),
        new("text: make 60 phrases of 2,000 characters things to be tapped", 5, "ms", Link),
        new("text: mark one of them as right", 0.5, "ms", Mark),
    ];

    static double Draw()
    {
        using var surface = SKSurface.Create(new SKImageInfo(1280, 720));
        var layout = TextLayout.Of(_page, _options);
        return Measure.Milliseconds(100, () => layout.Paint(surface.Canvas, Color.Black));
    }

    /// <summary>How long a text takes until it can be drawn, as one word after the other gets its colour.</summary>
    static double Highlight()
    {
        using var run = new SteppedRun();
        var text = new SmartText();
        Scenes.Create("page").Add(new SceneObject { new Label { Size = 1.8f, BoxSize = new(8, 6) }, text });
        var number = 0;
        return Measure.Milliseconds(100, () =>
        {
            if (number == 0) text.SetBaseText(_page);
            text.HighlightWord("hen", number, additive: true);
            text.TextComponent.ForceLayout();
            number = (number + 1) % 20;
        });
    }

    static double Link()
    {
        using var run = new SteppedRun();
        var passage = Passage();
        return Measure.Milliseconds(20, () => Offer(passage));
    }

    /// <summary>How long it takes to mark a phrase until it can be drawn. After the last one the page begins anew.</summary>
    static double Mark()
    {
        using var run = new SteppedRun();
        var passage = Passage();
        passage._countsEach = true;
        var number = 0;
        return Measure.Milliseconds(60, () =>
        {
            if (number == 0) Offer(passage);
            passage.ShowRight(passage.Phrases[number].Object);
            passage.Get<Label>()!.ForceLayout();
            number = (number + 1) % passage.Phrases.Count;
        });
    }

    static LinkedPassage Passage()
    {
        var passage = new LinkedPassage { _looks = [new(), new(), new() { Ink = Color.Black }, new()] };
        Scenes.Create("page").Add(new SceneObject { new Rectangle(800, 600), new Label { Size = 18 }, new SmartText(), passage });
        return passage;
    }

    static void Offer(LinkedPassage passage) => passage.Offer(_page, ["the sun went down"], ["The red hen", "she told her chicks"]);
}
