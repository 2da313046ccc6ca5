namespace Vantorix.Game;

/// <summary>The beam of drone 8, which does damage as long as it touches a target.</summary>
public sealed class BulletDrone8 : Component
{
    public float damage;

    /// <summary>Whether the damage grows with the ship's power level.</summary>
    public bool multWithBullLvl;
}
