using NV.Activities.VowelDrop;

namespace NV.Baker.English;

static class VowelDropScene
{
    /// <summary>The child hears a vowel and taps the coconut with its letters, which drops: it learns how vowels are written.</summary>
    [Recipe("1-2", Trains.Letters)]
    static Activity VowelDrop()
    {
        var voices = new ContentBundle("");
        foreach (var vowel in "aeiou") voices.AddVoice($"long {vowel}", $"/long {vowel}/", SpokenLanguage.English);
        var activity = Play();
        activity.Add(voices);
        return activity;
    }

    static Activity Play() => Stage.Activity<VowelDrop>("jungle", s =>
    {
        var (skill, vowel, vowels) = (s.Text(q => q.SkillName), s.Text(q => q.TargetVowel), s.Texts(q => q.Vowels));
        var coconuts = Boards.Signs("coconut", 176, right: Motions.DropTo(604), layout: Layouts.Floating(520, 190), count: 5);
        var mascot = Cast.Mascot();
        var sound = s._gameplayFSM.Text("Sound");
        var sounds = s._gameplayFSM.Declare<string[]>("Sounds", []);
        var drops = coconuts.Ask(s, mascot.Asks("Which one says this sound?"), "Which coconut says this sound?",
            es: "¿Qué coco tiene este sonido?", skill, sound, Call(s, s => s.Sound, sound), Call(s, s => s.Sounds, sounds),
            Call(coconuts, c => c.DealAll(skill, vowel, vowels)));
        drops.Ask = [Call(coconuts, c => c.TakeVoices(vowels, sounds)), .. drops.Ask];
        return Stage.Play(s, mascot, drops);
    });
}
