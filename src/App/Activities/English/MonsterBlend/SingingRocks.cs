namespace NV.Activities;

/// <summary>Rocks that open their mouths for the sounds on them, while somebody beats time.</summary>
public class SingingRocks : SpokenParts
{
    const float SongTime = 0.5f, JumpHeight = 0.06f;

    internal Picture _calm = null!, _singing = null!;

    /// <summary>The baton, which beats time once in its state "beat".</summary>
    internal Animator _baton = null!;

    /// <summary>Lets a sound jump, and its rock sing, which is the thing before it in their group.</summary>
    protected override void Stir(SceneObject thing)
    {
        _baton.Play("beat");
        if (thing.Parent?.Children.ElementAtOrDefault(thing.Index - 1)?.Get<Sprite>() is { } rock) Start(Sing(rock));
        thing.Jump(JumpHeight);
    }

    IEnumerator<Wait> Sing(Sprite rock)
    {
        rock.Picture = _singing;
        rock.Object.Jump(JumpHeight);
        yield return Wait.Seconds(SongTime);
        rock.Picture = _calm;
    }
}
