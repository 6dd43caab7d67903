namespace NV.Activities.AffixAction;

/// <summary>Words are built on wheels, in as many moves as a box has markers.</summary>
public class AffixAction : AffixBuilding<AffixAction.AffixActionData>
{
    const int ManyMoves = 8;

    /// <summary>The boxes for few moves and for many.</summary>
    internal SceneObject _popUpBox1 = null!, _popUpBox2 = null!;

    protected override void OnSetUp()
    {
        var moves = Question.AvailableMoves;
        var isLarge = moves >= ManyMoves;
        (_popUpBox1.IsActive, _popUpBox2.IsActive) = (!isLarge, isLarge);
        var box = isLarge ? _popUpBox2 : _popUpBox1;
        _gameplayFSM.Set("vector_popUpBoxVector", new Vector3(isLarge ? 0.25f : 0, -3, 0));
        foreach (var (i, marker) in box.Children.Index()) marker.IsActive = i < moves;
        _gameplayFSM.Set<SceneObject?>("popUpBox", box);
    }

    public class AffixActionData : AffixQuestion
    {
        public int AvailableMoves;
        public string BeltColor = "";
    }
}
