namespace Vantorix.Game;

/// <summary>
/// The types of the player's bullets. They decide what a bullet does when it hits something, and which impact effect it
/// shows. A number in a name is that of the ship or drone that fires the bullet. They are no enum, because the types of
/// some shells are calculated.
/// </summary>
public static class PlayerBulletType
{
    /// <summary>A bullet that only does damage. Most weapons fire it.</summary>
    public const int OrdinaryBullet = 0;

    /// <summary>
    /// The first type of ship 6's heavy shells. The type of a shell is this one plus the number of fragments into which
    /// it bursts.
    /// </summary>
    public const int Ship6FirstShell = 1;

    /// <summary>The last type of ship 6's shells.</summary>
    public const int Ship6LastShell = 19;

    /// <summary>The small bullets of ship 7. They stun enemies.</summary>
    public const int Ship7ShowerShot = 20;

    /// <summary>The orbs of ship 7, and the ice that ship 11's drone fires.</summary>
    public const int HomingOrb = 21;

    /// <summary>The last type that shows the impact effect of ship 7.</summary>
    public const int LastTypeWithShip7Impact = 29;

    /// <summary>The bullets of ship 8 with its first skin.</summary>
    public const int Ship8PlainBullet = 30;

    /// <summary>The rockets of ship 9 show the same impact effect as the bullets of ship 8.</summary>
    public const int Ship9Rocket = Ship8PlainBullet;

    /// <summary>The fireball of ship 9. It passes through enemies and shields, and destroys bullets.</summary>
    public const int Ship9Fireball = 31;

    /// <summary>The first type of ship 10's shells, which burst into a fan of homing bullets.</summary>
    public const int Ship10FirstShell = 50;

    /// <summary>The last type of ship 10's shells.</summary>
    public const int Ship10LastShell = 54;

    /// <summary>The arrow of ship 10's skill. It passes through enemies and destroys their bullets.</summary>
    public const int Ship10GuardArrow = 56;

    /// <summary>The rockets of drone 3.</summary>
    public const int Drone3Rocket = 60;

    /// <summary>The bullets of ship 8 with any other skin.</summary>
    public const int Ship8SkinBullet = 100;

    /// <summary>The bullets of drone 7. They pass through all enemies but bosses, and lose damage each time.</summary>
    public const int Drone7PiercingBullet = 101;

    /// <summary>The bullets of drone 6. They freeze enemies.</summary>
    public const int Drone6FreezingBullet = 200;

    /// <summary>The main shots of ship 11. They pass through enemies, and lose damage each time.</summary>
    public const int Ship11PiercingShot = 300;

    /// <summary>The rockets of ship 11. They freeze enemies, and destroy their bullets.</summary>
    public const int Ship11FreezingRocket = 301;

    /// <summary>The small bullets of ship 11. They stun enemies.</summary>
    public const int Ship11SmallShot = 302;

    /// <summary>
    /// The heavy shots from the left gun of ship 13. They break shields, and split into a fan of smaller bullets when
    /// they hit an enemy.
    /// </summary>
    public const int Ship13LeftHeavyShot = 303;

    /// <summary>The same shots from the right gun.</summary>
    public const int Ship13RightHeavyShot = 304;

    /// <summary>
    /// The blades that ship 13 throws. They break shields, destroy enemy bullets, and pass through all enemies but
    /// bosses.
    /// </summary>
    public const int Ship13ThrownBlade = 305;

    /// <summary>A bullet of the roguelite mode that passes through enemies.</summary>
    public const int PiercingUniverseBullet = 1000;

    /// <summary>Bullets of the machine gun and the turrets in the roguelite mode.</summary>
    public const int MachineGunUniverseBullet = 1009;
}
