using NV.Rewards.Coaster;

namespace NV.Baker.Rewards;

/// <summary>Sections of the ride: their ways through the air, rails and sleepers, and what stands around them.</summary>
static class CoasterTracks
{
    /// <summary>A place and what is up there, from 0 to 1.</summary>
    delegate (Vector3 Place, Vector3 Up) Way(float part);

    /// <summary>How long each piece is that can be bought; how wide the curves between them are; and how deep the land lies.</summary>
    const float Length = 56, Radius = 28, Land = -12;

    const float StartLength = 150;

    /// <summary>Half of what lies between the rails' middles, half of a rail's width and its height, half of a sleeper.</summary>
    const float Gauge = 0.62f, Rail = 0.1f, RailHeight = 0.18f, SleeperWidth = 0.84f, SleeperDepth = 0.2f, SleeperHeight = 0.16f,
        Bulb = 0.08f;

    static readonly Color _blue = "#4C88F8", _green = "#3FC47C", _red = "#FF8478", _yellow = "#FFC53D", _purple = "#957AFF",
        _teal = "#39C2C9", _pink = "#FF8FC0";

    /// <summary>Where the five places are in the ride, and in which direction they lead.</summary>
    public static SceneObject[] Places() =>
    [
        Place(0, StartLength, 0), Place(0, StartLength + Length, 0), Place(2 * Radius, StartLength + 2 * Length, 180),
        Place(2 * Radius, StartLength + Length, 180), Place(4 * Radius, StartLength, 0),
    ];

    /// <summary>The pieces that are always there: where they are, and in which direction they lead.</summary>
    public static SceneObject[] Ends() => [Place(0, 0, 0), Place(0, StartLength + 2 * Length, 0), Place(2 * Radius, StartLength, 180),
        Place(4 * Radius, StartLength + Length, 0)];

    /// <param name="play">Hears when the cart comes home.</param>
    public static TrackSplines[] Fixed(StateMachine play)
    {
        TrackMetaData level = new() { AdjustCameraLean = true, CameraLeanLerpTime = 1.5f, AdjustSpeed = true, Speed = 13,
            Clip = "rolling" },
            top = new() { AdjustSpeed = true, Speed = 6, SpeedLerpTime = 0.5f, WaitFor = 1.2f, Animation = NibbitAnimation.Jump,
                AdjustFollow = true, FollowDistance = 5.2f },
            fall = new() { AdjustFollow = true, FollowDistance = 4, FDLerpTime = 2, AdjustSpeed = true, Speed = 36, SpeedLerpTime = 1.6f,
                AdjustFollowTime = true, FollowTime = 0.6f, Clip = "whoosh" },
            turn = new() { AdjustSpeed = true, Speed = 26, SpeedLerpTime = 1.2f, AdjustFollow = true, FollowDistance = 4 },
            home = new() { AdjustSpeed = true, Speed = 7, SpeedLerpTime = 2 },
            exit = new() { Animation = NibbitAnimation.Exit, CueFsm = play, Clip = "level-up" };
        return
        [
            Section("Start", _blue, Start, (0.04f, level), (0.52f, top), (0.56f, fall)),
            Section("Right", _blue, t => Curve(t, 1), (0, turn)), Section("Left", _blue, t => Curve(t, -1), (0, Copy(turn))),
            Section("Home", _blue, t => (new(0, 3 * Hump(t * 2), t * 1.4f * Length), Vector3.UnitY), (0.3f, home), (0.97f, exit)),
        ];

        static TrackMetaData Copy(TrackMetaData turn) =>
            new() { AdjustSpeed = true, Speed = turn.Speed, SpeedLerpTime = turn.SpeedLerpTime };
    }

