/// <summary>The test bench for modules: one is chosen, its options changed, and it runs until its driving machine ends that.</summary>
public class ModuleTest : Component
{
    internal SceneObject _optionList, _moduleSelectPanel, _optionsSelectPanel;
    internal ModuleTestOption[] _optionTemplates;
    internal ModuleUnitTest[] _moduleUnitTests;
    internal Group _guiCanvasGroup;
    internal DropDown _moduleDropDown;
    internal PressButton _go, _run;

    ModuleUnitTest? _currentTest;

    public List<ModuleTestOption> ModuleTestOptions { get; } = [];

    public void OnGoClick()
    {
        var test = _moduleUnitTests[_moduleDropDown.Selected].Object.Copy(null);
        test.IsActive = true;
        GatherModuleOptions(_currentTest = test.Get<ModuleUnitTest>()!);
        (_moduleSelectPanel.IsActive, _optionsSelectPanel.IsActive) = (false, true);
    }

    public void OnRunModule()
    {
        foreach (var option in ModuleTestOptions) option.Give(_currentTest!);
        foreach (var option in ModuleTestOptions) option.Object.Destroy();
        ModuleTestOptions.Clear();
        _currentTest!.Object.Position = Vector3.Zero;
        EnableGUI(false);
        _currentTest.StartTest(TestFinished);
    }

    public void TestFinished() => EnableGUI(true);

    public void EnableGUI(bool enabled)
    {
        _guiCanvasGroup.Alpha = enabled ? 1 : 0;
        _guiCanvasGroup.IsInteractable = _guiCanvasGroup.BlocksPointer = enabled;
        (_optionsSelectPanel.IsActive, _moduleSelectPanel.IsActive) = (false, enabled);
    }

    protected override void Created()
    {
        _moduleUnitTests = [.. _moduleUnitTests.OrderBy(test => test.ModuleName)];
        _moduleDropDown.SetOptions(_moduleUnitTests.Select(test => test.ModuleName));
        _go.Clicked += (_, _) => OnGoClick();
        _run.Clicked += (_, _) => OnRunModule();
        EnableGUI(true);
    }

    void GatherModuleOptions(ModuleUnitTest moduleUnit)
    {
        foreach (var variable in moduleUnit.GetNameVariableOptions())
        {
            if (Array.Find(_optionTemplates, option => option.Fits(variable.Type)) is not { } template)
            {
                if (!variable.Type.IsAssignableTo(typeof(EngineObject)))
                    Log.Warning($"Unsupported variables type '{variable.Type.Name}'. Cannot instantiate option.");
                continue;
            }
            var option = template.Object.Copy(_optionList).Get<ModuleTestOption>()!;
            option.Activate(true);
            (option.LabelText, option.MachineVariableName) = (variable.CleanName(), variable.Name);
            option.Take(variable);
            ModuleTestOptions.Add(option);
        }
    }
}
