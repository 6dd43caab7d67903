using NV.Activities;
using NV.Activities.SemillasCulturales;
using NV.Common;
using NV.Engine;
using NV.Player;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

/// <summary>Things beside the question, which can be tapped at any moment.</summary>
public sealed class BesideTheQuestionTests : IDisposable
{
    readonly SteppedApplication _application = new(BakedContent.Folder);

    public BesideTheQuestionTests() => ProductSetting.Instance.Product = Product.NT;

    public void Dispose() => _application.Dispose();

    [Fact]
    public void The_last_fact_of_a_picture_is_told_to_its_end_in_the_other_language()
    {
        Assert.True(_application.Open("SemillasCulturales"));
        _application.Stepped.Play(4);
        var picture = Scenes.Find<CulturePicture>()!;
        foreach (var spot in picture._spots) Tap(spot, spot == picture._spots[^1] ? 1 : 8);
        Tap(picture._languages.Object.Child("English")!, 3);
        Assert.True(picture._card.Object.IsActive);
        _application.Stepped.Play(5);
        Assert.False(picture._card.Object.IsActive); // the next picture is there
    }

    [Fact]
    public void A_rule_that_is_looked_up_changes_nothing_of_what_is_dictated()
    {
        Assert.True(_application.Open("DictadosPractica"));
        _application.Stepped.Play(6);
        var asks = Scenes.Find<AskedQuestion>()!;
        Tap(Scenes.FindAll<WordPicture>().Single(thing => thing.Object.Name.StartsWith("sticky-note", StringComparison.Ordinal)).Object, 0.5);
        asks.Start(asks.Show("El perro corre."));
        _application.Stepped.Play(4);
        Assert.Equal("El perro corre.", asks.Word);
    }

    void Tap(SceneObject thing, double seconds)
    {
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(thing));
        _application.Stepped.Play(seconds);
    }
}
