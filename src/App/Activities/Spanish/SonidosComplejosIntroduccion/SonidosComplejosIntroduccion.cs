namespace NV.Activities.SonidosComplejosIntroduccion;

/// <summary>The first question of a dataset tells all about the letters that it introduces.</summary>
public class SonidosComplejosIntroduccion : DatasetScript<SonidosComplejosIntroduccion.SonidosComplejosIntroduccionQuestionData>
{
    protected internal override string? CountVariable => null;
    protected internal override int AnswersPerQuestion => 3;
    public override int AnswersInAll => _datasetData.Length == 0 ? 0 : AnswersPerQuestion;

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        TellGaps();
    }

    /// <summary>The letters as one step of the introduction shows them; where it has none of its own, as any other does.</summary>
    /// <param name="step">0 introduces them, 1 and 2 ask for them, and 3 has them beside each question.</param>
    public string LettersOf(int step)
    {
        var letters = _gameplayFSM.Get<string[]>("InstructLetters") ?? [];
        return letters.ElementAtOrDefault(step) is { Length: > 0 } own ? own : letters.FirstOrDefault(text => text != "") ?? "";
    }

    /// <param name="part">Counts the questions, from 0 on.</param>
    public string LettersAskedIn(int part) => LettersOf(Math.Min(part + 1, 2));

    /// <summary>A wrong word for a question, out of two: its own, or any others.</summary>
    public string WrongIn(int part, int which)
    {
        var all = _gameplayFSM.Get<string[]>("Distractors") ?? [];
        string[] own = [.. all.Skip(2 * part).Take(2)];
        return own.Concat(all).Where(word => word != "").Distinct().ElementAtOrDefault(which) ?? "";
    }

    protected override bool MayLack(string field) => true; // each question needs a word of its own

    public class SonidosComplejosIntroduccionQuestionData
    {
        /// <summary>The letters as the steps of the introduction show them.</summary>
        [Variable("InstructLetters", OfFirst = true)]
        public string? Instruct1Letters, Instruct3Letters, Instruct4Letters, ConveyorDisplayLetters;

        /// <summary>The words with the letters.</summary>
        [Variable("Targets", OfFirst = true)] public string Target1 = "", Target2 = "", Target3 = "";
        /// <summary>The words without the letters, two for each target.</summary>
        [Variable("Distractors", OfFirst = true)]
        public string? Distrator1, Distrator2, Distrator3, Distrator4, Distrator5, Distrator6;

        public string? TargetLetters;
        [Variable(OfFirst = true)] public int TargetLetterLengthMinusOne => (TargetLetters ?? "").Length - 1;

        /// <summary>The words with '_' for each of the letters.</summary>
        [Variable("WordsWithBlanks", OfFirst = true)]
        public string? BlankTargetWord1, BlankWord2WithBlanks, BlankWord3WithBlanks;
    }
}
