namespace NV.Baker.English;

/// <summary>Where a course leads, with what stands beside it and in its way.</summary>
/// <param name="Above">The colour over the sky.</param>
/// <param name="Tree">Beside the way, and lower ones between them.</param>
/// <param name="Totem">Stands in a lane.</param>
/// <param name="Log">Lies across all lanes.</param>
/// <param name="Friend">Waits at the gates.</param>
/// <param name="Fruit">What can be gathered; the first one stands for all on the counter.</param>
sealed record DashLand(string Sky, string Hills, Color Above, Color Haze, Color Grass, Color Stripes, Color Border, Color Way, Color Lines,
    string Tree, float TreeSize, string Bush, float BushSize, string Totem, string Log, string[] Fruit, string Friend,
    bool HasLeaves = false)
{
    public static readonly DashLand
        Jungle = new("run-sky", "run-hills", "#64BEF2", "#B9E8C6", "#5CCB8C", "#52BF81", "#D9A567", "#FFE9B0", Color.White,
            "run-palm", 1, "run-fern", 1, "run-totem", "run-log",
            ["fruit-banana", "fruit-apple", "fruit-grapes"], "parrot", HasLeaves: true),
        Desert = new("run-sky-desert", "run-hills-desert", "#5CC6CF", "#F8DCB0", "#EDB56C", "#E4A85C", "#B4653F", "#FBE3B4", "#FFFFFF",
            "road-cactus", 0.5f, "road-cactus", 0.9f, "run-urn", "run-column",
            ["fruit-watermelon", "fruit-orange", "fruit-coconut"], "fox"),
        Snow = new("run-sky-snow", "run-hills-snow", "#1B2559", "#9DBBE2", "#EAF3FC", "#DDE9F6", "#6F97CC", "#A9CBEE", "#FFFFFF",
            "run-fir", 0.75f, "run-fir", 1.1f, "snowman", "run-pole",
            ["fruit-ice", "fruit-apple", "fruit-orange"], "penguin-sled");
}
