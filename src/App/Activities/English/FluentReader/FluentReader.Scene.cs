using NV.Activities.FluentReader;

namespace NV.Baker.English;

static class FluentReaderScene
{
    /// <summary>
    /// The child reads a page of a story aloud to a whale, hears itself and reads again, and sends what its teacher will hear.
    /// </summary>
    [Recipe("2-5", Trains.Books)]
    static Activity FluentReader() => Stage.Activity<FluentReader>("whale-bay", s =>
    {
        var whale = Art.Puppet("whale", 300, 330, 350);
        SceneObject body = whale.Part("!eyes"), eyes = whale.Part("eyes", 466, 238);
        eyes.Always(new ScaleKeys(eyes, (0, Vector3.One), (4.4f, Vector3.One), (4.5f, new Vector3(1, 0.1f, 1)),
            (4.6f, Vector3.One))); // it blinks
        var mascot = Cast.Mascot(120).At(236, 205).With(whale.Object.Does(("right",
            [new PictureKeys(body.GetBelow<Sprite>()!, (0, "whale-happy")), new ScaleKeys(eyes.Children[0], (0, 0), (0.1f, 0))])));
        return [whale.Object, .. Recordings.ReadAloud(s, mascot, "Read this aloud.", s.Text(q => q.SkillName), s.Text(q => q.BookTitle),
            s.Text(q => q.ReadingPassage))];
    });
}
