using NV.Input;

namespace NV.Activities.Fireball;

/// <summary>The scene has one card, of which the others are copies.</summary>
public class Fireball : WordPartGame
{
    protected override void PrepareCards()
    {
        const float Step = -1.24f, Top = 1.57f;
        SceneObject[] cards = [_cardsParent.Children[0], Copy(2), Copy(3)];
        _gameplayFsm.Set<SceneObject?[]>("cards", cards);

        SceneObject Copy(int number)
        {
            var card = _cardsParent.Children[0].Copy(_cardsParent, name: $"card{number}");
            card.LocalPosition = new(0, (number - 1) * Step + Top, 0);
            card.Get<CorrectAnswer>()!.IsOn = false;
            return card;
        }
    }

    protected override void SetClip(SceneObject card, AudioClip? clip) => card.Get<PlayAudioOnClick>()!.AudioClip = clip;
}
