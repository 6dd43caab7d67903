public class SoundStretch : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _activityFsm = null!;

    /// <summary>What snails say: a single word has others of the next dataset beside it.</summary>
    public string[] Offered { get; private set; } = [];

    public void Setup(int dataset)
    {
        var words = ParseJson(dataset).Words;
        _activityFsm.Set("Words", words);
        Offered = words.Length > 1 ? words : [.. words, .. ParseJson(dataset + 1).Words, .. ParseJson(dataset - 1).Words];
    }

    SoundStretchDatasetData ParseJson(int dataset) => JSONHelper.GetDatasetRecord<SoundStretchDatasetData>(_json.Text, dataset);
}

public class SoundStretchDatasetData
{
    public string[] Words = [];
}
