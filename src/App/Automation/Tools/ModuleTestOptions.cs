using System.Globalization;
using NV.DebugTools;

/// <summary>Changes a variable of the module that is tried; there is one for each kind of variable.</summary>
public abstract class ModuleTestOption : Component
{
    internal Label _labelText;

    public string MachineVariableName = "";

    public string LabelText { get => _labelText.Text; set => _labelText.Text = Label.Plain(value); }

    public void Activate(bool turnOn) => Object.IsActive = turnOn;

    public abstract bool Fits(Type type);

    /// <summary>Shows what the variable holds.</summary>
    public abstract void Take(Var variable);

    /// <summary>Writes what was chosen; a text that is no number throws.</summary>
    public abstract void Give(ModuleUnitTest module);
}

public class ModuleTestBoolOption : ModuleTestToggleOption
{
    public bool BoolValue { get => _toggle.IsChecked; set => _toggle.IsChecked = value; }

    public override bool Fits(Type type) => type == typeof(bool);
    public override void Take(Var variable) => BoolValue = (bool)variable.Boxed!;
    public override void Give(ModuleUnitTest module) => module.SetBoolOption(MachineVariableName, BoolValue);
}

public class ModuleTestIntOption : ModuleTestFieldOption
{
    public int IntValue
    {
        get => int.Parse(_inputField.Text, CultureInfo.InvariantCulture);
        set => _inputField.Text = value.ToString(CultureInfo.InvariantCulture);
    }

    public override bool Fits(Type type) => type == typeof(int);
    public override void Take(Var variable) => IntValue = (int)variable.Boxed!;
    public override void Give(ModuleUnitTest module) => module.SetIntOption(MachineVariableName, IntValue);
}

public class ModuleTestFloatOption : ModuleTestFieldOption
{
    public float FloatValue
    {
        get => float.Parse(_inputField.Text, NumberStyles.Float, CultureInfo.InvariantCulture);
        set => _inputField.Text = value.ToString(CultureInfo.InvariantCulture);
    }

    public override bool Fits(Type type) => type == typeof(float);
    public override void Take(Var variable) => FloatValue = (float)variable.Boxed!;
    public override void Give(ModuleUnitTest module) => module.SetFloatOption(MachineVariableName, FloatValue);
}

public class ModuleTestStringOption : ModuleTestFieldOption
{
    public string StringValue { get => _inputField.Text; set => _inputField.Text = value; }

    public override bool Fits(Type type) => type == typeof(string);
    public override void Take(Var variable) => StringValue = (string?)variable.Boxed ?? "";
    public override void Give(ModuleUnitTest module) => module.SetStringOption(MachineVariableName, StringValue);
}

/// <summary>A colour in hexadecimal digits, with or without "#"; anything else is white.</summary>
public class ModuleTestColorOption : ModuleTestFieldOption
{
    public Color ColorValue
    {
        get => Color.TryParse("#" + _inputField.Text.TrimStart('#'), out var color) ? color : Color.White;
        set => _inputField.Text = value.ToHex();
    }

    public override bool Fits(Type type) => type == typeof(Color);
    public override void Take(Var variable) => ColorValue = (Color)variable.Boxed!;
    public override void Give(ModuleUnitTest module) => module.SetColorOption(MachineVariableName, ColorValue);
}

public class ModuleTestEnumOption : ModuleTestOption
{
    internal DropDown _enumDropDown;

    public Type EnumType { get; private set; } = typeof(Enum);

    public string EnumValue
    {
        get => _enumDropDown.Text;
        set => _enumDropDown.Selected = _enumDropDown.Options.ToList().IndexOf(value);
    }

    public override bool Fits(Type type) => type.IsEnum;

    public override void Take(Var variable)
    {
        EnumType = variable.Type;
        _enumDropDown.SetOptions(Enum.GetNames(EnumType));
        EnumValue = variable.Boxed!.ToString()!;
    }

    public override void Give(ModuleUnitTest module) => module.SetEnumOption(MachineVariableName, EnumValue, EnumType);
}

public class ModuleTestGraphicOption : ModuleTestToggleOption
{
    public bool ShowGraphic { get => _toggle.IsChecked; set => _toggle.IsChecked = value; }

    public override bool Fits(Type type) => type == typeof(Picture);
    public override void Take(Var variable) => ShowGraphic = false;
    public override void Give(ModuleUnitTest module) => module.SetGraphicOption(MachineVariableName, ShowGraphic);
}

/// <summary>Whether the module keeps its own sound.</summary>
public class ModuleTestAudioOption : ModuleTestToggleOption
{
    public bool UseAudio { get => _toggle.IsChecked; set => _toggle.IsChecked = value; }

    public override bool Fits(Type type) => type == typeof(AudioClip);
    public override void Take(Var variable) => UseAudio = true;
    public override void Give(ModuleUnitTest module) => module.SetAudioOption(MachineVariableName, UseAudio);
}
