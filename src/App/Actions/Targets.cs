namespace NV;

static class Targets
{
    extension(SceneObject target)
    {
        /// <summary>The object's own, and if wanted all that are shown on and below it.</summary>
        public List<T> FirstAndBelow<T>(bool withBelow) where T : Component
        {
            IEnumerable<T?> below = withBelow ? target.GetAllBelow<T>() : [];
            return [.. below.Prepend(target.Get<T>()).OfType<T>().Distinct()];
        }
    }
}
