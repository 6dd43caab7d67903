using NV.Activities.FrasesDeLugarIntroduccion;

namespace NV.Baker.Spanish;

static class FrasesDeLugarIntroduccionScene
{
    static readonly string[] _scenes = ["doll-house", "dog-park"];

    /// <summary>The place that each question of both datasets names, and another one.</summary>
    static readonly (string Right, string Wrong)[] _places =
    [
        ("sobre la mesa", "debajo de la mesa"), ("debajo de la mesa", "al lado de la mesa"), ("al lado de la mesa", "sobre la mesa"),
        ("en la caja", "delante de la caja"), ("detrás de la caja", "delante de la caja"), ("delante de la caja", "en la caja"),
    ];

    /// <summary>The child sees where a bear is, puts it there itself, and learns the first phrases of place.</summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity FrasesDeLugarIntroduccion() => Stage.Activity<FrasesDeLugarIntroduccion>("", s =>
    {
        var play = s._gameplayFSM;
        Var<string> skill = s.Text(q => q.SkillName), text = s.Text(q => q.ReviewText), right = play.Text("RightPlace"),
            wrong = play.Text("WrongPlace");
        Var<int> dataset = play.Int("Dataset"), number = play.Int("PlaceNumber"), first = play.Int("FirstPlace"),
            inRoom = play.Int("PlacesInRoom", _places.Length / _scenes.Length);
        Var<int[]> firsts = play.Declare<int[]>("FirstPlaces", [.. _scenes.Select((_, i) => i * _places.Length / _scenes.Length)]);
        play.Int("QuestionIndex");
        Var<string[]> rights = play.Declare("RightPlaces", Names(place => place.Right)), wrongs = play.Declare("WrongPlaces",
            Names(place => place.Wrong)), both = play.Declare<string[]>("BothPlaces", []);
        Var<Vector3[]> rightSpots = play.Declare("RightSpots", Spots(place => place.Right)), wrongSpots = play.Declare("WrongSpots",
            Spots(place => place.Wrong)), shelves = play.Declare("Shelves", FurniturePlaces.ShelvesOf(_scenes));
        Var<Vector3> there = play.Declare<Vector3>("There"), elsewhere = play.Declare<Vector3>("Elsewhere"),
            shelf = play.Declare<Vector3>("Shelf");

        var thing = Furniture.Placeable("scenes/thing-bear");
        SceneObject[] spots = [Furniture.PinnedPlace(), Furniture.PinnedPlace()],
            bears = [.. spots.Select(_ => Furniture.StandingThing("scenes/thing-bear"))];
        foreach (var (spot, bear) in spots.Zip(bears)) spot.Add(bear);
        var places = Stage.Group("Places", [.. spots, thing]);
        var board = Furniture.PlacesToStand(places, thing, spots, bears, stays: false, SpokenLanguage.Spanish,
            [.. _scenes.Reverse()]); // the park has no table
        var mascot = Cast.Mascot(136).At(240, 126).WithVisitor("hummingbird", 80, 200);
        var (bubble, heard, review) = (Prompts.SentenceBubble(), Prompts.Heard(), Boards.Phrases<ListeningBoard>(3, 560, 48, between: 14));
        review.Object.IsActive = false;
        var told = play.Declare<AudioClip?[]>("ToldClips", []);
        const string now = "Now you! Drag the bear.";

        var puts = Furniture.StandThere(play, board, skill, text, both, show: [],
            ask:
            [
                // the sentence has just been heard; who waits or was wrong hears it again
                Call(heard, h => h.Clips, told), .. Voice.Once(play, now, new()
                {
                    English = Voice.Say(now), Spanish = Voice.Di("¡Ahora tú! Arrastra el oso."), Told = told, WaitForCompletion = false,
                }),
            ]);
        (puts.Wrong, puts.Tell) = ([.. puts.Wrong, Call(heard, h => h.Say())], [.. puts.Tell, Call(heard, h => h.Say())]);

        var texts = play.Declare<string[]>("ReviewTexts", []);
        play.States = States.OneAfterTheOther((Rounds)s with
        {
            Review =
            [
                new("Review")
                {
                    Call(s, s => s.SetupReview()), new Hide(bubble.Object), new Show(review.Object), Call(review, r => r.LayOutAll(texts)),
                    Call(spots[0].Get<Verdict>()!, v => v.Forget()), // its check would lie over the sentences
                    Then("Invite"),
                },
                new("Invite") { Voice.Say("Tap and listen once more.", es: "Toca y escucha una vez más.", isAwaited: false),
                    Then("Hear review") },
                .. States.HearAll(play, review, "review", "End", Call(board, b => b.ShowWhere(play.Thing("Tapped")))),
            ],
        }, mascot, isTest: false, introduction: [], (question, answer) =>
        [
            new("Deal")
            {
                new Pick(firsts, dataset, first) { First = 1 }, Call(s, s => s.PlaceIn(rights, first, inRoom), number),
                new If(number, "<", 0, "Nowhere", "There"), On("Nowhere", "Leave out"), On("There", "Bring"),
            },
            new("Bring")
            {
                new Pick(rights, number, right), Call(s, s => s.Said(right), right), new Pick(wrongs, number, wrong),
                new Gather(both, right, wrong), new Pick(rightSpots, number, there), new Pick(wrongSpots, number, elsewhere),
                new Pick(shelves, dataset, shelf), new MoveTo { Target = spots[0], Position = there, Seconds = 0 },
                new MoveTo { Target = spots[1], Position = elsewhere, Seconds = 0 },
                new MoveTo { Target = thing, Position = shelf, Seconds = 0 },
                Call(heard, h => h.Show(text)), Call(bubble, b => b.Show(text, right)), Call(board, b => b.Clear()), Then("Look"),
            },
            new("Look") { Call(board, b => b.ShowHow()), Call(heard, h => h.Say()), Then("Show") },
            .. States.Attempts(play, mascot, puts, answer, isTest: false),
        ]);
        return [Furniture.Layered("Room", "background1", "background2", "background3"), places, mascot.Object, bubble.Object, heard.Object,
            review.Object.At(620, 134)];
    });

    static string[] Names(Func<(string Right, string Wrong), string> which) => [.. _places.Select(which)];

    static Vector3[] Spots(Func<(string Right, string Wrong), string> which) =>
        [.. _places.Select((place, i) => new FurniturePlaces(_scenes[i / 3])[which(place)])];
}
