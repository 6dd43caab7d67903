using System.Text;
using NV.Activities.ExcellentEditor;

namespace NV.Baker.English;

static class ExcellentEditorScene
{
    /// <summary>
    /// The student finds the misspelled words in the news of the day, types them as they should be, and learns to read its own texts
    /// again.
    /// </summary>
    [Recipe("3-5", Trains.Words)]
    static Activity ExcellentEditor()
    {
        var play = new StateMachine("Gameplay");
        Var<string> fact = play.Text("funFact"), date = play.Text("dateString"), m1Skill = play.Text("m1Skill");
        Var<string[]> facts = play.Declare<string[]>("funFacts", []), mistakes = play.Declare<string[]>("Mistakes", []);
        Var<int> total = play.Int("FunFacts"), steps = play.Int("StepsHere", 2);

        var title = Passage.PageTitle();
        var picture = new Sketch();
        var page = picture.Reading((744, 102, 440, 84), null, Boards.Labels(), new(Size: 38, LineHeight: 52, Title: title));
        page.Text._countsEach = true;
        var script = new ExcellentEditor { _json = "questions", _gameplayFSM = play };
        var (word, keys) = PhoneKeys();
        page.Guide.Object.CutOut(304, 522, 1, right: -302, down: -43); // the picture that the telephone takes
        page.Guide.With(picture["hearts"].Scaled(0), Rise);
        SceneObject high = Paper.Card(572, 258, 28).At(800, 276), low = Paper.Card(572, 170, 28).At(800, 232);
        low.IsActive = false;
        foreach (var paper in (SceneObject[])[high, low])
        {
            page.Object.Add(paper);
            paper.Index = 1; // on the telephone, below the text
        }
        var report = new LiveReport
        {
            _editor = script, _passage = page.Text, _reporter = page.Guide, _title = title.Object, _keys = keys,
            _high = high, _low = low,
        };
        page.Object.Add(report);

        var find = Passage.Find(play, page, m1Skill, "Tap what is misspelled.", es: "Toca lo que está mal escrito.",
            Call(page.Text, t => t.OfferWords(fact, mistakes)));
        find.BeforeShow(Call(report, r => r.Begin()), Call(title, t => t.SetText(date, false)),
            Call(script, s => s.MistakeEntries, mistakes),
            Call(script, s => s.StepsHere, steps));
        find.Tell = [Call(keys, k => k.Expect()), .. find.Tell];
        find.SharesCoin = true; // each mistake has one: the first shows what was tapped in vain, too
        find.Helps = Voice.Hint("Read each word slowly. Which one looks wrong?", es: "Lee despacio cada palabra. ¿Cuál no se escribe así?");

        var rounds = new Rounds
        {
            Play = play, Total = total, First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)), AnswersPerQuestion = steps,
            Number = turn => Call(script, s => s.NumberOf(turn), turn),
            CountAnswers = answers => new Set(answers, play.Int("totalProgressDots")),
        };
        var questions = Questionnaire.Beside<ExcellentEditorQuestionData>();
        return Stage.Activity(picture.Place, script, play, questions.With(Spoken(questions)),
            Passage.Search(rounds, page, [find, Fix(0), Fix(1)], new State("Count") { new Length(facts, total), Then("Next") })
                .Append(Stage.RootOf(keys.Object)));

        Exercise Fix(int mistake)
        {
            var number = mistake + 1;
            var (asked, ask) = Passage.Ask(play, page, "Type it the right way.", es: "Escríbelo bien.",
                question: play.Text($"m{number}Type"));
            Var<string> letter = play.Text("Letter"), next = play.Text("NextLetter"), given = play.Text("TypedWord"),
                fix = play.Text($"m{number}Fix");
            Var<bool> isAnswer = play.Bool("IsAnswer"), hasLetters = play.Bool("HasLetters");
            return new(play.Text($"m{number}Skill"))
            {
                Name = $"Fix {number}", IsAnswer = isAnswer, IsAskable = hasLetters, Subject = fix,
                RecordType = ScoredQuestionType.NoDistractor,
                Show = [.. asked, Call(word, w => w.Begin(fix)), Call(word, w => w.HasLetters, hasLetters),
                    Call(report, r => r.Ask(mistake))],
                Ask = ask,
                Answer = [Call(word, w => w.Await(), next), new DesktopKeyPress { StoreValue = letter, ExpectedCharacter = next }],
                Look = [Call(word, w => w.Take(letter), isAnswer)],
                Judge = [Call(word, w => w.IsRight, play.Bool("IsRight")), Call(word, w => w.Typed, given),
                    .. Exercises.RecordFree(given, fix)],
                Tell = [Call(word, w => w.Complete()), Call(report, r => r.Mend(mistake))],
            };
        }
    }

    /// <summary>Lets hearts rise, which are seen only meanwhile.</summary>
    static IEnumerable<ClipKeys> Rise(Moving hearts)
    {
        const float Seconds = 1.6f, Moment = 0.01f;
        var place = hearts.Stand.LocalPosition;
        return
        [
            new ScaleKeys(hearts.Stand, (0, 0), (Moment, 1), (Seconds, 1), (Seconds + Moment, 0)),
            new PositionKeys(hearts.Stand, (0, place - new Vector3(0, 1.6f, 0)), (1.2f, place)) { Ease = Ease.OutSine },
        ];
    }

    /// <summary>What the reporter reads in the end, and what each kind of mistake is called.</summary>
    static IEnumerable<string> Spoken(Questionnaire questions)
    {
        var text = Encoding.UTF8.GetString(questions.Data);
        return questions.Datasets.SelectMany(dataset =>
            JSONHelper.GetDatasetQuestionData<ExcellentEditorQuestionData>(text, dataset, nameof(ExcellentEditor)))
            .SelectMany(question => (string?[])[question.Corrected, question.Mistake1Type, question.Mistake2Type])
            .OfType<string>().Distinct();
    }

    /// <summary>Makes the keys in the lower part of the telephone's screen, out of which they come.</summary>
    static (TypedWord Word, PhoneKeys Keys) PhoneKeys()
    {
        const float KeyWidth = 50, KeyHeight = 43, Step = 56, FieldWidth = 560, FieldHeight = 78, X = 800, Y = 446, Width = 604,
            Height = 258;
        (string Letters, float X, float Y)[] rows = [("qwertyuiop", 537, 443), ("asdfghjkl", 565, 493), ("zxcvbnm", 621, 543)];
        SceneObject[] keys = [.. rows.SelectMany(row => row.Letters.Select((letter, i) => Key($"{letter}")
            .Beside(row.X + i * Step - X, row.Y - Y)))];

        var letters = Texts.Of("", 45, alignment: TextAlignment.Left);
        letters.Get<Label>()!.BoxSize = Stage.Units(FieldWidth - 56, 60);
        var caret = Paper.Panel(4, 46, 2, Colors.BlueColor);
        var field = Art.Shaped("Field", new(FieldWidth, FieldHeight, 22, Colors.White) { Edge = 4, EdgeColor = Colors.BlueColor, Ring = 6,
            RingColor = Colors.BlueColor.WithAlpha(0.2f) });
        field.Add(letters);
        field.Add(caret);
        var word = new TypedWord { _letters = letters.Get<Label>()!, _caret = caret };
        field.Reads().Add(word);

        var phone = new PhoneKeys { _keys = keys, _word = word, _height = Height / Stage.PixelsPerUnit };
        var group = Stage.Group("Keys", [field.Beside(0, 361 - Y), .. keys]);
        group.Add(phone);
        group.CutOut(Width, Height, 1).At(X, Y);
        return (word, phone);

        static SceneObject Key(string letter)
        {
            SceneObject down = Art.Shaped("Down", new(KeyWidth, KeyHeight, 10, Colors.BlueColor));
            down.Add(Texts.Of(letter, 28, Colors.White));
            down.IsActive = false;
            return Paper.Pressable(letter, new(KeyWidth, KeyHeight, 10, Colors.CardPaint, Lip: 3, Shadow.None), null,
                Texts.Of(letter, 28), down).Reads(letter);
        }
    }
}
