namespace NV.Baker.English;

static class ReadingAceScene
{
    static readonly PassageText[] _passages = [.. Enumerable.Range(1, 5).Select(number => PassageText.Of($"en-g45-0{number}"))];

    /// <summary>
    /// The child answers questions of five kinds about a passage that it reads beside them, and learns to go back to the text for proof.
    /// </summary>
    [Recipe("4-5", Trains.Texts)]
    static Activity ReadingAce()
    {
        var play = new StateMachine("Gameplay");
        SceneObject title = Texts.Heading(""), start = Texts.Paragraph(""), picture = Texts.Figure("en-g45-01", 355),
            rest = Texts.Paragraph("");
        title.Add(new SmartText { _autoResizeCollider = false });
        var passage = Texts.ScrollCard(Stage.HalfCard, 580, title, start, picture, rest)
            .WithLoudspeaker(Stage.HalfCard, 580, start.Get<SmartText>()!, title.Get<SmartText>()!, rest.Get<SmartText>()!)
            .At(Stage.LeftX, 322);
        var sentences = Boards.AnswersInText<MultiSelectText>(396, 27, 44);
        var table = Boards.AnswerTable();
        var script = new ReadingAce
        {
            _json = "questions", _fsm = play, _titleText = title.Get<SmartText>()!, _passageText = start.Get<SmartText>()!,
            _passageText2 = rest.Get<SmartText>()!, _passageImage = picture.Get<Image>()!,
            _pictures = [.. _passages.Select(text => (Picture)text.Id)], _leftScrollManager = passage.GetBelow<UIScrollViewHelper>()!,
            _multiSelectTextManager = sentences, _tableManager = table,
            _toggleSelectHint = [Voice.Say("One answer is right. Tap it.")],
            _multiSelectHint = [Voice.Say("More than one answer is right. Tap them all.")],
            _orderableListHint = [Voice.Say("Drag the lines up and down until they are in order.")],
            _multiSelectTextHint = [Voice.Say("Tap the sentence in the text.")], _tableHint = [Voice.Say("Tap a box in each row.")],
        };
        var questions = AnswerSheets.Questions(script, sentences.Object, table.Object);
        script._scrollManager = questions.GetBelow<UIScrollViewHelper>()!;
        var mascot = Cast.Mascot(96);
        mascot.Object.At(100, 560);
        play.States = AnswerSheets.Asked(new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.Setup(dataset)), Next = group => Call(script, s => s.SetupQuestion(group)),
            Number = number => Call(script, s => s.NumberOf(number), number),
            Total = play.Int("NumberOfQuestions"),
        }, mascot, script, "Read the text. Then answer the question.",
        "Lee el texto. Luego responde la pregunta.",
            misses => [Call(script, s => s.LockIn(misses))]);
        return Stage.Activity("underwater-deep", script, play, Questions(), [passage, questions, mascot.Object])
            .HelpsIn(SpokenLanguage.Spanish, ("Which two does the text tell about?", "¿Qué dos cosas cuenta el texto?"),
                ("Put these in order. Start at the top.", "Pon esto en orden. Empieza arriba."),
                ("Tap the sentence that shows it.", "Toca la oración que lo muestra."),
                ("What do these words show in the text?", "¿Qué muestran estas palabras en el texto?"));
    }

    static Questionnaire Questions()
    {
        var untrue = Table.Beside("untrue").ToDictionary(row => row["Passage"]);
        var all = _passages.Select(passage => QuestionsAbout(passage, untrue[passage.Id]).ToList()).ToList();
        return Questionnaire.OfDatasets(all).Silently().WithEach(all.Zip(_passages, (set, passage) => set
            .SelectMany(question => SmartText.LinesOf(question.QuestionText).Concat(question.Answer.Split('|')))
            .Where(line => !line.StartsWith('{') && line.Any(char.IsLower))
            .Concat(SmartText.LinesOf(passage.Text).Prepend(passage.Title))));
    }

    /// <param name="untrue">What could be true of it, and isn't.</param>
    static IEnumerable<ReadingAce.ReadingAceQuestionData> QuestionsAbout(PassageText passage, TableRow untrue)
    {
        PassageQuestion[] literal = [.. passage.Questions.Where(question => question.Type == "literal")],
            inferential = [.. passage.Questions.Where(question => question.Type == "inferential")];
        var paragraphs = passage.Text.Split('\n');
        var first = Ask(1, "cctest_multchoice", literal[0].Question, OneOf(literal[0]));
        (first.PassageTitle, first.Text) = (passage.Title,
            $"{paragraphs[0]}[INLINE]{passage.Id}[INLINE]{string.Join("\n\n", paragraphs[1..])}");
        yield return first;
        yield return Ask(2, "cctest_multcorrect", "Which two does the text tell about?",
            $"{passage.Events[0]}|{passage.Events[^1]}||{untrue["First"]}|{untrue["Second"]}");
        yield return Ask(3, "cctest_dragtoorder", "Put these in order. Start at the top.", string.Join('|', passage.Events[..4]));
        yield return Ask(4, "cctest_selecttext", $"{inferential[0].Question}\nTap the sentence that shows it.",
            Marked(Array.Find(paragraphs, part => part.Contains(inferential[0].Proof, StringComparison.Ordinal))!, inferential[0].Proof));
        yield return Ask(5, "cctest_table", "What do these words show in the text?", WordsOf(passage));
        yield return Ask(6, "cctest_multchoice", literal[1].Question, OneOf(literal[1]));
        yield return Ask(6, "cctest_multchoice", inferential[1].Question, OneOf(inferential[1]));
    }

    static ReadingAce.ReadingAceQuestionData Ask(int group, string kind, string question, string answer) =>
        new() { GroupNumber = group, SkillName = kind, QuestionText = question, Answer = answer, TypeHint = "Y" };

    static string OneOf(PassageQuestion question) => $"{question.Right}||{string.Join('|', question.Wrong)}";

    /// <summary>Marks a paragraph so that every sentence can be chosen; the proof has a star.</summary>
    static string Marked(string paragraph, string proof) => string.Join(' ', paragraph.Sentences().Select(sentence =>
        paragraph[sentence] == proof ? $"{{*{proof}}}" : $"{{{paragraph[sentence]}}}"));

    /// <summary>The words for two kinds, for more of which there are no columns with large letters.</summary>
    static string WordsOf(PassageText passage)
    {
        string[] kinds = [.. passage.SignalWords.Select(word => word.Shows).Distinct().Take(2)];
        SignalWord[] words = [.. passage.SignalWords.Where(word => kinds.Contains(word.Shows)).Take(3)];
        kinds = [.. kinds.InChanceOrder("columns")]; // else the right boxes would lie on one line
        return $"{string.Join('|', words.Select(word => word.Word.ToLowerInvariant()))}||{string.Join('|', kinds)}||"
            + string.Join('|', words.Select(word => string.Concat(kinds.Select(kind => kind == word.Shows ? 'T' : 'F'))));
    }
}
