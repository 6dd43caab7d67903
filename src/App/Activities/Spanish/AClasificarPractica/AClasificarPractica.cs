using NV.Activities;
using NV.Input;
using NV.Network.Cloud.Session;
using NV.Settings;

/// <summary>Nouns that belong to one of two articles.</summary>
public class AClasificarPractica : SortCourt
{
    public class AClasificarData
    {
        public List<AClasificarQuestion> Questions = [];
    }

    public class AClasificarQuestion
    {
        [Place] public int Number;
        [Needed] public string Word = "", Category = "";
        public string ArticleUsed = "";
    }

    const int MostCategories = 2;

    internal List<string> _categories = [];

    readonly AudioClip?[] _articles = new AudioClip?[MostCategories];

    public override void Setup(int dataset)
    {
        var questions = ParseJson<AClasificarData>(dataset).Questions;
        _categories = [.. questions.Select(question => question.Category).Distinct(Wording.Comparer)];
        foreach (var question in questions) question.Category = _categories.First(question.Category.Says);
        if (_categories is [var only]) // another dataset tells what a word could belong to besides
            _categories.AddRange(JSONHelper.Records<AClasificarData>(_json.Text).SelectMany(other => other.Questions)
                .Select(question => question.Category).Where(category => !category.Says(only)).Take(1));
        foreach (var category in _categories.Skip(MostCategories)) Log.Warning($"Dataset {dataset} has no ring for '{category}'.");
        questions.RemoveAll(question => _categories.IndexOf(question.Category) >= MostCategories); // nobody could put them anywhere
        if (SessionData.Instance.TimesThrough <= ProductSetting.Instance.TranslationFadeTimesThrough
            && SessionData.Instance.SupportLanguage == Language.English) _gameplayFSM.Set("playEnglishInstruction", true);
        var order = Enumerable.Range(0, questions.Count).ToList();
        order.Shuffle();
        foreach (var (i, k) in order.Index())
            SetupBouncyBall($"{k + 1}", questions[k].Word, questions[k].Category, true, i, questions[k].Category == _categories[0])
                .Get<BouncingBall>()?.Number = questions[k].Number;
        foreach (var (i, category) in _categories.Take(MostCategories).Index())
        {
            var ring = _dropZoneParent.Children[i];
            _dropRings.Add(ring);
            ring.Get<CorrectAnswer>()!.Id = category;
            ring.GetBelow<SmartText>()!.SetText(category, true);
            var used = questions.Find(question => question.Category == category)?.ArticleUsed ?? "";
            var article = "_" + (used != "" ? used : category);
            // "_un" is no "_una"
            _articles[i] = _associatedAudios.Find(clip => clip.Name.EndsWith(article, StringComparison.OrdinalIgnoreCase));
            _gameplayFSM.Set($"article{i + 1}", _articles[i]);
            _outroParent.Children[i].GetBelow<SmartText>()!.SetText(category, true);
        }
        _gameplayFSM.Set("numOptionsToSubmit", questions.Count);
    }

    public override bool OptionOnSubmitted(SceneObject submittedOption, SceneObject submittedRing)
    {
        _gameplayFSM.Set("correctAnswerIndex", _categories.IndexOf(submittedOption.Get<CorrectAnswer>()!.Id));
        return base.OptionOnSubmitted(submittedOption, submittedRing);
    }

    /// <summary>Says where a noun belongs: first the article, then the noun.</summary>
    internal override IEnumerator<Wait> SayWhere(SceneObject ball, SceneObject ring) =>
        SpokenText.Read((NameOf(ring), null), (ball.Get<DragTile>()!.Clip, null));

    internal override AudioClip? NameOf(SceneObject ring) => _articles.ElementAtOrDefault(_dropRings.IndexOf(ring));
}
