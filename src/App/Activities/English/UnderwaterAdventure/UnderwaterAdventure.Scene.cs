using NV.Activities.UnderwaterAdventure;

namespace NV.Baker.English;

static class UnderwaterAdventureScene
{
    const string Skill = "Letter sounds";

    /// <summary>Bubbles with letters rise from the ground; the child taps the one that it hears, and learns how letters sound.</summary>
    [Recipe("K-1", Trains.Games)]
    static Activity UnderwaterAdventure()
    {
        var picture = new Sketch();
        var s = new UA_DataSetLoader { _json = "questions", _gameplayFSM = new("Gameplay") };
        States.Declare(s._gameplayFSM, s);
        int[] vents = [250, 440, 630, 820, 1010];
        var (game, row) = (new UnderwaterAdventure { spawnAnimations = [.. picture["vent"].Children] }, s._gameplayFSM.Int("TotalInARow"));
        var praise = Paper.Panel(230, 64, 32).At(989, 296);
        praise.Add(Texts.Title("Good job!", 40));
        var stars = Enumerable.Range(0, 5).Select(i =>
        {
            var star = Art.Of("star-empty", 29).At(934 + 28 * i, 187);
            star.Add(Art.Of("star", 29));
            star.Children[0].IsActive = false;
            return star;
        }).ToArray();
        var submarine = new Submarine { _stars = new() { _reached = [.. stars.Select(star => star.Children[0])] }, _praise = praise };
        var counter = Stage.Group("Stars", [.. stars, praise]);
        counter.Add(submarine._stars);
        counter.Add(submarine);
        return Stage.Activity(picture.Place, game, s._gameplayFSM, Questionnaire.OfList(Questions()), LetterBubbles.Play(s, game, picture,
            picture.Mascot.Asks("Catch the letter you hear.", BubbleAt.Left), s.Text(q => q.TargetLetter),
            [.. vents.Select(x => new SceneObject("Place").At(x, 486))],
            [(250, 110), (440, 200), (630, 200), (790, 200), (1010, 280)], Skill,
            [Call(game, g => g.TotalInARow, row), Call(submarine, b => b.Show(row))], counter).Append(new("Letters") { s }), skills: Skill);
    }

    static IEnumerable<DatasetOfLetters> Questions() => Table.Beside("questions").Datasets().Select((rows, i) => new DatasetOfLetters
    {
        DatasetNum = i + 1, LetterSets = [.. rows.Select((row, number) => new LetterSet
        {
            LetterSetNum = number + 1, TargetLetter = row["TargetLetter"], Distractor1 = row["Distractor1"],
            Distractor2 = row["Distractor2"], Distractor3 = row["Distractor3"], Distractor4 = row["Distractor4"],
        })],
    });
}
