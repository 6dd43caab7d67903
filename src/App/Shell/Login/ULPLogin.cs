namespace NV.Managers;

/// <summary>
/// Signs students in on a page of the identity service. The start scene has none yet, so that the card is used in any case.
/// </summary>
public class ULPLogin : Component
{
    public void StartFreshULPLogin() { }
    public void Cleanup() { }
}