    /// <summary>What can be placed, by its number; the first is there from the beginning.</summary>
    public static TrackSplines[] Pieces() =>
    [
        Section("Straight", _blue, t => (new(0, 0, t * Length), Vector3.UnitY), Fast(26)),
        Section("Hill", _green, t => (new(0, 11 * Hump(t), t * Length), Vector3.UnitY), Fast(25), (0.5f, Does(NibbitAnimation.Jump))),
        Section("Bumps", _yellow, t => (new(0, (3 + 3 * Hump(t)) * Hump(t * 3), t * Length), Vector3.UnitY), Fast(24),
            (0.17f, Does(NibbitAnimation.Jump)), (0.5f, Does(NibbitAnimation.Jump)), (0.83f, Does(NibbitAnimation.Jump))),
        Section("Loop", _red, t => Loops(t, 1, 8), Fast(28)),
        Section("Splash", _blue, t => (new(0, (Land + 1.4f) * Hump(t), t * Length), Vector3.UnitY), Fast(27),
            (0.45f, Does(NibbitAnimation.Spin, "splash"))).With(Pond()),
        Section("Dip", _teal, t => (new(0, -8 * Hump(t * 2) * (t < 0.5f ? 1 : 0.6f), t * Length), Vector3.UnitY), Fast(30)),
        Section("Spiral", _pink, Corkscrew, Fast(26)),
        Section("Tower", _teal, t => (new(0, 26 * MathF.Pow(Hump(t), 1.5f), t * Length), Vector3.UnitY), Fast(22),
            (0.5f, new() { AdjustSpeed = true, Speed = 36, SpeedLerpTime = 1, Clip = "whoosh" })),
        Section("Dragon", _red, t => (new(0, -1.5f * Hump(t), t * Length), Vector3.UnitY), Fast(22),
            (0.3f, Does(NibbitAnimation.Spin, "whoosh"))).With(Dragon()),
        Section("Double loop", _purple, t => Loops(t, 2, 6.5f), Fast(28)),
        Section("Volcano", _yellow, t => (new(0, 15 * Hump(t), t * Length), Vector3.UnitY), Fast(24), (0.5f, Does(NibbitAnimation.Flip)))
            .With(Volcano()),
    ];

    static TrackSplines With(this TrackSplines section, Model thing)
    {
        section.Object.Add(new SceneObject("Around") { thing });
        return section;
    }

    /// <summary>Makes the trees, tents and lights far below, which pass by.</summary>
    public static Model Ground()
    {
        const int Things = 260;
        var mesh = new Mesh();
        for (var i = 0; i < Things; i++)
        {
            // Evenly, but in no order that anybody sees.
            float x = -90 + i * 0.618034f % 1 * 290, z = -20 + (i + 0.5f) / Things * 400, size = 1 + i * 7 % 5 * 0.25f;
            var isNear = Array.Exists([0f, 2 * Radius, 4 * Radius], track => MathF.Abs(x - track) < 6);
            if (i % 3 == 0) mesh.Ball(2, new(x, Land + 0.8f, z), new(0.3f), 6);
            else if (isNear) continue;
            else if (i % 13 == 1)
            {
                var color = 3 + i % 2;
                mesh.Tube(5, [new(new(x, Land, z), 2.4f * size, 2.4f * size),
                    new(new(x, Land + 2.2f * size, z), 2.4f * size, 2.4f * size)], 10)
                    .Tube(color, [new(new(x, Land + 2.2f * size, z), 2.9f * size, 2.9f * size),
                        new(new(x, Land + 5.4f * size, z), 0, 0)], 10);
            }
            else
                for (var level = 0; level < 3; level++)
                    mesh.Tube(level % 2, [new(new(x, Land + level * 1.3f * size, z), (1.8f - level * 0.4f) * size,
                        (1.8f - level * 0.4f) * size), new(new(x, Land + (2.6f + level * 1.3f) * size, z), 0, 0)], 8);
        }
        return new(mesh, new("#43368F"), new("#5A48A8"), new("#FFE3A0"), new(_red), new(_teal), new("#FFF0D2"));
    }

