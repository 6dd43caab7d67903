using NV.Activities.SoundPlay;

public class SoundCheckScript : Component
{
    public TextAsset Json = null!;
    internal StateMachine _gameplayFsm = null!;

    public void LoadJson(int dataset) =>
        _gameplayFsm.Set("numberOfSoundsPerWord", CountedWords.Read(Json, dataset, _gameplayFsm));
}
