namespace NV.Baker.Tests;

static class Drawing
{
    /// <summary>
    /// The child draws a letter, which also appears in the word: <c>./run picture DrawTheLetter 1 draw.png 'drag:730,300>640,470'</c>.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        var area = Writing.DrawingSheet();
        var word = Texts.Passage("b_nana", 62, alignment: TextAlignment.Center);
        var letter = new SceneObject("Letter") { new Sprite() };
        var play = new StateMachine("Play");
        var drawn = play.Declare<Picture?>("Drawn", null);
        play.States =
        [
            new("Wait") { new WaitForDrawingAreaDrawEnded { DrawingArea = area.Object, DrawingEndedEvent = "Drawn", Wait = true },
                On("Drawn", "Copy") },
            new("Copy")
            {
                new CopyDrawingArea { DrawingArea = area.Object, Sprite = drawn }, new SetSprite { gameObject = letter, Sprite = drawn },
                new InsertDrawingAreaSpriteIntoText { DrawingAreaObject = area.Object, DrawingAreaSpriteObject = letter,
                    TextToInsertWordObject = word.Object },
                Then("Wait"),
            },
        ];
        return new("DrawTheLetter")
        {
            Art.Background("workshop"), Cast.Mascot().Object, Paper.Says("Write the missing small letter."),
            Writing.DrawingDesk(area, Art.Picture("banana", 180).Beside(0, -76), word.Object.Beside(0, 110)), letter, play,
        };
    }
}
