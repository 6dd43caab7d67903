namespace NV.Baker.Spanish;

static class CognadosIntroduccionScene
{
    const string Skill = "Cognados";
    const int AtOnce = 3;

    /// <summary>The child joins wings whose words are almost the same in Spanish and English, and butterflies come to life.</summary>
    [Recipe("2-4", Trains.Vocabulary)]
    static Activity CognadosIntroduccion()
    {
        var (play, picture) = (new StateMachine("Gameplay"), new Sketch());
        var script = new CognadosIntroduccion { Json = "questions", _cardFsm = play };
        Var<string[]> cards = play.Declare<string[]>("cardTexts", []), spanish = play.Declare<string[]>("Spanish", []),
            english = play.Declare<string[]>("English", []);
        var pairs = new CognatePairs { _atOnce = AtOnce };
        var partners = picture.Things("partner");
        foreach (var wing in partners) wing.ReadIn(ScreenReaderLanguages.English);
        var wings = picture.Answers("answer", GrowsBody).PutInto([.. partners.Select(wing => wing.Object)]).Beside(-188);
        wings._isToldElsewhere = true;

        Rounds rounds = new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)), First = 0, Total = play.Int("AnswersInAll"),
            CountAnswers = answers => Call(pairs, p => p.CountRounds(cards), answers),
        };
        var joins = wings.Ask(rounds, picture.Mascot.Asks("Júntalas.", BubbleAt.Above, 210, above: 90),
            "Join the wings whose words are almost the same", es: "Junta las alas con palabras casi iguales", Skill, "",
            Call(wings, w => w.DealPairs(spanish, english)));
        var round = play.Int("Question");
        joins.BeforeShow(Call(pairs, p => p.Spanish(cards, round), spanish), Call(pairs, p => p.English(cards, round), english));
        joins.Found = [Call(pairs, p => p.Say(play.Thing("Tile"), play.Thing("Place")))];
        var questions = Questionnaire.Beside<CognadosIntroduccion.CognadosIntroduccionQuestionData>().SayingOnly("SpanishCognate");
        return Stage.Activity(picture.Place, script, play, questions,
            Stage.Play(rounds, picture.Mascot, joins.In(picture, new SceneObject("Pairs") { pairs })), Skill).SharingWords()
            .Saying(SpokenLanguage.English, Table.Beside("questions").Select(row => row["EnglishCognate"]));
    }

    /// <summary>Lets the body of the butterfly grow between its wings.</summary>
    static IEnumerable<ClipKeys> GrowsBody(Moving wing)
    {
        var body = wing.Body.Hides(Art.Of("monarch-body", wing.Size.Y * 0.9f).Beside(wing.Size.X / 2 + 2, 0));
        return [new ScaleKeys(body, (0.3f, 0), (0.6f, 1)) { Ease = Ease.OutBack }];
    }
}
