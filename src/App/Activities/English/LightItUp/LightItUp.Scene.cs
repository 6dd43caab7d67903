namespace NV.Baker.English;

static class LightItUpScene
{
    /// <summary>
    /// The child hears a reason and lights the bulb with the point that it goes with: it learns how reasons support what is said.
    /// </summary>
    [Recipe("2-3", Trains.Texts)]
    static Activity LightItUp()
    {
        var play = new StateMachine("Gameplay");
        Var<string> reason = play.Text("Reason"), whole = play.Text("EndText");
        foreach (var text in (string[])["CorrectPointText", "IncorrectPoint1Text", "IncorrectPoint2Text"]) play.Text(text);
        foreach (var card in (string[])["Card1", "Card2", "Card3"]) play.Thing(card);
        var picture = new Sketch();
        var asks = picture.Mascot.Asks("…");
        var bulbs = picture.Answers("answer", Motions.Becomes("bulb-light")).Spoken();
        bulbs._isMixed = true;
        var cards = bulbs.Writable();
        foreach (var card in cards) card.Add(new InteractiveAudio());
        var target = Texts.Passage("");
        target.Object.IsActive = false;
        var script = new LightItUp { _json = "questions", _fsm = play, _card1 = cards[0], _card2 = cards[1], _card3 = cards[2],
            _target = target };
        var rounds = new Rounds
        {
            Play = play, First = 0, SetUp = dataset => Call(script, s => s.SetupActivity(dataset)),
            Next = question => Call(script, s => s.Setup(question)),
            Total = play.Int("TotalQuestions"), CountQuestions = total => Call(script, s => s.QuestionCount, total),
        };
        var choice = bulbs.Ask(rounds, asks, "What goes with this?", es: "¿Qué va con esto?", "", reason,
            Call(target, t => t.Text, reason), Call(bulbs, b => b.DealMarked())).In(picture, target).CountsAsMarked(play);
        choice.AfterTell(Call(asks, a => a.Tell(whole)));
        var questions = Questionnaire.Beside<LightItUp.LightItUpQuestionData>();
        var sets = Table.Beside("questions").Datasets().ToList();
        var activity = Stage.Activity(picture.Place, script, play, questions.With(sets.SelectMany(set => set).Select(Whole)),
            Stage.Play(rounds, picture.Mascot, choice));
        activity.Add(sets.Select((set, i) =>
        {
            var voices = new ContentBundle($"{i + 1}");
            foreach (var (number, row) in set.Index())
            {
                voices.AddVoice($"correct{number + 1}", row["CorrectPoint"], SpokenLanguage.English);
                voices.AddVoice($"incorrect1_{number + 1}", row["IncorrectPoint1"], SpokenLanguage.English);
                voices.AddVoice($"incorrect2_{number + 1}", row["IncorrectPoint2"], SpokenLanguage.English);
            }
            return voices;
        }));
        return activity;
    }

    static string Whole(TableRow row) => $"{row["CorrectPoint"].TrimEnd('…')} {row["Reason"]}";
}
