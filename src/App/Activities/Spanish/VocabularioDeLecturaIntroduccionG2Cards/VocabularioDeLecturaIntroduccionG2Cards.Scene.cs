using NV.Activities.VocabularioDeLecturaIntroduccionG2Cards;

namespace NV.Baker.Spanish;

static class VocabularioDeLecturaIntroduccionG2CardsScene
{
    const float Page = 314;

    /// <summary>
    /// The child turns the pages of a book: they tell what a word means, and make sentences with it that are always right.
    /// </summary>
    [Recipe("1-2", Trains.Vocabulary)]
    static Activity VocabularioDeLecturaIntroduccionG2Cards() =>
        Stage.Activity<VocabularioDeLecturaIntroduccionG2Cards>(skills: "", play: s =>
    {
        var (picture, play) = (new Sketch(), s._gameplayFSM);
        var mascot = picture.Mascot;
        WordPicture[] told = [Covered(0), Covered(1), Covered(2)], said = [Text(0), Text(1), Text(2)];
        foreach (var page in (WordPicture[])[said[0], said[2]])
        {
            page.Object.Focusable();
            page.Object.Add(Art.Of("flip-corner", 70).Beside(110, 106));
        }
        var shown = new WordPicture { _picture = new() { Size = Stage.Units(120, 120) }, _word = new("") { IsOn = false },
            _isSilent = true };
        told[1].Object.Add(Art.Icon("done", Colors.LeafText, 48).Beside(0, -120));
        told[2].Object.Add(Art.Icon("close", "#D8402F", 48).Beside(0, -120));
        var cover = new WordPicture { _picture = new() { Size = Stage.Units(190, 190), Order = 1 }, _word = new("") { IsOn = false } };
        told[0].Object.FindBelow("Leaf")!.Add(new SceneObject("Picture") { cover, cover._picture,
            new SceneObject("Word") { cover._word } });
        var word = Prompts.Written(935, 76, 332, 70, 54);
        word._isSilent = true;
        var sentence = new FlipSentence { _pages = said };
        SceneObject first = Stage.Group("Told", [.. told.Select(text => text.Object)]),
            second = Stage.Group("Said", [.. said.Select(text => text.Object)]);
        second.Add(sentence);
        second.Add(new SceneObject("Picture") { shown._picture, shown, new SceneObject("Word") { shown._word } }.At(326 + Page, 284));
        cover._word.Object.IsActive = shown._word.Object.IsActive = false; // there is no room for a word without a picture
        var (turned, isAllSeen) = (play.Thing("Turned"), play.Bool("IsAllSeen"));
        return Stage.Meet(s, mascot, mascot.Asks("Pasa las hojas.", most: 300), "Turn the pages.", es: "Pasa las hojas.", null,
            [told[0].Of(s.Text(q => q.TargetWordExplanation)), told[1].Of(s.Text(q => q.ExampleSentence)),
                told[2].Of(s.Text(q => q.NonExampleSentence))],
            [.. picture.Layers, Paper.Card(360, 86, 28).At(935, 76), word.Of(s.Text(q => q.WordSyllables)), new(first, new Show(first)),
                new(first, Call(cover, c => c.Show(s.Text(q => q.TargetWord)))),
                new(second, new Hide(second))], about: [cover],
            new("Make sentences")
            {
                new Hide(first), new Show(second), Call(shown, w => w.Show(s.Text(q => q.TargetWord))),
                Call(sentence, t => t.Open(s.Text(q => q.Beginning1), s.Text(q => q.Beginning2), s.Text(q => q.Middle),
                    s.Text(q => q.Ending1), s.Text(q => q.Ending2))), Then("Choose"),
            },
            new("Choose") { new WaitForInputArray { ClickableGameObjects = new([said[0].Object, said[2].Object]), ClickedObject = turned },
                Then("Turn") },
            new("Turn") { Call(sentence, t => t.Turn(turned)), Then("Look again") },
            new("Look again") { Call(sentence, t => t.IsAllSeen, isAllSeen), new If(isAllSeen, "Done", "More"), On("Done", "Following"),
                On("More", "Choose") });
    });

    /// <summary>A text on a page, from the left.</summary>
    static WordPicture Text(int page)
    {
        var text = Texts.Fitting(38, 268, 200);
        var shown = new WordPicture { _word = text.Get<Label>()! };
        _ = new SceneObject("Page") { text, shown,
            new BoxCollider(290 / Stage.PixelsPerUnit, 280 / Stage.PixelsPerUnit) }.At(326 + page * Page, 404);
        return shown;
    }

    /// <summary>A text on a page, under a leaf that is turned over first.</summary>
    static WordPicture Covered(int page)
    {
        var text = Text(page);
        var leaf = Paper.Panel(294, 286, 10, "#F3E7C9").Named("Leaf");
        leaf.Add(Art.Of("flip-corner", 70).Beside(110, 106));
        var turned = new Vector3(1, 0, 1);
        text.Object.Add(leaf);
        text.Object.Add(new Animator { States = [new("waits"),
            new("right", new AnimationClip("Turns") { new ScaleKeys(leaf, (0, Vector3.One), (0.4f, turned)) })] });
        return text;
    }
}
