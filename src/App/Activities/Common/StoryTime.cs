namespace NV.Activities;

/// <summary>A story that can be told: what each page says, and its picture by name.</summary>
public sealed class Story
{
    public string Title = "";

    /// <summary>The activity and the dataset that have the same story, if there are any.</summary>
    public string Source = "";
    public string[] Pages = [], Pictures = [];

    /// <summary>The picture that is shown while questions are asked: those of the pages would give the answers away.</summary>
    public string Cover = "";
}

/// <summary>Tells a story page by page; what is read lights up.</summary>
public class StoryTime : Component
{
    const float Pause = 0.7f, Joy = 0.25f;

    internal Story[] _stories = [];
    internal Illustration _picture = null!;
    internal SmartText _text = null!;

    Story _story = new();

    /// <summary>Where the text is beside a picture, and how wide.</summary>
    (Vector3 Place, float Width)? _beside;

    /// <summary>Chooses a story by its title.</summary>
    /// <returns>How many pages it has.</returns>
    public int OpenTitle(string title) => Open(Array.FindIndex(_stories, story => story.Title.Says(title)) + 1);

    /// <summary>Chooses the story that the data name by its source, or else the one with that number.</summary>
    public int OpenSource(string source, int number) =>
        Array.FindIndex(_stories, story => source != "" && story.Source.Says(source)) is >= 0 and var known
            ? Open(known + 1) : Open(number);

    /// <summary>Takes a story from the data, with the pictures of pages that the scene knows.</summary>
    public int OpenPages(string[] pages) => Open(new Story
    {
        Pages = pages, Pictures = Array.ConvertAll(pages, page => _stories.Select(story =>
            story.Pictures.ElementAtOrDefault(Array.FindIndex(story.Pages, page.Says))).FirstOrDefault(picture => picture != null) ?? ""),
    });

    /// <summary>Chooses a story by its number, from 1.</summary>
    public int Open(int number) => Open(_stories.ElementAtOrDefault(number - 1) ?? new());

    int Open(Story story)
    {
        _story = story;
        _text.Object.IsActive = true;
        if (_story.Pages.Length > 0) Show(0);
        return _story.Pages.Length;
    }

    /// <summary>Shows a page, and reads it aloud to its end. Until then there is nothing to be repeated that would cut it off.</summary>
    public IEnumerator<Wait> Tell(int page)
    {
        NavBarManager.Instance.Live?.ForgetInstruction();
        yield return Show(page);
        yield return Start(SpokenText.Say(_story.Pages[page]));
        yield return Wait.Seconds(Pause);
    }

    /// <summary>Leaves room for answers beside the picture.</summary>
    public void Close()
    {
        _text.Object.IsActive = false;
        if (_story.Cover != "") _picture.Start(_picture.Show(_story.Cover));
    }

    public void Cheer() => _picture.Object.Jump(Joy);

    Routine Show(int page)
    {
        _text.Text = _story.Pages[page];
        TakeRoom(_story.Pictures[page] != "");
        return _picture.Start(_picture.Show(_story.Pictures[page]));
    }

    /// <summary>Gives the text its room: on a page without a picture that is the whole card.</summary>
    void TakeRoom(bool hasPicture)
    {
        var label = _text.TextComponent;
        var (place, width) = _beside ??= (_text.Object.LocalPosition, label.BoxSize.X);
        _text.Object.LocalPosition = hasPicture ? place : place with { X = 0 };
        label.BoxSize = label.BoxSize with { X = hasPicture ? width : width + 2 * place.X };
    }
}
