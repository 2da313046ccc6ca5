using System.Numerics;

namespace Vantorix.Game;

/// <summary>What the weapons of several ships share, and what must be reset when the ship is lost.</summary>
public partial class PlayerController
{
    /// <summary>Start of the main shots of ships 3, 4 and 6, relative to the ship.</summary>
    static readonly Vector2 MainShotOffset = new(0, 0.7f);

    /// <summary>Set by the developer tools to disable the fragments of ship 6's shells.</summary>
    public static bool AreShip6FragmentsDisabled;

    /// <summary>Scale of the large bullets. In super mode, all bullets are large.</summary>
    public float LargeBulletScale = 1.3f;

    /// <summary>Whether ship 5's laser also damages what is around its target.</summary>
    public bool CanShip5LaserSplash;

    /// <summary>Returns the value for the actual power level from a table, even in super mode.</summary>
    internal float ValueAtPower(float[] table) => table[Math.Clamp(Power.Level, 0, table.Length - 1)];

    float ValueAtPowerOrSuper(float[] table) =>
        SuperMode.IsActive ? table[WeaponPower.SuperLevel] : ValueAtPower(table);

    internal float SuperWingDamageFactor => SuperMode.IsActive ? SuperMode.WingDamageFactor : 1;

    /// <summary>Fires the shots whose delay is over. Only ships 7 and 11 have some.</summary>
    void UpdateDelayedShots()
    {
        delayedShowerShots?.ReleaseDueShots(Time.Delta);
        UpdateShip11(Time.Delta);
    }

    /// <summary>Resets everything that must not carry over from a lost ship to the next life.</summary>
    internal void ClearLifeState()
    {
        ScreenEffects.HideAll();
        ClearingBeam.Stop();
        Stun.End();
        SuperMode.EndPhantomWings();
        Ship9Fireballs.Stop();
        HideBlades();
        ResetShip11();
        delayedShowerShots?.Clear();
        Steering.Reset();
    }
}
