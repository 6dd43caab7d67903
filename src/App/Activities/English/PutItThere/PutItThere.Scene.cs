using Data = PutItThere.PutItThereDatasetData;

namespace NV.Baker.English;

static class PutItThereScene
{
    const int PlacesPerQuestion = 3;

    static readonly string[] _things = ["cat", "ball", "duck", "apple", "bear", "boot"];

    /// <summary>The questions of each dataset: a sentence, and what the places are called, the right one first.</summary>
    static readonly TableRow[][] _datasets = [.. Table.Beside("questions").Datasets()];

    /// <summary>The furniture of each dataset.</summary>
    static readonly string[] _scenes = [.. _datasets.Select(questions => questions[0]["Scene"])];

    /// <summary>
    /// The child drags a toy to the place at the doll's furniture that it hears, and learns what "under", "behind" and other words of place
    /// mean.
    /// </summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity PutItThere()
    {
        var play = new StateMachine("Gameplay");
        Var<int> questions = play.Int("totalQuestions"), response = play.Int("Response");
        Var<string> skill = play.Text("scoreSkill"), sentence = play.Text("Sentence");
        var offered = play.Declare<string[]>("OfferedPlaces", []);
        var asked = play.Declare<AudioClip?>("targetAudio");
        Var<SceneObject?> highlight = play.Thing("target"), placed = play.Thing("correctArtifact");

        var (mascot, bubble) = (Cast.Mascot(136).At(240, 126).WithVisitor("hummingbird", 80, 200), Prompts.SentenceBubble());
        var thing = Furniture.Placeable(height: 200); // it halves while it is dragged
        SceneObject[] pieces = [.. _scenes.Distinct().SelectMany(scene => Furniture.LayeredScene(scene).Children.ToList())],
            places = [.. Enumerable.Range(0, PlacesPerQuestion).Select(_ => Furniture.PinnedPlace())],
            halos = [.. _things.Select(_ => Art.Picture("halo", 220))],
            corrects = [.. _things.Select(name => Furniture.StandingThing("scenes/thing-" + name))];
        foreach (var halo in halos) halo.IsActive = false;
        var script = new PutItThere
        {
            Json = "questions", Word = bubble._word.Get<SmartText>()!, _gameplayFSM = play,
            Artifacts = [.. _things.Select(name => (Picture)("scenes/thing-" + name))],
            Slots = [.. Enumerable.Repeat<Picture>("place-pin", _things.Length * PlacesPerQuestion)], DragObject = thing,
            ArtifactIcons = [thing], StaticPieces = pieces, TargetHighlights = halos, DropZones = places, Corrects = corrects,
            ArtifactAudio = [.. _things.Select(name => Voice.Say("the " + name))], TargetAudio = Clips("target", 1),
            PrepAudio = Clips("place", PlacesPerQuestion),
        };
        var group = Stage.Group("Places", [.. places, .. halos, .. corrects, thing]);
        var board = Furniture.PlacesToStand(group, thing, places, corrects, stays: true, SpokenLanguage.English, _scenes);

        var puts = Furniture.StandThere(play, board, skill, sentence, offered,
            show:
            [
                new Hide([.. halos]), Call(script, s => s.SceneSetup()), Call(script, s => s.Sentence, sentence),
                Call(script, s => s.NamesOfSlots, offered), Call(bubble, b => b.Show(sentence)),
            ],
            ask:
            [
                new SayInstruction // the sentence says it all: the rest is for whoever wants to hear it again
                {
                    English = Voice.Say("Listen, and drag."), Spanish = Voice.Di("Escucha y arrastra."), Words = [asked], OnlyWords = true,
                    WaitForCompletion = false,
                },
            ]);
        puts.AfterWrong(Call(script, s => s.SayNameOfSlot(response)));
        puts.AfterTell(new Show(highlight, placed), Call(script, s => s.SayNameOfSlot(0)));
        play.States = States.Questions(new()
        {
            Play = play, Total = questions, First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.LoadQuestion(question)),
            Number = number => Call(script, s => s.NumberOf(number), number),
        }, mascot, [puts]);
        var data = _datasets.Select(Dataset).ToList();
        var activity = new Activity("PutItThere", datasets: $"1-{data.Count}",
            skills: string.Join(", ", data.SelectMany(set => set.TargetPrepositions).Distinct().Select(words => words.Replace(' ', '_'))))
        {
            script, play, Stage.Group("Scene", pieces), group, mascot.Object, bubble.Object,
        };
        activity.Questions = Questionnaire.OfList(data, isBare: true).Silently();
        activity.Add(data.Select(Voices));
        return activity;

        static AudioClip[] Clips(string name, int each) =>
            [.. Enumerable.Range(1, _things.Length * each).Select(number => (AudioClip)$"{name}{number}")];
    }

    /// <summary>Makes the clips of a dataset, which have the same names in each.</summary>
    static ContentBundle Voices(Data data, int index)
    {
        var voices = new ContentBundle($"{index + 1}");
        foreach (var (i, sentence) in data.TargetSentences.Index()) voices.AddVoice($"target{i + 1}", sentence, SpokenLanguage.English);
        foreach (var (i, phrase) in data.SlotNames.Index()) voices.AddVoice($"place{i + 1}", phrase, SpokenLanguage.English);
        return voices;
    }

    static Data Dataset(TableRow[] questions, int index)
    {
        var (scene, free) = (_scenes[index], new FurniturePlaces(_scenes[index]));
        var data = new Data { ArtifactIconLocations = [FurniturePlaces.ShelfOf(scene) + new Vector3(0, 0.2f, -0.1f)] };
        foreach (var piece in _scenes.Distinct().SelectMany(other => FurniturePlaces.Depths.Select(depth => (Scene: other, Depth: depth))))
            data.StaticPieceLocations.Add(new(0, piece.Scene == scene ? 0 : global::PutItThere.Away, piece.Depth));
        foreach (var question in questions)
        {
            var phrases = question.All("Place");
            data.TargetSentences.Add(question["Sentence"]);
            data.SlotNames.AddRange(phrases);
            data.TargetPrepositions.Add(phrases[0][..phrases[0].IndexOf(" the ", StringComparison.Ordinal)]);
            data.SlotLocations.Add([.. phrases.Select(phrase => free[phrase])]);
            data.TargetHighlightLocations.Add(free[phrases[0]] + new Vector3(0, 0, 0.1f)); // behind the thing
            free.Take(phrases[0]);
        }
        return data;
    }
}
