namespace NV.FSMActions.Effects;

/// <summary>Fades all pictures and texts of an object to an opacity.</summary>
public class Fade : MachineAction
{
    public Var<SceneObject?>? ObjectToFade;
    public Var<float> to = 1, duration = 0;
    public Ease EaseType = Ease.Linear;
    public Var<bool> Resursively = true, WaitForCompletion = true;

    /// <summary>Holds the opacity in every frame of the state, unless the action waits for the fade's end.</summary>
    public bool EveryFrame;

    readonly List<Visual> _looks = [];
    Tween? _fade;

    /// <summary>Finds what is to be faded: pictures in the world, then texts, then pictures of the interface.</summary>
    protected virtual void PopulateRenderers()
    {
        _looks.Clear();
        if (ObjectToFade?.Value is not { } target) return;
        var all = Resursively.Value ? target.GetAllBelow<Visual>() : [.. target.GetAll<Visual>()];
        _looks.AddRange([.. all.OfType<Sprite>(), .. all.OfType<Label>(), .. all.OfType<Image>()]);
    }

    protected virtual List<Tween> StartFades() =>
        [.. _looks.Select(look => Tween.Fade(look, to.Value, duration.Value).Ease(EaseType))];

    protected override void Enter()
    {
        EveryFrame &= !WaitForCompletion.Value;
        _fade = null;
        PopulateRenderers();
        if (EveryFrame && _looks.Count > 0) return;
        _fade = StartFades().FirstOrDefault();
        if (_fade == null || !WaitForCompletion.Value) Finish();
    }

    protected override void Update()
    {
        if (!EveryFrame)
        {
            if (_fade!.IsDone) Finish();
            return;
        }
        foreach (var look in _looks)
            if (!look.IsDestroyed) look.Color = look.Color.WithAlpha(to.Value);
    }
}

/// <summary>Fades an object with all below it.</summary>
public class FadeRecursive : Fade;
