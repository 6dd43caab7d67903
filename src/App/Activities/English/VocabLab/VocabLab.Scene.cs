using NV.Activities.VocabLabCheck;
using NV.Activities.VocabLabPractice;

namespace NV.Baker.English;

/// <summary>A laboratory in which the same words are met, practised and tested.</summary>
static partial class VocabLabScene
{
    const string Place = "word-lab", Skill = "Vocabulary";

    /// <summary>The child pours the word that means the same into the flask.</summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity VocabLabPractice() => Stage.Activity<VocabLabPractice>(Place, s =>
    {
        var (picture, word, meaning) = (new Sketch("practice"), s.Text(q => q.Target), s.Text(q => q.WordDefinitions));
        var (flask, asks) = (picture.Thing("flask", right: Motions.Becomes("round-flask-foam").After(0.8f)),
            picture.Mascot.Asks("Which means the same?", BubbleAt.Above, 310, above: 90));
        var tubes = Boards.Signs("test-tube#!word", 256, Pour, PourBack, Layouts.InARow(300, step: 187) with { HasShadows = false },
            count: 5)
            .Spoken();
        var pours = tubes.GoTo(picture.PlaceOn("flask", 790, 300), triesAll: true)
            .Ask(s, asks, "Which word means the same as", es: "¿Qué palabra significa lo mismo que",
                s.Text(q => q.SkillName), word, right: s.Text(q => q.TargetSynonym), s.Text(q => q.Distractor1Synonym),
                s.Text(q => q.Distractor2Synonym), s.Text(q => q.Distractor3Synonym), s.Text(q => q.Distractor4Synonym))
            .In([tubes, .. picture.Layers, flask.Of(word), flask.JoinsIn()]);
        pours.Remark = [Call(asks._bubble, b => b.Show(meaning)), Call(picture.Mascot, m => m.Say(meaning))];
        return Stage.Play(s, picture.Mascot, pours);
    }, Of(words => words.Select(word => new vocablabpracticeQuestionData
    {
        SkillName = Skill, Target = word.Word.Text, TargetSynonym = word.Synonym, WordDefinitions = word.Word.Meaning,
        Distractor1Synonym = word.Unlike[0], Distractor2Synonym = word.Unlike[1], Distractor3Synonym = word.Unlike[2],
    })));

    /// <summary>Tips over, while its word stays upright, and empties itself into what stands at its lower left.</summary>
    static IEnumerable<ClipKeys> Pour(Moving tube) => Pour(tube, from: 0.5f, until: 1.35f);

    /// <summary>Lets what a tube has poured come back.</summary>
    static IEnumerable<ClipKeys> PourBack(Moving tube) => Pour(tube, from: 0, until: 0.5f, (0.7f, Tilt), (0.9f, 0));

    const float Tilt = 100;

    static ClipKeys[] Pour(Moving tube, float from, float until, params (float, float)[] after)
    {
        Vector3 none = new(0, 0, 1), thin = new(1, 0, 1), whole = new(1);
        var stream = Art.Rope(13, "#BFE0FF", (0, 0), (-14, 10), (-17, 36), (-17, 128)).Beside(-124, 20);
        stream.LocalScale = none;
        tube.Body.AddBehind(stream);
        return
        [
            new AngleKeys(tube.Look, [(from, 0), (from + 0.2f, Tilt), .. after]),
            new ScaleKeys(stream, (from + 0.19f, none), (from + 0.2f, thin), (from + 0.35f, whole), (until, whole), (until + 0.15f, thin),
                (until + 0.16f, none)),
        ];
    }

    /// <summary>The child lays the missing word of a sentence under the microscope.</summary>
    [Recipe("3-5", Trains.Vocabulary, after: "VocabLabPractice")]
    static Activity VocabLabCheck() => Stage.Activity<VocabLabCheck>(Place, s =>
    {
        var picture = new Sketch("check");
        var view = picture.Sentence("view", 36, Dragging.GapOnLine(150, 50, 0));
        var (intro, phrase) = (picture.Mascot.Asks("…", most: 224), s.Text(q => q.BookIntroPhrase));
        var fills = picture.Answers("answer").Spoken().GoTo(picture.PlaceOn("microscope", 307, 453))
            .Ask(s, view, "Which word is missing?", es: "¿Qué palabra falta?", s.Text(q => q.SkillName), s.Text(q => q.Prompt),
                right: s.Text(q => q.Target), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2)).AsTest(s, fills: view)
            .In(picture, intro);
        fills.Skills = [.. fills.Skills, s.Text(q => q.SkillGroup)];
        // both are heard while the child may answer already
        var (asks, clip) = (fills.Ask.OfType<SayInstruction>().First(), s._gameplayFSM.Declare<AudioClip?>("IntroClip"));
        asks.Words = [clip, .. asks.Words];
        fills.Ask = [Call(intro, i => i.Clip, clip), .. fills.Ask];
        fills.AfterShow(Call(intro, i => i.Show(phrase)));
        return Stage.Play(s, picture.Mascot, fills);
    }, Of(words => words.Select(word => new vocablabcheckQuestionData
    {
        TypeOfDataset = "sentences", SkillName = Skill, SkillGroup = Skill, BookIntroPhrase = word.Intro, Prompt = word.Word.Gapped,
        Target = word.Word.Text, Distractor1 = word.Word.Beside(word.Gaps)[0], Distractor2 = word.Gaps[1],
    })));

    /// <param name="Gaps">What doesn't fit the word's gapped sentence.</param>
    /// <param name="Unlike">What doesn't mean the same; no other word has it, so that nothing can be told by what was right before.</param>
    sealed record LabWord(VocabularyWord Word, string Synonym, string Question, string[] Wrong, string Intro, string[] Gaps,
        string[] Unlike);

    /// <summary>Asks questions about the words of each dataset.</summary>
    static Questionnaire Of<T>(Func<LabWord[], IEnumerable<T>> ask) where T : notnull => Questionnaire.OfDatasets(
        Table.Beside("words").Datasets()
        .Select(rows => ask([.. rows.Select(row => new LabWord(VocabularyWord.InEnglish(row["Word"]), row["Synonym"], row["Question"],
            row.All("Wrong"), row["Intro"], row.All("Gap"), row.All("Unlike")))]).ToArray()));
}
