using System.Numerics;

namespace Vantorix.Game;

/// <summary>What the weapons of single ships keep from shot to shot, and must forget.</summary>
public partial class PlayerController
{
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
