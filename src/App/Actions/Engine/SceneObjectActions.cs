namespace NV.FSMActions.Engine
{
    public class Get2DPosition : MachineAction
    {
        public Var<SceneObject?>? gameObject;
        [Output] public Var<Vector2>? vector;
        [Output] public Var<float>? x, y;
        public Space space;
        public bool everyFrame;

        public enum Space { World, Self }

        protected override void Enter()
        {
            Read();
            if (!everyFrame) Finish();
        }

        protected override void Update() => Read();

        void Read()
        {
            if (GivenOrOwn(gameObject) is not { } target) return;
            var place = space == Space.World ? target.Position : target.LocalPosition;
            vector?.Value = new(place.X, place.Y);
            x?.Value = place.X;
            y?.Value = place.Y;
        }
    }

    public class Set2DPosition : OneShotAction
    {
        public new Var<SceneObject?>? Object;
        public Var<Vector2> Position = Vector2.Zero;

        /// <summary>Whether the depth is set, too; otherwise the object keeps its own.</summary>
        public Var<bool> UseZ = false;
        public Var<float> Z = 0;
        public Var<bool> WorldSpace = true;

        protected override void Act()
        {
            if (Given(Object) is not { } target) return;
            var place = WorldSpace.Value ? target.Position : target.LocalPosition;
            place = new(Position.Value, UseZ.Value ? Z.Value : place.Z);
            if (WorldSpace.Value) target.Position = place;
            else target.LocalPosition = place;
        }
    }

    public class GetChildren : OneShotAction
    {
        public Var<SceneObject?>? Parent;
        public Var<bool> RequireActiveInScene = false;
        [Output] public Var<SceneObject?[]>? Children;

        protected override void Act()
        {
            if (Parent?.Value is { } parent)
                Children?.Value = [.. parent.Children.Where(child => !RequireActiveInScene.Value || child.IsActiveInScene)];
            else Log.Warning("'Parent' GO is null.");
        }
    }

    public enum OrderMethod { LeftToRight_TopToBottom }

    /// <summary>Puts objects in the order in which one reads.</summary>
    public class GetVisualOrder : OneShotAction
    {
        public Var<SceneObject?[]> GameObjects = Array.Empty<SceneObject?>();

        /// <summary>How much higher or lower an object may be and still stand in the same row.</summary>
        public Var<float> Tolerance = 0;
        public Var<OrderMethod> OrderingMethod = OrderMethod.LeftToRight_TopToBottom;
        [Output] public Var<SceneObject?[]>? Ordered;

        protected override void Act()
        {
            var tolerance = Tenths(MathF.Abs(Tolerance.Value));
            var rows = new List<(int Height, List<SceneObject> Objects)>();
            foreach (var target in GameObjects.Value.OfType<SceneObject>().Where(target => !target.IsDestroyed))
            {
                var height = Tenths(target.Position.Y);
                var row = rows.FindIndex(row => row.Height == height || Math.Abs(row.Height - height) < tolerance);
                if (row < 0)
                {
                    row = rows.Count;
                    rows.Add((height, []));
                }
                rows[row].Objects.Add(target);
            }
            Ordered?.Value = [.. rows.OrderByDescending(row => row.Height)
                .SelectMany(row => row.Objects.OrderBy(target => Tenths(target.Position.X)))];
        }

        static int Tenths(float units) => (int)(units * 10);
    }
}

namespace NV.FSMActions.Engine.ColorAndMaterialActions
{
    public class GetColorHexValue : OneShotAction
    {
        public Var<Color> TheColor = Color.White;
        [Output] public Var<string>? HexValue;
        public Var<bool> IncludeHashtag = true;

        protected override void Act() => HexValue?.Value = IncludeHashtag.Value ? TheColor.Value.ToHEX() : TheColor.Value.ToHex();
    }
}
