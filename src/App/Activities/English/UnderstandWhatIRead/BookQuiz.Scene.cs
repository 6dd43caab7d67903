using System.Globalization;
using System.Text;
using static UnderstandWhatIRead;

namespace NV.Baker.English;

/// <summary>What is asked about a book, and what helps the child to answer.</summary>
static class BookQuiz
{
    const int LongestMeaning = 46;

    public static UWIRDatasetData About(BookText text, int dataset, string skill)
    {
        var guess = Table.Of("book-guesses").First(row => row["id"] == text.Id);
        var asked = text.Questions;
        return new()
        {
            BookNum = dataset,
            PreQuestions = [Question(guess["question"], [guess["answer_1"], guess["answer_2"], guess["answer_3"]])],
            MidQuestions = [Known(asked.Middle[0])], EndQuestions = [Known(asked.End[0])],
            Questions = [.. asked.Start.Concat(asked.Middle).Concat(asked.End).Select(Known),
                .. HasCard() ? [Word()] : (UWIRQuestionData[])[]],
        };

        // And meanings that are short enough for the answers.
        bool HasCard() => dataset >= 1000 && text.Glossary.Take(3).All(entry => entry.Definition.Length <= LongestMeaning);

        UWIRQuestionData Question(string question, string[] answers) =>
            new() { Question = question, Skill = skill, Answers = answers, PlaysQaAudio = "true" };

        UWIRQuestionData Known(BookQuestion known)
        {
            const string cover = "Look at the cover. ";
            var question = Question(known.Question, [known.Right, .. known.Wrong]);
            if (known.Question.StartsWith(cover, StringComparison.Ordinal)) question.StubQuestion = known.Question[cover.Length..];
            question.IncorrectPages = known.AnswerOnPage == 0 ? [new()] : [.. text.Pages[known.AnswerOnPage - 1].Lines
                .Select((_, line) => new UWIRFeedbackPage { PageNumber = known.AnswerOnPage, Box = 1, Line = line + 1 })];
            return question;
        }

        // What a word of the book means.
        UWIRQuestionData Word()
        {
            var word = text.Glossary[0];
            var question = Question($"What does “{word.Word}” mean?", [.. text.Glossary.Take(3).Select(entry => entry.Definition)]);
            (question.Type, question.GlossaryWord, question.GlossaryWordBox, question.HighlightOnFb) = ("vocabulary", word.Word, 1,
                [word.Word]);
            var page = Array.FindIndex(text.Pages, page => string.Join(' ', page.Lines).WordOccurrenceCount(word.Word) > 0);
            question.IncorrectPages = [new() { PageNumber = page + 1, Box = 1, Line = 1 }];
            return question;
        }
    }

    /// <summary>What is said about all books.</summary>
    public static ContentBundle Common()
    {
        var common = new ContentBundle("");
        foreach (var (name, text, _) in Instructions) common.AddVoice(name, text, SpokenLanguage.English);
        return common;
    }

    public static readonly (string Name, string Text, string InSpanish)[] Instructions =
    [
        ("uwir_1", "Let us talk about the book!", "¡Vamos a hablar del libro!"), ("uwir_16", "What do you think?", "¿Qué crees tú?"),
        ("uwir_17", "Here is a question.", "Aquí hay una pregunta."),
        ("uwir_21", "Tap the answer. You can look in the book.", "Toca la respuesta. Puedes mirar en el libro."),
        ("uwir_22", "Tap what you think.", "Toca lo que crees."),
        ("UWIR_26", "Read this page again.", "Lee otra vez esta página."),
        ("UWIR_27", "Read these pages again.", "Lee otra vez estas páginas."),
    ];

    /// <summary>What helps with the questions of a dataset, and the same in Spanish.</summary>
    public static IEnumerable<ContentBundle> Bundles(UWIRDatasetData quiz, int dataset)
    {
        const string root = "understandwhatiread/understandwhatiread_ds";
        ContentBundle english = new($"{root}.{dataset}"), spanish = new($"{root}_lang.spanish_{dataset}");
        for (var answer = 1; answer <= quiz.PreQuestions[0].Answers.Length; answer++)
        {
            english.AddVoice($"summary.pre.{answer}", "Let us read on and find out!", SpokenLanguage.English);
            spanish.AddVoice($"summary.pre.{answer}", "¡Vamos a seguir leyendo para averiguarlo!", SpokenLanguage.Spanish);
        }
        foreach (var (question, name) in quiz.Questions.Select((question, i) => (question, (i + 1).ToString(CultureInfo.InvariantCulture)))
            .Append((quiz.MidQuestions[0], "mid")).Append((quiz.EndQuestions[0], "end")))
        {
            var isCover = question.IncorrectPages[0].PageNumber == 0;
            var (help, spanishHelp) = isCover ? ("Look at the cover.", "Mira la portada.")
                : question.Type != "" ? ("See what the word means.", "Mira lo que quiere decir la palabra.")
                : ("Look in the book.", "Mira en el libro.");
            english.AddVoice("incorrectfb1." + name, "Not quite. " + help, SpokenLanguage.English);
            spanish.AddVoice("incorrectfb1." + name, "Todavía no. " + spanishHelp, SpokenLanguage.Spanish);
            english.AddVoice($"incorrectfb2.{name}a", "This is the answer.", SpokenLanguage.English);
            spanish.AddVoice($"incorrectfb2.{name}a", "Esta es la respuesta.", SpokenLanguage.Spanish);
            english.AddVoice("summary." + name, question.Answers[0], SpokenLanguage.English);
            english.AddPicture("feedbackicon." + name, isCover ? "icon-eye" : "icon-book");
            if (isCover) english.AddDrawing($"pagehighlight.{name}.1", Encoding.UTF8.GetBytes(AroundCover));
            if (PlaceInOrder(question.Question) is { } place)
                english.AddDrawing("graphicorganizer." + name, Encoding.UTF8.GetBytes(Order(place)));
        }
        return [english, spanish];
    }

    /// <summary>What is drawn around the cover, on a page of 800 × 600.</summary>
    const string AroundCover = """
        <svg xmlns="http://www.w3.org/2000/svg" width="800" height="600"><rect x="244" y="98" width="279" height="266" rx="24" fill="none"
        stroke="#FFC53D" stroke-width="12"/></svg>
        """;

    static int? PlaceInOrder(string question) => question.Contains("first", StringComparison.Ordinal) ? 0
        : question.Contains("the end", StringComparison.Ordinal) ? 2 : null;

    /// <summary>A story in three parts, one of which is asked for.</summary>
    static string Order(int asked)
    {
        string[] parts = ["first", "then", "end"];
        return $"""
            <svg xmlns="http://www.w3.org/2000/svg" width="348" height="84">{string.Concat(parts.Select((part, i) => $"""
                <rect x="{i * 122 + 2}" y="10" width="100" height="64" rx="18" fill="{(i == asked ? "#FFF3CF" : "#FFFDF7")}"
                stroke="{(i == asked ? "#D9A63A" : "#C9D2E0")}" stroke-width="3"/>
                <text x="{i * 122 + 52}" y="51" text-anchor="middle" font-family="Quicksand" font-weight="bold" font-size="26"
                fill="#23324A">{part}</text>
                {(i == 0 ? "" : $"""<path d="M{i * 122 - 16} 34 l9 8 l-9 8" fill="none" stroke="#7A5AF8" stroke-width="4"/>""")}
                """))}</svg>
            """;
    }
}
