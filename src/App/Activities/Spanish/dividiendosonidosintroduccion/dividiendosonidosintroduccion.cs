namespace NV.Activities.dividiendosonidosintroduccion;

#pragma warning disable CS8981 // a name in lower case: content knows it by this one
public class dividiendosonidosintroduccion
#pragma warning restore CS8981
    : SplitIntroduction<dividiendosonidosintroduccion.dividiendosonidosintroduccionQuestionData>
{
    protected override string PartName => "sound";

    protected override (int, string, string, string[]) Read(dividiendosonidosintroduccionQuestionData question)
    {
        List<string> sounds = [question.Sound1, question.Sound2, question.Sound3];
        if (question.Sound4 != "") sounds.Add(question.Sound4);
        if (question.Sound4 != "" && question.Sound5 != "") sounds.Add(question.Sound5);
        return (question.QuestionNumber, question.TargetWord, question.NumberOfSounds, [.. sounds]);
    }

    public class dividiendosonidosintroduccionQuestionData
    {
        public int QuestionNumber;
        public string TargetWord = "", NumberOfSounds = "";
        public string Sound1 = "", Sound2 = "", Sound3 = "", Sound4 = "", Sound5 = "";
    }
}
