namespace Vantorix.Game;

/// <summary>
/// The types of the player's bullets. They decide what a bullet does when it hits something, and which impact effect it
/// shows. The number in a name is that of the ship or drone.
/// </summary>
public partial class BulletController
{
    /// <summary>Nothing special. Used by most weapons.</summary>
    public const int BULLET_DEFAULT = 0;

    /// <summary>
    /// The first and the last type of ship 6's shells. The higher the type, the more fragments the shell bursts into.
    /// </summary>
    public const int BULLET_MAIN_6 = 1;
    public const int BULLET_MAIN_6_LAST = 19;

    /// <summary>Stuns enemies.</summary>
    public const int BULLET_MAIN_7 = 20;

    /// <summary>The orbs of ship 7, and the ice that ship 11's drone fires.</summary>
    public const int BULLET_ORB = 21;

    /// <summary>The last type that shows the impact effect of ship 7.</summary>
    public const int BULLET_MAIN_7_LAST = 29;

    /// <summary>Bullets of ship 8 without a skin.</summary>
    public const int BULLET_MAIN_8 = 30;

    /// <summary>The rockets of ship 9 show the same impact effect as the bullets of ship 8.</summary>
    public const int BULLET_ROCKET_9 = BULLET_MAIN_8;

    /// <summary>The shield wave of ship 9. It passes through enemies and shields, and destroys bullets.</summary>
    public const int NIGHT_MARE = 31;

    /// <summary>Passes through enemies. No weapon fires it.</summary>
    public const int BULLET_MAIN_9 = 35;

    /// <summary>
    /// The first and the last type of ship 10's shells, which burst into a fan of homing bullets.
    /// </summary>
    public const int BULLET_MAIN_10 = 50;
    public const int BULLET_MAIN_10_LAST = 54;

    /// <summary>The arrow of ship 10's skill. It passes through enemies and destroys their bullets.</summary>
    public const int BULLET_SKILL10 = 56;

    /// <summary>The rockets of drone 3.</summary>
    public const int BULLET_MINISHIP3 = 60;

    /// <summary>Bullets of ship 8 with a skin.</summary>
    public const int BULLET_MAIN_8_SKIN = 100;

    /// <summary>Passes through enemies, but not bosses, and loses damage each time.</summary>
    public const int BULLET_MINISHIP7 = 101;

    /// <summary>Freezes enemies.</summary>
    public const int BULLET_MINISHIP6 = 200;

    /// <summary>Passes through enemies and loses damage each time.</summary>
    public const int BULLET_MAIN_11 = 300;

    /// <summary>Freezes enemies, and destroys their bullets.</summary>
    public const int BULLET_ROCKET_11 = 301;

    /// <summary>Stuns enemies.</summary>
    public const int BULLET_SUB_11 = 302;

    /// <summary>Split into smaller bullets when they hit. Break shields.</summary>
    public const int BULLET_MAIN_13_LEFT = 303;
    public const int BULLET_MAIN_13_RIGHT = 304;

    /// <summary>Passes through enemies, but not bosses. Breaks shields and destroys enemy bullets.</summary>
    public const int BULLET_BLADE_13 = 305;

    /// <summary>Passes through enemies in the roguelite mode.</summary>
    public const int UNIVERSEX_PENETRATE = 1000;

    /// <summary>Bullets of the machine gun and the turrets in the roguelite mode.</summary>
    public const int UNIVERSEX_SKILL_10 = 1009;
}
