using NV.Activities;
using NV.Activities.RespondiendoALaLectura;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public class WritingDeskTests
{
    /// <summary>The arrow of the bar leaves the focus to the text. The next letter lies before the sheet.</summary>
    [Fact]
    public void Whoever_has_sent_an_answer_does_not_write_behind_the_next_letter()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("RespondiendoALaLectura"));
        var (desk, letter, next) = (Scenes.Find<WritingDesk>()!, Scenes.Find<LetterBehind>()!, NavButtons.CenterButton.Find()!);
        application.Stepped.Play(15);
        letter.Turn();
        PointerInput.ReportText("Esto es lo que pienso.");
        application.Stepped.Play(0.5);
        foreach (var box in desk._checklist) box.IsChecked = true;
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(next.Object));
        Assert.True(application.Stepped.PlayUntil(() => letter._letter.IsActive, 20));
        PointerInput.ReportText("Y…");
        application.Stepped.Play(0.5);
        Assert.Equal("", desk.Response);
    }
}
