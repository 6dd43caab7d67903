using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class TemplateTests : IDisposable
{
    readonly DragFixture _drag = new();
    readonly List<string> _log = [];
    readonly StateMachine _machine = new("Test");
    readonly Var<int> _count;

    public TemplateTests()
    {
        Log.Written += line => _log.Add(line.Message);
        _count = _machine.Int("Number of Corrects");
        _drag.Scene.Add(new("Machine") { _machine });
    }

    public void Dispose() => _drag.Dispose();

    static SceneObject Places(float y)
    {
        var places = new SceneObject("Places");
        for (var i = 0; i < 6; i++) places.Add(DragFixture.Box("Place", i * 2 - 5, y));
        return places;
    }

    static void ShowAnswers(SceneObject template, string picture)
    {
        template.Add(new("Text") { new Label(), new SmartText() });
        template.Add(new(picture) { new Sprite() });
    }

    T Add<T>(T template) where T : TemplateManager
    {
        template.ChoiceTemplate = DragFixture.Box("Choice", 0, 9, new CorrectAnswer(), new Dragable { ReturnTime = 0 });
        ShowAnswers(template.ChoiceTemplate, "Answer Image");
        (template.ChoiceParent, template.ChoiceLocations) = (new("Choices"), Places(-2));
        foreach (var part in (SceneObject[])[template.ChoiceTemplate, template.ChoiceParent, template.ChoiceLocations])
            _drag.Scene.Add(part);
        if (template is MultiDragManager drag)
        {
            drag.DropZoneTemplate = DragFixture.Box("Zone", 0, 9, new CorrectAnswer(), new DropZone());
            ShowAnswers(drag.DropZoneTemplate, "Drop Zone Image");
            (drag.DropZoneParent, drag.DropZoneLocations) = (new("Zones"), Places(2));
            foreach (var part in (SceneObject[])[drag.DropZoneTemplate, drag.DropZoneParent, drag.DropZoneLocations]) _drag.Scene.Add(part);
        }
        _machine.Object.Add(template);
        return template;
    }

    [Fact]
    public void Choices_show_texts_and_pictures_know_what_is_right_and_are_shuffled_over_their_places()
    {
        var template = Add(new ClickAndDragManager());
        var apple = new Picture(new Texture(2, 2)) { Name = "apple" };
        template.AnswersAsStrings(["one"], ["two", "three"], true);
        template.AnswersAsImages([], [apple], false);
        template.SetupQuestion();

        Assert.Equal(1, _count.Value);
        Assert.Equal(["Choice - apple", "Choice - two", "Choice - three"], template.Choices.Select(choice => choice.Name));
        Assert.Equal([true, false, false], template.Choices.Select(CorrectAnswer.IsRight));
        Assert.Equal("two", template.Choices[1].GetBelow<SmartText>()!.Text);
        Assert.False(template.Choices[1].Child("Answer Image")!.IsActive);

        template.ShuffleBetweenAll = true;
        template.Shuffle();
        Assert.Equal(template.Choices.OrderBy(choice => choice.Position.X), template.GetChoicesOrderedVisably());
        Assert.Same(template.Choices[0], template.ForceCorrectChoice());
        Assert.Equal([true, false, false], template.Choices.Select(choice => choice.Get<Clickable>()!.Enabled));

        var old = template.Choices[0];
        template.AnsweredCorrect(old);
        template.AnsweredCorrect(old); // one too many: the answers are forgotten
        template.SetupQuestion();
        Assert.Equal((0, true), (template.Choices.Count, old.IsDestroyed));
    }

    [Fact]
    public void In_rounds_one_zone_at_a_time_is_asked_for()
    {
        var template = Add(new MultiDragManager());
        template.AnswersAsStrings(["dog", "cat"], ["hen"], ["perro", "gato"], true);
        template.SetupQuestion();

        Assert.Equal(["DropZone - perro", "DropZone - gato"], template.DropZones.Select(zone => zone.Name));
        Assert.Equal([true, false, false], template.Choices.Select(CorrectAnswer.IsRight));
        template.AnsweredCorrect(template.Choices[0], template.DropZones[0]);
        Assert.Equal([false, true, false], template.Choices.Select(CorrectAnswer.IsRight));
        Assert.Same(template.Choices[1], template.ForceCorrectChoice());
        template.AnsweredCorrect(template.Choices[1], template.DropZones[1]);
        Assert.Null(template.GetNextDropZone());
        Assert.Null(template.ForceCorrectChoice());
    }

    [Fact]
    public void All_at_once_wrong_choices_go_back_and_solved_pairs_stay_until_the_next_question()
    {
        var template = Add(new MultiDragManager());
        template.AnswersAsStrings(["dog", "cat", "hen"], [], true);
        template.SetupQuestion();
        SceneObject[] choices = [.. template.Choices], zones = [.. template.DropZones];
        var home = choices[1].Position;

        Drop(0, 0);
        Assert.False(template.AllDropZonesOccupied());
        Drop(1, 2);
        Drop(2, 1);
        Assert.True(template.AllDropZonesOccupied());
        var wrong = template.GetIncorrectSelections();
        Assert.Equal([choices[1], choices[2]], wrong.OrderBy(choice => Array.IndexOf(choices, choice)));
        template.HandleIncorrects(wrong);
        _drag.Stepped.Play(0.2);

        Assert.Equal(home, choices[1].Position);
        Assert.Equal([zones[1], zones[2]], template.DropZones);
        Assert.True(zones[1].Get<DropZone>()!.IsOn && !zones[0].Get<DropZone>()!.IsOn && !choices[0].Get<Clickable>()!.IsOn);
        template.AnswersAsStrings(["cow"], [], true);
        template.SetupQuestion();
        Assert.True(choices.Concat(zones).All(old => old.IsDestroyed));

        void Drop(int choice, int zone)
        {
            _drag.Drop(choices[choice].Get<Dragable>()!, zones[zone].Position.X, zones[zone].Position.Y);
            choices[choice].Position = zones[zone].Position;
            template.DropOnZone(choices[choice], zones[zone]);
        }
    }

    [Fact]
    public void Moving_objects_get_each_answer_once_and_never_too_many_wrong_ones_in_a_row()
    {
        var template = Add(new MovingObjectsManager { MaxDistractorsBetweenCorrects = 2 });
        template.AnswersAsStrings(["a", "b"], ["x", "y", "z", "u", "v", "w"], true);
        var dealt = Enumerable.Range(0, 60).Select(_ => Deal()).ToList();
        Assert.Equal(8, dealt.Select(thing => thing.Id).Distinct().Count());
        Assert.DoesNotContain("XXX", string.Concat(dealt.Select(thing => thing.IsOn ? "-" : "X")));

        template.RemoveChoiceFromCirculation("0");
        template.RemoveChoiceFromCirculation("abc");
        Assert.Equal(["Moving objects: tried to remove choice from circulation with invalid id: abc"], _log);
        template.SetupRandomOrder();
        Assert.DoesNotContain(Enumerable.Range(0, 60).Select(_ => Deal().Id), id => id == "0");

        CorrectAnswer Deal()
        {
            var thing = new SceneObject("Thing");
            template.IntializeSpawnedObject(thing);
            return thing.Get<CorrectAnswer>()!;
        }
    }
}
