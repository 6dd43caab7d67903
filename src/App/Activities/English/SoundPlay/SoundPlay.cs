namespace NV.Activities.SoundPlay;

public class SoundPlay : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    public void Setup(int dataset)
    {
        var numbers = CountedWords.Read(_json, dataset, _gameplayFSM);
        _gameplayFSM.Set("NumberOfSoundsPerQuestion", numbers);
        Log.Info("Parsed json for SoundPlay. Number of Sounds: " + string.Join(", ", numbers));
    }
}
