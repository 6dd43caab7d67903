namespace NV.Baker.Tests.Samples;

static class Rhymes
{
    /// <summary>An activity with all that one can have.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity Build()
    {
        var card = Paper.PictureCard("bear");
        var later = new ContentBundle("more/more_ds.1");
        later.AddPicture("page1", "en-book-01/page-1", radius: 22);
        later.AddLines([[["A <b>cat</b> ran in.", "Don’t!"]]], SpokenLanguage.English);
        later.AddWords(["A <b>cat</b> ran in.", "Don’t!"], SpokenLanguage.English, word => word.ToLowerInvariant().Replace('’', '_'));
        return new("SampleRhymes", datasets: "1-3", dealt: "1,3", skills: "Rhymes, Sounds:Level", data: "Mode=easy",
            templates: [Paper.WordTile("sun")])
        {
            card, new AudioSource { Clip = Voice.Say("Which word rhymes?") }, later,
        };
    }

    /// <summary>The sample activity for older children.</summary>
    [Recipe]
    static Activity BuildVariant() => new("SampleRhymes_Primary1", dealt: "", variantOf: "SampleRhymes",
        grade: "First") { Texts.Of("older") };
}
