using NV.Activities.GramaticaIntroduccionG2;

namespace NV.Baker.Spanish;

static class GramaticaIntroduccionG2Scene
{
    /// <summary>
    /// The student hears what words of one kind are, finds all in a paragraph, each of which fills a cell of a comb, and then sees
    /// examples.
    /// </summary>
    [Recipe("2-3", Trains.Sentences)]
    static Activity GramaticaIntroduccionG2() => Stage.Activity<GramaticaIntroduccionG2>("bee-garden#!bee1,bee2,bee3", s =>
    {
        var play = s._gameplayFSM;
        var words = play.Declare<string[]>("TargetWords", []);
        Var<string> paragraph = s.Text(q => q.Paragraph), example = s.Text(q => q.HighlightedText);
        var picture = new Sketch();
        var title = Prompts.Written(460, 186, 440, 60, 40); // on the lid
        (title._word.Color, title._word.Bold) = (Colors.White, true);
        var page = picture.Reading((636, 72, 620, 104), Comb(picture), Boards.Labels(), new(Size: 42, LineHeight: 58));
        page.Text._countsEach = true;
        var find = Passage.Find(play, page, "Gramática", "Tap all words like the green one.",
            es: "Toca las palabras como la verde.", Call(page.Text, t => t.OfferWords(paragraph, words)),
                s.Text(q => q.ShortDefinition));
        find.BeforeShow(Call(title, t => t.Show(s.Text(q => q.TitleText))));
        find.AfterShow(Call(page.Text, t => t.ShowExample(example, "green")));
        (find.IsOptional, find.HasCoin, find.Next) = (true, false, "Repaso"); // a rule may have no paragraph
        var things = Passage.Search(s, page, [find]);
        play.States =
        [
            .. play.States,
            new("Repaso")
            {
                new SetProgressByNumber { Value = play.Int("Misses") },
                Passage.ShowBeside(page, page.Finds!.Object),
                Passage.Tells(play, page, s.Text(q => q.RepasoTitleText), [(s.Text(q => q.ShortDefinition), ""),
                    (s.Text(q => q.ExtraInfo), ""), (s.Text(q => q.Example1Sentence), s.Text(q => q.Example1HighlightedText)),
                    (s.Text(q => q.Example2Sentence), s.Text(q => q.Example2HighlightedText)),
                    (s.Text(q => q.Example3Sentence), s.Text(q => q.Example3HighlightedText)),
                    (s.Text(q => q.Example4Sentence), s.Text(q => q.Example4HighlightedText))]),
                Then("Following"),
            },
        ];
        return things.Append(title.Object).Concat(new[] { (120, 330), (1180, 290), (-60, 260) }.Select((place, i) =>
            Hovering(Art.PartOfPlace($"bee-garden#bee{i + 1}", place.Item1, place.Item2), 1.5f + 0.3f * i)));
    }, skills: "Gramática");

    /// <summary>Makes the comb: bees carry what is found to its cells, and the honey in the jar rises.</summary>
    static FoundPhrases Comb(Sketch picture)
    {
        const int most = 5;
        const float least = 0.18f, rise = 0.6f;
        var jar = picture.Puppet("jar");
        jar.Part("shadow,glass");
        var honey = jar.Part("honey", 310, 486, "full");
        honey.LocalScale = Full(0);
        var comb = Passage.Finds("comb-cell", "comb-cell-full", 160, [(876, 238), (1012, 314), (876, 390), (1012, 466), (876, 542)],
            Brought);
        var drip = Art.Of("honey-jar-full#drip", 504);
        comb.Object.Add(drip.At(460, 372));
        var bee = Bee(100);
        comb.Object.Add(bee.At(1030, 166));
        var look = bee.Children[0];
        return comb.With(jar.Object.Does([.. Enumerable.Range(1, most - 1)
            .Select(count => ($"{count}", (ClipKeys[])[Rises(count - 1, count)])),
                ("all", [Rises(most - 1, most)])]),
            comb.Object.Does(("all", [Motions.Fades(drip, (0, 0), (rise, 0), (1, 1))])),
            bee.Does(("wrong", [Motions.Wobbles(look, 12),
                Motions.Moves(look, (0, 0, 0), (0.1f, -12, 0), (0.25f, 12, 0), (0.4f, -8, 0), (0.55f, 5, 0), (0.7f, 0, 0))])));

        ScaleKeys Rises(int from, int to) => new(honey, (0, Full(from)), (rise, Full(to)));
        static Vector3 Full(int count) => new(1, least + (1 - least) * count / most, 1);
    }

    /// <summary>Makes a bee that hovers on the spot.</summary>
    static SceneObject Bee(float height)
    {
        var bee = Art.Puppet("honey-bee", height, 640, 360);
        var wings = bee.Part("wings", 110, 52);
        bee.Part("body,face");
        wings.Always(new ScaleKeys(wings, (0, Vector3.One), (0.06f, new(1.1f, 0.6f, 1)), (0.12f, Vector3.One)));
        return Stage.Group("Bee", Hovering(Stage.Group("Hovers", bee.Object), 1.6f));
    }

    static SceneObject Hovering(SceneObject bee, float seconds) =>
        bee.Always(Motions.Moves(bee, (0, 0, -5), (seconds / 2, 0, 5), (seconds, 0, -5)));

    /// <summary>Lets a bee bring the word to its cell, and fly off.</summary>
    static IEnumerable<ClipKeys> Brought(Moving cell)
    {
        const float height = 156, above = 45, end = 1;
        SceneObject bee = Bee(height).Beside(0, -above), plate = Art.Of("honey-bee#thread,plate", height).Beside(0, -above);
        foreach (var part in (SceneObject[])[plate, bee]) // the word lies on them
        {
            cell.Body.Add(part);
            part.Index = cell.Look.Index + 1;
        }
        cell.Look.LocalScale = default;
        return
        [
            new ScaleKeys(cell.Look, (0, 0.8f), (0.3f, 1)) { Ease = Ease.OutBack }, new ScaleKeys(plate, (0, 0)),
            Motions.Moves(bee, (0, 0, 0), (0.2f, -10, -16), (end, 260, -360)), new ScaleKeys(bee, (end - 0.1f, 1), (end, 0)),
        ];
    }
}
