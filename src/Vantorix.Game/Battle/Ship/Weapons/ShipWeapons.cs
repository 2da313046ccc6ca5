namespace Vantorix.Game;

/// <summary>
/// The weapons of all ships, and the timer of their shots. The timer is checked once in each update, so the time
/// between two shots is always a whole number of updates.
/// </summary>
public sealed class ShipWeapons(PlayerController controller)
{
    /// <summary>Creates the weapons at the start of a battle.</summary>
    [ByShip]
    static readonly ShipTable<Func<PlayerController, ShipWeapon>> Creators =
    [
        static ship => new Ship1Weapon(ship),
        static ship => new Ship2Weapon(ship),
        static ship => new Ship3Weapon(ship),
        static ship => new Ship4Weapon(ship),
        static ship => new Ship5Weapon(ship),
        static ship => new Ship6Weapon(ship),
        static ship => new Ship7Weapon(ship),
        static ship => new Ship8Weapon(ship),
        static ship => new Ship9Weapon(ship),
        static ship => new Ship10Weapon(ship),
        static ship => new Ship11Weapon(ship),
        static ship => new Ship12Weapon(ship),
        static ship => new Ship13Weapon(ship),
        static ship => new Ship14Weapon(ship),
    ];

    readonly ShipTable<ShipWeapon> all = [.. Creators.Select(create => create(controller))];
    public readonly ElectroBomb ElectroBomb = new(controller);

    /// <summary>Sparks on the ship when a lightning chain starts.</summary>
    public ParticleSystem? ChainStartSparks;

    /// <summary>Seconds since the last shot. It keeps running while the weapon is disabled.</summary>
    public float SecondsSinceShot;

    /// <summary>Factor by which acid on the ship lengthens the time between shots.</summary>
    internal float AcidFactor = 1;
    float secondsToSound = 0.3f;

    /// <summary>The weapon of the ship that the player flies.</summary>
    public ShipWeapon Current => all[controller.CurrentShip];

    /// <summary>Returns the weapon of any ship, or null if there is no such ship.</summary>
    public ShipWeapon? Find(int ship) => ship > 0 && ship <= all.Count ? all[ship] : null;

    /// <summary>Returns the weapon of a certain ship, which the player need not fly.</summary>
    public T Get<T>()
        where T : ShipWeapon
    {
        foreach (ShipWeapon weapon in all)
        {
            if (weapon is T found)
                return found;
        }
        throw new InvalidOperationException($"No ship has a {typeof(T).Name}.");
    }

    /// <summary>Counts down to the next sound, even if the ship is gone.</summary>
    internal void UpdateSoundTimer() => secondsToSound -= Time.Delta;

    internal void UpdateTimers()
    {
        SecondsSinceShot += Time.Delta;
        foreach (ShipWeapon weapon in all)
            weapon.UpdateTimers(Time.Delta);
    }

    internal void ReleaseDelayedShots()
    {
        foreach (ShipWeapon weapon in all)
            weapon.ReleaseDelayedShots(Time.Delta);
    }

    /// <summary>Fires everything whose time has come, unless the ship must not fire.</summary>
    internal void FireWhenDue()
    {
        if (BattleManager.Instance.Mode.ShipRules.IsReplaced)
            return;
        controller.FiringBan.Update();
        if (controller.FiringBan.IsActive)
            return;
        ElectroBomb.FireWhenDue();
        Current.FireSideWeapons();
        AcidFactor = controller.Debuffs.Has(PlayerDebuff.Corroded) ? 1 + controller.Ship.Acid.Amount * 4 : 1;
        if (SecondsSinceShot < Current.ShotInterval / GetHeatFactor() * AcidFactor)
            return;
        Fire();
        SecondsSinceShot = 0;
    }

    /// <summary>Returns the factor on the fire rate. An overheated ship fires less often.</summary>
    float GetHeatFactor()
    {
        bool isOverheated =
            controller.Ship.Temperature.State == TemperatureState.Burned && !ElementalShieldEffect.IsShieldOn;
        if (!isOverheated)
            return 1;
        return controller.ShieldType == ShieldType.Fire
            ? ShipTemperature.ShieldedBurnedFireRateFactor
            : ShipTemperature.BurnedFireRateFactor;
    }

    /// <summary>Fires one shot of the current weapon.</summary>
    public void Fire()
    {
        controller.CurrentSkin?.MuzzleFlash?.Play();
        PlaySound();
        ElectroBomb.UpdateGlow(Current.GlowsElectrically);
        Current.Fire();
    }

    void PlaySound()
    {
        if (controller.Get<AudioSource>() is not { } source || !SoundManager.Instance.IsSoundEnabled())
            return;
        ShotSound sound = Current.Sound;
        if (sound.MinInterval > 0)
        {
            if (secondsToSound > 0)
                return;
            secondsToSound = sound.MinInterval;
        }
        source.Clip = sound.Clip;
        if (sound.CutsOffLast)
            source.Play();
        else
            source.PlayOneShot(sound.Clip);
    }

    /// <summary>Called when the player switches to another ship or skin.</summary>
    internal void PrepareCurrent()
    {
        ShipWeapon current = Current;
        foreach (ShipWeapon weapon in all)
        {
            if (weapon != current)
                weapon.PutAway(current);
        }
        current.Prepare();
    }

    /// <summary>Ends everything that must not go on in the next life.</summary>
    internal void Reset()
    {
        foreach (ShipWeapon weapon in all)
            weapon.Reset();
    }
}
