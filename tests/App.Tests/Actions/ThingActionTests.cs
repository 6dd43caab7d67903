using System.Numerics;
using NV.Actions.Audio;
using NV.Actions.Data;
using NV.Actions.Engine;
using NV.Actions.Text;
using NV.Engine;
using NV.FSMActions.Engine;
using NV.FSMActions.Gameplay;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

/// <summary>Actions that ask or change things, answers and lists.</summary>
public sealed class ThingActionTests : IDisposable
{
    readonly ActionFixture _test = new();

    public void Dispose() => _test.Dispose();

    SceneObject Thing(string name, float x = 0, float y = 0, params Component[] parts)
    {
        var thing = new SceneObject(name) { LocalPosition = new(x, y, 0) };
        foreach (var part in parts) thing.Add(part);
        return _test.Scene.Add(thing);
    }

    [Fact]
    public void Answers_are_counted_and_listed_by_how_they_went()
    {
        foreach (var (question, isRight) in new[] { ("a", true), ("b", false), ("b", true), ("c", false), ("d", true), ("d", true) })
            Answers.Instance.SetQuestionAnswered(question, isRight);
        Var<int> total = new(0), attempts = new(0);
        Var<bool> isFine = new(true);
        _test.Enter(new AnswersTotal { SaveTo = total }, new AnswersNumberOfAttemptsById { StringId = "d", SaveTo = attempts },
            new AnswersWereAllAnswersCorrectOnFirstOrSecondTry { SaveTo = isFine });
        Assert.Equal((6, 2, false), (total.Value, attempts.Value, isFine.Value));
        Assert.Equal(["a d", "c", "b", "b c", "b c a d"], new AnswersReturnArray[]
        {
            new AnswersAllCorrectIds(), new AnswersAllIncorrectIds(), new AnswersPartiallyCorrectIds(), new AnswersAnyIncorrectIds(),
            new AnswersIds(),
        }.Select(action =>
        {
            Var<string[]> ids = new([]);
            action.StringArray = ids;
            _test.Enter(action);
            return string.Join(' ', ids.Value);
        }));
    }

    [Fact]
    public void Things_are_marked_and_asked()
    {
        SceneObject first = Thing("first"), second = Thing("second", 3, 4);
        Var<string> id = new("");
        Var<bool> isActive = new(false);
        Var<Vector2> place = new(default);
        Var<SceneObject?> owner = new(null);
        _test.Enter(new MarkGameObjectArrayCorrectOrIncorrect { GameObjectArray = new([first, second]), IsCorrect = true, Id = "x" },
            new MarkGameObjectIncorrect { GameObject = first }, new SetCorrectAnswerId { GameObject = second, ID = "y" },
            new GetCorrectAnswerId { GameObject = second, CorrectAnswerId = id },
            new IsGameObjectActive { GameObject = second, ObjectState = isActive },
            new Get2DPosition { gameObject = second, vector = place },
            new GetGameObjectFromComponent { Component = second.Get<CorrectAnswer>(), StoredGameObject = owner });
        Assert.Equal((false, true, "y", true, new Vector2(3, 4)),
            (CorrectAnswer.IsRight(first), CorrectAnswer.IsRight(second), id.Value, isActive.Value, place.Value));
        Assert.Equal("x", first.Get<CorrectAnswer>()!.Id);
    }

    [Fact]
    public void Things_are_brought_to_others_and_into_a_row()
    {
        Picture picture = new(new Texture(100, 100));
        SceneObject first = Thing("first", 0, 0, new Sprite(picture)), second = Thing("second", 3, 4, new Sprite(picture));
        second.LocalPosition = new(3, 4, 5);
        Var<Vector3> max = new(default);
        _test.Enter(new SetPositionTo { Source = first, Target = second, Offset = new Vector3(1, 0, 0) },
            new GetObjectBounds { GameObject = first, BoundsReference = GetObjectBounds.BoundsRefernce.RENDERER, Max = max });
        Assert.Equal((new Vector3(4, 4, 0), 4.5f), (first.Position, max.Value.X));
        _test.Enter(new MoveAllToPosition { Source = new([first, second]), Target = new Rect(0, 2, 5, 2) });
        for (var i = 0; i < 3; i++) _test.Step();
        Assert.Equal((new Vector3(1.5f, 1, -1), new Vector3(3.5f, 1, -1)), (first.Position, second.Position));
        _test.Enter(new ClearSprite { gameObject = first }, new SetDrawOrder { GameObject = second, sortingOrder = 7 });
        Assert.Equal((null, 7), (first.Get<Sprite>()!.Picture, second.Get<Sprite>()!.Order));

        var row = Thing("row");
        for (var i = 0; i < 9; i++) row.Add(new SceneObject($"{i}") { new Sprite(picture) });
        Chance.Repeat(1, () =>
        {
            _test.Enter(new LayoutGroupLayout { ObjectsParent = row, LayoutDirection = Vector2.UnitX, Shuffle = true });
            _test.Step();
        });
        Assert.NotEqual("012345678", string.Concat(row.Children.OrderBy(thing => thing.Position.X).Select(thing => thing.Name)));
    }

    [Fact]
    public void Lists_are_copied_and_changed()
    {
        Var<int[]> numbers = new([]);
        Var<string[]> texts = new([]);
        Var<float> seconds = new(0);
        _test.Enter(new IntArrayCopy { SourceArray = new([1, 2, 3]), DestinationArray = numbers, Count = 2 },
            new StringCaseArray { SourceStringArray = new(["Año", "B"]), ResultStringArray = texts, Case = TextCase.Lower },
            new GetAudioClipLength { TargetAudioClip = new AudioClip("clip", new float[4000], 1, 8000), ClipLength = seconds });
        Assert.Equal(("1 2", "año b", 0.5f), (string.Join(' ', numbers.Value), string.Join(' ', texts.Value), seconds.Value));
    }
}
