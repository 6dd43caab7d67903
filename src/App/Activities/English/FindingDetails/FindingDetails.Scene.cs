using NV.Activities.FindingDetails;

namespace NV.Baker.English;

static class FindingDetailsScene
{
    /// <summary>
    /// The student finds the key details of a passage, which mend a vase, sorts others, and learns what matters in a text.
    /// </summary>
    [Recipe("3-12", Trains.Texts)]
    static Activity FindingDetails() => Stage.Activity<FindingDetails>(s => KeyDetails.Play(s, new()));
}
