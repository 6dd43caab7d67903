using NV.Activities.Trials;

namespace NV.Baker.English;

/// <summary>Further screens of the reference, to see what the kit covers as it stands.</summary>
static class TrialsScene
{
    const string Skill = "Word reading";

    static readonly Questionnaire _questions = Questionnaire.Of(new TrialQuestion[]
    {
        new() { Word = "cat", Wrong1 = "can", Wrong2 = "hat", Sentence = "My … drinks milk and sleeps on the sofa all day.", Letters = ["c", "a", "t"], Others = ["f", "m"] },
        new() { Word = "bus", Wrong1 = "bee", Wrong2 = "sun", Sentence = "We ride to school on a yellow …, because it is far.", Letters = ["b", "u", "s"], Others = ["l", "r"] },
        new() { Word = "bed", Wrong1 = "bear", Wrong2 = "bread", Sentence = "I sleep in my … at night.", Letters = ["b", "e", "d"], Others = ["k", "n"] },
    }, each: 3);

    [Recipe]
    static Activity LightTheLantern() => Stage.Activity<LightTheLantern>("volcano", skills: Skill, questions: _questions, play: s =>
    {
        var (mascot, fire) = (Stage.LiveMascot().With("dragon", 290, 310, 590), Stage.Thing("comet-ball", 60, 420, 440));
        return Stage.Play(s, mascot,
            Stage.Signs("paper-lantern", 220, Stage.Becomes("paper-lantern-light").And(Stage.Rise), layout: Stage.Spots((538, 372), (753, 392), (994, 508)))
            .Bring(fire, seconds: 0.4f)
            .Ask(s, mascot.Asks("Light the word you hear."), "Light the word", es: "Enciende la palabra", Skill, s.Text(q => q.Word),
                right: s.Text(q => q.Word), s.Text(q => q.Wrong1), s.Text(q => q.Wrong2))
            .In(Stage.Tally("brazier", "brazier-light", 72, (570, 574), (634, 574), (698, 574)), fire));
    });

    [Recipe]
    static Activity WordRainAgain() => Stage.Activity<WordRainAgain>("rainy-garden", skills: Skill, questions: _questions, play: s =>
    {
        var mascot = Stage.LiveMascot(134).At(290, 88);
        var drops = Stage.Signs("rain-drop", 170, Stage.Becomes("rain-drop-splash"), layout: Stage.Spots((293, 240), (622, 275), (1003, 190)))
            .Pass(0, 300, 5);
        return Stage.Play(s, mascot, drops.Ask(s, mascot.Asks("Tap the word you hear."), "Tap the word", es: "Toca la palabra", Skill,
                s.Text(q => q.Word), right: s.Text(q => q.Word), s.Text(q => q.Wrong1), s.Text(q => q.Wrong2))
            .In(mascot, drops, Stage.Each("rain-cloud", 130, (293, 183), (622, 221), (1003, 136)), Stage.Art("duck-umbrella", 320).At(1000, 450)));
    });

    [Recipe]
    static Activity DinosaurNest() => Stage.Activity<DinosaurNest>("dinosaur-valley", skills: Skill, questions: _questions, play: s =>
    {
        var mascot = Stage.LiveMascot().At(862, 102);
        SceneObject[] places = [.. new[] { 337, 500, 666 }.Select(x => Stage.PlaceFor("dinosaur-egg", 170).At(x, 336))];
        var eggs = Stage.Signs("dinosaur-egg", 170, Stage.Becomes("dinosaur-egg-hatched"), count: 5,
            layout: Stage.Spots((250, 620), (400, 620), (550, 620), (700, 620), (850, 620))).PutInto(places);
        return Stage.Play(s, mascot, eggs.Ask(s, mascot.Asks("Which letters do you hear?", BubbleAt.Left, 300), "Put the eggs into the nest",
                es: "Pon los huevos en el nido", Skill, s.Text(q => q.Word),
                Call(eggs, e => e.DealInOrder(s.Texts(q => q.Letters), s.Texts(q => q.Others))))
            .In(Stage.Art("dinosaur-mother", 450).At(950, 330), mascot, Stage.Art("dinosaur-nest", 190).At(500, 420)));
    });

    [Recipe]
    static Activity ShakeTheGlobe() => Stage.Activity<ShakeTheGlobe>("toy-shop", skills: Skill, questions: _questions, play: s =>
    {
        var mascot = Stage.LiveMascot(110).At(486, 58);
        return Stage.Play(s, mascot, Stage.Signs("snow-globe", 322, Stage.Becomes("snow-globe-snowing").And(Stage.Dance), shows: Shows.Picture,
                layout: Stage.Spots((312, 590), (640, 590), (968, 590)))
            .Ask(s, mascot.Asks("Tap the picture:"), "Tap the picture", es: "Toca el dibujo", Skill, s.Text(q => q.Word),
                right: s.Text(q => q.Word), s.Text(q => q.Wrong1), s.Text(q => q.Wrong2))
            .In(Stage.Thing("shop-sign", 250, 640, 120).Of(s.Text(q => q.Word)), mascot));
    });

