using NV.Activities.VowelDrop;

namespace NV.Baker.English;

static class VowelDropScene
{
    /// <summary>Where a coconut lies once it has dropped.</summary>
    const float Ground = 604;

    /// <summary>The child hears a vowel and taps the coconut with its letters, which drops: it learns how vowels are written.</summary>
    [Recipe]
    static Activity VowelDrop() => Stage.Activity<VowelDrop>("jungle", s =>
    {
        var vowels = s._gameplayFSM.Declare<string[]>("ActiveVowels", []);
        s._gameplayFSM.Text("VowelSoundsType");
        Var<string> skill = s.Text(q => q.SkillName), vowel = s.Text(q => q.TargetVowel);
        var coconuts = Stage.Signs("coconut", 176, right: Drop, layout: Stage.Floating(520, 190), count: 5);
        return Stage.Tap(s, Stage.AsksToHear("Which one says this sound?"), coconuts, "Which coconut says this sound?",
            es: "¿Qué coco tiene este sonido?", [skill], vowel, [Call(coconuts, c => c.DealAll(skill, vowel, vowels))]);
    });

    /// <summary>Onto the sand, where its letters can still be read.</summary>
    static IEnumerable<ClipKeys> Drop(Moving coconut)
    {
        var above = coconut.Stand.LocalPosition;
        var below = above with { Y = above.Y - (Ground - coconut.Feet.Y) / Stage.PixelsPerUnit };
        return
        [
            new PositionKeys(coconut.Stand, (0.1f, above), (0.45f, below), (0.6f, below with { Y = below.Y + 0.2f }), (0.75f, below)),
            new AngleKeys(coconut.Body, (0, 0), (0.1f, 5), (0.45f, -12), (0.75f, -6)),
        ];
    }
}
