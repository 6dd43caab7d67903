namespace NV.Player;

static class Measures
{
    public static IEnumerable<Measure> All =>
    [
        .. FrameMeasures.All,
        .. DragMeasures.All,
        .. DrawingMeasures.All,
        .. PlaceMeasures.All,
        .. DepthMeasures.All,
        .. TextMeasures.All,
        .. SoundMeasures.All,
        .. FilmMeasures.All,
        .. ContentMeasures.All,
        .. CloudMeasures.All,
        .. ActivityMeasures.All,
        .. PlayMeasures.All,
        .. BookMeasures.All,
        .. BuiltBookMeasures.All,
        .. RewardMeasures.All,
        .. GameMeasures.All,
        .. PlayedFrames.All,
        .. TestMeasures.All,
        .. ProcessMeasures.All,
        .. RestMeasures.All,
    ];
}
