using System.Numerics;
using NV.Activities.FrasesDeLugarPractica;
using NV.Activities.FrasesDeLugarPrueba;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public sealed class PlacePhraseTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_missing_hotspot_keeps_its_place_and_the_box_makes_room_for_a_background()
    {
        var place = _play.Declare<Vector3>("distractor3Vector");
        var script = new FrasesDeLugarPractica { _gameplayFSM = _play, _targetItemBox = new("box"), _ownPlace = new("garden"),
            _json = new() { Name = "questions" } };
        script.SetCoords("distractor3Vector", "1.5", "-2", "0");
        script.SetCoords("distractor3Vector", "", "9", "9");
        Assert.Equal(new Vector3(1.5f, -2, 0), place.Value);
        script.SetCoords("distractor3Vector", "no number", "3", "4");
        Assert.Equal(new Vector3(0, 3, 4), place.Value);
        Assert.Single(_test.Log);
        script.UpdateBoxPosition(false);
        Assert.Equal((new Vector3(2, 2, -0.1f), true), (script._targetItemBox.LocalPosition, script._ownPlace!.IsActive));
        script.UpdateBoxPosition(true);
        Assert.Equal((new Vector3(0, 2, -0.1f), false), (script._targetItemBox.LocalPosition, script._ownPlace.IsActive));
    }

    [Fact]
    public void A_test_lays_out_all_that_its_dataset_has()
    {
        var skills = _play.Declare<string[]>("skillNames", []);
        SceneObject[] Hidden(int count) => [.. Enumerable.Range(0, count).Select(_ => new SceneObject { IsActive = false })];
        var script = new FrasesDeLugarPrueba
        {
            _gameplayFSM = _play, _hotspots = Hidden(3), _placedGraphics = Hidden(1), _backgroundGraphics = Hidden(2),
            _json = new()
            {
                Text = """
                    { "Datasets": { "4": [
                        { "Question": { "SkillName": "a", "Sentence": "…", "Phrase": "…", "HotspotX": "1", "HotspotY": "2", "HotspotZ": "3", "PlacedGraphicZ": "4", "BackgroundGraphicsZ": ["5"] } },
                        { "Question": { "SkillName": "b", "Sentence": "…", "Phrase": "…", "HotspotX": "-1.5", "HotspotY": "0", "HotspotZ": "0", "BackgroundGraphicsZ": ["9", "9"] } }
                    ] } }
                    """,
            },
        };
        Assert.Equal(2, script.Begin(4));
        Assert.Equal(["a", "b"], skills.Value);
        Assert.Equal([true, true, false], script._hotspots.Select(spot => spot.IsActive));
        Assert.Equal(new Vector3(-1.5f, 0, 0), script._hotspots[1].LocalPosition);
        Assert.Equal(new Vector3(0, 0, 4), script._placedGraphics[0].LocalPosition);
        Assert.Equal([(true, 5), (false, 0)], script._backgroundGraphics.Select(part => (part.IsActive, part.LocalPosition.Z)));
    }
}
