namespace NV.Baker.Tests;

static class Stars
{
    /// <summary>The child is asked how it liked the activity: <c>./run picture Stars 1 stars.png "tap:Star 4"</c>.</summary>
    [Recipe]
    static ProgramScene Build()
    {
        var play = new StateMachine("Play") { States = [new("Ask") { new OpenStudentRatingModule() }] };
        return new("Stars") { Art.Background("circus-tent"), play };
    }
}
