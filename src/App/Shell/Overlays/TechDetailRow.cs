namespace NV.Managers;

/// <summary>Shows a detail: its group, its name, and its value or the microphone's level.</summary>
public class TechDetailRow : Component
{
    internal Label _section, _key, _value;

    /// <summary>The line between two groups.</summary>
    internal SceneObject _line;
    internal float _spaceBeneath;

    public void Show(TechDetail detail, SceneObject volume)
    {
        (_section.Text, _key.Text, _value.Text) = (detail.Section, Label.Plain(detail.DetailKey), Label.Plain(detail.DetailValue));
        _value.Object.IsActive = !detail.HasVolumeVisualizer;
        if (detail.HasVolumeVisualizer)
        {
            volume.MoveTo(Object, keepPlace: false);
            volume.IsActive = true;
        }
        _line.IsActive = detail.SpaceBeneath;
        Get<Row>()!.Padding = new(0, detail.SpaceBeneath ? _spaceBeneath : 0, 0, 0);
    }
}
