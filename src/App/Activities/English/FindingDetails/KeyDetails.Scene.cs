using static NV.Baker.Stage;

namespace NV.Baker.English;

/// <summary>Key details of a passage, in both languages.</summary>
static class KeyDetails
{
    /// <summary>Key details are found in a passage and mend a vase, others sorted into two baskets, and one is asked for.</summary>
    public static IEnumerable<SceneObject> Play<T>(DatasetScript<T> s, Sketch picture) where T : DetailsQuestion, new()
    {
        const float boardHeight = 438;
        var play = s._gameplayFSM;
        var vase = FindsIn(Group("Vase", Art("ground-shadow", 66).At(961, 600), Art("clay-vase#!place1,place2,place3", 488).At(961, 362)),
            488, 961, 362, [Band(1, ""), Band(2, "2"), Band(3, "3")]);
        var page = picture.Reading((440, 70, 560, 100), vase, LabelsBeside(961), new(MarksPhrases: true));
        var board = Baskets(4, tileWidth: 205, tileHeight: 84);
        Var<string> skill = s.Text(q => q.SkillName), passage = s.Text(q => q.Passage), a = s.Text(q => q.DetailSortingGroupAName),
            b = s.Text(q => q.DetailSortingGroupBName);
        Var<string[]> right = s.Texts(q => q.PassageHotTextCorrects), others = s.Texts(q => q.PassageHotTextIncorrects),
            inA = s.Texts(q => q.DetailSortingGroupA), inB = s.Texts(q => q.DetailSortingGroupB);

        var find = Find(play, page, skill, "Tap the key details.", es: "Toca los detalles importantes.",
            Call(page.Text, t => t.Offer(passage, right, others)), s.Text(q => q.FindDetailsPrompt));
        var (asked, ask) = Ask(play, page, "Drag each one to its group.", es: "Arrastra cada uno a su grupo.",
            s.Text(q => q.MatchingSortingQuestion));
        var sort = Placing(play, board, skill, [.. asked, .. Below(page, board.Object, boardHeight),
            Call(board, t => t.DealTwoGroups(a, inA, b, inB))], ask);
        var choose = Choose(play, page, skill, "Choose the answer.", es: "Elige la respuesta.", s.Text(q => q.MultipleChoiceQuestion),
            s.Text(q => q.Correct), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2), s.Text(q => q.Distractor3));
        return Search(s, page, [find, sort, choose]);

        static (string, string, string?) Band(int number, string room) => ($"clay-vase#place{number}", $"clay-vase-whole#band{number}", room);
    }
}
