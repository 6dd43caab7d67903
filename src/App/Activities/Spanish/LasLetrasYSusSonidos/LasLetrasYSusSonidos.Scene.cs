namespace NV.Baker.Spanish;

static class LasLetrasYSusSonidosScene
{
    const string Skill = "Letras y sonidos";

    /// <summary>
    /// Letters in teaching order, each with the word that it is met with, and those that are found by it. Each has a sound that none of the
    /// others has. What is to be found isn't said, so it has one name in all countries: an "oveja" is a "borrego" in Mexico.
    /// </summary>
    static readonly (string Letter, string[] Words)[] _all =
    [
        ("m", ["mono", "mano", "mariposa"]), ("p", ["pez", "pan", "pie"]), ("s", ["sol", "silla", "seis"]),
        ("l", ["lobo", "luna", "libro"]), ("t", ["taco", "tren", "tortuga"]), ("a", ["ala", "abeja", "avión"]),
        ("e", ["escuela", "elefante", "estrella"]),
        ("i", ["isla", "imán", "iglú"]), ("o", ["oso", "ojo", "oreja"]), ("u", ["uno", "uvas", "unicornio"]),
        ("n", ["nube", "nariz", "naranja"]), ("d", ["dos", "dado", "dinosaurio"]), ("f", ["foca", "flor", "fresa"]),
    ];

    /// <summary>Words whose pictures everybody calls the same, so that they are surely wrong answers for other letters.</summary>
    static readonly string[] _others =
        ["mariposa", "pan", "luna", "libro", "tren", "tortuga", "avión", "elefante", "estrella", "ojo", "uvas", "nariz", "dado", "fuego"];

    /// <summary>
    /// A letter and a picture whose word begins with it jump out of boxes. The child taps both, finds the letter among others, then two
    /// more pictures that begin with it, and learns how it sounds.
    /// </summary>
    [Recipe("K", Trains.Letters)]
    static Activity LasLetrasYSusSonidos() => Stage.Activity<LasLetrasYSusSonidos>("attic", questions: Questions(), skills: Skill,
        play: s =>
    {
        var play = s._gameplayFSM;
        Var<string> letter = s.Text(q => q.TargetLetter), word = s.Text(q => q.TargetWord);
        var all = play.Declare("Letters", _all.Select(entry => entry.Letter).ToArray());
        Var<string[]> begun = play.Declare<string[]>("Begun", []);
        Var<int> index = play.Int("Index"), part = play.Int("Part");
        var found = play.Text("Found");
        Var<int> inside = play.Int("HasInside"), place = play.Int("LetterPlace"), length = play.Int("LetterLength");
        var pictures = play.Declare("Pictures", Pictures());
        var clip = play.Declare<AudioClip?>("LetterClip");

        SceneObject picture = new("Picture") { new Sprite { Size = new(0.9f, 0.9f) } };
        var ((sign, letterBox, written), (painting, wordBox, name)) = (Box(430, 96), Box(850, 54, picture));
        var labels = new LasLetrasYSusSonidosII { texts = [written, name] };
        WordPicture shownLetter = new() { _word = written.Get<Label>()!, _isOnlyHeard = true },
            shownWord = new() { _word = name.Get<Label>()!, _picture = picture.Get<Sprite>() };
        sign.Add(shownLetter);
        painting.Add(shownWord);
        var (mascot, speech) = (Cast.Mascot(), Paper.Speech());
        ChoiceBoard frames = Frames(Shows.Word), paintings = Frames(Shows.Picture);

        var choice = Exercises.Choice(play, frames, [Skill],
            show:
            [
                new Hide(sign, painting, paintings.Object), new Show(frames.Object), Call(speech, b => b.Show("¿Qué letra suena así?")),
                Call(frames, f => f.DealAmong(Skill, letter, all)),
            ],
            ask: Voice.Asks(play, "Which letter sounds like this?", "¿Qué letra suena así?", clip));
        var begins = Exercises.Choice(play, paintings, [Skill],
            show:
            [
                new Hide(frames.Object), new Show(paintings.Object),
                new Set(index, part), new Add(index, -1), Call(s, s => s.Begun(pictures, index), begun), new Pick(begun, 0, found),
                Call(s, s => s.HasInside(found), inside),
                .. Chosen("Task", "¿Qué empieza con este sonido?", "¿Qué tiene este sonido?", out var task),
                Call(speech, b => b.Show(task)),
                Call(paintings, p => p.DealAll(Skill, found, begun)),
            ],
            ask: Says(Voice.Asks(play, "Which picture begins with this sound?", "¿Qué dibujo empieza con este sonido?", clip),
                "Which picture has this sound?", "¿Qué dibujo tiene este sonido?"));
        begins.Name = "Picture";
        play.States = States.OneAfterTheOther((Rounds)s with { AnswersPerQuestion = 3, CountAnswers = answers => new Set(answers, 3) },
            mascot, isTest: false, introduction: [], (_, number) =>
            [
                new("Deal") { new If(part, "==", 0, "Meet", "Ask"), On("Meet", "Meet"), On("Ask", "Picture: Show") },
                new("Meet")
                {
                    new Hide(frames.Object, paintings.Object), new Show(sign, painting), Call(shownLetter, l => l.Show(letter)),
                    Call(letterBox, b => b.Shut()), Call(wordBox, b => b.Shut()), Call(speech, b => b.Show("Toca la primera caja.")),
                    Then("Invite"),
                },
                new("Invite")
                {
                    Call(shownLetter, l => l.Clip, clip), Call(labels, l => l.SetSmartText()),
                    Voice.Asks(play, "There is a letter in the first box. Tap it and hear its sound.",
                        "En la primera caja hay una letra. Tócala y escucha su sonido."),
                    new WaitForAnyInput { ParentObject = sign }, Then("Sound"),
                },
                new("Sound") { Call(letterBox, b => b.Open()), Call(shownLetter, l => l.Say()), new Delay(0.3f), Then("Say again") },
                new("Say again") { Call(shownLetter, l => l.Say()), Then("Paint") },
                new("Paint") { Call(shownWord, w => w.Show(word)), Call(speech, b => b.Show("Toca la otra caja.")), Then("Look") },
                new("Look")
                {
                    Call(labels, l => l.SetSmartText()), Call(s, s => s.LetterPlace, place), Call(s, s => s.LetterLength, length),
                    Call(name, n => n.HighlightSubstring(place, length, Colors.BlueColor, true)), Call(s, s => s.HasInside(word), inside),
                    Says(Voice.Asks(play, "Tap the other box. What is in it begins with that sound.",
                        "Toca la otra caja. Lo que hay en ella empieza con ese sonido."),
                        "Tap the other box. What is in it has that sound.", "Toca la otra caja. Lo que hay en ella tiene ese sonido."),
                    new WaitForAnyInput { ParentObject = painting }, Then("Word"),
                },
                new("Word") { Call(wordBox, b => b.Open()), Call(shownWord, w => w.Say()), Then("Both") },
                new("Both") { Call(shownLetter, l => l.Say()), Then("Again word") },
                new("Again word") { Call(shownWord, w => w.Say()), new Delay(0.8f), Then("Show") },
                .. States.Attempts(play, mascot, choice, number, isTest: false),
                .. States.Attempts(play, mascot, begins, number, isTest: false),
            ]);
        return [mascot.Object, speech.Object, sign, painting, frames.Object, paintings.Object, new("Labels") { labels }];

        // One of two, the second where the letter stands inside the word.
        MachineAction[] Chosen<T>(string name, T begins, T has, out Var<T> chosen)
        {
            chosen = play.Declare<T>(name);
            return [new Pick(play.Declare<T[]>(name + "s", [begins, has]), inside, chosen)];
        }

        MachineAction[] Says(MachineAction[] asks, string english, string spanish)
        {
            var says = asks.OfType<SayInstruction>().First();
            MachineAction[] chooses =
            [
                .. Chosen(english, says.English.Value, Voice.Say(english), out var own),
                .. Chosen(spanish, says.Spanish.Value, Voice.Di(spanish), out var taught),
            ];
            (says.English, says.Spanish) = (own, taught);
            return [.. chooses, .. asks];
        }
    });

