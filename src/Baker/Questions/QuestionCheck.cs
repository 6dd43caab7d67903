namespace NV.Baker;

/// <summary>Finds rows of a table that a scene can't ask as they are: a text or a picture is missing, an answer is there twice.</summary>
static class QuestionCheck
{
    /// <param name="hasPicture">Whether the activity brings a picture of that name along.</param>
    public static IEnumerable<string> Find(Activity activity, Func<string, bool> hasPicture)
    {
        var components = activity.Roots.SelectMany(root => root.GetAllBelow<Component>(withInactive: true)).ToList();
        if (activity.Questions is not { } questions || components.OfType<DatasetScript>().FirstOrDefault() is not { } script) yield break;
        var deals = components.OfType<StateMachine>().SelectMany(machine => machine.States).SelectMany(state => state.Actions)
            .OfType<CallMethod>().Where(call => call is { Target: ChoiceBoard, Method: nameof(ChoiceBoard.Deal) }).ToList();
        foreach (var (place, said) in questions.Rows)
        {
            var (question, apply) = JsonRecord.Parse(said.ToJsonString(), script.QuestionType);
            apply();
            foreach (var field in script.Missing(question).Where(script._used.Contains)) yield return $"{place}: '{field}' is empty: declare it `string?` if it may be.";
            foreach (var sound in question.GetType().GetFields().Select(field => field.GetValue(question)).OfType<string>())
                if (questions.AsksForSound(sound) && LetterSounds.IsUnknown(sound))
                    yield return $"{place}: '{sound}' is no sound of `src/Baker/Tables/sounds.tsv`.";
            foreach (var deal in deals)
            {
                var answers = deal.Arguments.Skip(1).Select(answer => TextOf(answer, script, question)).Where(text => text != "").ToList();
                foreach (var twice in answers.GroupBy(text => text).Where(same => same.Count() > 1))
                    yield return $"{place}: the answer '{twice.Key}' is there twice.";
                if (HasPictures(deal) && !deals.Exists(other => !HasPictures(other) && other.Arguments.SequenceEqual(deal.Arguments)))
                    foreach (var answer in answers.Where(text => !hasPicture(text)))
                        yield return $"{place}: there is no picture for '{answer}': add it to `src/Baker/Tables/words.tsv`.";
            }
        }

        static bool HasPictures(CallMethod deal) => ((ChoiceBoard)deal.Target)._cards is [{ _picture: not null }, ..];
    }

    /// <summary>Finds words that nobody may see, also those that a part of a word is by itself.</summary>
    public static IEnumerable<string> FindUnfit(Activity activity, SpokenLanguage language)
    {
        const string Lists = "(`src/App/Text/UnfitWords`)";
        var code = language.Code();
        var shown = activity.Roots.SelectMany(root => root.GetAllBelow<Label>(withInactive: true)).Select(label => label.Text)
            .Concat(activity.Questions?.Shown ?? []).Concat(activity.Questions?.Completed ?? [])
            .Concat(activity.Tests.Select(section => JsonRecord.Write(section)));
        foreach (var unfit in shown.Select(text => UnfitWords.FindIn(text, code)).OfType<string>().Distinct())
            yield return $"nobody may see '{unfit}' {Lists}: take another word.";
        foreach (var (parts, areWhole) in activity.Questions?.PartsOfWords ?? [])
            if (UnfitWords.FindPart(parts, code) is { } part)
                yield return $"nobody may see or hear '{part}' of '{string.Join('-', parts)}' alone {Lists}: ask another word.";
            else if (areWhole && !UnfitWords.MayBeParted(parts, code))
                yield return $"nobody may read some parts of '{string.Join('-', parts)}' side by side {Lists}: ask another word.";
    }

    /// <summary>What a variable of the scene holds while that question is asked; empty if something else writes it.</summary>
    static string TextOf(Var? variable, DatasetScript script, object question)
    {
        if (variable is not { IsLiteral: false }) return variable?.Boxed as string ?? "";
        var written = script.Variables.FirstOrDefault(known => known is { OfAll: false, OfFirst: false } && known.Name == variable.Name);
        var field = Array.Find(question.GetType().GetFields(), field => DatasetScript.VariableOf(field.Name) == variable.Name);
        return (written?.ValueIn(question) ?? field?.GetValue(question)) as string ?? "";
    }
}
