using NV.Activities.FigurativeFinds;

namespace NV.Baker.English;

/// <summary>The blender of a passage with a comparison: both things drop in as fruit, and it mixes them.</summary>
sealed class Mixer
{
    const float Height = 384, X = 965, Y = 388, Drop = 0.55f, Whirl = 0.8f, Ready = Whirl + 1;

    readonly Animator _game;

    /// <param name="answers">How many of them fill it.</param>
    public Mixer(int answers)
    {
        var blender = Art.Puppet("blender", Height, X, Y);
        blender.Part("jar");
        var juice = Stage.Group("Juice", Art.Of("blender-on#juice", Height), Art.Of("blender-on#juice", Height));
        foreach (var side in juice.Children) side.Beside(0, (432 / 2 - 322) * Height / 432);
        blender.Add(juice, 152, 322).Add(Juice = new() { _answers = answers });
        juice.LocalScale = new(1, 0.1f, 1);
        juice.Children[1].Get<Sprite>()!.FlipX = true;
        blender.Part("!shadow,jar,juice,plate");
        SceneObject drops = blender.Part("drops", 150, 60, "on"), shakes = blender.Part("shake", state: "on");
        Finds = Passage.FindsIn(Stage.Group("Blender", Art.Of("ground-shadow", 60).At(960, 594), blender.Object), Height, X, Y,
            [("blender#plate", "blender-on#plate", "")]);
        Fruits = [Fruit("fruit-orange", 126, 866, 209, -14, 8), Fruit("fruit-lime", 116, 1018, 134, 16, 38)];
        foreach (var fruit in Fruits) Finds.Object.Add(fruit.Object);
        var all = Finds.Object.Around(X, Y + Height / 2);
        _game = all.Does(("right",
        [
            .. Fruits.SelectMany((fruit, i) => DropsIn(fruit.Object, 0.1f * i)),
            Motions.Moves(all,
                [(0, 0, 0), (Whirl, 0, 0), .. Enumerable.Range(1, 19).Select(i => (Whirl + i / 20f, i % 2 * 6 - 3f, 0f)), (Ready, 0, 0)]),
            Motions.Fades(juice.Children[1], Turns(0)), Motions.Fades(juice.Children[0], Turns(1)),
            Motions.Fades(drops, (0, 0), (Whirl, 0), (Whirl + 0.1f, 1), (Ready - 0.1f, 1), (Ready, 0)),
            Motions.Fades(shakes, (0, 0), (Whirl, 0), (Whirl + 0.1f, 1), (Ready - 0.1f, 1), (Ready, 0)),
        ]));
        Finds.With(blender.Object.Does(("wrong", // it coughs
        [
            new ScaleKeys(blender.Object, (0, Vector3.One), (0.1f, new(1.05f, 0.93f, 1)), (0.2f, new(0.97f, 1.05f, 1)),
                (0.35f, new(1.04f, 0.95f, 1)), (0.45f, new(0.98f, 1.03f, 1)), (0.6f, Vector3.One)),
            Motions.Moves(drops, (0.1f, 0, 30), (0.6f, 0, -24)), Motions.Fades(drops, (0, 0), (0.1f, 0), (0.2f, 1), (0.45f, 1), (0.7f, 0)),
        ])));

        // the juice and its mirror image take turns
        static (float, float)[] Turns(int side) => [(0, side), .. Enumerable.Range(1, 10).SelectMany(i => ((float, float)[])
            [(Whirl + i / 10f - 0.02f, (i + 1 + side) % 2), (Whirl + i / 10f, i == 10 ? side : (i + side) % 2)])];
    }

    public FoundPhrases Finds { get; }

    /// <summary>The fruits, each with one of the things that are compared.</summary>
    public WordPicture[] Fruits { get; }

    public Juice Juice { get; }

    /// <summary>Mixes the words of a comparison.</summary>
    public MachineAction[] Mix(Var<string> first, Var<string> second) =>
    [
        Call(Fruits[0], f => f.Show(first)), Call(Fruits[1], f => f.Show(second)), Call(_game, g => g.Play("right")),
        Call(Juice, j => j.Rise()),
    ];

    static WordPicture Fruit(string name, float size, float x, float y, float angle, float down)
    {
        var word = Texts.Fitting(28, 168, 0);
        var shown = new WordPicture { _word = word.Get<Label>()!, _isSilent = true };
        var label = Stage.Group("Label", Paper.Panel(184, 46, 14), word).Beside(0, down);
        var fruit = Stage.Group(name, Art.Picture(name, size).Turned(angle), label).At(x, y).Scaled(0);
        fruit.Add(shown);
        return shown;
    }

    static IEnumerable<ClipKeys> DropsIn(SceneObject fruit, float after)
    {
        var place = fruit.LocalPosition * Stage.PixelsPerUnit;
        return
        [
            new ScaleKeys(fruit, (after, 0), (after + 0.2f, 1), (after + Drop, 1), (after + Drop + 0.2f, 0.5f), (after + Drop + 0.21f, 0)),
            Motions.Moves(fruit, (after + Drop, 0, 0), (after + Drop + 0.2f, -place.X, place.Y - 230)),
        ];
    }
}
