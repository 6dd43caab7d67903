namespace NV.Baker.Tests.Samples;

static class Rhymes
{
    /// <summary>An activity with all that one can have.</summary>
    [Recipe]
    static Activity Build()
    {
        var card = Stage.PictureCard("bear");
        return new("SampleRhymes", datasets: "1-3", dealt: "1,3", skills: "Rhymes, Sounds:Level", data: "Mode=easy",
            templates: [Stage.WordTile("sun")])
        {
            card, new AudioSource { Clip = Stage.Say("Which word rhymes?") },
        };
    }

    /// <summary>The same for older children.</summary>
    [Recipe]
    static Activity BuildVariant() => new("SampleRhymes_Primary1", dealt: "", variantOf: "SampleRhymes",
        grade: "First") { Stage.Text("older") };
}