    [Recipe]
    static Activity ShootTheWord() => Stage.Activity<ShootTheWord>("stadium", skills: Skill, questions: _questions, play: s =>
    {
        var (mascot, ball, gap) = (Stage.LiveMascot().At(1000, 530), Stage.Thing("football", 86, 640, 566), Stage.GapOnLine(178, 48, 0));
        var sentence = Stage.Sentence("scoreboard", 164, 640, 108, 33, gap);
        return Stage.Play(s, mascot, Stage.Labels(184, 62, (400, 363), (640, 399), (880, 363))
            .Bring(ball, to: () => Stage.Target(114, 114).Beside(0, -89), seconds: 0.6f).GoTo(gap)
            .Ask(s, sentence, "Shoot the missing word!", es: "¡Tira a la palabra que falta!", Skill, s.Text(q => q.Sentence), right: s.Text(q => q.Word),
                s.Text(q => q.Wrong1), s.Text(q => q.Wrong2))
            .In(Stage.Art("goal-wall", 276).At(640, 322), sentence));
    });

    [Recipe]
    static Activity BounceAndSort() => Stage.Activity<BounceAndSort>("gym", skills: Skill, questions: _questions.With(["yes", "no"]), play: s =>
    {
        var mascot = Stage.LiveMascot().At(1040, 98).With("kangaroo", 250, 650, 545);
        var balls = Stage.Signs("ball", 118, count: 5, waiting: Stage.Bounce,
            layout: Stage.Spots((240, 330), (440, 300), (640, 290), (840, 300), (1040, 330)))
            .PutInto(3, Stage.Thing("word-hoop", 196, 350, 510).Object, Stage.Thing("word-hoop", 196, 932, 510).Object);
        return Stage.Play(s, mascot, balls.Ask(s, mascot.Asks("Put each ball in its ring.", BubbleAt.Left), "Put each ball in its ring",
            es: "Pon cada pelota en su aro", Skill, s.Text(q => q.Word),
            Call(balls, b => b.DealTwoGroups("yes", s.Texts(q => q.Letters), "no", s.Texts(q => q.Others)))));
    });

    [Recipe]
    static Activity CatchTheBubble() => Stage.Activity<CatchTheBubble>("kelp-forest", skills: Skill, questions: _questions, play: s =>
    {
        var (mascot, diver) = (Stage.LiveMascot(120).At(982, 66), Stage.Thing("diver", 180, 420, 330));
        var bubbles = Stage.Signs("bubble", 130, Stage.Pop, layout: Stage.Spots((250, 600), (630, 600), (1010, 600))).Pass(0, -420, 6).Bring(diver);
        return Stage.Play(s, mascot, bubbles.Ask(s, mascot.Asks("Catch the word you hear.", BubbleAt.Left), "Catch the word", es: "Atrapa la palabra",
                Skill, s.Text(q => q.Word), right: s.Text(q => q.Word), s.Text(q => q.Wrong1), s.Text(q => q.Wrong2))
            .In(mascot, Stage.Art("submarine", 166).At(990, 170), bubbles, Stage.Each("bubble-vent", 76, (250, 556), (630, 560), (1010, 566))));
    });

    [Recipe]
    static Activity StoryInTheStars() => Stage.Activity<StoryInTheStars>("campfire", skills: Skill, questions: _questions, play: s =>
    {
        var mascot = Stage.LiveMascot().At(236, 516);
        SceneObject[] stars = [.. new[] { (272, 132), (510, 86), (770, 132) }.Select(star => Stage.PlaceFor("star-place", 150).At(star.Item1, star.Item2))];
        return Stage.Play(s, mascot, Stage.Signs("smoke-word", 150, Stage.LeavesItsWord, layout: Stage.Spots((328, 460), (642, 425), (966, 460)))
            .GoTo(stars, 0.8f).Ask(s, mascot.Asks("Which word do you hear?"), "Which word do you hear?", es: "¿Qué palabra oyes?", Skill,
                s.Text(q => q.Word), right: s.Text(q => q.Word), s.Text(q => q.Wrong1), s.Text(q => q.Wrong2))
            .In([Stage.Art("campfire", 190).At(826, 530), .. stars]));
    });
}
