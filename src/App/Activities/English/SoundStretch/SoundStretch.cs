public class SoundStretch : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _activityFsm = null!;

    public void Setup(int dataset) => _activityFsm.Set("Words", ParseJson(dataset).Words);

    SoundStretchDatasetData ParseJson(int dataset) => JSONHelper.GetDatasetRecord<SoundStretchDatasetData>(_json.Text, dataset);
}

public class SoundStretchDatasetData
{
    public string[] Words = [];
}
