using NVEAutomation;

/// <summary>Two forms of a verb, each as a pronoun, a stem and an ending.</summary>
public class AConjugarIntroduccion : Component
{
    /// <summary>How many characters of tags stand before the ending, besides the stem.</summary>
    const int Tags = 23;

    internal TextAsset _json = null!;
    internal StateMachine _gamePlayFsm = null!;

    /// <summary>The stem and the ending of the form on one side.</summary>
    /// <param name="side">"left" or "right".</param>
    public string[] PartsOf(string side)
    {
        string form = _gamePlayFsm.Get<string>(side + "VerbClean") ?? "", ending = _gamePlayFsm.Get<string>(side + "Ending") ?? "";
        return [form[..^ending.Length], ending];
    }

    /// <summary>How many forms there are to look at: two at most.</summary>
    public int Forms { get; private set; }

    /// <summary>What the activity is about, shown with its own verb: both forms, whose endings stand out.</summary>
    public string Example => ExampleOf(_gamePlayFsm.Get<string>("targetVerb") ?? "", new[] { "left", "right" }.Take(Forms)
        .Select(side => (Pronoun: _gamePlayFsm.Get<string>(side + "Pronoun"), Parts: PartsOf(side)))
        .Select(form => $"{form.Pronoun} {form.Parts[0]}{form.Parts[1].InGreen()}"));

    internal static string ExampleOf(string verb, IEnumerable<string> forms) =>
        (verb == "" ? "" : $"{char.ToUpperInvariant(verb[0])}{verb[1..]}: ") + string.Join(", ", forms) + ". Solo cambia el final.";

    /// <summary>The left form and, if there is one, the right one; null where the data has no such dataset.</summary>
    public ACI_Questions? ParseJson(int dataset)
    {
        var questions = JSONHelper.GetDatasetQuestionData<ACI_Question>(_json.Text, dataset, nameof(AConjugarIntroduccion));
        if (questions is not [var left, .. var others]) return null;
        var ofVerb = others.Where(other => other.TargetVerb == "" || other.TargetVerb.Says(left.TargetVerb)); // what differs is the ending
        return new() { Question = [left, .. ofVerb.Take(1)] };
    }

    public void SetupData(int dataset)
    {
        if (ParseJson(dataset) is not { Question: [var left, ..] forms })
        {
            Log.Error($"'{_json.Name}' has no forms in dataset {dataset}.");
            return;
        }
        Forms = forms.Count;
        var right = forms.ElementAtOrDefault(1) ?? new();
        _gamePlayFsm.Set("targetVerb", left.TargetVerb);
        Show("left", left);
        Show("right", right);
        _gamePlayFsm.Set("skill1Name", left.Skill);
        _gamePlayFsm.Set("skill2Name", right.Skill);
        _gamePlayFsm.Set("isAutomationManagerEnabled", AutomationManager.Instance.Live is { IsOn: true });
    }

    void Show(string side, ACI_Question form)
    {
        _gamePlayFsm.Set(side + "Verb", $"<link=0>{form.Stem}</link><link=1>{form.Ending}</link>");
        _gamePlayFsm.Set(side + "VerbClean", form.Stem + form.Ending);
        _gamePlayFsm.Set(side + "Pronoun", form.Pronoun);
        _gamePlayFsm.Set(side + "Ending", form.Ending);
        _gamePlayFsm.Set(side + "EndingIndex", form.Stem.Length + Tags);
        _gamePlayFsm.Set(side + "Occurrence", form.Stem.Contains(form.Ending, StringComparison.Ordinal) ? 1 : 0);
    }
}

public class ACI_Questions
{
    public List<ACI_Question> Question = [];
}

public class ACI_Question
{
    public int QuestionNumber;
    public string Skill = "", Pronoun = "";

    /// <summary>The verb; only the left form has to name it.</summary>
    public string TargetVerb = "";
    [Needed] public string Stem = "", Ending = "";
}
