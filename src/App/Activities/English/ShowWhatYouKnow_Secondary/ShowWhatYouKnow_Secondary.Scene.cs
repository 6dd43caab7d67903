using NV.Activities.ShowWhatYouKnow_Secondary;

namespace NV.Baker.English;

static class ShowWhatYouKnow_SecondaryScene
{
    const string Skill = "Vocabulary";
    const float LongestSentence = 80, LongestWord = 13;

    /// <summary>Students choose the word that a sentence lacks, and the board of a station writes it there, letter by letter.</summary>
    [Recipe("6-12", Trains.Vocabulary)]
    static Activity ShowWhatYouKnow_Secondary() => Stage.Activity<ShowWhatYouKnow_Secondary>(questions: Questions(), play: s =>
    {
        Var<string> word = s.Text(q => q.TargetWord), wrong1 = s.Text(q => q.Distractor1), wrong2 = s.Text(q => q.Distractor2),
            sentence = s._gameplayFSM.Text("Sentence"), chosen = s._gameplayFSM.Text("Chosen");
        var (picture, board) = (new Sketch(), Board());
        var answers = picture.Answers("answer").Spoken();
        var test = answers.Ask(s, board, "Choose the missing word.", es: "Elige la palabra que falta.", s.Text(q => q.SkillName), sentence,
                Call(board, b => b.SentenceFor(word, wrong1, wrong2), sentence),
                Call(answers, a => a.Deal(s.Text(q => q.SkillName), word, wrong1, wrong2, "", "")))
            .AsTest(s).In([.. picture.Layers, board, picture.Mascot.Asks("Choose the missing word.")]);
        test.AfterLook(Call(answers, a => a.Chosen, chosen), Call(board, b => b.Turn(chosen)));
        return Stage.Play(s, picture.Mascot, test);
    });

    /// <summary>Makes the board with three rows of text, and flaps for the longest word.</summary>
    static FlapBoard Board()
    {
        const float Size = 44, Row = 86, Flap = 50;
        var flaps = Enumerable.Range(0, (int)LongestWord).Select(_ => Stage.Group("Flap", Art.Of("letter-flap", 78),
            Art.Of("letter-flap-turning", 78).Named("Turning"), Texts.Of("", Size))).ToArray();
        foreach (var flap in flaps) flap.Child("Turning")!.IsActive = false;
        Label[] before = [.. Lines()], after = [.. Lines()];
        var sentence = Texts.Of("");
        var board = new FlapBoard
        {
            _word = sentence.Get<Label>()!, _before = before, _after = after, _flaps = flaps, _flapWidth = Flap / Stage.PixelsPerUnit,
            _space = 12 / Stage.PixelsPerUnit, _rowWidth = 800 / Stage.PixelsPerUnit, _words = [.. Words().Select(word => word.Text)],
            _sentences = [.. Words().Select(word => word.Gapped)],
        };
        board._word.IsOn = false;
        Stage.Group("Sentence", [sentence, .. before.Concat(after).Select(text => text.Object), .. flaps]).At(640, 185).Reads().Add(board);
        return board;

        static IEnumerable<Label> Lines() => Enumerable.Range(-1, 3)
            .Select(row => Texts.Of("", Size, alignment: TextAlignment.Left).Beside(0, row * Row).Get<Label>()!);
    }

    static IEnumerable<VocabularyWord> Words() => VocabularyWord.English
        .Where(word => word.Grade is "6-8" or "9-10" or "11-12" && word.Text.Length <= LongestWord
            && word.Gapped.Length <= LongestSentence);

    static Questionnaire Questions() => Questionnaire.Of(Words().InGrades(word => word.Grade, 8).SelectMany(words => words)
        .Select(word => new ShowWhatYouKnow_Secondary.ShowWhatYouKnow_SecondaryQuestionData
        {
            SkillName = Skill, TargetWord = word.Text, Distractor1 = word.Wrong[0], Distractor2 = word.Wrong[1],
        }), each: 8).With<ShowWhatYouKnow_Secondary.ShowWhatYouKnow_SecondaryQuestionData>(
            q => [VocabularyWord.InEnglish(q.TargetWord).Gapped]);
}
