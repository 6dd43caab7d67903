namespace NV.DebugTools;

public abstract class ModuleTestToggleOption : ModuleTestOption
{
    internal Toggle _toggle;
}

public abstract class ModuleTestFieldOption : ModuleTestOption
{
    internal TextField _inputField;
}
