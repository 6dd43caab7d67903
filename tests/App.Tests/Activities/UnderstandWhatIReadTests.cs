using NV.Activities;
using NV.Activities.DecodableBooks;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public sealed class UnderstandWhatIReadTests : IDisposable
{
    readonly SteppedApplication _application = new(BakedContent.Folder);

    public void Dispose() => _application.Dispose();

    [Fact]
    public void A_wrong_answer_opens_the_page_that_tells_more_and_lights_it()
    {
        var book = Open("mid");
        Assert.Equal(5, book.CurrentPageNumber);
        Tap("2");
        Assert.Equal(2, book.CurrentPageNumber);
        Tap(Scenes.FindAll<ChoiceCard>().First(card => !CorrectAnswer.IsRight(card.Object)).Object);
        _application.Stepped.Play(8);
        Assert.Equal(5, book.CurrentPageNumber);
        Assert.Contains("<mark", book.CurrentPage.TextBoxes[0].BoxSmartText.TextComponent.Text, StringComparison.Ordinal);
    }

    [Fact]
    public void Only_pages_that_have_been_read_can_be_opened()
    {
        var book = Open("MID");
        Tap("Later pages");
        Tap("8"); // the end begins before
        Assert.Equal(5, book.CurrentPageNumber);
        Tap("7");
        Assert.Equal(7, book.CurrentPageNumber);
        Tap("Earlier pages");
        Tap("1");
        Assert.Equal(1, book.CurrentPageNumber);
    }

    [Theory]
    [InlineData("Pre", 1, 0)]
    [InlineData("End", 1, 0)]
    [InlineData("Full", 4, 0)]
    [InlineData("of no book", 4, 0)]
    public void Each_part_of_the_book_has_its_questions(string segment, int questions, int page)
    {
        var book = Open(segment);
        Assert.Equal(page, book.CurrentPageNumber);
        Assert.Equal(questions, Scenes.FindAll<StateMachine>().Single(machine => machine.Name == "Gameplay").Get<int>("numQuestions"));
    }

    [Fact]
    public void Any_number_of_answers_and_of_lines_that_tell_more()
    {
        var book = Open("full");
        var quiz = Scenes.FindAll<UnderstandWhatIRead>().Single();
        var play = Scenes.FindAll<StateMachine>().Single(machine => machine.Name == "Gameplay");
        quiz._json = new() { Text = """
            {"1": {"Questions": [
              {"Question": "Who?", "Answers": ["Pam", "Dad"], "IncorrectPages": []},
              {"Question": "Who?", "Answers": ["right", "a", "b", "c", "d", "e", "f"], "IncorrectPages": [
                {"PageNumber": 4, "Box": 1, "Line": 1}, {"PageNumber": 4, "Box": 1, "Line": 2}, {"PageNumber": 6, "Box": 1, "Line": 1}]}]}}
            """ };
        quiz.ChooseSegment(1);
        Assert.Equal(["Dad", "Pam"], Answers(0));
        quiz.SetupFirstIncorrect();
        Assert.False(quiz.SetupNextFeedbackPage());
        Assert.True(play.Get<bool>("endPageFeedback"));

        var answers = Answers(1);
        Assert.Equal(4, answers.Count);
        Assert.Contains("right", answers);
        quiz.SetupFirstIncorrect();
        Assert.Equal(4, book.CurrentPageNumber);
        play.Set("endPageFeedback", false);
        Assert.Equal([false, false, true], Enumerable.Range(0, 3).Select(_ => quiz.SetupNextFeedbackPage()).ToList());
        Assert.Equal(6, book.CurrentPageNumber);
        using (var beyond = book.CurrentPage.ReadLine(0, 8)) Assert.False(beyond.MoveNext()); // there is no such text
        Assert.False(play.Get<bool>("endPageFeedback"));
        Assert.False(quiz.SetupNextFeedbackPage());
        Assert.True(play.Get<bool>("endPageFeedback"));

        List<string> Answers(int question)
        {
            quiz.Start(quiz.SetupQuestion(question));
            _application.Stepped.Play(1);
            return [.. quiz._choicesObject.GetAllBelow<SmartText>(withInactive: true).Select(text => text.Text).Where(text => text != "")
                .Order()];
        }
    }

    DecodableBook Open(string segment)
    {
        Assert.True(_application.Open("UnderstandWhatIRead", 1, new() { ["Segment"] = segment }));
        _application.Stepped.PlayUntil(() => Scenes.FindAll<ChoiceCard>().Any(), 20);
        _application.Stepped.Play(1);
        return Scenes.FindAll<DecodableBook>().Single();
    }

    void Tap(string read) => Tap(Scenes.FindAll<Clickable>().Single(button => button.Object.GetAllBelow<ScreenReaderElement>()
        .Any(element => element.Text == read) || button.Object.GetAllBelow<Label>().Any(label => label.Text == read)).Object);

    void Tap(SceneObject thing)
    {
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(thing));
        _application.Stepped.Play(0.5);
    }
}
