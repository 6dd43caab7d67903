namespace NV.Common;

/// <summary>What the application is doing; overlays lie on top of it in a stack.</summary>
public enum GameState { Login, Activity, Paused, TechnicalDetails, Museum, Error, EndOfSession, EndOfProduct, TeacherMode }

public enum SessionEndingStatus { SessionTimeNearlyExpired, SessionTimeOverGracePeriod, ForcedExit }

public class GenericEventArgs<T> : EventArgs
{
    public T Value = default!;
}
