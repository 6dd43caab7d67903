namespace NV.Baker.English;

/// <summary>
/// The way through the jungle that all runs share, with what lies there and who runs. Sizes are pixels of the screen as things are seen
/// beside the runner.
/// </summary>
sealed class DashCourse
{
    /// <summary>Where the runner stands, and how far apart the lanes are, in units.</summary>
    const float RunnerZ = -8, LaneWidth = 0.95f;

    /// <summary>The eye looks down a little, and all that stands up leans back as much.</summary>
    const float EyeHeight = 1.34f, EyeZ = -9.88f, Pitch = 13.6f, FieldOfView = 61.9f;

    /// <summary>How large a pixel of the kit is when it is seen beside the runner.</summary>
    const float BesideRunner = Stage.PixelsPerUnit / 280;

    /// <summary>Distance of sky and hills, and what makes a pixel of theirs one of the screen.</summary>
    const float Far = 100, FarScale = Far / 5;

    static readonly Quaternion _leaning = Angles.ToRotation(new(Pitch, 0, 0));

    readonly List<SceneObject> _things = [];

    readonly DashLand _land;

    /// <summary>Fills in all that a run needs of its course.</summary>
    public DashCourse(VocabDash run, Clickable touched, DashLand land)
    {
        _land = land;
        run._lanes = [.. Enumerable.Range(-1, 3).Select(side => At(new($"Lane {side + 2}"), side * LaneWidth, 0))];
        (run._hitThing, run._fruitPickupSound, run._vocabPickupSound) = ("drop", "pop", "coin");
        AddLand(run);
        run._rockPool = Pool("Rock", 5, Thing("Rock", 0.62f, 0.34f, Art.Of("rock", 150)));
        run._standingTikiPool = Pool("Totem", 5, Thing("Totem", 0.5f, 1, Art.Of(land.Totem, 330)));
        run._fallenTikiPool = Pool("Log", 3, Thing("Log", 2.8f, 0.26f, Art.Of(land.Log, 122)));
        run._fruit1Pool = Pool("Banana", 12, Fruit(land.Fruit[0]));
        run._fruit2Pool = Pool("Apple", 12, Fruit(land.Fruit[1]));
        run._fruit3Pool = Pool("Grapes", 6, Fruit(land.Fruit[2]));
        run._vocabPool = Pool("Word", 3, Word());
        run._gatePool = Pool("Gate", 2, Gate());
        run._endPiece = Standing("Finish", Art.Of("run-finish", 452));
        run._endPiece.IsActive = false;
        run._vocabParticle = Sparks("star", new(0.12f, 0.2f), 14);
        Runner = AddRunner(run, touched);
        _things.AddRange([.. run._lanes, run._endPiece, At(new("Word sparks") { run._vocabParticle }, 0, RunnerZ, 0.8f),
            Eye("Eye", Layers.Default, 0), Eye("Eye for fruit", Layers.Mid, 3)]);
    }

    public IEnumerable<SceneObject> Things => _things;

    public Animator Runner { get; }

    /// <summary>Throws out a few pictures when it is told to.</summary>
    public static Particles Sparks(Picture picture, Vector2 size, int burst) => new()
    {
        Picture = picture, PlaysAtStart = false, Repeats = false, Rate = 0, Burst = burst, Life = new(0.4f, 0.7f), Speed = new(1, 2.6f),
        Size = size, Gravity = 3,
    };

    SceneObject Eye(string name, int layer, float depth)
    {
        var eye = At(new(name) { new Camera { IsPerspective = true, IsMain = false, FieldOfView = FieldOfView, Near = 0.4f,
            Mask = Layers.Mask(layer), Depth = depth, Background = layer == Layers.Default ? _land.Above : Color.Clear } }, 0, EyeZ,
            EyeHeight);
        eye.LocalRotation = _leaning;
        return eye;
    }

