public class SoundStretch : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _activityFsm = null!;

    public void Setup(int dataset) => _activityFsm.Set("Words", ParseJson(dataset).Words);

    SoundStretchDatasetData ParseJson(int dataset) =>
        JSONHelper.GetDatasetRecord(_json.Text, dataset) is { } record ? JsonRecord.Read<SoundStretchDatasetData>(record) : new();
}

public class SoundStretchDatasetData
{
    public string[] Words = [];
}
