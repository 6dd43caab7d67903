using NV.Activities.MapaDelCuentoPracticaG2;

namespace NV.Baker.Spanish;

static class MapaDelCuentoPracticaG2Scene
{
    /// <summary>What is recited by the fire in the end.</summary>
    static readonly string[] _verses =
        ["¿Quién, en dónde y qué pasó?", "Todo cuento lo contesta.", "Cuéntalo a quien quieras tú:", "¡cada noche es una fiesta!"];

    /// <summary>By a campfire the child hears a story. What belongs to it rises as smoke, and lights one star after the other.</summary>
    [Recipe("2-3", Trains.Texts)]
    static Activity MapaDelCuentoPracticaG2()
    {
        Story[] stories = [Books.Story("es-book-06"), Books.PassageStory("es-g23-01"), Books.PassageStory("es-g23-02")];
        (stories[0].Source, stories[1].Source, stories[2].Source) = ("LetsRead 6", "Lectura 1", "Lectura 2");
        return Stage.Activity<MapaDelCuentoPracticaG2>(questions: Questions()
            .Telling(stories), play: s =>
        {
            var (picture, play, skill, target) = (new Sketch(), s._gameplayFSM, s.Text(q => q.SkillName), s.Text(q => q.Target));
            var choices = play.Declare<string[]>("Choices", []);
            play.Bool("PluralCharacters");
            var smoke = picture.Answers("answer", Motions.Rise).Spoken();
            var (named, source, toAsk) = (play.Text("Part of the map"), play.Text("Source"), play.Int("QuestionsToAsk"));
            var (english, stars) = (play.Text("InEnglish"), picture.Tally("place", "star-place-light"));
            var asks = picture.Mascot.Asks("…", most: 400);
            var exercise = smoke.Ask(s, asks, "Tap the answer.", es: "", skill, s.Text(q => q.Question),
                Call(s, s => s.Choices, choices), Call(smoke, b => b.DealListed(skill, target, choices)));
            var part = Prompts.Written(470, 602, 206, 60, 32);
            part._isSilent = true;
            var tag = Stage.Group("Part", Paper.Panel(224, 48, 16, "#FFE07A").At(470, 602), part.Object);
            tag.IsActive = false; // as long as the story is told
            exercise.Before =
            [
                [new Show(tag), Call(s, s => s.Part, named), Call(s, s => s.InEnglish, english)],
                [Call(picture.Mascot, m => m.Say(english))],
            ];
            exercise.Recalls(play, english)
                .Explained(picture.Mascot, target, Table.Beside("proofs").Select(row => (row["answer"], row["proof"])));
            var (song, verses) = Song(s, picture.Mascot);
            return Books.TellThenAsk((Rounds)s with
            {
                Prepare = [Call(s, s => s.Source, source), Call(s, s => s.QuestionsToAsk, toAsk),
                    Call(stars.Thing.Get<Tally>()!, t => t.Expect(toAsk))],
                Review =
                [
                    new("Clear") { new Hide(smoke.Object, asks.Object, tag), Then("Recite") }, .. song,
                    new("Recited") { new Show(asks.Object), Then("End") },
                ],
            }, picture.Mascot, stories, exercise.In(picture, stars, part.Of(named)), source).Append(verses);
        }).Saying(SpokenLanguage.English, Table.Beside("questions").Select(row => row["QuestionEngSup"]));
    }

    /// <summary>Makes the song, of which each line is seen for as long as it is heard.</summary>
    static (State[], SceneObject) Song(MapaDelCuentoPracticaG2 s, Mascot mascot)
    {
        var (play, text, voice) = (s._gameplayFSM, Texts.Fitting(44, 700, color: Colors.White), Voice.Di(string.Join('\n', _verses)));
        var shown = new SmartText();
        text.Add(shown);
        var verses = Stage.Group("Verses", Paper.Panel(760, 96, 32, ((Color)"#1B2A55").WithAlpha(0.8f)), text).At(640, 300);
        verses.IsActive = false;
        Var<int> number = play.Int("Line"), first = play.Int("CurrentLyricCuePointEndIndex");
        var (line, lines, seconds) = (play.Text("Verse"), play.Declare("Verses", _verses), play.Float("CurrentLyricScreenTime"));
        var cues = play.Declare<TextAsset?>("Cues");
        return (
        [
            new("Recite") { new LoadJsonFromAssetBundle { JsonName = voice.Name + ".json", ResultJson = cues }, Then("Begin to recite") },
            new("Begin to recite")
            {
                new Show(verses), Call(mascot, m => m.Feel(MascotMood.Happy)),
                new PlayAudioClip { AudioClip = voice, WaitForCompletion = false }, Then("Verse"),
            },
            new("Verse") { new Pick(lines, number, line), Then("Time") },
            new("Time") { Call(s, s => s.GetLyricInfo(line, first, cues!, play)), Call(shown, t => t.SetText(line, false)), Then("Sing") },
            new("Sing") { new Delay(seconds), Then("Count") },
            new("Count")
            {
                new Add(number, 1), new If(number, "<", _verses.Length, "More", "Done"), On("More", "Verse"), On("Done", "Recited"),
            },
        ], verses);
    }

    static Questionnaire Questions() => Questionnaire.Beside<MapaDelCuentoG2PracticaQuestionData>()
        .SayingOnly("Question", "Target", "Distractor1", "Distractor2").With(Table.Beside("proofs").Select(row => row["proof"]));
}
