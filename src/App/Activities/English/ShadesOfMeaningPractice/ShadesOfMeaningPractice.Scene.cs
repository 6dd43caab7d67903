using NV.Activities.ShadesOfMeaningPractice;

namespace NV.Baker.English;

static class ShadesOfMeaningPracticeScene
{
    const string Skill = "Vocabulary";

    /// <summary>
    /// The child finds the word between a weak and a strong one for a pool of the hot springs, and then uses all these words in a text.
    /// </summary>
    [Recipe("2-4", Trains.Vocabulary)]
    static Activity ShadesOfMeaningPractice() => Stage.Activity<ShadesOfMeaningPractice>(skills: Skill, questions: Questions(), play: s =>
    {
        var (play, picture) = (s._gameplayFSM, new Sketch());
        Var<string> title = play.Text("PassageTitle"), passage = play.Text("ClozePassage"), option = play.Text("Option"),
            sentence = play.Text("Sentence"), between = s.Text(q => q.NewWord);
        Var<string[]> options = play.Declare<string[]>("ClozePassageOptions", []), words = play.Declare<string[]>("Offered", []);
        play.Text("BaseWord");
        var (filled, mascot) = (play.Int("FilledGaps"), picture.Mascot);

        var bather = picture.Thing("bather", right: Motions.Becomes("capybara-happy"));
        const string Say = "Which word is in between these two?";
        var (weak, strong) = (picture.Thing("weak"), picture.Thing("strong"));
        var pools = Tiles(250, 190).GoTo(Dragging.GapOnLine(210, 76, 0).At(641, 466))
            .Ask(s, mascot.Asks("Which one is in between?"), Say, es: "¿Qué palabra está en medio de estas dos?", Skill,
                between, right: between, among: words, Call(s, s => s.AllTexts("NewWord"), words))
            .In(picture, weak.Of(s.Text(q => q.BaseWord)), strong.Of(s.Text(q => q.MixWord)), bather.JoinsIn());
        pools.Ask = Voice.AsksWords(play, [weak, strong], Say, es: "¿Qué palabra está en medio de estas dos?"); // not the one in between

        var (text, paper) = Text();
        var tiles = Tiles(373, 560);
        var gaps = tiles.Ask(s, mascot.Asks("Which word is missing?"), "Which word is missing?", es: "¿Qué palabra falta?", Skill,
                sentence, Call(s, s => s.FilledGaps, filled), Call(s, s => s.Sentence, sentence), new Pick(options, filled, option),
                Call(text, t => t.Show(title, passage, options, filled)), Call(tiles, t => t.DealAmong(Skill, option, options)))
            .In(mascot, paper);
        gaps.BeforeTell(new Add(filled, 1), Call(text, t => t.Show(title, passage, options, filled)));

        return Stage.PlayOneOf(s.InOrder() with
        {
            Total = play.Int("QuestionsInAll"), CountQuestions = total => Call(s, s => s.AnswersInAll, total),
        }, mascot, play.Int("Kind"), pools, gaps);
    }).SharingWords();

    static Questionnaire Questions()
    {
        var questions = Table.Beside("questions");
        return Questionnaire.Beside<ShadesOfMeaningPractice.ShadesOfMeaningPracticeQuestionData>()
            .SayingOnly("BaseWord", "MixWord", "NewWord").With(questions.SelectMany(row =>
                NV.Activities.ShadesOfMeaningPractice.ShadesOfMeaningPractice.SentencesOf(row["ClozePassage"])));
    }

    static ChoiceBoard Tiles(float x, float y) => Boards.Labels(166, 72, (x, y), (x + 178, y), (x + 356, y), (x + 534, y)).Spoken();

    static (ClozeText Text, SceneObject Paper) Text()
    {
        SceneObject title = Texts.Title("", 36), words = Texts.Fitting(34, 860, 260);
        var text = new ClozeText { _title = title.Get<Label>()!, _text = words.Get<Label>()! };
        text._text.LineSpacing = 1.15f; // gaps of neighbouring lines stay apart
        var paper = Paper.Card(940, 350, 36, title.Beside(0, -132), words.Beside(0, 26)).Reads().At(640, 330);
        paper.Add(text);
        return (text, paper);
    }
}