    /// <summary>Adds sky, hills, the ground, and pieces of the way with what grows beside it.</summary>
    void AddLand(VocabDash run)
    {
        var look = Vector3.Transform(Vector3.UnitZ, _leaning) * Far + new Vector3(0, EyeHeight, EyeZ);
        var sky = Distant("Sky", look, 0, -192, Art.Of(_land.Sky, 400), -30);
        var hills = Art.Of(_land.Hills).Beside(0, -72);
        hills.LocalScale = new(1, 0.68f, 1); // they grow
        run._bGroot = Distant("Hills", look, 0, -128, hills, -20);
        (run._light, run._light2) = (new(), new() { Intensity = 0.5f });
        var view = new Diorama { Order = -10 };
        view.SetHaze(_land.Haze, 6, 46);
        var ground = new Mesh();
        float[] rows = [-9.9f, -9, -8, -6, -3, 1, 6, 14, 26, 42, 70];
        for (var i = 1; i < rows.Length; i++)
        {
            float near = rows[i - 1], far = rows[i];
            Strip(ground, 0, -Wide(near), -Wide(far), -Verge, near, far);
            Strip(ground, 1, -Verge, -Verge, -Edge, near, far);
            Strip(ground, 2, -Edge, -Edge, Edge, near, far);
            Strip(ground, 1, Edge, Edge, Verge, near, far);
            ground.Quad(0, new(Verge, 0, near), new(Verge, 0, far), new(Wide(far), 0, far), new(Wide(near), 0, near));
        }
        run._pathPool = Pool("Path", 0, PathPiece());
        _things.AddRange([sky, run._bGroot, new("Land")
        {
            view, new Model(ground, new(_land.Grass), new(_land.Border), new(_land.Way)),
            Shining(run._light, new(90, 0, 0)), Shining(run._light2, new(20, 40, 0)), run._pathPool.Object,
        }]);
        _things.Remove(run._pathPool.Object);

        static float Wide(float z) => 6 + 2.2f * (z - EyeZ);
    }

    /// <summary>Half the width of the way, and of its border.</summary>
    const float Edge = 1.62f, Verge = 1.72f;

    static void Strip(Mesh mesh, int part, float left, float farLeft, float right, float near, float far, float height = 0) =>
        mesh.Quad(part, new(left, height, near), new(farLeft, height, far), new(right, height, far), new(right, height, near));

    /// <summary>Makes a piece of the way: ten units of lines and bushes.</summary>
    SceneObject PathPiece()
    {
        var lines = new Mesh();
        for (var z = 0f; z < 10; z += 2.5f)
            foreach (var side in (int[])[-1, 1])
            {
                var middle = side * LaneWidth / 2;
                Strip(lines, 0, middle - 0.025f, middle - 0.025f, middle + 0.025f, z, z + 1.1f, 0.004f);
            }
        foreach (var side in (int[])[-1, 1])
            for (var z = 0; z < 10; z += 5)
                Strip(lines, 1, side < 0 ? -16 : Verge, side < 0 ? -16 : Verge, side < 0 ? -Verge : 16, z, z + 2.5f, 0.003f);
        var randomizer = new RandomizerManager { UpdateChance = 0, HideChance = 0.8f };
        var piece = new SceneObject("Path piece") { new Model(lines, new(_land.Lines), new(_land.Stripes)), randomizer };
        foreach (var (isTree, height, x, z) in ((bool, float, float, float)[])
            [(true, 1000, -2.9f, 1), (false, 190, 2.15f, 2), (true, 900, 3.3f, 4), (false, 220, -2.3f, 4.4f),
            (true, 1150, -4.6f, 6.2f), (false, 170, 3.1f, 7), (true, 1050, 2.7f, 8.6f), (false, 200, -3.4f, 8.8f)])
        {
            var plant = At(Standing("Plant", isTree ? Art.Of(_land.Tree, height * _land.TreeSize)
                : Art.Of(_land.Bush, height * _land.BushSize)), x, z);
            randomizer._randomObjects.Add(plant.Add(new Randomize
            {
                PositionX = x < 0 ? new(-0.5f, 0) : new(0, 0.5f), PositionZ = new(-0.4f, 0.4f),
                ScaleX = new(0.85f, 1.15f), ScaleY = new(1), ScaleZ = new(1),
            }));
            piece.Add(plant);
        }
        return piece;
    }

    static SceneObject Shining(Light light, Vector3 angles)
    {
        var lamp = new SceneObject("Light") { light };
        lamp.LocalAngles = angles;
        return lamp;
    }

    /// <summary>A thing so far away that it never comes closer. Very wide screens see it mirrored at both sides.</summary>
    static SceneObject Distant(string name, Vector3 middle, float right, float down, SceneObject look, int order)
    {
        var sprite = look.Get<Sprite>()!;
        sprite.Order = order;
        foreach (var side in (int[])[-1, 1])
        {
            var beside = new SceneObject("Beside") { new Sprite(sprite.Picture!) { Size = sprite.Size, Order = order, FlipX = true } };
            beside.LocalPosition = new(side * (sprite.Size.X - 0.01f), 0, 0);
            look.Add(beside);
        }
        var thing = new SceneObject(name) { look };
        look.LocalScale *= FarScale;
        look.LocalPosition *= FarScale;
        thing.LocalRotation = _leaning;
        thing.LocalPosition = middle + Vector3.Transform(new Vector3(right, -down, 0) / Stage.PixelsPerUnit * FarScale, _leaning);
        return thing;
    }

