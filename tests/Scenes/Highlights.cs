using static NV.FSMActions.Effects.Highlight;

namespace NV.Baker.Tests;

static class Highlights
{
    /// <summary>
    /// Every highlight, something grey, something half faded, and stars in three colours: <c>./run picture Highlights 0.5 effects.png</c>.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        var kinds = Enum.GetValues<HighlightBehavior>();
        var things = kinds.Select((kind, i) => Thing(kind.ToString(), i)).ToArray();
        SceneObject gray = Thing("Gray", 5), faded = Thing("Faded", 6);
        var stars = new SceneObject("Stars") { new Particles { Picture = (Picture)"star", Rate = 30, Gravity = 2, Size = new(0.2f, 0.4f),
            Speed = new(2, 4), Directions = new(60, 120), PlaysAtStart = false } }.At(640, 650);
        var play = new StateMachine("Play");
        play.States =
        [
            new("Show")
            {
                kinds.Select(kind => new Highlight { ObjectToHighlight = things[(int)kind], HighlightType = kind,
                    HighlightColor = (Color)"#FFC53D" }),
                new GrayAll { ObjectToGray = gray },
                new Fade { ObjectToFade = faded, to = 0.4f, duration = 0.3f },
                new SetParticleSystemStartColorRandom { ParticleSystemGO = stars, Colors = new([Color.White, "#FF6B5E", "#7A5AF8"]) },
                new PlayParticleEffect { Particle = stars },
            },
        ];
        return new("Highlights") { Art.Background("sky"), things, gray, faded, stars, play };
    }

    static SceneObject Thing(string name, int place) => Stage.Group(name, Texts.Of(name, 24).Beside(0, 100))
        .At(180 + place % 4 * 300, 180 + place / 4 * 260).With(Art.Of("fox", 140).Get<Sprite>()!);

    static SceneObject With(this SceneObject thing, Sprite look)
    {
        thing.Add(new Sprite(look.Picture) { Size = look.Size });
        return thing;
    }
}
