using NV.Books;

namespace NV.Activities.letsread;

public class LetsRead : GlossaryBook<LetsRead.letsreadQuestionData>
{
    public class letsreadQuestionData : GlossaryWordData;

    protected override void CarryForms(string[] forms)
    {
        base.CarryForms(forms);
        _gameplayFSM.Set<string[]>("GlossaryWordAsAppearsInTextToLower", [.. forms.Select(form => form.ToLowerInvariant())]);
    }
}
