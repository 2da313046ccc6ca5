namespace Vantorix.Game;

/// <summary>Stuns the ship, or freezes only its weapon. A stunned ship can neither steer nor fire.</summary>
public sealed class ShipStun(PlayerController controller)
{
    /// <summary>Value of <see cref="freezeSecondsLeft"/> while the weapon works.</summary>
    const float NotFrozen = -1;

    public string? Sound;
    public GameObject? WeaponFreezeEffect;
    public bool IsWeaponFrozen;

    float stunSecondsLeft;
    float freezeSecondsLeft = NotFrozen;
    MeltingIce? ice;

    public bool IsStunned => stunSecondsLeft > 0;

    /// <summary>Stuns the ship, unless a longer stun is running.</summary>
    public void Apply(float seconds)
    {
        if (seconds < stunSecondsLeft)
            return;
        if (Sound != null)
            SoundManager.SharedInstance.PlayEffect(Sound);
        stunSecondsLeft = seconds;
        FreezeWeapon(seconds);
    }

    /// <summary>Stops the weapon, unless it is already frozen for longer.</summary>
    public void FreezeWeapon(float seconds)
    {
        if (BattleManager.Instance.Mode.Ship.IsReplaced || seconds <= freezeSecondsLeft)
            return;
        if (freezeSecondsLeft <= 0)
            SoundManager.SharedInstance.PlayEffect(Sounds.BrokenGun);
        freezeSecondsLeft = seconds;
        WeaponFreezeEffect?.SetActive(true);
        IsWeaponFrozen = true;
        controller.Ship.UpdateAnimationSpeed();
    }

    /// <summary>Freezes the weapon, and shows ice that melts as the freeze runs out.</summary>
    public void FreezeWeaponInIce(float seconds)
    {
        FreezeWeapon(seconds);
        if (!IsWeaponFrozen)
            return;
        ice ??= MeltingIce.CreateAround(controller.GameObject);
        ice.StartMelting(seconds);
    }

    public void EndWeaponFreeze()
    {
        if (!IsWeaponFrozen)
            return;
        freezeSecondsLeft = NotFrozen;
        IsWeaponFrozen = false;
        controller.Ship.UpdateAnimationSpeed();
        WeaponFreezeEffect?.SetActive(false);
        ice?.GameObject.SetActive(false);
    }

    /// <summary>Ends the stun and the freeze of the weapon.</summary>
    internal void End()
    {
        EndWeaponFreeze();
        stunSecondsLeft = 0;
    }

    internal void Update()
    {
        if (stunSecondsLeft > 0)
            stunSecondsLeft -= Time.Delta;
        if (freezeSecondsLeft > 0)
            freezeSecondsLeft -= Time.Delta;
        else if (freezeSecondsLeft > NotFrozen)
            EndWeaponFreeze();
    }
}
