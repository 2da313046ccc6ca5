namespace Vantorix.Game;

/// <summary>The beam of drone 8, which does damage as long as it touches a target.</summary>
public sealed class DroneSweepingBeam : Component
{
    public float Damage;
}
