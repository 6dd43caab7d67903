using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class LayoutGroupTests
{
    [Theory]
    [InlineData(1, false, "1 3.5 6")]
    [InlineData(1, true, "-2.5 0 2.5")]
    [InlineData(-1, false, "-1 -3.5 -6")]
    [InlineData(0, false, "0 0 0")]
    public void A_row_goes_by_the_size_of_its_things(float direction, bool isCentered, string places)
    {
        using var stepped = new SteppedRun();
        var row = new SceneObject("Row") { new LayoutGroup { LayoutDirection = new(direction, 0), Padding = 0.5f,
            _centerOnParent = isCentered } };
        for (var i = 0; i < 3; i++) row.Add(new SceneObject { new Rectangle(2, 1) });
        Scenes.Create("Test").Add(row);
        stepped.Frame();
        Assert.Equal(places, string.Join(' ', row.Children.Select(child => child.LocalPosition.X)));
    }

    [Fact]
    public void Shuffled_things_keep_the_places_among_them()
    {
        using var stepped = new SteppedRun();
        var row = new SceneObject("Row") { new LayoutGroup { _shuffleLocations = true } };
        for (var i = 0; i < 9; i++) row.Add(new SceneObject { LocalPosition = new(i, 0, 0) });
        Scenes.Create("Test").Add(row);
        stepped.Frame();
        var places = row.Children.Select(child => child.Position.X).ToArray();
        Assert.NotEqual(places.Order(), places);
        Assert.Equal(Enumerable.Range(0, 9).Select(i => (float)i), places.Order());
    }
}
