namespace NV.Activities.RaicesCulturales;

/// <summary>Places for as many stamps as a question has right answers, side by side or one below the other, and their marks.</summary>
public class StampedPage : Component
{
    const float PressTime = 0.3f;

    internal SceneObject[] _places = [];
    internal WordPicture[] _marks = [];

    /// <summary>How far it is from one place to the next, and how far all of them may reach.</summary>
    internal Vector2 _step;
    internal float _room;

    Vector3 _middle;
    float _size = 1;

    public void Clear()
    {
        foreach (var thing in _places.Concat(_marks.Select(mark => mark.Object))) thing.LocalScale = new(0, 0, 1);
    }

    public void Open(int count)
    {
        (_places, _marks) = (_places.Grown(count), _marks.Grown(count));
        _size = Math.Min(1, _room / (count * _step.Length()));
        for (var i = 0; i < count; i++)
        {
            var place = _middle + new Vector3(_step * _size * (i - (count - 1) / 2f), 0);
            _places[i].LocalScale = new(_size, _size, 1);
            foreach (var thing in (SceneObject[])[_places[i], _marks[i].Object])
                thing.LocalPosition = place with { Z = thing.LocalPosition.Z };
        }
    }

    public IEnumerator<Wait> Press(int number, string word)
    {
        var mark = _marks[number];
        yield return mark.Start(mark.Show(word));
        mark.Object.LocalScale = new(1.5f * _size, 1.5f * _size, 1);
        Tween.Scale(mark.Object, _size, PressTime).Ease(Ease.OutSine);
        yield return Wait.Seconds(PressTime);
    }

    protected override void Created() => _middle = _places[0].LocalPosition;
}
