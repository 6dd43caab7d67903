using NV.Activities;
using NV.Activities.BookBreak;
using NV.Activities.bookbreakcomprehension;
using NV.Activities.FindTheWord;
using NV.Common;
using NV.Engine;
using NV.Player;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

/// <summary>Words of books that are explained, however they are written and wherever they stand.</summary>
public sealed class BookWordsTests
{
    [Theory]
    [InlineData("storks ", 0, 1, "Storks")]
    [InlineData("GLIDE", 0, 1, "glide")]
    [InlineData("wing", 0, 1, "")]
    [InlineData("", 0, 1, "")]
    public void A_tapped_word_has_its_entry(string tapped, int occurrence, int page, string entry)
    {
        var machine = new StateMachine("Glossary");
        var book = new BookBreak { _glossaryFSM = machine };
        book.SetupGlossary(new() { Text = """
            [{"Storks": {"word": "Storks", "wordAudio": "w1", "pos": "noun", "definition": "birds", "definitionAudio": "d1"}},
             {"glide": {"word": "glide", "wordAudio": "w2", "pos": "verb", "definition": "fly", "definitionAudio": "d2", "image": "bird"}}]
            """ });
        Assert.Equal(entry != "", book.SetGlossaryWordDefinition(tapped, occurrence, page));
        Assert.Equal(entry, machine.Get<string>("Data/Word") ?? "");
        if (entry != "Storks") return;
        Assert.Equal(("w1_translation", "gloss_noun", ""), (machine.Get<string>("Data/WordTranslationAudioName"),
            machine.Get<string>("Data/PartOfSpeechAudio"), machine.Get<string>("Data/ImageName")));
    }

    /// <summary>Nobody would listen to its cross any more.</summary>
    [Fact]
    public void A_word_without_an_entry_closes_the_card_of_another()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("BookBreak", 2));
        application.Stepped.Play(3);
        var text = Scenes.FindAll<NV.Common.SmartText>().Single(text => text.Text.StartsWith("The Big Wig", StringComparison.Ordinal));
        Assert.True(IsOpenAfter("Wig"));
        Assert.False(IsOpenAfter("Big"));

        bool IsOpenAfter(string tapped)
        {
            SyntheticPointer.Click(SyntheticPointer.PlaceOf(text.WordFirstLetter_MiddleClickPoint(tapped, 0)));
            application.Stepped.Play(0.5);
            return Scenes.Find<NV.Books.GlossaryCard>() != null;
        }
    }

    /// <summary>Both come in the order of what suits a child best.</summary>
    [Fact]
    public void The_questions_after_a_book_are_for_those_who_get_the_book()
    {
        var grades = Catalogue.Load(BakedContent.Folder).Activities.ToLookup(activity => activity.Activity,
            activity => activity.DatasetGrades);
        Assert.Equal(grades["BookBreak"].Single(), grades["BookBreakComprehension"].Single());
    }

    /// <summary>It may not know any other one yet.</summary>
    [Fact]
    public void A_child_is_asked_about_the_book_that_it_has_read()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("BookBreak"));
        var books = Scenes.Find<RestingBook>()!._json.Text;
        Assert.True(application.Open("BookBreakComprehension"));
        var questions = Scenes.Find<BookBreakComprehension>()!._json.Text;
        Assert.All(JSONHelper.DatasetsIn(books), dataset => Assert.All(
            JSONHelper.GetDatasetQuestionData<BookBreakComprehension.BookBreakComprehensionQuestionData>(questions, dataset),
            asked => Assert.Equal(JSONHelper.GetDatasetQuestionData<RestingBook.BookData>(books, dataset)[0].Pages[0], asked.BookTitle)));
    }

    [Fact]
    public void Bold_words_are_touched_and_read_in_the_order_of_the_text()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("FindTheWord"));
        application.Stepped.Play(3);
        var script = Scenes.FindAll<FindTheWord>().Single();
        var text = Scenes.FindAll<FallingAcorns>().Single()._text;
        string[] words = [.. text.Children.Select(button => button.Name)]; // of any of the texts
        Assert.InRange(words.Length, 3, 9);
        var (all, end) = (text.Get<NV.Common.SmartText>()!.Text, 0);
        foreach (var word in words)
        {
            Assert.InRange(all.IndexOf(word, end, StringComparison.OrdinalIgnoreCase), end, all.Length);
            end = all.IndexOf(word, end, StringComparison.OrdinalIgnoreCase) + word.Length;
        }
        Assert.Same(text.Children[0], script.SetAccessibilityOrder(text));
        Assert.Equal(Enumerable.Range(-words.Length, words.Length),
            text.Children.Select(button => button.Get<NV.Managers.ScreenReaderElement>()!.ManualPositionOrder));
        Assert.Equal(words.Count(word => word == words[0]), script.WordOccurenceCount(text, words[0].ToUpperInvariant()));
        script.CallCorrect();
        Assert.Contains(Scenes.FindAll<StateMachine>().Single(machine => machine.Name == "Gameplay").Get<string>("clickedString"), words);
    }
}
