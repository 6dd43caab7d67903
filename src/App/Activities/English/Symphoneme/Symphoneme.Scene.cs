using NV.Activities.Symphoneme;

namespace NV.Baker.English;

static class SymphonemeScene
{
    static readonly string[] _players = ["fox", "owl", "frog", "monkey"];

    /// <summary>
    /// The child hears a word and a sound to be added, taken away or changed, and drums for the word that comes out: it learns to play
    /// with sounds.
    /// </summary>
    [Recipe("1-2", Trains.Sounds)]
    static Activity Symphoneme() => Stage.Activity<Symphoneme>(s =>
    {
        var play = s._gameplayFSM;
        Var<string> skill = s.Text(q => q.SkillName), given = s.Text(q => q.GivenWord), right = s.Text(q => q.FinalWord),
            wrong1 = s.Text(q => q.Distractor1), wrong2 = s.Text(q => q.Distractor2), wrong3 = s.Text(q => q.Distractor3);
        Var<AudioClip?> word = play.Declare<AudioClip?>("WordClip"), kind = play.Declare<AudioClip?>("KindClip"),
            old = play.Declare<AudioClip?>("OldSound"), added = play.Declare<AudioClip?>("NewSound");
        var picture = new Sketch();
        picture.Mascot.Wearing("band-hat", 73, above: 56);
        var drums = picture.Answers("answer", Motions.Becomes("marching-drum-hit").And(Drums), shows: Shows.Picture).Standing().Spoken();
        var change = picture.Thing("clue");
        change._isSilent = true; // the instruction says it
        change._word.MaxSize = 54 / Stage.PixelsPerFontSize;
        var asks = picture.Mascot.Asks("Change: …", BubbleAt.Left, 300, shows: Shows.Picture);
        var plays = drums.Ask(s, asks, "Listen, and play the drum with the new word.", es: "Escucha y toca el tambor con la palabra nueva.",
            skill, given, Call(drums, d => d.Deal(skill, right, wrong1, wrong2, wrong3)), Load(play.Text("Kind"), kind),
            Load(s.Text(q => q.Target2), old), Load(s.Text(q => q.AdditionTarget), added));
        plays.Ask =
        [
            Call(asks, a => a.Clip, word),
            .. Voice.Asks(play, "Listen, and play the drum with the new word.", es: "Escucha y toca el tambor con la palabra nueva.",
                word, kind, old, added), Call(drums, d => d.SayUntilChosen()),
        ];
        var boxes = Boxes();
        plays.AfterShow(Call(boxes, b => b.Show(play.Int("NumberElkonin"), s.Text(q => q.TargetPhonemePosition),
            s.Text(q => q.ShowLetters))));
        return Stage.Play(s, picture.Mascot, plays.In(picture, change.Of(play.Text("Change")), boxes.Object));

        LoadAudioFromAssetBundle Load(Var<string> name, Var<AudioClip?> clip) =>
            new() { AudioName = name, ResultClip = clip, SupressFileNotFound = true };

        // the mallet falls, and whoever plays laughs
        IEnumerable<ClipKeys> Drums(Moving drum)
        {
            var who = _players[(int)(drum.Feet.X / 320)];
            var mallet = drum.Body.Hides(Art.Of("drum-mallet", 130).Beside(-drum.Size.X * 0.42f, -drum.Size.Y * 0.5f));
            return
            [
                .. Motions.Hop(drum), new PictureKeys(picture[who].Get<Sprite>()!, (0.2f, who), (0.21f, who + "-happy")),
                new ScaleKeys(mallet, (0, 0), (0.01f, 1)),
                new AngleKeys(mallet, (0, 190), (0.2f, 130), (0.35f, 170), (0.5f, 130), (0.7f, 170)),
            ];
        }
    }).HelpsIn(SpokenLanguage.Spanish, ("Add", "Ahora agrega:"), ("Delete", "Ahora quita:"),
        ("Substitute", "Ahora cambia un sonido por otro:"));

    /// <summary>Makes a box for each sound below the banner.</summary>
    static SoundBoxes Boxes()
    {
        const float Size = 50;
        var letters = Texts.Fitting(34, Size - 6);
        var boxes = new SoundBoxes
        {
            _boxes = [.. Enumerable.Range(0, 6).Select(_ => Box(Colors.PaperColor))], _letters = letters.Get<Label>()!,
            _changing = Box(Colors.SunColor), _step = (Size + 6) / Stage.PixelsPerUnit,
        };
        boxes._changing.Add(letters);
        Stage.Group("Sounds", [.. boxes._boxes, boxes._changing]).At(400, 152).Add(boxes);
        return boxes;

        static SceneObject Box(Color color) => Art.Shaped("Box", new(Size, Size, 12, color) { Edge = 4, EdgeColor = Colors.BlueColor });
    }
}
