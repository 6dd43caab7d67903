namespace NV.Engine;

/// <summary>Asks for the camera and the microphone, one after the other, and tells the answers.</summary>
public class PermissionManager : Component
{
    const float WatchInterval = 1;

    static readonly ManagerInstance<PermissionManager> _instance = new();

    readonly List<Permission> _permissions = [];
    Routine? _asking;

    public enum PermissionKind { Camera, Microphone }
    public enum PermissionStatus { Unknown, Requesting, Allowed, Unallowed }

    public class Permission(PermissionKind type)
    {
        public PermissionKind PermissionType => type;
        public PermissionStatus Status { get; internal set; }
    }

    /// <summary>Raised with each answer, and again if somebody allows later what was refused.</summary>
    public event Action<Permission>? OnPermissionRequestResponse;

    public static PermissionManager? Instance => _instance.Value;

    /// <summary>What the system allows. On a desktop nobody is asked: what is connected may be used.</summary>
    internal Func<PermissionKind, bool> IsGranted { get; set; } = kind => kind == PermissionKind.Camera
        ? Device.HasCamera : Device.HasMicrophone;

    /// <summary>The request of that kind, also once it has been answered.</summary>
    public Permission? GetPermission(PermissionKind permissionType) =>
        _permissions.Find(permission => permission.PermissionType == permissionType);

    /// <summary>Asks for what hasn't been asked for yet. Wait for the routine to know all answers.</summary>
    public Routine RequestNeededPermissions()
    {
        if (_asking is not { IsDone: false }) _asking = Start(Ask());
        return _asking;
    }

    public void RequestCameraPermission()
    {
        if (GetPermission(PermissionKind.Camera) == null) _permissions.Add(new(PermissionKind.Camera));
        RequestNeededPermissions();
    }

    protected override void Created()
    {
        if (Instance != null) Log.Error("Duplicate singleton!");
        else _instance.Claim(this);
    }

    protected override void Started()
    {
        if (Device.HasMicrophone) _permissions.Add(new(PermissionKind.Microphone));
        if (GetPermission(PermissionKind.Camera) == null) _permissions.Add(new(PermissionKind.Camera));
        Start(WatchRefused());
    }

    /// <summary>Looks whether somebody has changed their mind, or plugged something in.</summary>
    IEnumerator<Wait> WatchRefused()
    {
        while (true)
        {
            yield return Wait.RealSeconds(WatchInterval);
            if (GetPermission(PermissionKind.Microphone) == null && IsGranted(PermissionKind.Microphone))
            {
                _permissions.Add(new(PermissionKind.Microphone)); // it wasn't there at the start
                RequestNeededPermissions();
            }
            foreach (var permission in _permissions.FindAll(permission => permission.Status == PermissionStatus.Unallowed
                && IsGranted(permission.PermissionType)))
            {
                permission.Status = PermissionStatus.Allowed;
                Log.Info("We've change our minds.");
                Callbacks.Run(OnPermissionRequestResponse, permission);
            }
        }
    }

    /// <summary>Asks for all permissions, also those that are added meanwhile.</summary>
    IEnumerator<Wait> Ask()
    {
        while (_permissions.Find(permission => permission.Status == PermissionStatus.Unknown) is { } permission)
        {
            permission.Status = PermissionStatus.Requesting;
            Log.Info("Requesting permission for: " + permission.PermissionType);
            permission.Status = IsGranted(permission.PermissionType) ? PermissionStatus.Allowed : PermissionStatus.Unallowed;
            Log.Info($"Permission status: {permission.PermissionType}, {permission.Status}");
            Callbacks.Run(OnPermissionRequestResponse, permission);
            yield return Wait.Frame;
        }
    }
}