    /// <summary>A box to be tapped, out of which letters jump. If something else does, they stand on the box.</summary>
    static (SceneObject Thing, JackBox Box, SmartText Letters) Box(float x, float size, SceneObject? jack = null)
    {
        const float Height = 390, Feet = 604, Above = -87, Front = 78, Widest = 178;
        var letters = Texts.Fitting(size, Widest);
        letters.Add(new SmartText());
        SceneObject open = Art.Of("jack-box-open#lid", Height), shut = Art.Of("jack-box", Height),
            inside = Stage.Group("Jack", Art.Of("jack-box-open#spring,jack", Height), (jack ?? letters).Beside(0, Above));
        SceneObject[] front = jack == null ? [] : [Paper.Panel(186, 72, 18).Beside(-4, Front), letters.Beside(-4, Front)];
        var face = Stage.Group("Face", [open, inside, Art.Of("jack-box-open#box", Height), .. front, shut]);
        var box = new JackBox { _shut = shut, _open = open, _jack = inside };
        var thing = Stage.Group("Jack-in-the-box", face).Taps(shut.Get<Sprite>()!.Size.X * Stage.PixelsPerUnit, Height, "")
            .At(x, Feet - Height / 2);
        thing.Get<CorrectAnswer>()!.AdvanceActivity = true;
        thing.Add(box);
        return (thing, box, letters.Get<SmartText>()!);
    }

    static ChoiceBoard Frames(Shows shows) => Boards.Signs("jack-box-open", 360, layout: Layouts.InARow(604, 290), shows: shows);

    /// <summary>The pictures: two for each letter, the right one first.</summary>
    static string[] Pictures() => [.. _all.SelectMany(entry => entry.Words.Skip(1).Select(word =>
        string.Join('|', [word, .. _others.Where(other => other[0] != word[0]).InChanceOrder(word).Take(2)])))];

    static Questionnaire Questions() => Questionnaire.Of(_all.Select(entry => new LasLetrasYSusSonidos.LasLetrasYSusSonidosQuestionData
    {
        TargetLetter = entry.Letter, TargetWord = entry.Words[0],
    }), each: 1).With([.. _all.Select(entry => entry.Letter), .. _all.SelectMany(entry => entry.Words), .. _others]);
}
