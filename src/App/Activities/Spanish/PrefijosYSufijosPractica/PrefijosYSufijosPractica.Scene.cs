using NV.Activities.PrefijosYSufijosPractica;

namespace NV.Baker.Spanish;

static class PrefijosYSufijosPracticaScene
{
    /// <summary>What each affix does to a word, with an example that is never asked.</summary>
    static readonly (string Affix, string Rule)[] _rules =
    [
        ("des-", "Con «des» decimos lo contrario: desordenar es quitar el orden."),
        ("in-", "Con «in» decimos que no: un cuento increíble no se puede creer."),
        ("re-", "Con «re» decimos otra vez: repintar es pintar otra vez."),
        ("-ero", "El panadero hace pan, y en el azucarero está el azúcar."),
        ("-oso", "Con «oso» decimos que hay mucho: un lugar montañoso tiene muchas montañas."),
        ("-mente", "Con «mente» decimos cómo: hablar amablemente es hablar de un modo amable."),
        ("pre-", "Con «pre» decimos antes: la preventa es antes de la venta."),
        ("sub-", "Con «sub» decimos debajo: el subsuelo está debajo del suelo."),
        ("-able", "Con «able» decimos que se puede: lo lavable se puede lavar."),
        ("-dor", "Con «dor» decimos quién hace algo, o con qué se hace: un corredor corre, y un secador seca."),
        ("-ista", "Con «ista» decimos a qué se dedica alguien: el pianista toca el piano."),
        ("-ería", "Con «ería» decimos dónde se hace o se vende algo: en la panadería hay pan."),
        ("bi-", "Con «bi» decimos dos: un bimotor tiene dos motores."),
        ("tri-", "Con «tri» decimos tres: un trimotor tiene tres motores."),
        ("im-", "Antes de «p» y «b», «in» se convierte en «im»: lo improbable no es probable."),
        ("-al", "Con «al» decimos con qué tiene que ver algo: lo teatral tiene que ver con el teatro."),
        ("-azo", "Con «azo» decimos un golpe o algo muy grande: un codazo se da con el codo, y un perrazo es un perro enorme."),
        ("-dad", "Con «dad» decimos lo que algo tiene: lo que es húmedo tiene humedad."),
    ];

    /// <summary>
    /// The student catches the bull whose word fits a sentence, and learns what prefixes and suffixes do to words.
    /// </summary>
    [Recipe("3-5", Trains.Words)]
    static Activity PrefijosYSufijosPractica() => Stage.Activity<PrefijosYSufijosPractica>(s =>
    {
        var play = s._gameplayFSM;
        Var<string> said = play.Text("SaidSentence"), marked = play.Text("Marked");
        foreach (var text in (string[])["targetAffix", "sentenceCompleteWithBlank"]) play.Text(text);
        var picture = new Sketch();
        var bulls = picture.Answers("answer", Motions.Becomes("ranch-bull-caught"));
        s._wordTextObjects = bulls.Writable();
        var (sentence, rope) = (picture.Mascot.Tells(130), Art.Rope(10, "#E0A54E", (0, 0), (0, 0)).At(270, 168));
        var lasso = new Lasso { _rope = rope.Get<Line>()!, _bulls = bulls };
        rope.Add(lasso);
        var catches = bulls.Ask(s, sentence, "Which word fits?", es: "¿Qué palabra va aquí?", play.Text("skillName"), said,
            Call(lasso, l => l.Pull()), Call(s, s => s.SaidSentence, said), Call(s, s => s.SetupClickables()),
                Call(bulls, b => b.DealMarked()))
            .In(picture, rope).Fills(sentence, marked).Explained(picture.Mascot, play.Text("targetAffix"), _rules);
        catches.BeforeTell(Call(s, s => s.Marked, marked));
        (catches.Remark, catches.CanSkipRemark) = ([Call(picture.Mascot, m => m.Say(play.Text("sentenceCompleteNoBlank")))], true);
        catches.Meet = [Call(lasso, l => l.Catch())];
        catches.BeforeWrong(Call(lasso, l => l.Miss(play.Thing("Picked"))));
        return Stage.Play(s, picture.Mascot, catches);
    }, Questionnaire.Beside<PrefijosYSufijosPractica.prefijosysufijospracticaQuestionData>().SayingOnly("Target", "Distractor1",
        "Distractor2")
        .With<PrefijosYSufijosPractica.prefijosysufijospracticaQuestionData>(q => new[] { "…", q.Target }.Select(word =>
            GappedSentence.Of(q.SentenceBeforeBreak ?? "", q.SentenceAfterBreak ?? "").Replace("…", word)))
        .With(_rules.Select(rule => rule.Rule)));
}
