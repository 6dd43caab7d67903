namespace NV.Activities.recognizeeverydaywords;

/// <summary>Lets the picture of something that one does move like that: it walks, sways or jolts. Other pictures stand still.</summary>
public class LivelyPicture : Component
{
    /// <summary>How much larger than its round place it is, so that no edge shows, and how far it moves, in units and degrees.</summary>
    const float Size = 1.12f, Reach = 0.07f, Turn = 4;

    internal ChoiceCard _card = null!;

    /// <summary>The words, and how each moves: "walks", "bobs", "sways", "jolts", or not at all.</summary>
    internal string[] _words = [], _motions = [];

    protected override void LateUpdate()
    {
        var motion = _motions.ElementAtOrDefault(Array.IndexOf(_words, _card.Word)) ?? "";
        var time = (float)Clock.Now;
        var wave = MathF.Sin(time * 3);
        var jolt = time % 1.6f < 0.5f ? MathF.Sin(time * 40) : 0;
        var (x, y, angle) = motion switch
        {
            "walks" => (wave, MathF.Abs(MathF.Sin(time * 6)), 0f), "bobs" => (0, wave, 0), "sways" => (0, 0, wave),
            "jolts" => (jolt / 2, 0, 0), _ => (0, 0, 0),
        };
        var picture = _card._picture!.Object;
        picture.LocalPosition = new(x * Reach, y * Reach, picture.LocalPosition.Z);
        picture.LocalAngle = angle * Turn;
        picture.LocalScale = motion == "" ? Vector3.One : new(Size, Size, 1);
    }
}
