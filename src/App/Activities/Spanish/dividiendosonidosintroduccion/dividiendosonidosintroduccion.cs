/*
 * Supplies an activity about splitting words into sounds with its question fields, each tied to a
 * named variable, while SplitIntroduction does the running.
 */
namespace NV.Activities.dividiendosonidosintroduccion;

#pragma warning disable CS8981 // a name in lower case: content knows it by this one
public class dividiendosonidosintroduccion : SplitIntroduction<dividiendosonidosintroduccion.dividiendosonidosintroduccionQuestionData>
#pragma warning restore CS8981
{
    protected override string PartName => "sound";

    public class dividiendosonidosintroduccionQuestionData
    {
        [Variable("questionNumber")] public int QuestionNumber;
        [Variable("targetWord")] public string TargetWord = "";
        [Variable("numSounds", IsNumber = true)] public string NumberOfSounds = "";
        /// <summary>
        /// The attribute applies to each of the five fields, so all share the name "sounds".
        /// </summary>
        [Variable("sounds")] public string Sound1 = "", Sound2 = "", Sound3 = "", Sound4 = "", Sound5 = "";
    }
}