    ObjectPool Pool(string name, int copies, SceneObject template)
    {
        template.IsActive = false;
        var pool = new ObjectPool { _templateObject = template, _minCopies = copies };
        _things.AddRange([template, new($"{name} pool") { pool }]);
        return pool;
    }

    /// <summary>Something that stands on the ground and leans back with all others.</summary>
    static SceneObject Standing(string name, params SceneObject[] looks) => new(name) { new SortingGroup(), Leaning(looks) };

    static SceneObject Leaning(params SceneObject[] looks)
    {
        var leaning = new SceneObject("Look") { LocalRotation = _leaning, LocalScale = new(BesideRunner) };
        foreach (var look in looks)
        {
            if (look.LocalPosition == default) look.LocalPosition = new(0, look.Get<Sprite>()!.Size.Y / 2, 0);
            leaning.Add(look);
        }
        // All of it is equally far away.
        foreach (var (order, part) in leaning.GetAllBelow<Visual>(withInactive: true).Index()) part.Order = order;
        return leaning;
    }

    /// <summary>Something that stands on the ground and can be run into.</summary>
    static SceneObject Thing(string name, float width, float height, SceneObject look)
    {
        var thing = Standing(name, look);
        thing.Add(new BoxCollider(width, height) { Offset = new(0, height / 2), Thickness = 0.3f, IsTrigger = true });
        return thing;
    }

    static SceneObject Fruit(string name)
    {
        var fruit = Art.Of(name, 92);
        fruit.Get<Sprite>()!.Size *= BesideRunner;
        fruit.Tag = "PowerUp";
        fruit.Add(new BoxCollider(0.5f, 0.9f) { Thickness = 0.4f, IsTrigger = true });
        return fruit;
    }

    /// <summary>A word that hangs in the air, so high that it can be had with a jump or without one.</summary>
    static SceneObject Word()
    {
        var word = Texts.Passage("", 44, alignment: TextAlignment.Center);
        SceneObject shadow = Art.Of("ground-shadow", 22).Beside(0, -4), sign = Paper.Panel(252, 88, 24, "#D9A63A").Beside(0, -206),
            face = Paper.Panel(252, 82, 24, "#FFF3CF").Beside(0, -210);
        var thing = Standing("Word", shadow, sign, face, word.Object.Beside(0, -212));
        var touched = new SceneObject("Touched") { new BoxCollider(0.7f, 1.6f) { Offset = new(0, 0.8f), Thickness = 0.4f,
            IsTrigger = true } };
        touched.Tag = "PowerUp2";
        thing.Add(touched);
        return thing;
    }

    SceneObject Gate()
    {
        const float Height = 478;
        SceneObject bars = Art.Of("run-bars", 214).Beside(0, -150), beam = Art.Of("gate#beam", Height);
        beam.LocalScale = new(1.42f, 1, 1); // the answers hang from it
        var gate = Standing("Gate", [bars, Art.Of("gate#posts", Height), beam,
            .. _land.HasLeaves ? [Art.Of("gate#leaves", Height)] : Array.Empty<SceneObject>()]);
        var closed = bars.LocalPosition;
        gate.Add(new Animator
        {
            Parameters = [new("Open", false), new("Idle")],
            States =
            [
                new("closed") { On("Open", "open") },
                new("open", new("Open") { new PositionKeys(bars, (0, closed), (0.5f, closed + new Vector3(0, 3.4f, 0))),
                    new ScaleKeys(bars, (0, 1f), (0.25f, 1), (0.5f, 0)) }) { On("Idle", "closed") },
            ],
        });
        return gate;
    }

