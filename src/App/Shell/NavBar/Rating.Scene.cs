
namespace NV.Baker.Shell;

/// <summary>The dialog that asks for stars, which slides up over everything.</summary>
static class Rating
{
    const int Stars = 5;

    public static SceneObject For(StudentRatingManager manager)
    {
        SceneObject name = Texts.Of("", 33), skip = Controls.Button("Skip", 230, Colors.Paper, size: 32).Translated(),
            done = Controls.Button("Done", 346, Colors.Leaf, size: 34, icon: "done", isIconFirst: true).Translated();
        var follows = new ShellText();
        name.Add(follows);
        var stars = Enumerable.Range(0, Stars).Select(i => Star(i).Beside((i - 2) * 116, -60)).ToArray();
        var rating = new StarRating
        {
            _manager = manager, _stars = [.. stars.Select(star => star.Get<Clickable>()!)],
            _looks = [.. stars.Select(star => star.Get<Sprite>()!)],
            _full = "art/star", _empty = "star-empty", _name = follows, _done = done.Get<PressButton>()!,
        };
        done.Get<PressButton>()!.Calls = [Call(rating, r => r.Done())];
        rating._asks = Voice.Greets("How did you like it? Tap the stars.", es: "¿Te gustó? Toca las estrellas.");
        done.Add(rating._goesOn = Voice.Greets("Tap the green button to go on.", es: "Toca el botón verde para seguir."));
        rating._goesOn.IsOn = false;
        manager._skipButton = skip.Clicks();
        skip.Add(new CorrectAnswer { AdvanceActivity = true });

        var content = Stage.Group("Content", Art.Mascot("happy", 148).Beside(0, -250),
            Paper.Sheet(680, 440, Texts.Title("How was it?", 52).Translated().Beside(0, -162),
            Stage.Group("Stars", stars), name.Beside(0, 38), skip.Beside(-185, 145), done.Beside(127, 145)).Beside(0, 20));
        content.LocalScale = new(100, 100, 1);
        (manager._studentRatingOpenPosition, manager._studentRatingClosedPosition) = (0, -620);
        manager._studentRatingPanel = new("StudentRating") { new Rectangle(800, 600, 0, -620), rating, content,
            rating._asks };
        manager._grayBackground = new("Gray") { Rectangle.Filling(), new Image(Colors.Veil), new PointerBlocker() };
        return new("Rating") { Rectangle.Filling(), new SortingGroup(), manager._grayBackground, manager._studentRatingPanel };
    }

    static SceneObject Star(int number)
    {
        var star = Art.Of("star", 114).Named($"Star {number + 1}").Reads(StarRating.Names[number + 1], $"{number + 1}");
        star.Add(new BoxCollider(116 / Stage.PixelsPerUnit, 116 / Stage.PixelsPerUnit));
        star.Add(new Clickable { _WorksWhenPaused = true });
        star.Add(new PressButton());
        return star;
    }
}
