using NV.Activities.GramaticaIntroduccionG2;

namespace NV.Baker.Spanish;

static class GramaticaIntroduccionG2Scene
{
    /// <summary>
    /// The student hears what words of one kind are, finds all in a paragraph, each of which fills a cell of a comb, and then sees examples.
    /// </summary>
    [Recipe("2-3", Trains.Sentences)]
    static Activity GramaticaIntroduccionG2() => Stage.Activity<GramaticaIntroduccionG2>(s =>
    {
        var play = s._gameplayFSM;
        var words = play.Declare<string[]>("TargetWords", []);
        Var<string> paragraph = s.Text(q => q.Paragraph), example = s.Text(q => q.HighlightedText);
        var page = new Sketch().Reading((606, 72, 560, 104), Stage.Finds("comb-cell", "comb-cell-full", 160,
            [(876, 238), (1012, 314), (876, 390), (1012, 466), (876, 542)]), Stage.Labels(), new(Size: 42, LineHeight: 58));
        page.Text._countsEach = true;
        var find = Stage.Find(play, page, "Gramática", "Tap all words like the green one.",
            es: "Toca las palabras como la verde.", Call(page.Text, t => t.OfferWords(paragraph, words)),
                s.Text(q => q.ShortDefinition));
        find.Show = [.. find.Show, Call(page.Text, t => t.ShowExample(example))];
        return Stage.Search((Rounds)s with
        {
            Review =
            [
                new("Repaso")
                {
                    Stage.Below(page, null, 0),
                        Stage.Tells(play, page, s.Text(q => q.RepasoTitleText), [(s.Text(q => q.ShortDefinition), ""),
                        (s.Text(q => q.ExtraInfo), ""), (s.Text(q => q.Example1Sentence), s.Text(q => q.Example1HighlightedText)),
                        (s.Text(q => q.Example2Sentence), s.Text(q => q.Example2HighlightedText)),
                        (s.Text(q => q.Example3Sentence), s.Text(q => q.Example3HighlightedText)),
                        (s.Text(q => q.Example4Sentence), s.Text(q => q.Example4HighlightedText))]),
                    Then("End"),
                },
            ],
        }, page, [find]);
    }, skills: "Gramática");
}
