using NV.Activities.aleer;

namespace NV.Baker.Spanish;

static class ALeerScene
{
    /// <summary>The words and the two sentences of each dataset. Their last word isn't always one of those that are asked.</summary>
    static readonly (string[] Words, string First, string Second)[] _sets =
    [
        (["sapo", "mesa"], "Un sapo salta a la mesa.", "En la mesa el sapo cantaba."),
        (["pato", "pelota"], "La pelota del pato rodó.", "El pato encontró la pelota."),
        (["burro", "carreta"], "Sin burro la carreta no camina.", "El burro descansa en la carreta."),
        (["botón", "jardín"], "Carmen encontró un botón en el jardín.", "En el jardín el botón creció."),
    ];

    /// <summary>The child hears two words, finds them in two sentences for a chameleon, and learns to know them again.</summary>
    [Recipe("1", Trains.Words)]
    static Activity ALeer() => Stage.Activity<ALeer>(s =>
    {
        var play = s._gameplayFSM;
        var (asked, words, picture) = (play.Text("Words"), s.Texts(q => q.TargetWords), new Sketch());
        picture.Mascot.With(picture["chameleon"]);
        var vine = Vine();
        var tongue = new Tongue { _seconds = 0.4f, _lines = [Line("#BE3F63", 18), Line("#FF8FA8", 12)], _caught = picture.Things("found") };
        vine.Object.Add(vine._way = tongue);
        var mouth = play.Declare<Vector2>("MouthLocation", default);
        var asks = picture.Mascot.Asks("Toca las palabras que oyes.", BubbleAt.Left);
        var again = Controls.RoundButton("speaker", Colors.Blue, 56).At(1076, 372).Reads("Escuchar la oración");
        again.Get<PressButton>()!.Calls = [Call(picture.Mascot, m => m.TellAgain())];
        return Stage.Play(s, picture.Mascot, Find("First", s.Text(q => q.TargetSentence1)), Find("Second", s.Text(q => q.TargetSentence2)));

        Exercise Find(string name, Var<string> sentence)
        {
            var find = vine.AskForAll(s, asks, "Tap these words in the sentence:", es: "Toca en la oración estas palabras:", "Lectura",
                asked, Call(vine, v => v.Write(sentence, words)), Call(tongue, t => t.Rest(mouth)),
                Call(picture.Mascot, m => m.Remember(sentence)));
            (find.Name, find.AreNamed) = (name, true);
            find.Further = States.StillMore("Which word is missing?", es: "¿Qué palabra falta?");
            return find.In(picture, [again, .. tongue._lines.Select(line => (Layer)line)]);
        }
    }, Questionnaire.OfDatasets(_sets.Select(set => new[]
    {
        new aleerQuestionData { TargetWords = set.Words, TargetSentence1 = set.First, TargetSentence2 = set.Second,
            TypeMouthLocationX = -1.45f, TypeMouthLocationY = -0.53f },
    })).With(_sets.Select(set => string.Join(" y ", set.Words))), skills: "Lectura");

    const float Stem = 104;

    /// <summary>Makes the vine, whose leaves hang below what the place has of it.</summary>
    static LeafVine Vine()
    {
        const float Beyond = 74, Gap = 12, Widest = 944;
        var vine = Boards.Board<LeafVine>(Stage.Group("Vine", Enumerable.Range(0, 5).Select(_ => LeafWithWord())));
        vine.Writable();
        vine._stem = Stem / Stage.PixelsPerUnit;
        (vine._width, vine._beyond, vine._gap) = (Widest / Stage.PixelsPerUnit, Beyond / Stage.PixelsPerUnit, Gap / Stage.PixelsPerUnit);
        return vine;
    }

    static SceneObject LeafWithWord()
    {
        const float Height = 108, Scale = Height / 122, Margin = 28 * Scale;
        var paper = Paper.Panel(100, 70 * Scale, 35 * Scale);
        SceneObject word = Texts.Of("", 60), mark = Art.Of("cross", 48).Named("Wrong").Beside(0, -40), green = Look("leaf-word"),
            caught = Look("leaf-word-caught").Named("Right"), swing = Stage.Group("Swing", Art.Rope(8, "#2F7A45", (0, 0), (4, 60)),
                Stage.Group("Leaf", green, caught, paper, word, mark).Beside(0, Stem)).Beside(0, -Stem);
        var leaf = new SceneObject("Leaf") { Stage.Group("Face", swing) }.Taps(200, Height, "");
        swing.Does(("right", []), ("wrong", [new AngleKeys(swing, (0, 0), (0.15f, 7), (0.4f, -6), (0.65f, 4), (0.9f, 0))]));
        var card = new ChoiceCard { _word = word.Get<Label>()!, _isSilent = true, _keepsName = true, _game = swing.Get<Animator>() };
        leaf.Add(new Leaf { _parts = [.. green.GetAllBelow<Sprite>(), .. caught.GetAllBelow<Sprite>()], _end = 66 / 240f, _mark = mark,
            _focus = leaf.Child("Focus")!, _paper = paper.Get<Sprite>()!, _margin = Margin / Stage.PixelsPerUnit });
        return Boards.Answering(leaf, card, swing.Child("Leaf")).At(640, 268);

        static SceneObject Look(string art) => Stage.Group(art, new[] { "0,0 66,0 66,122 0,122", "174,0 240,0 240,122 174,122",
            "66,0 174,0 174,122 66,122" }.Select(part => Art.Of($"{art}#@{part}", Height)));
    }

    static Line Line(Color color, float width)
    {
        const int Points = 12;
        var line = new Line(new Vector3[Points]) { Width = width / Stage.PixelsPerUnit,
            Color = color };
        new SceneObject("Tongue") { line }.IsActive = false;
        return line;
    }
}
