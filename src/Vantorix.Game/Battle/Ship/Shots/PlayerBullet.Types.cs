namespace Vantorix.Game;

/// <summary>
/// The types of the player's bullets. They decide what a bullet does when it hits something, and which impact effect it
/// shows. The number in a name is that of the ship or drone.
/// </summary>
public partial class PlayerBullet
{
    /// <summary>Nothing special. Used by most weapons.</summary>
    public const int OrdinaryBullet = 0;

    /// <summary>Ship 6's smallest shell. The higher the type, the more fragments the shell bursts into.</summary>
    public const int FirstFragmentShell6 = 1;

    /// <summary>Ship 6's largest shell.</summary>
    public const int LastFragmentShell6 = 19;

    /// <summary>Stuns enemies.</summary>
    public const int StunningBullet7 = 20;

    /// <summary>The orbs of ship 7, and the ice that ship 11's drone fires.</summary>
    public const int Orb = 21;

    /// <summary>The last type that shows the impact effect of ship 7.</summary>
    public const int LastTypeWithImpact7 = 29;

    /// <summary>Bullets of ship 8 without a skin.</summary>
    public const int PlainBullet8 = 30;

    /// <summary>The rockets of ship 9 show the same impact effect as the bullets of ship 8.</summary>
    public const int Rocket9 = PlainBullet8;

    /// <summary>The shield wave of ship 9. It passes through enemies and shields, and destroys bullets.</summary>
    public const int ShieldWave9 = 31;

    /// <summary>Passes through enemies. No weapon fires it.</summary>
    public const int PiercingBullet9 = 35;

    /// <summary>The first type of ship 10's shells, which burst into a fan of homing bullets.</summary>
    public const int FirstBurstingShell10 = 50;

    /// <summary>The last type of ship 10's shells.</summary>
    public const int LastBurstingShell10 = 54;

    /// <summary>The arrow of ship 10's skill. It passes through enemies and destroys their bullets.</summary>
    public const int GuardArrow10 = 56;

    /// <summary>The rockets of drone 3.</summary>
    public const int DroneRocket3 = 60;

    /// <summary>Bullets of ship 8 with a skin.</summary>
    public const int SkinBullet8 = 100;

    /// <summary>Passes through enemies, but not bosses, and loses damage each time.</summary>
    public const int PiercingDroneBullet7 = 101;

    /// <summary>Freezes enemies.</summary>
    public const int FreezingDroneBullet6 = 200;

    /// <summary>Passes through enemies and loses damage each time.</summary>
    public const int PiercingWave11 = 300;

    /// <summary>Freezes enemies, and destroys their bullets.</summary>
    public const int FreezingRocket11 = 301;

    /// <summary>Stuns enemies.</summary>
    public const int StunningBullet11 = 302;

    /// <summary>Splits into smaller bullets when it hits. Breaks shields.</summary>
    public const int LeftSplittingBullet13 = 303;

    /// <summary>The same from the right gun.</summary>
    public const int RightSplittingBullet13 = 304;

    /// <summary>Passes through enemies, but not bosses. Breaks shields and destroys enemy bullets.</summary>
    public const int ThrownBlade13 = 305;

    /// <summary>Passes through enemies in the roguelite mode.</summary>
    public const int PiercingUniverseBullet = 1000;

    /// <summary>Bullets of the machine gun and the turrets in the roguelite mode.</summary>
    public const int MachineGunUniverseBullet = 1009;
}
