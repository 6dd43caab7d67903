using System.Text;
using NV.Books;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.MediaSet;
using Xunit;

namespace NV.App.Tests;

/// <summary>A built book whose content comes from a media server: a document, and a short clip for each name.</summary>
sealed class BookFixture : IDisposable
{
    const string Root = "bookdata_test";

    readonly ContentFixture _content = new();

    public BookFixture(bool isComic = false)
    {
        ActivityMetaManager.Instance!.ParseActivityMetaJson(
            $$"""{ "activityDetailsList": [{ "ActivityName": "{{Root}}", "SequenceName": "{{Root}}", "Datasets": [1], "Version": "v1" }] }""");
        ActivityMetaManager.Instance.PopulateActivityCollections();
        Scene = Scenes.Create("Book");
        Scene.Add(new("Sound") { new AudioManager(), new CuePointManager() });
        SceneObject next = Corner(3), previous = Corner(-3), swipes = new("Swipes") { new Clickable(), new SwipeInput() },
            pages = new("Pages"), text = new("Text") { new Label(), new SmartText(), new Clickable() },
                number = new("Number") { new Label(), new SmartText() };
        var templates = new SceneObject("Templates") { text, number };
        templates.IsActive = false;
        Book = isComic ? new ComicFactory() : new BookFactory();
        (Book._nextPage, Book._previousPage, Book._swipeDetector, Book._pageParent, Book._textPrefab, Book._pageNumberPrefab) =
            (next.Get<Clickable>()!, previous.Get<Clickable>()!, swipes.Get<SwipeInput>()!, pages, text, number);
        (Book.NextPageCurl, Book.PreviousPageCurl) = (next, previous);
        Scene.Add(new("Main Camera") { new Camera() });
        Scene.Add(new("Corners") { next, previous, swipes });
        Scene.Add(new("Book") { Book, new WaitForLoading(), pages, templates });
        Step();

        static SceneObject Corner(float x) => new("Corner") { new Clickable(), new BoxCollider(1, 1) };
    }

    public Scene Scene { get; }
    public BookFactory Book { get; }
    public SteppedRun Stepped => _content.Stepped;
    public List<string> Log => _content.Log;

    /// <summary>Each page is an array of elements, or a text.</summary>
    public static string Document(string settings, params string[] pages) =>
        $$"""{ {{settings}} "Pages": [{{string.Join(", ", pages.Select(page => page.StartsWith('[') ? page : $"[{Words(page)}]"))}}] }""";

    public static string Words(string text) => $$"""{ "Type": "Text", "FontSize": 3, "Bounds": { "X": 4, "Y": 0 }, "Text": "{{text}}" }""";

    /// <summary>Answers whether the book was built.</summary>
    public bool Build(string document, string boldWords = "", params string[] clips)
    {
        using var stream = new MemoryStream();
        new AudioClip("", new float[OpusSound.Rate / 2], 1, OpusSound.Rate).Write(stream);
        _content.Serve(Root, new BundleFile($"{Root}/{Root}_common", [], [.. clips.Select(clip => new BundleItem(clip, nameof(AudioClip),
            stream.ToArray()))]),
                new BundleFile($"{Root}/{Root}_ds.1", [], [new("bookdata", nameof(TextAsset), Encoding.UTF8.GetBytes(document))]));
        var (isBuilt, loading) = (false, Book.Get<WaitForLoading>()!);
        loading.IsDone = false;
        Book.BuildBook("test", 1, false, boldWords, () => isBuilt = true);
        Assert.True(Stepped.PlayUntil(() => loading.IsDone, 10), "the loading screen stays");
        return isBuilt;
    }

    public void Step() => Stepped.Frame();

    /// <summary>Runs a turn or a reading to its end; answers how many seconds that took.</summary>
    public double Run(IEnumerator<Wait> steps)
    {
        var (begun, routine) = (Clock.Now, Book.Start(steps));
        Assert.True(Stepped.PlayUntil(() => routine.IsDone, 60), "it never ends");
        return Clock.Now - begun;
    }

    /// <summary>The pages that can be seen, each with its place.</summary>
    public string Shown => string.Join(' ', Book.GetPages().Index().Where(page => page.Item.IsActive)
        .Select(page => FormattableString.Invariant($"{page.Index}@{page.Item.LocalPosition.X}")));

    public void Dispose() => _content.Dispose();
}
