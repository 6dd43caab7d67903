namespace NV.Baker.Tests;

static class ThreeCards
{
    /// <summary>Three cards come in; they can be tapped and dragged.</summary>
    [Recipe]
    static ProgramScene Build()
    {
        var cards = Stage.Row("Cards", 368, 308,
            Paper.PictureCard("fish").Draggable(), Paper.PictureCard("bear").Draggable(), Paper.PictureCard("sun").Draggable());

        var play = new StateMachine("Play")
        {
            States =
            [
                new("Deal") { Stage.Deal(cards), Then("Play") },
                new("Play"),
            ],
        };

        return new("ThreeCards") { Art.Background("meadow"), Paper.Asks("Tap or drag a card!"), cards, play };
    }
}
