namespace NV.Engine;

/// <summary>
/// Keeps pointers from reaching what lies behind the object: the ground of a dialog. It does so in the whole rectangle, also where nothing
/// is seen. Pictures alone let them through.
/// </summary>
public sealed class PointerBlocker : Component, IPointerHandler;
