using NV.Activities.FrasesDeLugarIntroduccion;
using NV.Effects;

namespace NV.Baker.Spanish;

static class FrasesDeLugarIntroduccionScene
{
    const float Size = 100;

    /// <summary>For each question of both datasets the place that it names, and another one.</summary>
    static readonly (string Right, string Wrong)[] _places =
    [
        ("sobre la mesa", "debajo de la mesa"), ("debajo de la mesa", "al lado de la mesa"), ("al lado de la mesa", "sobre la mesa"),
        ("en la caja", "delante de la caja"), ("detrás de la caja", "delante de la caja"), ("delante de la caja", "en la caja"),
    ];

    /// <summary>The child sees where a bear is, puts it there itself, and learns the first phrases of place.</summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity FrasesDeLugarIntroduccion() => Stage.Activity<FrasesDeLugarIntroduccion>("quiet", s =>
    {
        var play = s._gameplayFSM;
        Var<string> skill = s.Text(q => q.SkillName), text = s.Text(q => q.ReviewText), right = play.Text("RightPlace"),
            wrong = play.Text("WrongPlace"), given = play.Text("GivenPlace");
        Var<int> dataset = play.Int("Dataset"), index = play.Int("QuestionIndex"), number = play.Int("PlaceNumber"),
            response = play.Int("Response");
        Var<string[]> rights = play.Declare("RightPlaces", Names(place => place.Right)), wrongs = play.Declare("WrongPlaces",
            Names(place => place.Wrong)), both = play.Declare<string[]>("BothPlaces", []);
        Var<Vector3[]> rightSpots = play.Declare("RightSpots", Spots(place => place.Right)), wrongSpots = play.Declare("WrongSpots",
            Spots(place => place.Wrong));
        Var<Vector3> there = play.Declare<Vector3>("There"), elsewhere = play.Declare<Vector3>("Elsewhere");

        SceneObject card = Stage.Card(228, 228).At(990, 282), thing = Stage.Placeable(2 * Size, held: 0.5f).At(990, 282);
        thing.Get<Sprite>()!.Picture = "scenes/thing-bear";
        SceneObject[] spots = [Stage.ScenePlace(Size), Stage.ScenePlace(Size)];
        foreach (var spot in spots) spot.Get<Sprite>()!.Picture = "scenes/thing-bear";
        var places = Stage.Group("Places", [.. spots, card, thing]);
        var board = Stage.PlacesIn(places, thing, spots);
        var mascot = Stage.LivePerson("teacher");
        var (speech, heard, review) = (Stage.Speech(), Stage.Heard(), Stage.Phrases<ListeningBoard>(3, 640, 96));
        review.Object.IsActive = false;
        var clip = play.Declare<AudioClip?>("TextClip");

        var puts = Stage.PutThere(play, board, skill, show: [new MoveTo { Target = thing, Position = thing.Position, Seconds = 0.3f }],
            ask: [Call(heard, h => h.Clip, clip),
                .. Stage.Asks(play, "Now you! Drag the bear. Listen:", es: "¡Ahora tú! Arrastra el oso. Escucha:",
                clip)],
            name: [new Gather(both, right, wrong), new Pick(both, response, given)], given, both, right);
        puts.Tell = [.. puts.Tell, Call(heard, h => h.Say())];

        var texts = play.Declare<string[]>("ReviewTexts", []);
        play.States = Stage.OneAfterTheOther((Rounds)s with
        {
            Review =
            [
                new("Review")
                {
                    Call(s, s => s.SetupReview()), new Hide(places), new Show(review.Object), Call(review, r => r.LayOutAll(texts)),
                    Then("Invite"),
                },
                new("Invite") { Stage.Say("Tap and listen once more.", es: "Toca y escucha una vez más."), Then("Hear review") },
                .. Stage.HearAll(play, review, "review", "End"),
            ],
        }, mascot, isTest: false, introduction: [], (question, answer) =>
        [
            new("Deal")
            {
                new Set(number, index), new Add(number, dataset), new Add(number, dataset),
                new Add(number, dataset), new Add(number, -3), new Pick(rights, number, right), new Pick(wrongs, number, wrong),
                new Pick(rightSpots, number, there), new Pick(wrongSpots, number, elsewhere), Call(board, b => b.Clear()),
                new MoveTo { Target = spots[0], Position = there, Seconds = 0 },
                    new MoveTo { Target = spots[1], Position = elsewhere, Seconds = 0 },
                Call(heard, h => h.Show(text)), Call(speech, b => b.Show(text)), Then("Look"),
            },
            new("Look") { new Hide([.. spots]), new ScaleTo { Target = thing, Scale = Vector3.One / 2 },
                new MoveTo { Target = thing, Position = there,
                Seconds = 1 }, Then("Listen first") },
            new("Listen first") { Call(heard, h => h.Say()), new Delay(0.6f), Then("Return") },
            new("Return") { new Show([.. spots]), new ScaleTo { Target = thing }, Then("Show") },
            .. Stage.Attempts(play, mascot, puts, answer, isTest: false),
        ]);
        return [Stage.Room(), places, mascot.Object, speech.Object, heard.Object, review.Object.At(640, 364)];
    });

    static string[] Names(Func<(string Right, string Wrong), string> which) => [.. _places.Select(which)];

    static Vector3[] Spots(Func<(string Right, string Wrong), string> which) => [.. _places.Select(which).Select(Stage.PlaceInRoom)];
}
