using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>An answer that needs no word: whoever knows the word sees it.</summary>
/// <param name="Height">On the screen.</param>
/// <param name="Feet">Where it stands, below X.</param>
public readonly record struct Figure(string Thing, float Height, float X, float Feet);

// Answers that are things or animals by themselves, with nothing written on them.
public static partial class Boards
{
    /// <summary>A board of such answers; <see cref="ChoiceBoard.DealInOrder"/> says which word belongs to each.</summary>
    /// <param name="right">What it does as the right answer.</param>
    public static T Figures<T>(Motion right, Figure[] figures, [CallerFilePath] string recipe = "") where T : ChoiceBoard, new() =>
        Board<T>(Stage.Group("Figures", figures.Select(figure => AnswerOf(figure, right, recipe))));

    static SceneObject AnswerOf(Figure figure, Motion right, string recipe)
    {
        const float Mark = 72;
        var moving = Thing(figure.Thing, figure.Height, new(figure.X, figure.Feet), hasShadow: true, recipe);
        var (width, height) = (moving.Size.X, moving.Size.Y);
        var word = new SceneObject("Word") { new Label("") { IsOn = false } };
        SceneObject isRight = Verdict("Right", "check"), isWrong = Verdict("Wrong", "cross"),
            chosen = Art.Shaped("Chosen", new(width, height, 32, Color.Clear) { Edge = 6, EdgeColor = Colors.BlueColor }),
            focus = Art.Shaped("Focus", Paper.FocusFrame(width, height, 32));
        focus.IsActive = chosen.IsActive = false;
        var face = Stage.Group("Face", moving.Stand.Beside(0, height / 2), word, isRight, isWrong, chosen, focus);
        var answer = new SceneObject(figure.Thing)
        {
            face, new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit), new Clickable(),
            new PressButton { Looks = [new(face) { HoveredRise = 3 / Stage.PixelsPerUnit },
                new(focus) { ShownIn = ControlState.Focused }] },
        };
        var card = new ChoiceCard { _word = word.Get<Label>()!, _thing = moving.Look.Get<Sprite>(),
            _game = Game(moving, right, Motions.Shake, null) };
        answer.Add(card._game);
        return Answering(answer, card, face).At(figure.X, figure.Feet - height / 2);

        SceneObject Verdict(string name, string sign)
        {
            var mark = Art.Picture(sign, Mark).Named(name).Beside(width / 2 - Mark / 3, Mark / 3 - height / 2);
            mark.Get<Sprite>()!.Order = 1;
            mark.IsActive = false;
            mark.Add(new InView { _reach = Mark / 2 / Stage.PixelsPerUnit });
            return mark;
        }
    }
}
