using System.Runtime.CompilerServices;

namespace NV.Baker.English;

/// <summary>Answers that hang from something above them.</summary>
static class HangingBoards
{
    const float Width = 224;

    /// <summary>Four boards with words side by side, each on two ropes.</summary>
    public static ChoiceBoard HangingWords() => Hanging(4, 252, 84, () =>
    {
        var word = Texts.Fitting(40, Width - 24);
        return ([word], new() { _word = word.Get<Label>()! });
    });

    /// <summary>Hanging boards with pictures that a script chooses: the board's "Pictures" has one for each question.</summary>
    /// <param name="pictures">For each board, by the question.</param>
    /// <param name="y">Where their middle is.</param>
    public static ChoiceBoard HangingPictures(string[][] pictures, float y, [CallerFilePath] string recipe = "")
    {
        const float size = 184;
        var number = 0;
        return Hanging(pictures.Length, y, size, () =>
        {
            var word = Texts.Fitting(40, 200); // where there is no picture
            var shown = Stage.Group("Pictures", [word, .. pictures[number++].Select(picture => Art.Picture(picture, size - 28, recipe))]);
            foreach (var picture in shown.Children) picture.IsActive = false;
            return ([shown], new() { _word = word.Get<Label>()! });
        });
    }

    static ChoiceBoard Hanging(int count, float y, float height, Func<(SceneObject[] On, ChoiceCard Card)> make) =>
        Boards.Board(Stage.Row("Choices", y, Width + 14, [.. Enumerable.Range(0, count).Select(_ =>
        {
            const float Rope = 46;
            var (on, card) = make();
            var board = Boards.Answering(Paper.Answer("Board", new(Width, height, 24, Colors.CardPaint, Lip: 7, Shadow.Card), 8, 60, on),
                card);
            foreach (var side in (int[])[-1, 1])
                board.AddBehind(Paper.Panel(7, Rope, 3, "#B98A55").Beside(side * (Width / 2 - 34), -(height + Rope) / 2 + 10));
            return board;
        })]));
}
