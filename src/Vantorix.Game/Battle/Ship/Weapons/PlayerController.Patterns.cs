using System.Numerics;

namespace Vantorix.Game;

/// <summary>What several weapons share, and what they keep from shot to shot and must forget.</summary>
public partial class PlayerController
{
    /// <summary>Where the main shots of ships 3, 4 and 6 leave.</summary>
    static readonly Vector2 LongNose = new(0, 0.7f);

    /// <summary>A table's row for the bare power level; the last one for all levels beyond it.</summary>
    internal float OfLevel(float[] table) => table[Math.Clamp(levelBull, 0, table.Length - 1)];

    float OfLevelOrSuper(float[] table) => super ? table[SUPER_LEVEL_BULL] : OfLevel(table);

    float WingAtTop => super ? dmgSuperWing : 1;

    /// <summary>Developers can switch the fragments of ship 6 off.</summary>
    public static bool ship6_noFrags;

    public bool laser5splashDmgEnabled;

    void StepDelayedShots()
    {
        shower?.Step(Time.Delta);
        StepShip11(Time.Delta);
    }

    /// <summary>What a dead ship's weapons leave behind must not reach the next life.</summary>
    internal void EndLifeState()
    {
        StopAllScreenEffects();
        StopDestroyEbullByRaycast();
        BreakFrozen();
        stunDur = 0;
        StopRoutine(phantomWings);
        damageMult = 1;
        StopRoutine(shieldWave);
        StopPrepShieldBomb();
        isFireShieldStart = false;
        HideBlades13();
        ForgetShip11();
        shower?.Clear();
        checkTouch = false;
        keyVelocity = Vector2.Zero;
    }
}
