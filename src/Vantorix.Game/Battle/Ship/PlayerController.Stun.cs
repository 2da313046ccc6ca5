namespace Vantorix.Game;

public partial class PlayerController
{
    public float stunDur;
    public float curWeaponFrozenDur = -1;
    public bool isFrozen;

    [Unbuilt("stun")]
    public void ApplyStun(float dur) { }

    [Unbuilt("weapon freeze")]
    public void FreezeWeapon(float dur) { }

    [Unbuilt("weapon freeze")]
    public void BreakFrozen() { }

    [Unbuilt("enemy-bullet sweep")]
    public void SetDestroyEbullByRaycast(float dur, float radius) { }

    [Unbuilt("enemy-bullet sweep")]
    public void StopDestroyEbullByRaycast() { }
}
