using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>
/// A thing of the art whose groups move by themselves: a crank turns, a paper falls out, a pan goes down. All of it moves around its feet.
/// Points of it are in the art's own pixels, ways in those of the screen.
/// </summary>
public sealed class Puppet
{
    readonly string _thing, _recipe;
    readonly Vector2 _size;
    readonly float _height, _scale;

    internal Puppet(string thing, float height, float x, float y, string recipe)
    {
        (_thing, _height, _recipe) = (thing, height, recipe);
        var folder = Path.GetDirectoryName(recipe)!;
        _size = Ingredients.SizeOf(Ingredients.ThingOf(thing, folder), folder);
        _scale = height / _size.Y;
        Object = Stage.Group(thing).At(x, y + height / 2);
    }

    public SceneObject Object { get; }

    /// <summary>
    /// Adds groups of the drawing before those that are there: <c>Part("crank", 312, 212)</c>, <c>Part("!crank")</c> for all others,
    /// <c>Part("")</c> for all.
    /// </summary>
    /// <param name="x">Of the point around which it turns and grows.</param>
    /// <param name="state">Takes them from another state of the thing: "on".</param>
    public SceneObject Part(string groups, float x = 0, float y = 0, string state = "")
    {
        var look = Art.Of(_thing + (state == "" ? "" : "-" + state) + (groups == "" ? "" : "#" + groups), _height, _recipe);
        return Add(Stage.Group(groups, look.Beside((_size.X / 2 - x) * _scale, (_size.Y / 2 - y) * _scale)), x, y);
    }

    /// <summary>Adds anything else at a point of the drawing.</summary>
    public SceneObject Add(SceneObject thing, float x, float y)
    {
        Object.Add(thing.Beside((x - _size.X / 2) * _scale, (y - _size.Y) * _scale));
        return thing;
    }
}

public static partial class Art
{
    /// <summary>A thing with parts that move.</summary>
    public static Puppet Puppet(string thing, float height, float x, float y, [CallerFilePath] string recipe = "") =>
        new(thing, height, x, y, recipe);

    /// <summary>
    /// What a thing and its parts do, by the names of its states: <c>press.Does(("right", [turn, fall]), ("wrong", [jam]))</c>. Before
    /// that, in "waits", all is as it was put together.
    /// </summary>
    public static Animator Does(this SceneObject thing, params (string State, ClipKeys[] Keys)[] motions)
    {
        const float back = 0.3f;
        var game = new Animator
        {
            States = [new("waits", blend: back), .. motions.Select(motion => new AnimationState(motion.State,
                Boards.Clip(motion.State, motion.Keys)))],
        };
        thing.Add(game);
        return game;
    }

    /// <summary>Lets a thing or its parts move all the time: wings beat, rain falls.</summary>
    public static SceneObject Always(this SceneObject thing, params ClipKeys[] keys)
    {
        thing.Add(new Animator { States = [new("always", Boards.Clip("Always", keys, loops: true))] });
        return thing;
    }

    /// <summary>Lets things play along with what is found in a passage: see <see cref="FoundPhrases._along"/>.</summary>
    public static FoundPhrases With(this FoundPhrases finds, params Animator[] things)
    {
        finds._along = [.. finds._along, .. things];
        return finds;
    }
}
