using NV.Actions.Input;
using NV.Input;

namespace NV.Activities.PreAndPlacementTest;

/// <summary>
/// Turns a player's objects into the options of the present question. They are the children of one object and named after their options;
/// "default" is the name of a place without one.
/// </summary>
public partial class PreAndPlacementTestManager
{
    /// <summary>Names the children after the options, and switches off those that aren't needed.</summary>
    public void SetGameObjectsOptionNames(SceneObject parent)
    {
        if (parent.Children.Count < Options.Count)
            Log.Error($"SetGameObjectsOptionNames: There are less game objects then test questions in test section [{_testSection!.TestSectionName}], test question [{_currentTestQuestion.TestQuestionId}]");
        foreach (var (i, child) in parent.Children.Index())
            if (i < Options.Count) SetGameObjectOptionName(child, i);
            else child.IsActive = false;
    }

    public void SetGameObjectOptionName(SceneObject gameObjectToName, int optionIndex) => gameObjectToName.Name = GetOptionId(optionIndex);

    /// <summary>Marks all options, and answers the last right one.</summary>
    public SceneObject? SetOptionsCorrectOrIncorrect(SceneObject parentGameObject)
    {
        SceneObject? right = null;
        foreach (var child in parentGameObject.Children)
        {
            var isRight = child.Name != NoOption && Targets.Any(option => option.TestOptionId == child.Name);
            child.GetOrAdd<CorrectAnswer>().IsOn = isRight;
            if (isRight) right = child;
        }
        return right;
    }

    public void SetOptionCorrectOrIncorrect(SceneObject testOptionNamedGameObject) =>
        testOptionNamedGameObject.GetOrAdd<CorrectAnswer>().IsOn = IsCorrectOptionId(testOptionNamedGameObject.Name);

    public void SetTextObjectsOptionTexts(SceneObject parent)
    {
        foreach (var child in parent.Children)
            if (child.Name != NoOption) child.Get<SmartText>()!.Text = GetOptionText(child.Name);
    }

    public void SetChildSpriteToOptionSprite(SceneObject parentGameObject, List<Picture> sprites)
    {
        foreach (var (i, child) in parentGameObject.Children.Index())
        {
            child.Children[0].Get<Sprite>()!.Picture = sprites[i];
            child.Children[0].Get<FitToPixels>()?.Fit();
        }
    }

    /// <summary>Gives each child a sound, which is heard when somebody asks for it.</summary>
    public void AssociateAudiosWithGameObjects(SceneObject parentGameObject, List<AudioClip?> audios, AudioChannel channel)
    {
        foreach (var (i, audio) in audios.Index())
        {
            var sound = parentGameObject.Children[i].GetOrAdd<InteractiveAudio>();
            (sound.AudioClips, sound.L2Audio) = (audio == null ? [] : [audio], []);
            (sound.StopAllAudioOnInteraction, sound.Channel, sound.Volume) = (false, channel, 1);
            sound.InteractionMode = InteractionStates.None;
        }
    }

    public void ResetOptionGameObjects(SceneObject parentGameObject)
    {
        foreach (var child in parentGameObject.Children)
        {
            child.Name = NoOption;
            child.Get<SmartText>()?.Text = "";
            child.Get<CorrectAnswer>()?.Destroy();
        }
    }

    /// <summary>Places options below a question of any length.</summary>
    public void PlaceOptionsBelowQuestion(SceneObject question, SceneObject options) => PlaceOptionsBelowQuestion(question, options, null);

    /// <summary>Places options below a question of any length, with a picture between them.</summary>
    public void PlaceOptionsBelowQuestion(SceneObject question, SceneObject options, SceneObject? icon)
    {
        if (question.Get<Label>() is null) Log.Warning($"'{question.Name}' has no text component.");
        else options.LocalPosition = PositionOptionsBelowQuestion(question, options, icon);
    }

    /// <summary>The place that the options would get.</summary>
    public Vector3 PositionOptionsBelowQuestion(SceneObject question, SceneObject options) =>
        PositionOptionsBelowQuestion(question, options, null);

    /// <summary>The place that the options would get below a picture, which moves to its own.</summary>
    public Vector3 PositionOptionsBelowQuestion(SceneObject question, SceneObject options, SceneObject? icon)
    {
        const float Gap = 50, IconGap = 60;
        var height = question.Get<Label>()!.PreferredSize.Y;
        icon?.LocalPosition = icon.LocalPosition with { Y = -IconGap - height };
        return options.LocalPosition with { Y = -height - (icon?.Rectangle?.Size.Y ?? 0) - Gap };
    }
}