    /// <summary>Runs away from the eye, and turns round for joy in the end.</summary>
    Animator AddRunner(VocabDash run, Clickable touched)
    {
        const float Height = 206;
        SceneObject Part(string groups) => Art.Of("monkey-back#" + groups, Height);
        SceneObject legL = Part("legL"), legR = Part("legR"), armL = Part("armL"), armR = Part("armR"), rest = Part("!legL,legR,armL,armR"),
            back = Stage.Group("Back", armL, legL, legR, rest, armR), front = Art.Of("monkey-happy", Height * 0.95f);
        front.LocalScale = new(0, 0, 1);
        SceneObject pose = Stage.Group("Pose", back, front).Beside(0, -Height / 2), shadow = Art.Of("ground-shadow", 24).Beside(0, -4);
        run._collider = new();
        // The body leaves the ground, its shadow doesn't.
        var body = new SceneObject("Body") { new BoxCollider(0.36f, 0.5f) { Offset = new(0, 0.28f), Thickness = 0.3f }, new Body(),
            run._collider, Leaning(pose) };
        var runner = new SceneObject("Runner") { new SortingGroup(), Leaning(shadow), body };

        var steering = new LaneRunner { _lanes = run._lanes, _body = body, _touched = touched, _jumpSound = "whoosh" };
        var play = run._monkeyFSM = new("Runner");
        play.States =
        [
            new("Run") { new Turn(steering, true) }, new("Halt") { new Turn(steering, false) },
            new("Middle") { new Turn(steering, false), Call(steering, s => s.GoToMiddle()) },
        ];
        play.Always = [On("RESTART", "Run"), On("HALT", "Halt"), On("FORCE_MID", "Middle")];
        var poses = Poses(pose, back, front, legL, legR, armL, armR);
        runner.Add(steering);
        runner.Add(play);
        runner.Add(poses);
        _things.Add(At(runner, 0, RunnerZ));
        return poses;
    }

    static Animator Poses(SceneObject pose, SceneObject back, SceneObject front, SceneObject legL, SceneObject legR, SceneObject armL,
        SceneObject armR)
    {
        AnimationClip run = Running("Run", 0.36f), trot = Running("Trot", 0.6f);
        return new()
        {
            Parameters = [new("Go"), new("Hit"), new("Speed", 1f), new("Wave", false), new("Dance", false)],
            States =
            [
                new("stand") { On("Go", "run"), On("Dance", "dance") },
                new("run", run) { On("Hit", "hit"), On("Wave", "wave"), new When("Speed", "<", 0.6f, "trot") },
                new("trot", trot) { On("Wave", "wave"), new When("Speed", ">", 0.6f, "run") },
                new("hit", new("Hit") { new AngleKeys(pose, (0, 0), (0.12f, 16), (0.3f, -14), (0.5f, 10), (0.7f, -6), (0.9f, 0)),
                    new ScaleKeys(pose, (0, 1f), (0.1f, 0.9f), (0.4f, 1)) }) { Then("run") },
                new("wave", new("Wave", loops: true)
                {
                    new AngleKeys(armR, (0, 0), (0.25f, 12), (0.5f, 0)), new PositionKeys(armR, (0, Up(0)), (0.25f, Up(16)), (0.5f, Up(0))),
                    new PositionKeys(pose, (0, pose.LocalPosition), (0.25f, pose.LocalPosition + Up(5)), (0.5f, pose.LocalPosition)),
                }) { On("Dance", "dance"), new When("Wave", "==", 0, "run") },
                new("dance", new("Dance", loops: true)
                {
                    new ScaleKeys(back, (0, 0f), (0.8f, 0)), new ScaleKeys(front, (0, 1f), (0.8f, 1)),
                    new PositionKeys(front, (0, Up(0)), (0.2f, Up(60)), (0.4f, Up(0)), (0.6f, Up(60)), (0.8f, Up(0))),
                    new AngleKeys(front, (0, 0), (0.2f, 9), (0.4f, 0), (0.6f, -9), (0.8f, 0)),
                }),
            ],
        };

        AnimationClip Running(string name, float step) => new(name, loops: true)
        {
            new PositionKeys(legL, (0, Up(0)), (step / 2, Up(26)), (step, Up(0))),
            new PositionKeys(legR, (0, Up(26)), (step / 2, Up(0)), (step, Up(26))),
            new PositionKeys(armL, (0, Up(12)), (step / 2, Up(-8)), (step, Up(12))),
            new PositionKeys(armR, (0, Up(-8)), (step / 2, Up(12)), (step, Up(-8))),
            new AngleKeys(back, (0, -2.5f), (step / 2, 2.5f), (step, -2.5f)),
            new PositionKeys(back, (0, Up(0)), (step / 4, Up(7)), (step / 2, Up(0)), (step * 0.75f, Up(7)), (step, Up(0))),
        };

        static Vector3 Up(float pixels) => new(0, pixels / Stage.PixelsPerUnit, 0);
    }

    static SceneObject At(SceneObject thing, float x, float z, float y = 0)
    {
        thing.LocalPosition = new(x, y, z);
        return thing;
    }
}
