using System.Numerics;

namespace Vantorix.Game;

/// <summary>The weapons of ships 3 to 14, and what others call of them.</summary>
public partial class PlayerController
{
    /// <summary>Developers can switch the fragments of ship 6 off.</summary>
    public static bool ship6_noFrags;

    /// <summary>Ship 9 prepares its shield.</summary>
    public bool isFireShieldStart;
    public bool laser5splashDmgEnabled;

    /// <summary>Ship 11's main volley and ship 13's blades are under way.</summary>
    public bool isFireMain11, isBladeAttack;

    [Unbuilt("weapon of ship 8")]
    public void Fire8(int level) { }

    [Unbuilt("weapon of ship 9")]
    public void Fire9(int level) { }

    [Unbuilt("weapon of ship 10")]
    public void Fire10_Main(int level) { }

    [Unbuilt("weapon of ship 10")]
    public void Fire10_Laser(float[] dmg, bool super) { }

    [Unbuilt("weapon of ship 10")]
    public void Fire10_Sub(Vector2 posFire, float rot, Transform? dir) { }

    [Unbuilt("weapon of ship 11")]
    public void Fire11(int level) { }

    [Unbuilt("weapon of ship 11")]
    public void Fire11_Sub(int level) { }

    [Unbuilt("weapon of ship 12")]
    public void Fire12(int level) { }

    [Unbuilt("weapon of ship 12")]
    public void Fire12_Chain() { }

    [Unbuilt("weapon of ship 13")]
    public void Fire13(int level) { }

    [Unbuilt("weapon of ship 13")]
    public void Fire13_Sub(bool isLeft, Transform bullet) { }

    [Unbuilt("shield wave of ship 9")]
    public void Fire9_ShieldWave(bool safe) { }

    [Unbuilt("shield bomb of ship 9")]
    public void StopPrepShieldBomb() => player.safeLifeShieldBomb = false;

    [Unbuilt("blades of ship 13")]
    public void ActiveBlade13(bool isOn, int level) { }

    [Unbuilt("blades of ship 13")]
    public void StopBlade13() => isBladeAttack = false;

    [Unbuilt("evolve of ship 10")]
    public void Evolve10_FireChainEMP(Vector2 pos, float duration) { }

    /// <summary>What a dead ship's weapons leave behind must not reach the next life.</summary>
    internal void EndLifeState()
    {
        StopAllScreenEffects();
        StopDestroyEbullByRaycast();
        BreakFrozen();
        stunDur = 0;
        StopRoutine(phantomWings);
        damageMult = 1;
        StopPrepShieldBomb();
        StopBlade13();
        isFireShieldStart = isFireMain11 = false;
        checkTouch = false;
        keyVelocity = Vector2.Zero;
        shower.Clear();
    }
}
