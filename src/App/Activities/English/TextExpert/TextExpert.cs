using NV.Input;

/// <summary>Finds the clips of a glossary for the machines that ask for the parts of a textbook, and closes its contents.</summary>
public class TextExpert : Component
{
    internal StateMachine _tableofcontentsFsm = null!, _openBookFsm = null!;

    /// <summary>What its words mean, found by name; then the words in their order, also in the student's own language.</summary>
    internal List<AudioClip> _glossaryWordDefinitions = [], _glossaryWordAudios = [], _glossaryWordL1Audios = [];

    public void LoadBookVariables()
    {
        foreach (var clips in (List<AudioClip>[])[_glossaryWordDefinitions, _glossaryWordAudios, _glossaryWordL1Audios])
            clips.RemoveAll(clip => clip.Live == null);
    }

    /// <summary>The clip that tells what the word means that is asked for.</summary>
    public AudioClip? GetCorrectGlossaryWordDefIndex() =>
        GetGlossaryDefAudioClip((_openBookFsm.Get<SceneObject?[]>("CorrectGlossaryWord") ?? []).FirstOrDefault());

    public void DisableClickablePageNumbers()
    {
        var contents = _tableofcontentsFsm.Get<SceneObject?>("ToC").Live;
        foreach (var number in contents?.GetAllBelow<Clickable>(withInactive: true) ?? []) number.IsOn = false;
    }

    /// <param name="l1">In the student's own language.</param>
    public AudioClip? GetGlossaryWordAudioClip(SceneObject? clicked, bool l1) =>
        (l1 ? _glossaryWordL1Audios : _glossaryWordAudios).ElementAtOrDefault(TextExplorer.PlaceInGlossary(_openBookFsm, clicked) - 1);

    public AudioClip? GetGlossaryDefAudioClip(SceneObject? clicked) =>
        TextExplorer.PlaceInGlossary(_openBookFsm, clicked) is > 0 and var place
            ? TextExplorer.Find(_glossaryWordDefinitions, TextExplorer.Numbered("glossarydef", place)) : null;
}
