namespace NV.Engine;

public static class Life
{
    extension<T>(T? target) where T : class
    {
        /// <summary>The object, or null once it is destroyed: <c>target.Live?.Stop()</c>. Works through interfaces too.</summary>
        public T? Live => target is EngineObject { IsDestroyed: true } ? null : target;
    }
}
