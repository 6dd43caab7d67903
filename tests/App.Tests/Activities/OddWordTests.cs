using System.Text.Json.Nodes;
using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Player;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests.Activities;

/// <summary>Questions with more parts, or longer ones, than any of the activity's own.</summary>
public sealed class OddWordTests : IDisposable
{
    readonly SteppedApplication _application = new(BakedContent.Folder);

    public void Dispose() => _application.Dispose();

    /// <param name="changes">What the first question of the dataset says instead; a number before it is that of a later one.</param>
    /// <param name="parts">All can be seen at the same time.</param>
    [Theory]
    [InlineData("AcentuacionPractica", "CorrectWord1Syllables=e|lec|tro|do|més|ti|cos; CorrectWord1StrongSyllable=5", "e lec tro do més ti cos")]
    [InlineData("LetsBounce", "3:Word=", "s t ar r ai n")]
    [InlineData("PuntosYRazonesIntroduccion", "TextEnglish=; TextSpanish=Leo.", "Leo.")] // the scene shows the Spanish text alone
    [InlineData("SoundChase", "Word=strengths; Sounds=s|t|r|e|ng|th|s; SoundAudioNames=s|t|r|e|ng|th|s", "s t r e ng th")]
    [InlineData("CombinacionDeSonidosIntroduccion", "TargetWord=estrella; NumberOfSounds=5; Sound1=e; Sound2=s; Sound3=t; Sound4=r; Sound5=ella", "e s t r ella")]
    [InlineData("MegaNibbits", "TargetWord=responsibility; Syllables=re-spon-si-bil-i-ty", "re spon si bil i ty")]
    [InlineData("CuentaSilabas", "TargetWord=electrodomésticos; OfLightedButtonsToDisplay=7")]
    [InlineData("SyllableCount", "TargetWord=responsibility; CorrectAnswer=6")]
    [InlineData("ALeer", "TargetWords=mariposa|abuela; TargetSentence1=¡La mariposa vuela despacio sobre las flores rojas de mi abuela!",
        "¡La mariposa vuela despacio sobre las flores rojas de mi abuela!")]
    [InlineData("GramaticaIntroduccionG2", "TargetWords=ventana|gato|luna|viento|hoja|niña", "ventana gato luna viento hoja")]
    [InlineData("Grabasilabas", "TargetWord=electrodomésticos; TargetWordwithBlanks=__ectrodomésticos; CorrectFirstLetter=e; CorrectSecondLetter=l; VowelsToDisplay=e|l|a|i|o|u|m|d", "e l a i o u m d")]
    [InlineData("WordChop", "WordAltText=responsibility; SuffixAltText=ity", "r e s p o n i b l t y")]
    [InlineData("SyllableStory", "TargetWord=responsibility; Syllables=re_spon_si_bil_i_ty", "r e s p o n i b l t y")]
    [InlineData("PalabrasCompuestasPracticaG2", "TargetSentence=El electrodoméstico es nuevo.; TargetWord=electrodoméstico; BaseWord1=electro; BaseWord2=doméstico", "l c t r o d m é s i")]
    [InlineData("SemillasCulturales", "Scene2Fact1GraphicCoordinates=; Scene2Fact2GraphicCoordinates=; Scene2Fact3GraphicCoordinates=")]
    [InlineData("RaicesCulturales", "Corrects=maíz|papa|quinua|ají; QuestionType=MultiSelect; Distractors=uvas|arroz", "maíz papa quinua ají")]
    public void Boards_make_as_many_places_as_a_question_has(string activity, string changes, string parts = "") =>
        Assert.DoesNotContain(Play(activity, changes, parts), line => line.Contains("Exception", StringComparison.Ordinal));

    /// <summary>No wrong answers, no right one, a word that the scene knows nothing of, one that isn't in its sentence …</summary>
    [Theory]
    [InlineData("CoolCars", "Distractor1=; Distractor2=")]
    [InlineData("RimasPractica", "Target=")]
    [InlineData("GoForTheGold", "Target=wug")]
    [InlineData("CompoundWorld", "TargetSentence=Careful, it is hot.")]
    [InlineData("SyllableStory", "TargetWord=rhythm; Syllables=rhy_thm")]
    [InlineData("VocalesPractica", "TargetVowel=y")]
    [InlineData("DividiendoSilabasPractica", "Word=electrodomésticos; NumberofSyllables=7; Parts=e|lec|tro|do|més|ti|cos")]
    public void What_cannot_be_asked_is_passed_over(string activity, string changes)
    {
        Assert.Single(Play(activity, changes), line => line.StartsWith("Question ", StringComparison.Ordinal)
            && line.EndsWith("can't be asked, and is passed over.", StringComparison.Ordinal));
        var steps = ProgressManager.Instance!.ProgressElements;
        Assert.True(steps.Count > 2 && steps.TrueForAll(step => step.State == ProgressState.Correct));
    }

