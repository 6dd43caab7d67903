namespace NV.Baker.Tests;

static class ScreenReading
{
    /// <summary>
    /// With the screen reader, Tab goes from the words of the passage to the question, its lines and the answers, each framed and spoken:
    /// <c>./run picture ScreenReading 1 reading.png reader key:Tab key:Tab</c>.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        var poem = Texts.Passage("The lion looks at the moon.\nThe moon looks at the lion.\nWho will sleep first?", 40, 420);
        var card = Paper.Card(468, 320, 36, poem.Object).At(394, 350);
        var play = new StateMachine("Play");
        play.States =
        [
            new("Begin")
            {
                new AddGlossaryAccessibility { Text = poem.Object, wordsToAddAccessibility = new(["lion", "moon"]),
                    padding = new Vector2(0.1f) },
                new AddAccessibilityLabelLineByLine { labelGameobject = poem.Object },
            },
        ];
        return new("ScreenReading")
        {
            Art.Background("night"), Cast.Mascot().Object, Paper.Says("Who looks at the moon?"), card,
            Paper.PictureCard("lion").At(770, 350), Paper.PictureCard("fox").At(1060, 350), play,
        };
    }
}
