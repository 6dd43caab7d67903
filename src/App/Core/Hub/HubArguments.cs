namespace NV.Managers;

public class SceneArgs : EventArgs
{
    public string PreviousScene = "", NextScene = "";
}

public class LoginArgs(string studentName) : EventArgs
{
    public string StudentName = studentName;
}

public class LoginFailedArgs(ShellMessage message) : EventArgs
{
    public ShellMessage Message = message;

    public string ErrorMsg => Message.English;
}

public class SessionEndArgs(SessionEndingStatus status) : EventArgs
{
    public SessionEndingStatus Status = status;
}

/// <param name="sessionTime">Minutes.</param>
public class ProductArgs(Product product, int sessionTime) : EventArgs
{
    public Product Product = product;
    public int SessionTime = sessionTime;
}

public class InputArgs : EventArgs
{
    public bool Disabled, PreservePauseTimer;
}

public class AutomationStateArgs(NVEAutomation.AutomationUpdateState transitionState, string optionalMessage) : EventArgs
{
    public NVEAutomation.AutomationUpdateState State = transitionState;
    public string Message = optionalMessage;
}

public class AnimationTriggerArgs : EventArgs
{
    public string EventName = "";
}
