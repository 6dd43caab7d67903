namespace NV.Activities.aleer;

/// <summary>Catches the words that are found, each of which stays below.</summary>
public class Tongue : Way
{
    const float ReachTime = 0.15f;

    /// <summary>The lines of the tongue. It is drawn from the first point of both, which lies in the mouth.</summary>
    internal Line[] _lines = [];

    /// <summary>What is caught, each at its place.</summary>
    internal WordPicture[] _caught = [];

    Vector3[] _homes = [];
    int _next;

    /// <summary>Lays the tongue into the mouth, where it is until it reaches for something.</summary>
    public void Rest(Vector2 mouth)
    {
        foreach (var line in _lines)
            for (var i = 0; i < line.Count; i++) line[i] = line.Object.ToLocal(new(mouth, line.Object.Position.Z));
    }

    public override void Begin()
    {
        base.Begin();
        _next = 0;
        foreach (var word in _caught) word.Object.IsActive = false;
    }

    public override void Go(ChoiceCard answer) => Start(Catch(answer));

    protected override void Created()
    {
        base.Created();
        _homes = [.. _caught.Select(word => word.Object.LocalPosition)];
    }

    IEnumerator<Wait> Catch(ChoiceCard answer)
    {
        var (number, word) = (_next++ % _caught.Length, LeafVine.Plain(answer.Word));
        foreach (var line in _lines) line.Object.IsActive = true;
        yield return Start(Reach(answer.Object.Position, 0, 1));
        var caught = _caught[number];
        caught.Object.IsActive = true;
        caught.Object.Position = answer.Object.Position with { Z = caught.Object.Position.Z };
        Tween.MoveLocal(caught.Object, _homes[number], _seconds).Ease(Ease.InOutSine);
        caught.Start(caught.Tell(word));
        yield return Start(Reach(answer.Object.Position, 1, 0));
        foreach (var line in _lines) line.Object.IsActive = false;
    }

    IEnumerator<Wait> Reach(Vector3 end, float from, float to)
    {
        const float Bow = 0.35f;
        for (var time = 0f; time <= ReachTime; time += Clock.Delta)
        {
            var part = float.Lerp(from, to, time / ReachTime);
            foreach (var line in _lines)
            {
                var way = line.Object.ToLocal(end) - line[0];
                for (var i = 1; i < line.Count; i++)
                {
                    var at = part * i / (line.Count - 1);
                    line[i] = line[0] + way * at - new Vector3(0, Bow * MathF.Sin(at * MathF.PI), 0);
                }
            }
            yield return Wait.Frame;
        }
    }
}
