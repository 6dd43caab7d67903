/*
 * Ties GlossaryBook to a question type that adds nothing to GlossaryWordData.
 */
using NV.Books;

namespace NV.Activities.vamosaleer;

#pragma warning disable CS8981 // a name in lower case: content knows it by this one
public class vamosaleer : GlossaryBook<vamosaleerQuestionData>;
#pragma warning restore CS8981

public class vamosaleerQuestionData : GlossaryWordData;
