using AssetBundles;

namespace NV.Activities.WhatsTheStory;

/// <summary>A picture book that is read page by page, and then its story map: setting, character, problem and solution.</summary>
public class WhatsTheStory : Component
{
    /// <summary>What links to the glossary have before the word, whose spaces are written as "_".</summary>
    const string Reference = "ref_";

    /// <summary>What follows a word in the name of the clip that says it in the student's own language.</summary>
    internal const string Translation = "_translation";

    const int StepsBesidePages = 6, GlossarySlots = 4;
    const float TextDepth = -2.01f, PictureDepth = -0.01f;

    internal TextAsset Json = null!;
    internal StateMachine GameplayFsm = null!;
    internal SceneObject BookTextLeft = null!, BookTextRight = null!, Picture = null!;
    internal Sprite PageSpriteRenderer = null!;

    // By page, by word of the glossary, and by choice: the right one first.
    Picture?[] PageSprites = [];
    AudioClip?[] LeftPagesAudios = [], RightPageAudios = [], WordAudioL1 = [], WordAudioL2 = [], DefinitionAudio = [], SettingsAudio = [],
        CharacterAudio = [], ProblemAudio = [], SolutionAudio = [];
    TextAsset?[] LeftPageAudioJsons = [], RightPageAudioJsons = [];

    WhatsTheStoryDatasetData _data = new();

    public void Setup(int dataset)
    {
        _data = ParseJson(dataset);
        if (dataset % 2 == 0) SetupCompletedStoryMap();
        SetGlobalBookData();
        if (_data.BookData.Pages.Count == 0)
            Log.Error($"'{Json.Name}', dataset {dataset}: '{nameof(_data.BookData)}' has no '{nameof(_data.BookData.Pages)}'.");
        GameplayFsm.Set("progressLength", _data.BookData.Pages.Count + StepsBesidePages);
    }

    /// <summary>How many answers there are: one for each part of the map, and none without a story.</summary>
    public int Answers => _data.BookData.Pages.Count == 0 ? 0 : 4;

    public WhatsTheStoryDatasetData ParseJson(int dataset) => JSONHelper.GetDatasetRecord<WhatsTheStoryDatasetData>(Json.Text, dataset);

    public void SetupCompletedStoryMap()
    {
        var map = _data.CompletedStoryMapData;
        GameplayFsm.Set("completedTitle", map.Title);
        GameplayFsm.Set("completedSetting", map.Setting);
        GameplayFsm.Set("completedCharacter", map.Character);
        GameplayFsm.Set("completedProblem", map.Problem);
        GameplayFsm.Set("completedSolution", map.Solution);
    }

    /// <summary>The title of the whole story; that of the book where the dataset has no other.</summary>
    public string CompletedTitle => GameplayFsm.Get<string>("completedTitle") is { Length: > 0 } title ? title : _data.BookData.Title;
    /// <summary>The parts of the whole story, in the order of the board; "" for each that the dataset lacks.</summary>
    public string[] CompletedParts => [.. new[] { "Setting", "Character", "Problem", "Solution" }
        .Select(part => GameplayFsm.Get<string>("completed" + part) ?? "")];

    public void SetGlobalBookData()
    {
        var words = _data.BookData.GlossaryWords;
        GameplayFsm.Set("numGlossaryWords", words.Count);
        for (var i = 0; i < GlossarySlots; i++)
        {
            GameplayFsm.Set($"glossaryWord{i + 1}", words.ElementAtOrDefault(i)?.Word ?? "");
            GameplayFsm.Set($"glossaryWord{i + 1}Def", words.ElementAtOrDefault(i)?.Definition ?? "");
        }
        GameplayFsm.Set("title", _data.BookData.Title);
    }

    /// <summary>Loads the pictures and voices of the book. A picture is named after it, with the number of its page.</summary>
    public IEnumerator<Wait> LoadBook()
    {
        var (book, choices) = (_data.BookData, _data.MultipleChoiceData);
        var loading = new List<Func<bool>>();
        PageSprites = Load<Picture>(book.Pages.Select((_, page) => $"{book.Title} {page + 1}"));
        (LeftPagesAudios, LeftPageAudioJsons) = Voices(book.Pages.Select(page => page.LeftSideText));
        (RightPageAudios, RightPageAudioJsons) = Voices(book.Pages.Select(page => page.RightSideText));
        WordAudioL1 = Load<AudioClip>(book.GlossaryWords.Select(word => word.Word + Translation), isOptional: true);
        WordAudioL2 = Load<AudioClip>(book.GlossaryWords.Select(word => word.Word));
        DefinitionAudio = Load<AudioClip>(book.GlossaryWords.Select(word => word.Definition));
        SettingsAudio = Load<AudioClip>(choices.SettingMultipleChoice.All);
        CharacterAudio = Load<AudioClip>(choices.CharacterMultipleChoice.All);
        ProblemAudio = Load<AudioClip>(choices.ProblemMultipleChoice.All);
        SolutionAudio = Load<AudioClip>(choices.SolutionMultipleChoice.All);
        while (loading.Exists(isDone => !isDone())) yield return Wait.Frame;

        (AudioClip?[], TextAsset?[]) Voices(IEnumerable<string> texts) =>
            (Load<AudioClip>(texts), Load<TextAsset>(texts.Select(text => text == "" ? "" : text + ".json")));

        T?[] Load<T>(IEnumerable<string> names, bool isOptional = false) where T : Asset
        {
            string[] all = [.. names];
            var loaded = new T?[all.Length];
            foreach (var (i, name) in all.Index())
            {
                if (name == "") continue;
                var asset = AssetBundleManager.Instance!.LoadAssetAsync<T>(name, supressFileNotFound: isOptional);
                loading.Add(() =>
                {
                    if (!asset.IsComplete()) return false;
                    loaded[i] = asset.Result;
                    return true;
                });
            }
            return loaded;
        }
    }

