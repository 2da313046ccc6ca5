namespace Vantorix.Game;

/// <summary>The ball of drone 8 hurts as long as it touches.</summary>
[Unbuilt("drone weapons")]
public partial class BulletDrone8 : Component
{
    public float damage;

    /// <summary>Grows with the ship's power level.</summary>
    public bool multWithBullLvl;
}

[Unbuilt("drone weapons")]
public partial class BombDrone9Explose : Component
{
    public float damage;
}

[Unbuilt("drone weapons")]
public partial class BulletDrone10 : Component
{
    public float damage;
}
