using NV.Effects;

namespace NV.Baker.Tests;

static class Depth
{
    /// <summary>
    /// Solid things: one figure thin and thick, with a pattern and a picture on its shirt; balls that stick in each other; a road in
    /// perspective, which a second camera shows. Of three blocks with the same colours one is a disabled button, and one pulses.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        Material skin = new("#D9955F"), pants = new("#2F6FED"), eyes = new("#23324A"),
            shirt = new("#FFC53D") { _secondColor = "#FF6B5E", _pattern = "avatar-pattern-01", _repeats = new(8),
                _picture = "avatar-logo-01", _pictureArea = new(0.4f, 0.35f, 0.2f, 0.45f) };
        var body = Body(0);
        body.AddShape("BodyHeavy", Body(1));
        Material[] clothes = [skin, shirt, pants, eyes];

        var road = new Mesh();
        for (var z = 0; z < 60; z += 2)
        {
            road.Quad(0, new(-30, 0, z), new(-30, 0, z + 2), new(30, 0, z + 2), new(30, 0, z));
            road.Quad(1, new(-3, 0.01f, z), new(-3, 0.01f, z + 2), new(3, 0.01f, z + 2), new(3, 0.01f, z));
            if (z % 4 != 0) continue;
            foreach (var x in (float[])[-1, 1]) road.Quad(2, new(x - 0.05f, 0.02f, z), new(x - 0.05f, 0.02f, z + 2), new(x + 0.05f, 0.02f,
                z + 2), new(x + 0.05f, 0.02f, z));
        }
        var view = new Diorama { Order = -1 };
        view.SetHaze("#CBECFD", 15, 60);
        var land = new SceneObject("Land") { view, new Model(road, new("#57BE80"), new("#F6D9A4"), new(Color.White)),
            new SceneObject("Tower") { new Model(new Mesh().Box(0, new(0, 1.5f, 0), new(1, 3, 1)), new Material("#FF6B5E")) } };
        land.Layer = Layers.Mid;
        land.LocalPosition = new(100, -1.5f, 1);
        land.Children[0].LocalPosition = new(4, 0, 12);
        var camera = new SceneObject("Camera") { new Camera { IsPerspective = true, IsMain = false, Mask = Layers.Mask(Layers.Mid),
            Viewport = new(0.55f, 0.2f, 0.4f, 0.6f), Background = "#CBECFD", Depth = 1 } };
        camera.LocalPosition = new(100, 0.5f, 0);

        var block = new Mesh().Box(0, default, new(0.7f)).Box(1, new(0, 0.45f, 0), new(0.4f, 0.2f, 0.4f));
        Material[] colors = [new("#2F6FED"), new("#37B26C")]; // shared, until one is coloured

        return new("Depth")
        {
            new SceneObject("Main Camera") { new Camera() }, Art.Background("quiet"), camera, land,
            new SceneObject("Thin") { new Diorama(), new Model(body, clothes) }.At(220, 560),
            new SceneObject("Thick") { new Diorama(), new Model(body, clothes) { _weights = [100] } }.At(420, 560),
            new SceneObject("Balls") { new Diorama(),
                new Model(new Mesh().Ball(0, default, new(0.7f)).Ball(1, new(0.5f, 0.3f, -0.2f), new(0.5f)), new("#7A5AF8"),
                    new("#37B26C")) }.At(600, 170),
            new SceneObject("Blocks") { new Diorama(), Block(block, colors, 0),
                Block(block, colors, 1, new Clickable { IsOn = false }, new NVButton()),
                Block(block, colors, 2, new PulseColor { NewColor = "#FFC53D" }) }.At(760, 655),
        };
    }

    static SceneObject Block(Mesh shape, Material[] colors, int number, params Component[] more)
    {
        var block = new SceneObject("Block") { new Model(shape, colors) };
        foreach (var component in more) block.Add(component);
        block.LocalPosition = new(number * 1.1f, 0, 0);
        block.LocalRotation = Quaternion.CreateFromYawPitchRoll(0.5f, -0.3f, 0);
        return block;
    }

    /// <param name="thickness">From 0 to 1.</param>
    static Mesh Body(float thickness)
    {
        var wide = 0.42f + 0.2f * thickness;
        var mesh = new Mesh().Ball(0, new(0, 2.6f, 0), new(0.6f, 0.62f, 0.55f), 24)
            .Tube(1, [new(new(0, 0.9f, 0), 0, 0), new(new(0, 0.9f, 0), wide, wide * 0.8f), new(new(0, 1.5f, 0), wide, wide * 0.8f),
                new(new(0, 2, 0), 0.3f, 0.25f), new(new(0, 2.05f, 0), 0, 0)], 24);
        foreach (var side in (int[])[-1, 1])
        {
            mesh.Tube(0, [new(new(side * 0.3f, 1.85f, 0), 0, 0), new(new(side * 0.36f, 1.8f, 0), 0.12f, 0.12f),
                new(new(side * (wide + 0.22f), 1.1f, 0), 0.1f, 0.1f), new(new(side * (wide + 0.24f), 1, 0), 0, 0)]);
            mesh.Tube(2, [new(new(side * 0.2f, 0, 0), 0, 0), new(new(side * 0.2f, 0, 0), 0.18f, 0.18f),
                new(new(side * 0.2f, 1, 0), 0.2f, 0.2f)]);
            mesh.Ball(3, new(side * 0.22f, 2.65f, -0.5f), new(0.07f, 0.1f, 0.05f), 12);
        }
        return mesh;
    }
}
