using System.Numerics;

namespace Vantorix.Game;

/// <summary>Values and timers shared by several weapons, and the reset of all weapons after a death.</summary>
public partial class PlayerController
{
    /// <summary>Start of the main shots of ships 3, 4 and 6, relative to the ship.</summary>
    static readonly Vector2 MainShotOffset = new(0, 0.7f);

    /// <summary>
    /// Returns a table's value for the actual power level, ignoring super mode. Levels beyond the table use its last
    /// value.
    /// </summary>
    internal float ValueAtLevel(float[] table) => table[Math.Clamp(levelBull, 0, table.Length - 1)];

    float ValueAtLevelOrSuper(float[] table) => super ? table[SUPER_LEVEL_BULL] : ValueAtLevel(table);

    float SuperWingDamageFactor => super ? dmgSuperWing : 1;

    /// <summary>Set by the developer tools to disable the fragments of ship 6's shells.</summary>
    public static bool ship6_noFrags;

    public bool laser5splashDmgEnabled;

    void UpdateDelayedShots()
    {
        delayedShots7?.Step(Time.Delta);
        UpdateShip11(Time.Delta);
    }

    /// <summary>Resets everything that must not carry over from a lost ship to the next life.</summary>
    internal void ClearLifeState()
    {
        StopAllScreenEffects();
        StopDestroyEbullByRaycast();
        BreakFrozen();
        stunDur = 0;
        StopRoutine(phantomWingsRoutine);
        damageMult = 1;
        StopRoutine(shieldWaveRoutine);
        StopPrepShieldBomb();
        isFireShieldStart = false;
        HideBlades13();
        ResetShip11();
        delayedShots7?.Clear();
        checkTouch = false;
        keyVelocity = Vector2.Zero;
    }
}
