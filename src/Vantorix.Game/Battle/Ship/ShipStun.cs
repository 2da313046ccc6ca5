namespace Vantorix.Game;

/// <summary>Stuns the ship, or freezes only its weapon. A stunned ship can neither steer nor fire.</summary>
public sealed class ShipStun(PlayerController controller)
{
    public string? Sound;
    public GameObject? WeaponFreezeEffect;

    float stunSecondsLeft;
    float freezeSecondsLeft;
    MeltingIce? ice;

    public bool IsStunned => stunSecondsLeft > 0;
    public bool IsWeaponFrozen { get; private set; }

    /// <summary>Stuns the ship, unless a longer stun is running.</summary>
    public void Start(float seconds)
    {
        if (seconds < stunSecondsLeft)
            return;
        if (Sound != null)
            SoundManager.Instance.PlayEffect(Sound);
        stunSecondsLeft = seconds;
        FreezeWeapon(seconds);
    }

    /// <summary>Stops the weapon, unless it is already frozen for longer.</summary>
    public void FreezeWeapon(float seconds)
    {
        if (BattleManager.Instance.Mode.ShipRules.IsReplaced || seconds <= freezeSecondsLeft)
            return;
        if (freezeSecondsLeft <= 0)
            SoundManager.Instance.PlayEffect(Sounds.BrokenGun);
        freezeSecondsLeft = seconds;
        WeaponFreezeEffect?.SetActive(true);
        IsWeaponFrozen = true;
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
        freezeSecondsLeft = 0;
        IsWeaponFrozen = false;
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
        else if (IsWeaponFrozen)
            EndWeaponFreeze();
    }
}
