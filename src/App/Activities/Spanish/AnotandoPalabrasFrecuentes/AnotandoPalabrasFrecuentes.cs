namespace NV.Activities.AnotandoPalabrasFrecuentes;

/// <summary>Frequent words in Spanish.</summary>
public class AnotandoPalabrasFrecuentes : NoteThis.NoteThis
{
    public AnotandoPalabrasFrecuentes() => _activityName = nameof(AnotandoPalabrasFrecuentes);
}