    public void SetupPageData(int page)
    {
        var data = _data.BookData.Pages[page];
        GameplayFsm.Set("currentPageLeftText", Linked(data.LeftSideText, data.ClickableWord));
        GameplayFsm.Set("currentPageRightText", Linked(data.RightSideText, data.ClickableWord));
        GameplayFsm.Set("currentLeftPageAudio", LeftPagesAudios.ElementAtOrDefault(page));
        GameplayFsm.Set("currentRightPageAudio", RightPageAudios.ElementAtOrDefault(page));
        GameplayFsm.Set("currentLeftPageAudioJson", LeftPageAudioJsons.ElementAtOrDefault(page));
        GameplayFsm.Set("currentRightPageAudioJson", RightPageAudioJsons.ElementAtOrDefault(page));
        PageSpriteRenderer.Picture = PageSprites.ElementAtOrDefault(page);
        GameplayFsm.Set("morePages", page < _data.BookData.Pages.Count - 1);
        BookTextLeft.Position = new(data.LeftTextLocation, TextDepth);
        BookTextRight.Position = new(data.RightTextLocation, TextDepth);
        Picture.LocalPosition = new(data.PictureLocation, PictureDepth);
        Fit(BookTextLeft, data.LeftFontSize, data.LeftWidth);
        Fit(BookTextRight, data.RightFontSize, data.RightWidth);
    }

    /// <param name="glossaryWord">A word in lower case, or the id of a link.</param>
    public bool SetupGlossaryWordData(string glossaryWord)
    {
        if (glossaryWord.StartsWith(Reference, StringComparison.Ordinal)) glossaryWord = glossaryWord[Reference.Length..].Replace('_', ' ');
        var index = _data.BookData.GlossaryWords.FindIndex(word => word.Word.Says(glossaryWord));
        if (index < 0) return false;
        var entry = _data.BookData.GlossaryWords[index];
        GameplayFsm.Set("glossaryWord", entry.Word);
        GameplayFsm.Set("glossaryDefinition", entry.Definition);
        GameplayFsm.Set("glossaryPartofSpeach", $"({entry.PartOfSpeech})");
        GameplayFsm.Set("definitionAudio", DefinitionAudio.ElementAtOrDefault(index));
        GameplayFsm.Set("glossaryWordL1", WordAudioL1.ElementAtOrDefault(index));
        GameplayFsm.Set("glossaryWordL2", WordAudioL2.ElementAtOrDefault(index));
        return true;
    }

    /// <param name="type">"setting", "character", "problem" or "solution".</param>
    public void SetupQuestions(string type)
    {
        var choices = _data.MultipleChoiceData;
        var (question, audio) = type switch
        {
            "setting" => (choices.SettingMultipleChoice, SettingsAudio), "character" => (choices.CharacterMultipleChoice, CharacterAudio),
            "problem" => (choices.ProblemMultipleChoice, ProblemAudio), "solution" => (choices.SolutionMultipleChoice, SolutionAudio),
            _ => (null, []),
        };
        if (question == null) return;
        GameplayFsm.Set("correct", question.CorrectText);
        GameplayFsm.Set("distractor1", question.Distractor1);
        GameplayFsm.Set("distractor2", question.Distractor2);
        GameplayFsm.Set("correctAudio", audio.ElementAtOrDefault(0));
        GameplayFsm.Set("distractor1Audio", audio.ElementAtOrDefault(1));
        GameplayFsm.Set("distractor2Audio", audio.ElementAtOrDefault(2));
    }

    /// <summary>
    /// All words are looked for, in whatever case, before any becomes a link, so that none is found in what another one got.
    /// </summary>
    static string Linked(string text, List<WhatsTheStoryPageClickableWordData> words)
    {
        var tagged = new TaggedText(text);
        var written = words.Where(word => word.Word != "").SelectMany(word => tagged.Text.FindWordOccurrences(word.Word)
            .Select(found => (Text: found.Groups[1].Value, Word: word))).DistinctBy(form => form.Text).ToList();
        return tagged.Wrap(tagged.Text.FindPhrases([.. written.Select(form => form.Text)]).Where(found => IsWord(tagged.Text, found.Place))
            .Select(found => (found.Place, $"<link={Reference}{written[found.Phrase].Word.GlossaryBoxWord.Replace(' ', '_')}><b>")),
            "</b></link>");
    }

    static bool IsWord(string text, Range place) => !(place.Start.Value > 0 && char.IsLetterOrDigit(text[place.Start.Value - 1]))
        && !(place.End.Value < text.Length && char.IsLetterOrDigit(text[place.End.Value]));

    /// <summary>Gives a text its size and width; 0 keeps what the scene says.</summary>
    static void Fit(SceneObject text, float fontSize, float width)
    {
        if (text.GetBelow<Label>(withInactive: true) is not { } label) return;
        if (fontSize > 0) label.Size = fontSize;
        if (width > 0) label.BoxSize = label.BoxSize with { X = width };
    }
}
