using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Player;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

public class PutItInOrderTests
{
    /// <summary>The third dataset has its first page in place from the start.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void A_solved_page_can_be_heard_once_the_story_has_been_told(int dataset)
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("PutItInOrder", dataset));
        var (isComplete, heard) = (false, 0);
        GlobalEventManager.Instance!.ActivityComplete += (_, _) => isComplete = true;
        AudioManager.Instance!.AudioQueued += (_, sound) => heard += sound.AudioToPlay.Count(clip => clip?.Name == "page-b1");
        AutomationManager.Instance!.IsOn = true;
        Assert.True(application.Stepped.PlayUntil(() => heard == 1, 60)); // the second story is told
        AutomationManager.Instance.IsOn = false;
        TapFirst();
        Assert.Equal(1, heard);
        Assert.True(application.Stepped.PlayUntil(() => isComplete && !AudioManager.IsListenedTo, 30));
        TapFirst();
        Assert.Equal(2, heard);

        void TapFirst()
        {
            SyntheticPointer.Click(SyntheticPointer.PlaceOf(Scenes.FindObject("first")!));
            application.Stepped.Frame();
        }
    }

    [Theory]
    [InlineData(0, 1, 2, 0)] // last, first, next: the second page is fixed, then come the third and the first
    [InlineData(1, 2, 0, 1)] // next, last, first
    public void For_the_youngest_only_two_pages_are_left_to_be_put_in_order(int pageSwitch, int fixedPage, int next, int last)
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        play.Int("pageSwitch", pageSwitch);
        var (pages, boxes) = (Things<Dragable>(), Things<DropZone>());
        var board = new DragMultipleChoice { _draggables = [pages[fixedPage], pages[next], pages[last]], _locations = [.. boxes],
            _shuffleChoices = false };
        test.Scene.Add(new SceneObject("board") { board });
        var script = new PutItInOrder { _gamePlayFSM = play, _sortingPagesLFN = board, _sortingPagesNLF = board, _targetBoxesLFN = boxes,
            _targetBoxesNLF = boxes, _dragablePagesLFN = pages, _dragablePagesNLF = pages };
        script.SetForPreK();
        Assert.Equal((false, false), (boxes[0].IsOn, pages[fixedPage].IsOn));
        board.SetChoice(pages[next], boxes[1], 0);
        board.SetChoice(pages[last], boxes[2], 1);
        Assert.True(board.AreAllCorrect());

        List<T> Things<T>() where T : Component, new() => [.. Enumerable.Range(0, 3)
            .Select(i => test.Scene.Add(new SceneObject($"{typeof(T).Name} {i}") { new T() }).Get<T>()!)];
    }
}