    /// <summary>The cart dives into it, and water splashes on both sides.</summary>
    static Model Pond()
    {
        const float Middle = Length / 2, Surface = Land + 0.7f;
        var mesh = new Mesh().Plate(0, new(0, Surface, Middle), [.. Enumerable.Range(0, 24).Select(i =>
            new Vector3(11 * MathF.Sin(i * MathF.Tau / 24), Surface, Middle + 17 * MathF.Cos(i * MathF.Tau / 24)))]);
        for (var i = 0; i < 12; i++)
        {
            var (side, z, height) = (i % 2 * 2 - 1, Middle - 9 + i / 2 * 3.6f, 3.5f + i * 7 % 5);
            mesh.Tube(1, [new(new(side * 2.2f, Surface, z), 0.8f, 0.8f), new(new(side * 3.2f, Surface + height * 0.6f, z), 0.55f, 0.55f),
                new(new(side * 4.8f, Surface + height, z), 0, 0)], 8).Ball(1, new(side * (5.4f - i % 3 * 0.7f), Surface + height + 0.6f,
                z), new(0.3f), 8);
        }
        return new(mesh, new("#7FD6F2"), new("#D3F5FF"));
    }

    /// <summary>Makes the volcano whose crater the cart jumps over.</summary>
    static Model Volcano()
    {
        const float Middle = Length / 2;
        var mesh = new Mesh().Tube(0, [new(new(0, Land, Middle), 21, 21), new(new(0, Land + 10, Middle), 11, 11),
            new(new(0, 11, Middle), 5, 5), new(new(0, 9, Middle), 3.6f, 3.6f)], 20).Ball(1, new(0, 9, Middle), new(4, 1.6f, 4), 16);
        for (var i = 0; i < 6; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 6 + 0.4f);
            mesh.Tube(1, [new(new(5 * sine, 11.1f, Middle + 5 * cosine), 0.9f, 0.9f), new(new(8 * sine, 4.4f, Middle + 8 * cosine), 0.7f,
                0.7f), new(new(9.6f * sine, 1 - i % 3, Middle + 9.6f * cosine), 0, 0)], 8);
            mesh.Ball(2, new(7 * sine, 14 + i % 3 * 2, Middle + 7 * cosine), new(0.5f), 8);
        }
        return new(mesh, new("#6B4585"), new("#FF7A45"), new("#FFC53D"));
    }

    /// <summary>The cart rides into its mouth, and out at its tail.</summary>
    static Model Dragon()
    {
        const float Mouth = 16;
        var mesh = new Mesh();
        for (var i = 0; i < 7; i++) Arch(i % 2, Mouth + i * 3.2f, 5 - i * 0.12f, i == 0 ? 1.5f : 1.3f - i * 0.06f);
        foreach (var side in (float[])[-1, 1])
        {
            mesh.Ball(2, new(side * 2.1f, 6.9f, Mouth - 1), new(1.15f), 20).Ball(3, new(side * 1.9f, 6.8f, Mouth - 2), new(0.5f), 16);
            for (var tooth = 0; tooth < 3; tooth++)
                mesh.Tube(2, [new(new(side * (0.6f + tooth * 1.1f), 4.4f - tooth * tooth * 0.35f, Mouth - 0.8f), 0.42f, 0.42f),
                    new(new(side * (0.6f + tooth * 1.1f), 3.3f - tooth * tooth * 0.35f, Mouth - 0.8f), 0, 0)], 8);
        }
        for (var i = 0; i < 6; i++)
            mesh.Tube(4, [new(new(0, 6.4f - i * 0.15f, Mouth + 1 + i * 3.2f), 0.9f, 0.9f),
                new(new(0, 8.8f - i * 0.3f, Mouth + 2 + i * 3.2f), 0, 0)], 6);
        return new(mesh, new("#3FC47C"), new("#2FA767"), new(Color.White), new("#23324A"), new("#FFC53D"));

        void Arch(int part, float z, float radius, float thickness) => mesh.Tube(part, [.. Enumerable.Range(0, 25).Select(i =>
        {
            var (sine, cosine) = MathF.SinCos((i / 24f * 1.3f - 0.15f) * MathF.PI);
            return new Ring(new(-radius * cosine, 0.6f + radius * sine, z), thickness, thickness * 1.4f);
        })], 14);
    }

    static SceneObject Place(float x, float z, float angle)
    {
        var place = new SceneObject("Place") { LocalAngles = new(0, angle, 0) };
        place.LocalPosition = new(x, 0, z);
        return place;
    }

    static (float, TrackMetaData) Fast(float speed) =>
        (0, new() { AdjustSpeed = true, Speed = speed, SpeedLerpTime = 0.8f, AdjustFollowTime = true, FollowTime = 0.5f });

    static TrackMetaData Does(NibbitAnimation animation, AudioClip? sound = null) =>
        new() { Animation = animation, AnimationSpeed = 1.3f, Clip = sound };

    /// <summary>A smooth way up to 1 and down again.</summary>
    static float Hump(float part) => MathF.Pow(MathF.Sin(part * MathF.PI), 2);

    static float Smooth(float part) => Math.Clamp(part, 0, 1) is var t ? t * t * (3 - 2 * t) : 0;

    /// <summary>The way at the start: slowly up, along the top, and down.</summary>
    static (Vector3, Vector3) Start(float part) =>
        (new(0, 30 * (Smooth((part - 0.08f) / 0.42f) - Smooth((part - 0.58f) / 0.36f)), part * StartLength), Vector3.UnitY);

    /// <param name="side">1 to the right.</param>
    static (Vector3, Vector3) Curve(float part, float side)
    {
        var (sine, cosine) = MathF.SinCos(part * MathF.PI);
        var lean = Smooth(Math.Min(part, 1 - part) * 4) * 0.55f;
        return (new(side * Radius * (1 - cosine), 5 * Hump(part), Radius * sine),
            Vector3.Normalize(new Vector3(side * cosine * lean, 1, -sine * lean)));
    }

    static (Vector3, Vector3) Loops(float part, int count, float radius)
    {
        // Straight pieces and circles in turn, each with its part of the whole way.
        float circle = MathF.Tau * radius, whole = Length + count * circle, at = part * whole, straight = Length / (count + 1);
        var aside = MathF.Min(1, straight / 12);
        for (var i = 0; i < count; i++)
        {
            var begin = (i + 1) * straight + i * circle;
            if (at < begin) return (new(Aside(i, (at - begin + straight) / straight), 0, at - i * circle), Vector3.UnitY);
            if (at > begin + circle) continue;
            var turn = (at - begin) / circle;
            var (sine, cosine) = MathF.SinCos(turn * MathF.Tau);
            return (new(-1.3f * aside + 2.6f * aside * Smooth(turn), radius * (1 - cosine), (i + 1) * straight + radius * sine),
                new(0, cosine, -sine));
        }
        return (new(Aside(count, (at - count * (straight + circle)) / straight), 0, at - count * circle), Vector3.UnitY);

        // The way out of a loop passes the way in.
        float Aside(int straightPiece, float way) => 1.3f * aside * ((straightPiece > 0 ? 1 - Smooth(way) : 0)
            - (straightPiece < count ? Smooth(way) : 0));
    }

    /// <summary>The way of the corkscrew: three turns around a line above it.</summary>
    static (Vector3, Vector3) Corkscrew(float part)
    {
        const float Wide = 3.2f;
        var (sine, cosine) = MathF.SinCos(Smooth((part - 0.06f) / 0.88f) * 3 * MathF.Tau);
        return (new(Wide * sine, Wide * (1 - cosine), part * Length), new(-sine, cosine, 0));
    }

    static TrackSplines Section(string name, Color color, Way way, params (float Part, TrackMetaData Data)[] cues)
    {
        var spline = Spline(way);
        var thing = new SceneObject(name) { spline, new Model(Rails(spline), Materials(color)) };
        spline._controlPoints = [.. cues.Select(cue =>
        {
            var point = new ControlPoint { _distance = cue.Part * spline.Length };
            thing.Add(new SceneObject("Cue") { point, cue.Data });
            return point;
        })];
        var splines = new TrackSplines { Splines = [spline] };
        thing.Add(splines);
        return splines;
    }

    static TrackSpline Spline(Way way)
    {
        const int Fine = 4000;
        var (fine, lengths) = (new (Vector3 Place, Vector3 Up)[Fine + 1], new float[Fine + 1]);
        for (var i = 0; i <= Fine; i++)
        {
            fine[i] = way(i / (float)Fine);
            if (i > 0) lengths[i] = lengths[i - 1] + Vector3.Distance(fine[i].Place, fine[i - 1].Place);
        }
        var count = (int)MathF.Round(lengths[Fine]);
        var (points, ups) = (new Vector3[count + 1], new Vector3[count + 1]);
        for (int i = 0, at = 0; i <= count; i++)
        {
            while (at < Fine && lengths[at] < i * lengths[Fine] / count) at++;
            (points[i], ups[i]) = fine[at];
        }
        return new() { _points = points, _ups = ups };
    }

    static Material[] Materials(Color color) =>
        [new(color), new(Color.Lerp(color, "#23103A", 0.42f)), new(Color.Lerp(color, Color.White, 0.55f)), new("#FFF0D2"), new("#C08E58"),
            new("#FFF3C4") { _isTwoSided = true }, new("#8F7CC8"), new(new Color(1, 0.95f, 0.77f, 0.2f)) { _isTwoSided = true }];

    static Mesh Rails(TrackSpline track)
    {
        const int Top = 0, Side = 1, Edge = 2, Wood = 3, WoodSide = 4, Lamp = 5, Post = 6, Glow = 7;
        var mesh = new Mesh();
        var frames = track._points.Select((point, i) =>
            Matrix4x4.CreateFromQuaternion(TrackSpline.DirectionAt(track._points, track._ups, i)) * Matrix4x4.CreateTranslation(point))
            .ToArray();
        for (var i = 1; i < frames.Length; i++)
        {
            var (before, here) = (frames[i - 1], frames[i]);
            foreach (var x in (float[])[-Gauge, Gauge])
            {
                Along(Top, new(x - Rail, 0), new(x + Rail, 0));
                Along(Side, new(x + Rail, 0), new(x + Rail, -RailHeight));
                Along(Side, new(x - Rail, -RailHeight), new(x - Rail, 0));
                Along(Edge, new(x - 0.03f, 0.012f), new(x + 0.03f, 0.012f));
            }
            const float Upper = -RailHeight + 0.05f, Lower = Upper - SleeperHeight;
            mesh.Quad(Wood, At(-1, Upper, -1), At(-1, Upper, 1), At(1, Upper, 1), At(1, Upper, -1))
                .Quad(WoodSide, At(-1, Lower, -1), At(-1, Upper, -1), At(1, Upper, -1), At(1, Lower, -1))
                .Quad(WoodSide, At(1, Lower, -1), At(1, Lower, 1), At(-1, Lower, 1), At(-1, Lower, -1));
            if (i % 2 == 0)
                foreach (var side in (float[])[-1, 1])
                {
                    mesh.Plate(Lamp, LampAt(side, 0, 0), [.. Enumerable.Range(0, 8).Select(corner => LampAt(side, Bulb, corner / 8f))]);
                    mesh.Plate(Glow, LampAt(side, 0, 0), [.. Enumerable.Range(0, 12).Select(corner => LampAt(side, 0.22f, corner / 12f))]);
                }
            var under = here.Translation;
            var height = under.Y - 0.4f - Land;
            if (i % 8 == 4 && here.M22 > 0.6f && height > 1)
                mesh.Box(Post, new(under.X, Land + height / 2, under.Z), new(0.28f, height, 0.28f));

            // Right of one line and left of the other, seen from outside and in the direction of the ride.
            void Along(int part, Vector2 left, Vector2 right) => mesh.Quad(part, Vector3.Transform(new(left, 0), before),
                Vector3.Transform(new(left, 0), here), Vector3.Transform(new(right, 0), here), Vector3.Transform(new(right, 0), before));

            Vector3 LampAt(float side, float radius, float turn) => Vector3.Transform(new(side * (Gauge + 0.36f)
                + radius * MathF.Sin(turn * MathF.Tau), 0.06f + radius * MathF.Cos(turn * MathF.Tau), 0), here);

            Vector3 At(int side, float y, int end) => Vector3.Transform(new(side * SleeperWidth, y, end * SleeperDepth), here);
        }
        return mesh;
    }
}
