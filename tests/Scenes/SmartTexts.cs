namespace NV.Baker.Tests;

static class SmartTexts
{
    /// <summary>
    /// Words that repeat, carry markup or sit in another word: coloured, underlined, linked and boxed. Those in Spanish can be clicked.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        var hen =
            Texts.Passage("The red hen, <b>the</b> cat and the catfish went to the hen house. The cat sat down. The catfish did not, and the cat was glad.", 40, 420);
        var gallina =
            Texts.Passage("La gallina roja y <b>la</b> niña van al río. ¿Qué ve la niña? ¡Un pingüino! El pingüino también ve a la niña.",
            40, 420, isClickable: true);
        var show = new StateMachine("Show")
        {
            States =
            [
                new("Mark")
                {
                    Call(hen, text => text.HighlightWord("cat", 1, true, Colors.CoralColor, 0, false)),
                    Call(hen, text => text.HighlightSentence("the hen house", 0, true, Colors.BlueColor, 0)),
                    Call(hen, text => text.AddUnderlineToWord("catfish", -1)),
                    Call(hen, text => text.AddLinkToWords("cat", "cat", -1)),
                    Call(hen, text => text.HighlightAllTags("<b>", "</b>", Colors.SunColor, HighlightType.Mark)),
                    Call(hen, text => text.HighlightBox("glad", 0, "#37B26C50", false)),
                    Call(gallina, text => text.HighlightWord("niña", 1, true, Colors.BlueColor, 0, false)),
                    Then("Underline"),
                },
                new("Underline") { Call(gallina, text => text.UnderlineWordFragment("El pingüino", Colors.CoralColor, 1, true, 4, 0, 0,
                    true)) },
            ],
        };
        return new("SmartTexts")
        {
            Art.Background("meadow"),
            Paper.Card(468, 520, 36, hen.Object).At(396, 330),
            Paper.Card(468, 520, 36, gallina.Object).At(884, 330),
            show,
        };
    }
}
