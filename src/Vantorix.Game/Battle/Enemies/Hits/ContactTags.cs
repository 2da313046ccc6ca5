namespace Vantorix.Game;

/// <summary>
/// Tags by which enemies, rocks and bullets recognise what touches them. The templates in data contain the same texts.
/// </summary>
static class ContactTags
{
    public const string Ship = "Player";

    /// <summary>Anything that destroys the ship on contact, such as an enemy, a rock or an enemy bullet.</summary>
    public const string DeadlyToShip = "Deadly";

    /// <summary>A shield around the ship or one of its helpers.</summary>
    public const string ShipShield = "Shield";

    /// <summary>A bullet of the player. It has the component <see cref="PlayerBullet"/>.</summary>
    public const string PlayerShot = "PlayerBullet";

    /// <summary>One of the balls that guard ship 10.</summary>
    public const string GuardBall = "Ship10Ball";

    /// <summary>The beam of drone 8, which does damage for as long as it touches something.</summary>
    public const string DroneBeam = "DroneBeam";

    /// <summary>The explosion of a bomb from drone 9.</summary>
    public const string DroneBombExplosion = "DroneBombExplosion";

    /// <summary>Drone 10 while it dives through the enemies.</summary>
    public const string DivingDrone = "DivingDrone";

    // No object of the game has the next three tags. Templates can use them.

    /// <summary>The ground below the field, which stops whatever falls on it.</summary>
    public const string Floor = "Floor";

    /// <summary>A blast that clears the field of enemies, rocks and bullets.</summary>
    public const string ClearingBlast = "ScreenClearer";

    /// <summary>A blast that destroys weak enemies and damages all others.</summary>
    public const string WeakeningBlast = "EnemyClearer";
}
