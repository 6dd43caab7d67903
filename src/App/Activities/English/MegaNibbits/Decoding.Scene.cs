namespace NV.Baker.English;

/// <summary>Words that are read syllable by syllable.</summary>
static class Decoding
{
    /// <summary>
    /// Words that are read syllable by syllable: each tap brings the next one, and then the child finds the word's picture.
    /// </summary>
    /// <param name="thing">What the syllables come from.</param>
    /// <param name="pictures">To choose from.</param>
    /// <param name="picture">Has all of them, from back to front.</param>
    /// <param name="question">What the child does while the syllables come. From the second word on, nothing else is said.</param>
    /// <param name="say">What comes before that at first.</param>
    /// <param name="before">What comes before each word.</param>
    public static IEnumerable<SceneObject> Decode<T>(SyllableDecoder<T> script, Mascot mascot, SceneObject thing, ReadParts parts,
        ChoiceBoard pictures, Sketch picture, string question, string say, string es, params MachineAction[] before) where T : new()
    {
        const string Which = "Which word is it?";
        var play = script._gameplayFSM;
        Var<int> count = play.Int("NumSyllables"), heard = play.Int("HeardParts"), number = play.Int("Question");
        Var<string> fragment = play.Text("CurrentFragment"), word = play.Text("Word"), skill = play.Text("Skill");
        Var<string[]> words = play.Declare<string[]>("AnswerText", []), skills = play.Declare<string[]>("skillNames", []),
            choices = play.Declare<string[]>("Choices", []);
        var color = play.Declare<Color>("CurrentColor");
        var isSilent = play.Bool("CurrentSilent");
        var speech = Paper.Speech(question);
        var choice = Exercises.Choice(play, pictures, [skill],
            show:
            [
                Call(speech, b => b.Show(Which)), Call(parts, p => p.Rest()), new Show(pictures.Object),
                Call(script, s => s.AllTexts("TargetWord"), choices), Call(pictures, p => p.DealAmong(skill, word, choices)),
            ],
            ask: Voice.Asks(play, Which, "¿Qué palabra es?"));
        choice.Helps = [Call(parts, p => p.SayAgain())];
        choice.AfterTell(Call(parts, p => p.Cheer())); // the picture says the word
        play.States = States.OneAfterTheOther(Rounds.OverAll(script) with
        {
            Next = index => Call(script, s => s.StartQuestion(index)),
        }, mascot, isTest: false, introduction: [], (_, answer) =>
        [
            new("Deal")
            {
                new Hide(pictures.Object), Call(script, s => s.HeardParts, heard), Call(parts, p => p.Clear(heard)),
                Call(mascot, m => m.Feel(MascotMood.Neutral)), before, Then("Begin"),
            },
            new("Begin")
            {
                Call(speech, b => b.Show(question)),
                new Pick(words, number, word), new Pick(skills, number, skill), Then("Parts"),
            },
            .. States.PartByPart(play, thing, count, Voice.Asks(play, say, es, play.Declare<AudioClip?>("Invitation", Voice.Say(question))),
                part =>
                [Call(script, s => s.AssignSyllable(part)), Call(script, s => s.IsSilent(part), isSilent),
                    Call(parts, p => p.Bring(fragment, color, isSilent))], "Show",
                comesAlong: (part, isAlong) => Call(script, s => s.IsSilent(part), isAlong)),
            .. States.Attempts(play, mascot, choice, answer, isTest: false),
        ]);
        return [.. picture.Layers.Select(layer => layer.Root), mascot.Object, speech.Object];
    }
}
