using System.Linq.Expressions;
using System.Runtime.CompilerServices;

namespace NV.Baker;

// The frame that activities share: a place, a script with its questions, and the machine that plays them.
public static partial class Stage
{
    /// <summary>
    /// An activity named like its script. Its datasets and skills are those of its questions, which lie beside the recipe unless they
    /// are given.
    /// </summary>
    /// <param name="place">A background: "sea".</param>
    /// <param name="play">What the scene holds besides; most of the time one call of the kit.</param>
    /// <param name="skills">What answers count for, only where the questions don't say it.</param>
    /// <param name="tried">The datasets that the auto-player plays; left out, all.</param>
    /// <param name="data">What the sequencer sends along: "Mode=easy, Speed=2".</param>
    public static Activity Activity<T>(string place, Func<T, IEnumerable<SceneObject>> play, Questionnaire? questions = null,
        string? skills = null, string? tried = null, string data = "",
        [CallerFilePath] string recipe = "") where T : DatasetScript, new()
    {
        var script = new T { _json = "questions", _gameplayFSM = new("Gameplay") };
        questions ??= Questionnaire.Beside(Path.GetDirectoryName(recipe)!, script.QuestionType, script.FirstQuestion);
        States.Declare(script._gameplayFSM, script);
        return Activity(place, script, script._gameplayFSM, questions, play(script), skills, tried, data);
    }

    /// <summary>An activity named like its script, at the place of the picture beside the recipe: see <see cref="Sketch"/>.</summary>
    public static Activity Activity<T>(Func<T, IEnumerable<SceneObject>> play, Questionnaire? questions = null,
        string? skills = null, string? tried = null, [CallerFilePath] string recipe = "") where T : DatasetScript, new() =>
        Activity(new Sketch(recipe: recipe).Place, play, questions, skills, tried, recipe: recipe);

    /// <summary>
    /// An activity whose script isn't made for the kit; it reads its questions as "questions". The script stays on its object if it has
    /// one.
    /// </summary>
    public static Activity Activity(string place, Component script, StateMachine play, Questionnaire questions,
        IEnumerable<SceneObject> things, string? skills = null, string? tried = null, string data = "")
    {
        if (!string.IsNullOrEmpty(skills) && questions.NameSkills)
            throw new RecipeException("The questions say what their answers count for: leave out `skills`.");
        var activity = new Activity(script.GetType().Name, string.Join(',', questions.Datasets), skills ?? "", tried: tried, data: data)
        {
            Art.Background(place), play, things,
        };
        if (script is DatasetScript asked) TextsNeeded.Share(asked, play);
        if (skills == null) activity.SkillsIn = questions.SkillsIn;
        if (script.Object == null) activity.Add(script);
        activity.Questions = questions;
        return activity;
    }

    /// <summary>Adds a slow voice for each of these words, in which its syllables can be heard.</summary>
    internal static Activity SayingSlowly(this Activity activity, IEnumerable<string> words)
    {
        var voices = new ContentBundle("");
        foreach (var word in words) voices.AddVoice(WordPicture.Slowly(word), word, SpokenLanguage.SlowEnglish);
        activity.Add(voices);
        return activity;
    }

    /// <summary>
    /// Voices words in a language, such as those of the other one, which its questions leave unsaid: see
    /// <see cref="Questionnaire.SayingOnly"/>.
    /// </summary>
    internal static Activity Saying(this Activity activity, SpokenLanguage language, IEnumerable<string> words)
    {
        var voices = new ContentBundle("");
        foreach (var word in words) voices.AddVoice(word, word, language);
        activity.Add(voices);
        return activity;
    }

    /// <summary>
    /// Tasks and hints that are said like any text of the activity, in the other language: whoever has help in that hears them so.
    /// </summary>
    internal static Activity HelpsIn(this Activity activity, SpokenLanguage own, params (AudioClip Said, string Text)[] clips)
    {
        var voices = new ContentBundle(own.Choose("english", "spanish"));
        foreach (var (said, text) in clips) voices.AddVoice(said.Name + AudioManager.Translated, text, own);
        activity.Add(voices);
        return activity;
    }

    /// <summary>The variable with a text of the present question.</summary>
    public static Var<string> Text<T>(this DatasetScript<T> script, Expression<Func<T, string?>> field) where T : new() =>
        Value<T, string>(script, field);

    /// <summary>The variable with a number of the present question.</summary>
    public static Var<int> Number<T>(this DatasetScript<T> script, Expression<Func<T, int>> field) where T : new() =>
        Value<T, int>(script, field);

    /// <summary>The variable with a list of texts of the present question.</summary>
    public static Var<string[]> Texts<T>(this DatasetScript<T> script, Expression<Func<T, string[]>> field) where T : new() =>
        Value<T, string[]>(script, field);

    static Var<TValue> Value<T, TValue>(DatasetScript<T> script, LambdaExpression field) where T : new()
    {
        if (field.Body is not MemberExpression { Expression: ParameterExpression, Member.Name: var member })
            throw new RecipeException($"'{field}' names no field of a question.");
        var play = script._gameplayFSM;
        script._used.Add(member);
        var own = script.Variables
            .FirstOrDefault(variable => !variable.OfAll && variable.Members is [var only] && only.Name == member)?.Name;
        if (own == null) States.Declare(play, own = DatasetScript.VariableOf(member), typeof(TValue));
        return play.Find<TValue>(own)
            ?? throw new RecipeException($"The machine of '{script.GetType().Name}' has no '{own}' of that kind.");
    }
}
