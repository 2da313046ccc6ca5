namespace Vantorix.Game;

/// <summary>The beam of drone 8 hurts as long as it touches.</summary>
public sealed class BulletDrone8 : Component
{
    public float damage;

    /// <summary>Grows with the ship's power level.</summary>
    public bool multWithBullLvl;
}
