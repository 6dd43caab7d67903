using NV.Activities;
using NV.Activities.JuegoDePalabras;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public sealed class ChoiceBoardTests
{
    [Fact]
    public void Who_finds_one_word_after_another_has_a_choice_for_the_last_one_too()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("JuegoDePalabras"));
        var (board, play) = (Scenes.Find<ChoiceBoard>()!, Scenes.Find<JuegoDePalabras>()!._gameplayFSM);
        var open = new List<int>();
        for (var word = 1; word <= 4; word++)
        {
            Assert.True(application.Stepped.PlayUntil(() => play.ActiveStateName == $"Word {word}: Listen", 60));
            open.Add(board._cards.Count(card => card.Get<Clickable>()!.Enabled));
            SyntheticPointer.Click(board.RightCard.Object);
        }
        Assert.Equal([4, 3, 2, 4], open);
    }

    [Fact]
    public void Syllables_side_by_side_never_read_as_an_unfit_word()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ReboteDeSilabas"));
        var board = Scenes.Find<ChoiceBoard>()!;
        for (var deal = 0; deal < 30; deal++)
        {
            for (var dealing = board.DealAll("", "ta", ["ta", "te", "ti", "to", "tu"]); dealing.MoveNext();) { }
            string[] row = [.. board._cards.Where(card => card.Object.IsActive).OrderBy(card => card.Object.Position.X).Select(card => card.Word)];
            Assert.Equal(5, row.Length);
            Assert.False(UnfitWords.IsReadIn(row), string.Join(' ', row));
        }
    }

    /// <summary>Then come the answers that haven't been said yet; on a board they are part of the question.</summary>
    [Theory, InlineData("IdentifyRhymingWords", 1, 4), InlineData("PreAndPlacementTest", 26, 6)]
    public void Who_asks_for_the_question_again_while_the_answers_are_said_hears_it_to_its_end(string activity, int dataset, int count)
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open(activity, dataset));
        var heard = new List<(string Clips, double At, double Length)>();
        AudioManager.Instance!.AudioQueued += (_, sound) => heard.Add((string.Join(' ', sound.AudioToPlay.Select(clip => clip!.Name)),
            Clock.RealNow, sound.AudioToPlay.Sum(clip => clip!.Length)));
        for (; !application.Stepped.PlayUntil(() => heard.Count == 3, 8); heard.Clear()) // the question, and two answers
        {
            SyntheticPointer.Click(Scenes.Find<TestChoices>()!._answers[0].Object); // others are read
            SyntheticPointer.Click(NavBarManager.Instance!.NavbarNextButton.Object);
        }
        SyntheticPointer.Click(NavBarManager.Instance!.NavbarReplayInstructionButton.Object);
        application.Stepped.Play(10);
        Assert.Equal(count, heard.Count);
        Assert.StartsWith(heard[0].Clips, heard[3].Clips, StringComparison.Ordinal);
        Assert.All(heard.Skip(4), later => Assert.True(later.At >= heard[3].At + heard[3].Length, later.Clips));
    }
}
