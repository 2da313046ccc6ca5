namespace Vantorix.Game;

/// <summary>The kinds of drones. Each value is also the drone's number.</summary>
public static class DroneKind
{
    /// <summary>Fires straight ahead.</summary>
    public const int Gunner = 1;

    /// <summary>Fires in a fan.</summary>
    public const int Spreader = 2;

    /// <summary>Fires rockets.</summary>
    public const int Launcher = 3;
    public const int Laser = 4;
    public const int Thunder = 5;

    /// <summary>Fires homing shots, and others that freeze enemies.</summary>
    public const int Frost = 6;

    /// <summary>Protects the ship with a pair of wings.</summary>
    public const int Winged = 7;

    /// <summary>Sweeps the field with a beam, and explodes at the end.</summary>
    public const int SelfDestructor = 8;
    public const int Bomber = 9;

    /// <summary>Dives through the enemies, upgrades the ship, or calls another drone.</summary>
    public const int Striker = 10;
}
