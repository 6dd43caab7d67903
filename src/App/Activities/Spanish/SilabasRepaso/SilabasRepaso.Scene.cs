using NV.Activities.silabasrepaso;

namespace NV.Baker.Spanish;

static class SilabasRepasoScene
{
    /// <summary>
    /// The child shoots a coconut at the crate with the first or last syllable of a word, and learns to hear which syllables it has.
    /// </summary>
    [Recipe("1-2", Trains.Letters)]
    static Activity SilabasRepaso() => Stage.Activity<SilabasRepaso>(questions: Questions(), play: s =>
    {
        var picture = new Sketch();
        var crates = picture.Answers("answer", Motions.Becomes("crate-burst"));
        SceneObject[] stack = [.. new[] { 404, 522, 640, 758, 876 }.Select(x => Art.Of("crate", 118).At(x, 355))];
        foreach (var crate in stack) crate.Add(new BoxCollider());
        foreach (var crate in stack.Concat(crates._cards.Select(card => card.Object)))
        {
            var weight = new Weight { IsOn = false };
            crate.Add(weight);
            crate.Add(new Crate { rb = weight, _masterScript = s, isTopCrate = crate.Get<ChoiceCard>() != null });
        }
        var sling = Sling(s);
        crates.Object.Add(crates._way = new SlingWay { _script = s, _carried = s._coconut, _seconds = 0.4f });
        var letters = Texts.Fitting(54, 280);
        var word = new WordPicture { _picture = new() { Size = new(80 / Stage.PixelsPerUnit) }, _word = letters.Get<Label>()! };
        var solved = Stage.Group("Solved", Paper.Panel(420, 96, 30), new SceneObject("Picture") { word._picture }.Beside(-140, 0),
            letters.Beside(50, 0));
        solved.Add(word);
        SceneObject ground = new("Ground") { new BoxCollider(16, 1), new Weight { _isFixed = true } };
        var play = s._gameplayFSM;
        var (location, text) = (play.Int("Location"), play.Text("Solved"));
        Layer[] place = [.. picture.Layers, .. stack, sling, ground.At(640, 474)];
        Exercise[] exercises = [Asks("¿Cómo empieza …?", "Tap the syllable at the beginning of", "¿Con qué sílaba empieza"),
            Asks("¿Cómo termina …?", "Tap the syllable at the end of", "¿Con qué sílaba termina"),
            Asks("¿Qué hay en medio de …?", "Tap the syllable in the middle of", "¿Qué sílaba está en medio de")];
        foreach (var exercise in exercises)
            exercise.BeforeShow(new Hide([.. exercises.SelectMany(other => other.Things).Except(exercise.Things)]),
                new Show([.. exercise.Things]));
        play.States = States.OneOfSeveral(s, picture.Mascot, exercises, location);
        return exercises.SelectMany(exercise => exercise.Things).Append(solved.At(640, 546)).Distinct();

        Exercise Asks(string question, string say, string es)
        {
            var asks = picture.Mascot.Asks(question, BubbleAt.Left, shows: Shows.Picture);
            var exercise = crates.Ask(s, asks, say, es, s.Text(q => q.SkillName), s.Text(q => q.TargetWord),
                right: s.Text(q => q.TargetSyllable), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2), s.Text(q => q.Distractor3));
            exercise.BeforeShow(Call(s, s => s.ResetCrates()), Call(s, s => s.ResetProjectile()), new Hide(solved),
                new Set(Voice.IsKnown(play, say), false)); // beginning or end: the voice says it each time
            exercise.AfterTell(Call(s, s => s.ExplodeCrates()), Call(s, s => s.Solved, text),
                new Show(solved), Call(word, w => w.Show(text)));
            return exercise.In(place);
        }
    });

    /// <summary>Makes the sling, whose pouch hangs between the bands. Whoever pulls it aims.</summary>
    static SceneObject Sling(SilabasRepaso s)
    {
        SceneObject pocket = new("Pocket"), left = new("Left"), right = new("Right");
        var coconut = Art.Of("coconut", 76).Named("Projectile");
        s._projectileRb = new() { _gravity = 0.3f, IsOn = false };
        coconut.Add(s._projectileRb);
        pocket.Add(left.Beside(-20, -4));
        pocket.Add(right.Beside(20, -4));
        pocket.Add(coconut);
        (s._shotSound, s._cratesFallingSound) = ("whoosh", "drop");
        (s._slingPocket, s._leftEndPosition, s._rightEndPosition, s._coconut) = (pocket, left, right, coconut);

        var handle = new SceneObject("Slingshot") { new BoxCollider(1.1f, 1.1f), new LimitPosition(), new Dragable
        {
            ConstraintVector = new(1, 0), ReturnTime = 0.2f, dropZoneBehavior = DropZoneBehavior.RETURN_TO_START_POSITION,
        }, new Clickable() };
        s._draggable = handle.Get<Clickable>()!;
        s.RotationPoint = new("Pivot");
        SceneObject dot = new("Dot") { Art.Shaped("Look", new(22, 22, 11, Colors.White)) };
        dot.IsActive = false;
        s._projectilePath = new() { NodeTemplate = dot, _numberOfNodes = 7, _nodeDistanceScale = 0.36f, SampleStep = 0.6f / 7,
            IsOn = false };
        s._aim = Art.Shaped("Aim", new(142, 142, 71, Color.Clear) { Edge = 6, EdgeColor = Colors.White });
        s._aim.IsActive = false;
        s._leftBand = new() { Width = 10 / Stage.PixelsPerUnit, Color = "#F0685C" };
        s._rightBand = new() { Width = 10 / Stage.PixelsPerUnit, Color = "#C7473C" };
        return Stage.Group("Sling",
            new SceneObject("Band") { s._rightBand }.At(700, 418), pocket.At(644, 550),
            new SceneObject("Band") { s._leftBand }.At(588, 420), dot, new SceneObject("Path") { s._projectilePath }.At(644, 550),
            s.RotationPoint.At(640, 550), handle.At(644, 550), s._aim.At(640, 243));
    }

    static Questionnaire Questions() => Questionnaire.Of(PictureWord.Spanish
        .Where(word => word.Grade is "K" or "1" && word.Syllables.Length > 1 && word.MayBeParted)
        .InChanceOrder().Take(32).Select((word, i) =>
        {
            var isFirst = i % 2 == 0;
            var right = isFirst ? word.Syllables[0] : word.Syllables[^1];
            string[] wrong = [.. word.Syllables.Concat(PictureWord.Spanish.Where(other => other.MayBeParted).InChanceOrder(word.Text)
                .SelectMany(other => other.Syllables))
                .Where(syllable => syllable.Length > 1 && !IsThere(syllable)).Distinct().Take(3)];
            bool IsThere(string syllable) => isFirst ? word.Text.StartsWith(syllable, StringComparison.Ordinal)
                : word.Text.EndsWith(syllable, StringComparison.Ordinal); // "canguro" begins with "can", and with "ca", too
            return new SilabasRepasoQuestionData
            {
                SkillName = "Sílabas", SyllableLocation = isFirst ? "first" : "last", TargetSyllable = right, TargetWord = word.Text,
                Distractor1 = wrong[0], Distractor2 = wrong[1], Distractor3 = wrong[2],
            };
        }), each: 8, first: 0);
}