    /// <summary>No such dataset, or none of its questions can be asked: neither the child nor the sequencer has done anything.</summary>
    [Theory]
    [InlineData("CoolCars", 99)]
    [InlineData("RimasPractica", 1, "Target=; 1:Target=; 2:Target=; 3:Target=; 4:Target=; 5:Target=; 6:Target=; 7:Target=")]
    [InlineData("VocabDash_Generic", 99)]
    [InlineData("Velosilabas", 99)]
    [InlineData("RescatandoLetrasYMarcianos", 99)]
    public void Nothing_to_ask_is_no_finished_activity(string activity, int dataset, string changes = "")
    {
        var (failures, isComplete) = (new List<string>(), false);
        GlobalEventManager.Instance!.ActivityComplete += (_, _) => isComplete = true;
        Diagnostics.Instance!.HardFailed += (_, e) => failures.Add(e.Value);
        Assert.True(_application.Open(activity, dataset));
        if (changes != "") Change(changes);
        _application.Stepped.Play(20);
        Assert.Contains("no question that can be asked", Assert.Single(failures), StringComparison.Ordinal);
        Assert.False(isComplete);
    }

    /// <summary>Plays the first dataset to its end, and answers what the log says.</summary>
    List<string> Play(string activity, string changes, string parts = "")
    {
        Assert.True(_application.Open(activity));
        var log = new List<string>();
        var script = Change(changes, () => Log.Written += line => log.Add(line.Message));

        var (player, isComplete) = (AutomationManager.Instance!, false);
        GlobalEventManager.Instance!.ActivityComplete += (_, _) => isComplete = true;
        (player.Options.InitialChoiceMode, player.IsOn) = (AutomationManager.Mode.CorrectOnly, true);
        string[] wanted = parts.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Assert.True(_application.Stepped.PlayUntil(() => !wanted.Except(Shown()).Any(), 600), "shown are " + string.Join(' ', Shown()));
        Assert.True(_application.Stepped.PlayUntil(() => isComplete, 600), script._gameplayFSM.Describe());
        return log;

        IEnumerable<string> Shown() => script.Object.Scene!.Roots.SelectMany(thing => thing.GetAllBelow<Label>())
            .Select(label => SmartText.StripTags(label.Text));
    }

    /// <summary>Begins the scene anew with other data.</summary>
    DatasetScript Change(string changes, Action? before = null)
    {
        var script = Scenes.Find<DatasetScript>()!;
        var machines = Machines.Running.Where(machine => machine.Object.Scene == script.Object.Scene).ToList();
        foreach (var machine in machines) machine.IsOn = false;
        script._json = new() { Name = script._json.Name, Text = Changed(script._json.Text, changes) };
        _application.Stepped.Play(1); // what was shown of the real question has come by then
        before?.Invoke();
        foreach (var machine in machines) machine.IsOn = true;
        return script;
    }

    static string Changed(string json, string changes)
    {
        var all = JsonNode.Parse(json)!;
        foreach (var change in changes.Split(';', StringSplitOptions.TrimEntries))
        {
            var (place, value) = (change.Split('=')[0].Split(':'), change.Split('=')[1]);
            var record = Holding((all["Datasets"] ?? all)["1"]!, place[^1]).ElementAt(place.Length > 1 ? int.Parse(place[0]) : 0);
            record[place[^1]] = record[place[^1]] switch
            {
                JsonArray => new JsonArray([.. value.Split('|').Select(part => (JsonNode)part)]),
                JsonValue old when old.GetValueKind() == System.Text.Json.JsonValueKind.Number => int.Parse(value),
                _ => value,
            };
        }
        return all.ToJsonString();
    }

    static IEnumerable<JsonObject> Holding(JsonNode? node, string name) => node switch
    {
        JsonObject record when record.ContainsKey(name) => [record],
        JsonObject record => record.SelectMany(entry => Holding(entry.Value, name)),
        JsonArray list => list.SelectMany(entry => Holding(entry, name)),
        _ => [],
    };
}
