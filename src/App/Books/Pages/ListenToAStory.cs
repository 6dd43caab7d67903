namespace NV.Activities.DecodableBooks;

/// <summary>A book that is listened to; two steps of the progress come before it.</summary>
public class ListenToAStory : DecodableBookBase
{
    const int StepsBefore = 2;

    public int GetCurrentPageNumber() => CurrentPageNumber;

    public override IEnumerator<Wait> TurnNextPage()
    {
        TurnToPage(CurrentPageNumber + 1, true);
        ShowProgress(Math.Min(_highestCompletedPage + 1, NumberOfPages) + StepsBefore);
        return WaitForTurn();
    }
}
