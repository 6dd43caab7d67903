using NV.Activities.FindingDetails;


namespace NV.Baker.English;

/// <summary>Key details of a passage, in both languages.</summary>
static class KeyDetails
{
    /// <summary>Key details are found in a passage and mend a vase, others are sorted into two more vases, and one is asked for.</summary>
    public static IEnumerable<SceneObject> Play<T>(DatasetScript<T> s, Sketch picture) where T : DetailsQuestion, new()
    {
        var play = s._gameplayFSM;
        const float height = 488, x = 961, y = 362;
        var vase = Passage.FindsIn(Stage.Group("Vase", Art.Of("ground-shadow", 66).At(x, 600),
            Art.Of("clay-vase#!place1,place2,place3", height).At(x, y)),
            height, x, y, [Band(1, ""), Band(2, "2"), Band(3, "3")], carrier: "clay-shard");
        vase._isFilledUp = true;
        foreach (var band in vase.Object.GetAllBelow<FoundPhrase>())
            band.Object.Add(band._cover = Paper.Panel(280, 96, 14, "#E38A5C"));
        SceneObject shine = Art.Of("clay-vase-whole#light,sparkles", height), whole = vase.Object.Around(x, 600);
        whole.Add(shine.Beside(0, y - 600));
        vase.With(whole.Does(("all", [Motions.Fades(shine, (0, 0), (0.3f, 1)), new ScaleKeys(whole, (0, 1), (0.15f, 1.04f), (0.4f, 1))]),
            ("wrong", [Motions.Wobbles(whole, 4)])));
        var title = Passage.PageTitle();
        var page = picture.Reading((440, 70, 560, 100), vase, Boards.LabelsBeside(950), new(MarksPhrases: true, Title: title));
        var board = Vases();
        Var<string> skill = s.Text(q => q.SkillName), passage = s.Text(q => q.Passage), a = s.Text(q => q.DetailSortingGroupAName),
            b = s.Text(q => q.DetailSortingGroupBName);
        Var<string[]> right = s.Texts(q => q.PassageHotTextCorrects), others = s.Texts(q => q.PassageHotTextIncorrects),
            sorted = s.Texts(q => q.DetailMatchingText), inA = s.Texts(q => q.DetailSortingGroupA),
            inB = s.Texts(q => q.DetailSortingGroupB);

        var find = Passage.Find(play, page, skill, "Tap the key details.", es: "Toca los detalles importantes.",
            Call(page.Text, t => t.Offer(passage, right, others)), s.Text(q => q.FindDetailsPrompt));
        find.BeforeShow(Call(title, t => t.SetText(s.Text(q => q.PassageTitle), true)));
        var (asked, ask) = Passage.Ask(play, page, "Drag each one to its group.", es: "Arrastra cada uno a su grupo.",
            s.Text(q => q.MatchingSortingQuestion));
        var sort = Exercises.Placing(play, board, skill, [.. asked, Passage.ShowInstead(page, board.Object),
            Call(board, t => t.DealSomeOf(sorted, a, inA, b, inB))], ask);
        sort.Extras = [s.Text(q => q.MatchingSortingQuestion)];
        var choose = Passage.Choose(play, page, skill, "Choose the answer.", es: "Elige la respuesta.",
            s.Text(q => q.MultipleChoiceQuestion),
            s.Text(q => q.Correct), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2), s.Text(q => q.Distractor3));
        find.Helps = Voice.Hint("Key details answer the question.", es: "Los detalles importantes contestan la pregunta.");
        choose.Helps = Voice.Hint("The answer stands in the text. Read it again.", es: "La respuesta está en el texto. Léelo otra vez.");
        return Passage.Search(s, page, [find, sort, choose]);

        static (string, string, string?) Band(int number, string room) =>
            ($"clay-vase#place{number}", $"clay-vase-whole#band{number}", room);
    }

    /// <summary>Makes two vases, whose first band names a group; the shards between them belong to the others.</summary>
    static PlacingBoard Vases()
    {
        const float height = 488, width = 322, band = -82, next = 113; // from its middle down
        var vases = Stage.Group("Places", ((float[])[325, 955]).Select(x =>
        {
            var name = Texts.Fitting(32, 250, 84).Beside(0, band);
            var vase = Stage.Group("Vase", Art.Of("clay-vase#!place1", height), Art.Of("clay-vase-whole#band1", height), name);
            var place = Boards.Place(vase, width, height, new() { _word = name.Get<Label>()! }, new(0, -band - next),
                new(0, -band - 2 * next));
            place.Get<TilePlace>()!._game = place.Does(("wrong", [Motions.Wobbles(place, 3)]));
            return place.At(x, 362);
        }));
        var shards = Boards.Tiles(4, 270, 84, hasLines: true);
        foreach (var (i, shard) in shards.Children.Index())
        {
            shard.Beside(0, i * 100 - 304);
            shard.Child("Lip")!.IsActive = false;
            var look = shard.Child("Face/Surface")!;
            look.Get<Sprite>()!.Color = Color.Clear;
            look.Add(Art.Of("clay-shard", 104));
        }
        var board = Boards.PlacingBoard(shards, vases, 0);
        board._tileStep = 0;
        return board;
    }
}
