using NV.Activities.CognadosPractica;
using Question = NV.Activities.CognadosPractica.QuestionData;

namespace NV.Baker.Spanish;

static class CognadosPracticaScene
{
    const string Skill = "Cognados";
    const int Each = 8, Datasets = 6;

    /// <summary>
    /// The student finds the suitcase that says in the other language what stands on a boarding pass, and learns how much both share.
    /// </summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity CognadosPractica()
    {
        var pairs = Table.Of("es-cognates").Where(row => row["kind"] == "cognate" && !Alike(row) && FitsInLabel(row))
            .OrderBy(row => row.Addition).ThenBy(row => Words.Picture(InSpanish(row), SpokenLanguage.Spanish) == null
                && Words.Picture(row["english"], SpokenLanguage.English) == null).Take(Each * Datasets).ToList();
        var pictures = new ContentBundle(""); // words of the product's language bring theirs; a pair shares what one of them has
        foreach (var row in pairs)
        {
            var (english, spanish) = (row["english"], InSpanish(row));
            var hasOwn = Words.Picture(spanish, SpokenLanguage.Spanish) != null;
            if (Words.Picture(english, SpokenLanguage.English) != null)
            {
                pictures.AddWord(english, english, SpokenLanguage.English);
                if (!hasOwn) pictures.AddWord(spanish, english, SpokenLanguage.English);
            }
            else if (hasOwn) pictures.AddWord(english, spanish, SpokenLanguage.Spanish);
        }
        var activity = Stage.Activity<CognadosPractica>(s =>
        {
            var (play, outro) = (s._gameplayFSM, new StateMachine("Outro"));
            s._outroFSM = outro;
            var pairsShown = outro.Declare<string[]>("Data/CardTexts", []);
            foreach (var recordings in (string[])["Media/GivenWordAudios", "Media/TargetAudios"]) play.Declare<AudioClip?[]>(recordings,
                []);
            Var<string[]> given = play.Declare<string[]>("Data/GivenWords", []), targets = play.Declare<string[]>("Data/TargetWords", []),
                others = play.Declare<string[]>("Data/DistractorWords", []), wrong = play.Declare<string[]>("Wrong", []);
            var skills = play.Declare<string[]>("Data/SkillNames", []);
            Var<string> right = play.Text("Right"), shared = play.Text("Shared"), skill = play.Text("Skill");
            var (question, language) = (play.Int("Question"), play.Declare<ScreenReaderLanguages>("AnswerLanguage"));
            var rounds = Rounds.OverList(play, dataset => Call(s, s => s.SetupDataset(dataset)), given);
            var picture = new Sketch();
            var cases = picture.Answers("answer", Motions.Becomes("suitcase-open"));
            var (clue, luggage) = (picture.Thing("clue", Shows.Picture), new Luggage { _cases = cases, _picture = new(), _isSecret = true,
                _word = new("") { IsOn = false } });
            clue._isSecret = true; // not every word has a picture
            clue._word.Object.IsActive = false;
            var place = clue._picture!.Object;
            (luggage._ticket, luggage._stamp) = (clue, Art.Of("paper-plane", 62));
            place.Parent!.Add(luggage._stamp);
            luggage._stamp.LocalPosition = place.LocalPosition;
            SceneObject packed = new("Luggage") { luggage, luggage._picture, new SceneObject("Word") { luggage._word } };
            luggage._word.Object.IsActive = false;
            var cards = Boards.WordCards(232, 140, Enumerable.Range(0, Each).Select(i => (286 + i % 4 * 236f, 330 + i / 4 * 156f)));
            SceneObject[] packing = [clue.Object, cases.Object, packed];
            return Stage.Play(rounds with
            {
                Review = States.Presents(play, outro, cards, "End",
                    [new Hide([.. packing]), Voice.Say("Look how much both languages share!", es: "¡Mira cuánto se parecen!",
                        isAwaited: false)],
                    Call(cards, c => c.PresentPairs(pairsShown)), stay: true),
            }, picture.Mascot, cases.Ask(rounds, picture.Mascot.Asks("¿Qué maleta dice lo mismo?"),
                    "Which suitcase says the same as", es: "¿Qué maleta dice lo mismo que", skill, rounds.Item,
                    new Pick(skills, question, skill), new Pick(targets, question, right),
                    Call(s, s => s.DistractorsOf(question), wrong), Call(s, s => s.Shared(question), shared),
                    Call(s, s => s.LanguageOf(question), language), Call(cases, c => c.ReadIn(language)),
                    Call(cases, c => c.StandOut(shared)), Call(cases, c => c.DealAmong(skill, right, wrong)))
                .In(picture, clue.Of(rounds.Item), clue.Also("", rounds.Item, isSilent: true),
                    new(packed, Call(luggage, l => l.Unpack()), Call(luggage, l =>
                        l.Pack(rounds.Item))))).Append(cards.Object).Append(new("Outro") { outro });
        }, Questions(pairs).Silently())
            .Saying(SpokenLanguage.English, pairs.Select(row => row["english"])).Saying(SpokenLanguage.Spanish, pairs.Select(InSpanish));
        activity.Add(pictures);
        return activity;
    }

    /// <summary>The questions. Every second dataset goes from English to Spanish.</summary>
    static Questionnaire Questions(List<TableRow> pairs) => Questionnaire.OfDatasets(pairs.Chunk(Each).Select((set, dataset) =>
        set.Select((row, i) =>
    {
        var isSpanish = dataset % 2 == 0;
        string[] words = [.. set.Select(other => isSpanish ? other["english"] : InSpanish(other))];
        return new Question
        {
            SkillName = Skill, GivenWord = isSpanish ? InSpanish(row) : row["english"], GivenWordSpanish = isSpanish ? "yes" : "no",
            MatchingCognate = words[i], Distractor1 = words[(i + 2) % Each], Distractor2 = words[(i + 3) % Each],
            Distractor3 = words[(i + 5) % Each],
        };
    }).ToArray()));

    static bool Alike(TableRow row) => InSpanish(row) == row["english"];
    static bool FitsInLabel(TableRow row) => Math.Max(InSpanish(row).Length, row["english"].Length) <= 10;

    /// <summary>The Spanish word without its article.</summary>
    static string InSpanish(TableRow row) => row["spanish"][(row["spanish"].IndexOf(' ') + 1)..];
}
