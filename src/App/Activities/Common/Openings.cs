using NV.Input;

namespace NV.Activities;

/// <summary>
/// Things that the child opens one after the other. Each tells a part of what there is to know; where that has no text, it isn't there.
/// </summary>
public class Openings : Component
{
    const float Moment = 0.4f;

    /// <summary>What is tapped, and what it tells: the same thing, or one that comes out of it.</summary>
    internal SceneObject[] _things = [];
    internal WordPicture[] _parts = [];

    int _open;

    public bool IsAllOpen => _open >= _things.Length;

    /// <summary>Shuts all things again. Answers whether any of them tells something.</summary>
    public bool Begin()
    {
        foreach (var (thing, part) in _things.Zip(_parts)) thing.IsActive = part.Word != "";
        for (var i = 0; i < _things.Length; i++) Play(i, "waits");
        _open = -1;
        GoOn();
        return !IsAllOpen;
    }

    public IEnumerator<Wait> OpenNext()
    {
        if (IsAllOpen) yield break;
        var part = _parts[_open];
        Play(_open, "right");
        GoOn();
        yield return Wait.Seconds(Moment);
        yield return part.Start(part.Say());
    }

    void Play(int index, string state)
    {
        foreach (var thing in new[] { _things[index], _parts[index].Object }.Distinct()) thing.Get<Animator>()?.Play(state);
    }

    void GoOn()
    {
        do _open++;
        while (!IsAllOpen && !_things[_open].IsActive);
        foreach (var (i, thing) in _things.Index())
        {
            thing.Get<Clickable>()!.Enabled = i == _open;
            thing.Get<Control>()?.IsInteractable = i == _open;
        }
    }
}
