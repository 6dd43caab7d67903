namespace NV.Rewards;

/// <summary>
/// Gives its sprite a picture when it is put on: of all that can be worn, which every scene with a student holds, only that is ever drawn.
/// </summary>
public class AvatarLayer : Component
{
    internal Texture _look = null!;

    protected override void Created() => Get<Sprite>()!.Picture = new(_look);
}
