using NV.Activities.SilabasPracticaAvanzada;

namespace NV.Baker.Spanish;

static class SilabasPracticaAvanzadaScene
{
    /// <summary>
    /// The child drives to a billboard with a word that lacks a syllable, and learns to read and write syllables with two consonants.
    /// </summary>
    [Recipe("1-2", Trains.Letters)]
    static Activity SilabasPracticaAvanzada() => Stage.Activity<SilabasPracticaAvanzada>("coast-road#!palms,cactus,sun,moon", s =>
    {
        SceneObject Place(int x, int y) => new SceneObject("Place").At(x, y);
        SceneObject[] places =
        [
            s._middleSpawn = Place(640, 250), s._middleEnd = Place(640, 835), s._middleEndLeft = Place(240, 835),
            s._middleEndRight = Place(1040, 835), s._spawnDashLocator = Place(640, 252), s._endDashLocator = Place(640, 835),
            s._spawnULL = Place(622, 250), s._spawnLLL = Place(-640, 835), s._spawnULR = Place(628, 250), s._spawnLLR = Place(-420, 835),
            s._spawnURL = Place(652, 250), s._spawnLRL = Place(1700, 835), s._spawnURR = Place(658, 250), s._spawnLRR = Place(1920, 835),
        ];
        s.roadObjects = [Beside("road-cone", 110)];
        s.roadsideObjects = [Beside("road-palm", 460), Beside("road-cactus", 250), Beside("road-stand", 290), Beside("road-palm", 400)];
        var lights = Art.Of("billboard-light", 429).Named("Lights").Beside(0, -323);
        lights.IsActive = false;
        s.billboards = [Stage.Group("Billboard", Art.Of("billboard", 429).Beside(0, -323), lights)];
        s.roadDash = Stage.Group("Dash", Paper.Panel(26, 120, 6, "#FFFFFFB0"));
        SceneObject[] templates = [.. s.roadObjects, .. s.roadsideObjects, .. s.billboards, s.roadDash];
        foreach (var template in templates) template.IsActive = false;
        (s._acceleration, s._cruise) = (3000, 1400); // nobody likes to wait for a question

        (s._sunset, s._sun, s._moon) = (new("Sky"), new("Sun"), new("Moon"));
        SceneObject sun = Sinking("sun", s._sun), moon = Sinking("moon", s._moon);
        s.roadCurb = new("Curb");
        s._car = Art.Of("llama-car", 231);

        var mascot = Cast.Mascot(128).At(914, 68).With(s._car, Motions.Shake);
        var words = Texts.Fitting(44, 710, 124); // a passage may have several sentences
        words.Get<Label>()!.LineSpacing = 0.95f; // a syllable in its gap leaves the next line free
        var gap = Dragging.GapOnLine(130, 66, 0);
        var sentence = new GappedSentence { _word = words.Get<Label>()!, _gap = gap, _room = "nnnnnn" };
        Stage.Group("Sentence", words, gap).At(640, 195).Reads().Add(sentence);
        var syllables = Boards.Labels(124, 70, (422, 297), (566, 297), (710, 297), (854, 297)).GoTo(gap)
            .WithoutChecks(); // they would hide letters
        var asks = mascot.Asks("¿Qué sílaba falta?", BubbleAt.Left);
        var exercise = syllables.Ask(s, asks, "Which syllable is missing?", es: "¿Qué sílaba falta?", s.Text(q => q.SkillName),
            s.Text(q => q.Passage), Call(sentence, t => t.Show(s.Text(q => q.Passage))),
            Call(syllables, b => b.DealSeveral(s.Text(q => q.SkillName), s.Texts(q => q.CorrectSyllables),
                s.Texts(q => q.DistractorSyllables))));
        var syllable = s._gameplayFSM.Text("Syllable");
        exercise.BeforeShow(new Pick(s.Texts(q => q.CorrectSyllables), 0, syllable));
        exercise.AfterTell(Call(s, s => s.Light()));
        exercise.ReadBy(mascot, s._gameplayFSM, sentence, syllable);
        s._question = Stage.Group("Question", asks.Object, sentence.Object, syllables.Object);
        var rounds = (Rounds)s with { Next = question => Call(s, s => s.DriveTo(question)) };
        return
        [
            sun, moon, s._sunset, s._sun, s._moon, s.roadCurb, .. places, Stage.Group("Dashes", s.roadDash),
            Stage.Group("Road", [.. templates.SkipLast(1)]), s._car.At(640, 520), s._question,
            .. Stage.Play(rounds, mascot, exercise).Where(thing => thing.Parent == null),
        ];

        static SceneObject Beside(string thing, float height) => Stage.Group(thing, Art.Of(thing, height).Beside(0, -height / 2));

        static SceneObject Sinking(string part, SceneObject light)
        {
            var look = Art.Of("background-coast-road#" + part, 720).At(640, 360);
            look.Get<Sprite>()!.Order = -99;
            look.Add(new Sinks { _light = light });
            return look;
        }
    }, Questionnaire.Beside<SilabasPracticaAvanzadaQuestionData>().With(Table.Beside("questions")
        .Select(row => row["Passage"].Replace("…", row["CorrectSyllables"], StringComparison.Ordinal))));
}
