using NV.Activities.FigurativeFinds;

namespace NV.Baker.English;

static class FigurativeFindsScene
{
    /// <summary>
    /// The student finds the words of a passage that compare two things, says what they mean, and learns to read similes and metaphors. In
    /// the end there is a story to be read as a whole, and a smoothie.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity FigurativeFinds()
    {
        StateMachine play = new("Gameplay"), outro = new("Outro");
        play.Declare<AudioClip?[]>("meaningsAudioArray", [null, null, null, null]);
        Var<string> phrase = play.Text("correctPhrase"), first = play.Text("compareWord1"), second = play.Text("compareWord2"),
            identify = play.Text("identifySkill"), meaning = play.Text("meaningSkill"), text = play.Text("LinkedPassage"),
                story = play.Text("Story");
        Var<int> lastPage = outro.Int("totalPages"), number = play.Int("Page");
        var pages = outro.Declare<string[]>("pages", []);
        var compared = play.Declare<string[]>("Compared", []);
        var hasStory = play.Bool("HasStory");

        var (title, author) = (Passage.PageTitle(), Passage.PageCaption());
        var picture = new Sketch();
        const int steps = 6;
        var mixer = new Mixer(steps);
        var page = picture.Reading((624, 60, 560, 84), mixer.Finds, Boards.LabelsBeside(950, top: 176, height: 112),
            new(MarksPhrases: true, Title: title, Caption: author));
        var board = page.Answers;
        board.Writable();
        var linked = Texts.Passage("");
        linked.Object.IsActive = false;
        SceneObject[] fruits = [.. ((string[])["lime", "apple", "banana", "ice", "grapes", "pomegranate"]).Select((fruit, i) =>
            Art.Picture("fruit-" + fruit, 96).At(i < 3 ? 860 : 1060, 536))];
        var cup = Art.Puppet("smoothie-cup", 300, 960, 434);
        cup.Part("!smoothie");
        var smoothie = cup.Part("smoothie", 45, 120);
        var fills = cup.Object.Does(("fills", [new ScaleKeys(smoothie, (0.2f, new Vector3(0.86f, 0, 1)), (1.8f, Vector3.One))]));
        var reward = Stage.Group("Reward", [cup.Object, .. fruits]);
        var script = new FigurativeFinds
        {
            _json = "questions", Title = title, Author = author, Passage = linked, GameplayFsm = play, OutroFsm = outro, Reward = fruits,
            AnswerGO = [.. board._cards.Select(card => card.Object.Child("Face")!)],
            SimileInstructAudio = Hint("Look for “like” or “as”."),
            MetaphorInstructAudio = Hint("Look where one thing is called something else."),
        };

        var find = Passage.Find(play, page, identify, "Tap the words that compare two things.",
            es: "Toca las palabras que comparan dos cosas.",
            Call(page.Text, t => t.OfferLink(text, "0")));
        find.BeforeShow(Call(linked, l => l.HtmlEncodedText, text));
        var line = play.Text("HelpingLine");
        var hint = play.Declare<AudioClip?>("hintFigAudio");
        find.Helps = [Call(page.Guide, g => g.Say(hint)), Call(script, s => s.HelpingLine, line), Call(page.Guide, g => g.Say(line))];
        find.AfterTell([new Gather(compared, first, second), .. mixer.Mix(first, second),
            Call(page.Guide, g => g.Say(compared))]);
        var choose = Passage.Choose(play, page, meaning, "What does that mean?", es: "¿Qué significa?", phrase, "", "", "", "");
        choose.Show = [.. choose.Show[..^2], Call(board, b => b.DealMarked()), choose.Show[^1]]; // the script has written them

        choose.AfterTell(Call(mixer.Juice, j => j.Rise()));

        var things = Passage.Search(new()
        {
            Play = play, Total = play.Int("Passages", 3), First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = passage => Call(script, s => s.SetData(passage)), AnswersPerQuestion = 2,
            CountQuestions = total => Call(script, s => s.PassageCount, total),
            CountAnswers = answers => Call(script, s => s.Steps, answers),
            Review =
            [
                new("Look for a story")
                {
                    Call(script, s => s.HasShortStory(), hasStory), new If(hasStory, "Yes", "No"), On("Yes", "Read it again"),
                    On("No", "Mix"),
                },
                new("Read it again")
                {
                    new Set(number, 0), new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_STEP },
                    Passage.ShowBeside(page, mixer.Finds.Object), Call(mixer.Finds, f => f.Begin(1)), Then("Page"),
                },
                new("Page")
                {
                    Call(script, s => s.SetPage(number)), new Pick(pages, number, story), Call(page.Text, t => t.Show(story)),
                    Call(page.Heading, h => h.Ask("")),
                    Voice.SayOnce(play, "Read the story again.", es: "Lee el cuento otra vez.", isAwaited: false),
                    States.TurnsPage(play), new SetNavbarNextButtonEvent { InteractionType = InteractionStates.PointerClick,
                        EventToCall = "Turn", Wait = false },
                    On("Turn", "Turn"),
                },
                new("Turn") { new If(number, "<", lastPage, "More", "Read"), On("More", "Following page"), On("Read", "Mix") },
                new("Following page") { new Add(number, 1), Then("Page") },
                new("Mix")
                {
                    new SetNavBarNextButtonEnabled { IsEnabled = false }, Passage.ShowBeside(page, reward),
                    Call(page.Heading, h => h.Ask("")), Call(fills, f => f.Play("fills")), Then("End"),
                },
            ],
        }, page, [find, choose]);
        return Stage.Activity(picture.Place, script, play, Questionnaire.Beside<FigurativePassage>().In(2),
            things.Concat([new(outro.Name) { outro },
            linked.Object])).HelpsIn(SpokenLanguage.Spanish,
            (script.SimileInstructAudio[^1]!, "Busca la palabra que quiere decir “como”."),
            (script.MetaphorInstructAudio[^1]!, "Busca dónde se dice que una cosa es otra."));

        // the seventh of its instructions
        static AudioClip?[] Hint(string text) => [null, null, null, null, null, null, Voice.Say(text)];
    }
}
