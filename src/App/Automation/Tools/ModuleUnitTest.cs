/// <summary>A module that can be tried on its own, with a machine that drives it as an activity would.</summary>
public class ModuleUnitTest : Component
{
    internal string _moduleName = "";
    internal StateMachine _module, _testRunner;
    internal Picture? _placeholderGraphic;
    internal AudioClip? _placeholderAudio;

    Action? _testCompleteCallback;

    public string ModuleName => _moduleName;

    /// <summary>The variables that a module leaves to whoever uses it, and has a value for by itself.</summary>
    public List<Var> GetNameVariableOptions() =>
        [.. _module.Variables.Where(variable => variable.Name != "" && variable.IsOptionalModuleData())];

    public void StartTest(Action testCompleteCallback)
    {
        _testCompleteCallback = testCompleteCallback;
        _testRunner.Send("Start Test");
    }

    /// <summary>Ends the test: the driving machine has seen enough.</summary>
    public void EndTest()
    {
        Callbacks.Run(_testCompleteCallback);
        Object.Destroy();
    }

    public void SetBoolOption(string variableName, bool value) => _module.Set(variableName, value);
    public void SetIntOption(string variableName, int value) => _module.Set(variableName, value);
    public void SetFloatOption(string variableName, float value) => _module.Set(variableName, value);
    public void SetStringOption(string variableName, string value) => _module.Set(variableName, value);
    public void SetColorOption(string variableName, Color value) => _module.Set(variableName, value);
    public void SetGraphicOption(string variableName, bool ShowGraphic) =>
        _module.Set(variableName, ShowGraphic ? _placeholderGraphic : null);

    public void SetAudioOption(string variableName, bool UseDefaultAudio)
    {
        if (!UseDefaultAudio) _module.Set(variableName, _placeholderAudio);
    }

    public void SetEnumOption(string variableName, string EnumValue, Type enumType) =>
        _module.Find(variableName)!.Boxed = Enum.Parse(enumType, EnumValue);
}
