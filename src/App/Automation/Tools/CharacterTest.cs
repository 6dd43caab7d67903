/*
 * Runs the test bench: it copies the chosen character into the scene and makes one button for each
 * of its triggers, plus one for speech if it has a mouth. OnGoClick opens the options panel and
 * OnClose undoes all that it made, so the two take turns. ModuleTestOptions holds the buttons that
 * must be removed at the end.
 */
using NV.DebugTools;

/// <summary>The test bench for characters: one is chosen and does what its buttons say; those with a mouth also speak.</summary>
public class CharacterTest : Component
{
    static readonly Vector3 _place = new(0.7f, -0.3f, 0);

    internal SceneObject _optionList, _moduleSelectPanel, _optionsSelectPanel;
    internal CharacterTestTrigger _boolOptionTemplate;
    internal CharacterTestAudio _audioTriggerOptionTemplate;
    internal SceneObject[] _characters;
    internal DropDown _characterDropDown;
    internal AudioClip[] _lipSyncTestAudio;
    internal PressButton _go, _close;

    SceneObject? _currentCharacter;

    public List<CharacterTestOption> ModuleTestOptions { get; } = [];

    public void OnGoClick()
    {
        // The index in the list is also the index in _characters, which holds because Created
        // sorts the array before it fills the list.
        var character = _currentCharacter = _characters[_characterDropDown.Selected].Copy(null, _place);
        character.IsActive = true;
        var mouths = character.GetAll<SpriteLipSync>().ToList();
        // Mouths follow the source on which CharacterTestAudio's clips are meant to be heard.
        foreach (var mouth in mouths) mouth.SetSource(AudioManager.Instance!.InstructionAndSingleSource);
        var animator = character.Get<Animator>()!;
        // A button can only set a trigger, so a parameter of another kind gets a warning in the
        // log and no button.
        foreach (var parameter in animator.Parameters)
            if (parameter.Kind == ParameterKind.Trigger) Add(_boolOptionTemplate, parameter.Name).Animator = animator;
            else Log.Warning($"Unsupported parameter type '{parameter.Kind}'. Cannot instantiate parameter.");
        if (mouths.Count > 0) Add(_audioTriggerOptionTemplate, "Test Lipsync").AssociatedAudio = _lipSyncTestAudio;
        ShowChoice(false);
    }

    public void OnClose()
    {
        foreach (var option in ModuleTestOptions) option.Object.Destroy();
        ModuleTestOptions.Clear();
        // Live guards against a character that was never made or is already gone.
        _currentCharacter.Live?.Destroy();
        ShowChoice(true);
    }

    protected override void Created()
    {
        _characters = [.. _characters.OrderBy(character => character.Name)];
        _characterDropDown.SetOptions(_characters.Select(character => character.Name));
        _go.Clicked += (_, _) => OnGoClick();
        _close.Clicked += (_, _) => OnClose();
        ShowChoice(true);
    }

    void ShowChoice(bool isShown) => (_moduleSelectPanel.IsActive, _optionsSelectPanel.IsActive) = (isShown, !isShown);

    T Add<T>(T template, string name) where T : CharacterTestOption
    {
        var option = template.Object.Copy(_optionList, name: name).Get<T>()!;
        option.Object.IsActive = true;
        // One name serves as the button's text and as the trigger that Run sets, so it must match
        // the animator's parameter exactly.
        option._labelText.Text = option.TriggerName = name;
        ModuleTestOptions.Add(option);
        return option;
    }
}
