using NV.Activities.UnderwaterAdventure;

namespace NV.Baker.English;

/// <summary>A game in which bubbles with letters rise, and a diver catches the right one.</summary>
static class LetterBubbles
{
    /// <param name="from">Where bubbles come from, on the screen.</param>
    /// <param name="to">Where each of them ends.</param>
    /// <param name="caught">What is done after each answer.</param>
    public static IEnumerable<SceneObject> Play<T>(DataSetLoader<T> s, UnderwaterAdventure game, Sketch picture, AskedQuestion asks,
        Var<string> letter, SceneObject[] from, (float X, float Y)[] to, Var<string> skill, MachineAction[] caught, params Layer[] layers)
        where T : new()
    {
        const float DiverScale = 200 / 230f;
        var play = s._gameplayFSM;
        var (bubbles, picked, given) = (picture["bubbles"], play.Thing("Picked"), play.Text("LastClickValue"));
        play.Declare<string[]>("AnswerValues", []);
        var letters = play.Declare<string[]>("Offered", []);
        var clip = play.Declare<AudioClip?>("CorrectSound");
        var bubble = Boards.Signs("bubble", 134, right: Motions.PopAway, layout: new(_ => [new(640, 360)], HasShadows: false), count: 1)
            .OnTheMove()._cards[0].Object;
        bubble.IsActive = false;
        var card = bubble.Get<ChoiceCard>()!;
        (card._word.Face, card._word.MaxSize) = (new("Andika Bold"), 66 / 12f);
        Round(card._right, new(108, 108, 54, Colors.LeafTint) { Edge = 6, EdgeColor = Colors.LeafColor });
        Round(card._wrong, new(108, 108, 54, Colors.CoralTint) { Edge = 6, EdgeColor = Colors.CoralColor });
        Round(bubble.FindBelow("Focus")!, Paper.FocusFrame(124, 124, 62));
        ObjectPool pool = new() { _templateObject = bubble, _minCopies = 10 };
        bubbles.Add(pool);
        (game.fsmVariables, game._pool, game.spawnLocations) = (play, pool, from);
        game._lanes = [.. to.Select(place => Stage.OnScreen(place.X, place.Y))];
        (game._diver, game._finger) = (picture["diver"], new(new Vector2(148, -3) * DiverScale / Stage.PixelsPerUnit, 0));

        Rounds rounds = (Rounds)s with
        {
            Next = _ => Call(s, s => s.GetRandomQuestion()), Total = play.Int("Catches"),
            CountQuestions = total => Call(s, s => s.AnswersInAll, total),
            Introduction =
            [
                new("Bubbles")
                {
                    new AutomationUseStrictChoiceMode { UseStrictChoiceMode = true }, Call(game, g => g.StartSpawner()), Then("Next"),
                },
            ],
            Review = [new("Stop") { Call(game, g => g.EndSpawner()), Then("End") }],
        };
        var catches = new Exercise(skill)
        {
            Show = [Call(asks, a => a.Show(letter)), Call(game, g => g.UpdateSpawner())],
            Ask = [Call(asks, a => a.Clip, clip), .. Voice.Asks(play, "Catch the letter that you hear", es: "Atrapa lo que oyes",
                clip)],
            Answer = [new WaitForAnyInput { ParentObject = bubbles, StoreClickedGameObject = picked }],
            Judge =
            [
                Call(game, g => g.Take(picked), given), new IsGameObjectCorrect { GameObject = picked, IsCorrect = play.Bool("IsRight") },
                Call(game, g => g.Letters, letters), .. Exercises.Record(given, letters, letter),
            ],
            Wrong = [Call(game, g => g.ShowWrong(picked))], Tell = [Call(game, g => g.ShowRight()), .. caught],
        };
        return [bubble, new("Game") { game }, .. from.Where(place => place.Parent == null),
            .. Stage.Play(rounds, picture.Mascot, catches.In(picture, layers)), asks.Object];

        static void Round(SceneObject frame, Shape shape) =>
            (frame.Get<Sprite>()!.Picture, frame.Get<Sprite>()!.Size) = (Shapes.Picture(shape), Stage.Units(shape.Width, shape.Height));
    }
}
