namespace Vantorix.Game;

/// <summary>
/// Fires a shot of the current ship, with its muzzle flash and sound, and knows when the ship is not allowed to fire.
/// Each ship has a file for its own weapon.
/// </summary>
public partial class PlayerController
{
    /// <summary>Minimum seconds between two sounds, for ships that fire too fast to play one for every shot.</summary>
    static readonly Dictionary<int, float> ShotSoundIntervals = new()
    {
        [ShipIndex.Ship3] = 0.12f,
        [ShipIndex.Ship5] = 0.651f,
        [ShipIndex.Ship9] = 0.651f,
    };

    /// <summary>Ships whose shot sound cuts off the previous one.</summary>
    static readonly int[] SingleSoundShips =
    [
        ShipIndex.Ship2,
        ShipIndex.Ship4,
        ShipIndex.Ship5,
        ShipIndex.Ship9,
        ShipIndex.Ship10,
    ];

    /// <summary>By ship index.</summary>
    public string[] ShotSounds = [];
    public AudioSource? ShotAudioSource;

    /// <summary>Seconds until ships with a <see cref="ShotSoundIntervals"/> play their next sound.</summary>
    public float SecondsToShotSound = 0.3f;
    public ParticleSystem? MuzzleFlash;
    public ParticleSystem? ElectricGlow;

    /// <summary>Whether a boss has disabled the weapon.</summary>
    public bool IsWeaponDisabledByBoss;
    public bool IsInMinigameWithoutShooting;

    /// <summary>Whether the ship is transforming. It neither fires nor can be hit meanwhile.</summary>
    public bool IsTransforming;
    public ShieldType ShieldType;

    /// <summary>Raised at every check, with its result.</summary>
    public event Action<bool>? FiringBanChanged;

    readonly Ship4Weapon ship4Weapon;

    bool isFiringBanned = true;
    BombType bombType;

    public BombType BombType
    {
        get => bombType;
        set
        {
            bombType = value;
            SetEffectPlaying(ElectricGlow, value == BombType.Electro);
        }
    }

    /// <summary>Fires one shot of each of the current ship's weapons.</summary>
    public void Fire(bool isSuper)
    {
        MuzzleFlash?.Play();
        PlayShotSound();
        SetEffectPlaying(ElectricGlow, ShouldGlowElectrically);
        int level = Power.TableLevel;
        switch (CurrentShipIndex)
        {
            case ShipIndex.Ship1:
                if (HasEvolvedWeapon)
                    FireEvolvedShip1(level);
                else
                    FireShip1(level);
                break;
            case ShipIndex.Ship2:
                FireShip2(level);
                break;
            case ShipIndex.Ship3:
                FireShip3(level);
                break;
            case ShipIndex.Ship4:
                ship4Weapon.Fire();
                break;
            case ShipIndex.Ship5:
                FireShip5(isSuper);
                break;
            case ShipIndex.Ship6:
                FireShip6(level);
                break;
            case ShipIndex.Ship7:
                FireShip7(level);
                break;
            case ShipIndex.Ship8:
                FireShip8(level);
                break;
            case ShipIndex.Ship9:
                FireShip9(level);
                break;
            case ShipIndex.Ship10 when Ship.Ship10Guard is { CanFire: true }:
                FireShip10(level, isSuper);
                break;
            case ShipIndex.Ship11:
                FireShip11(level);
                FireShip11SmallShots(level);
                break;
            case ShipIndex.Ship12:
                FireShip12(level);
                break;
            case ShipIndex.Ship13:
                FireShip13(level);
                break;
            // Ship 14 has no case, because its weapons fire by themselves.
        }
    }

    /// <summary>Whether the ship carries an electro bomb, or is ship 1 or 2 in its evolved form.</summary>
    bool ShouldGlowElectrically
    {
        get
        {
            bool hasElectroBomb = BombType == BombType.Electro && SessionRunner.HasUnusedBomb;
            return hasElectroBomb || (HasEvolvedWeapon && CurrentShipIndex is ShipIndex.Ship1 or ShipIndex.Ship2);
        }
    }

    void PlayShotSound()
    {
        if (ShotAudioSource == null || SoundManager.SharedInstance.GetSoundSwitch() != 1)
            return;
        ShotAudioSource.Clip = CurrentShipIndex < ShotSounds.Length ? ShotSounds[CurrentShipIndex] : "";
        bool hasInterval = ShotSoundIntervals.TryGetValue(CurrentShipIndex, out float interval);
        if (hasInterval && SecondsToShotSound > 0)
            return;
        PlayShotClip();
        if (hasInterval)
            SecondsToShotSound = interval;
    }

    public void PlayShotClip()
    {
        if (ShotAudioSource is not { Clip: { Length: > 0 } sound })
            return;
        if (SingleSoundShips.Contains(CurrentShipIndex))
            ShotAudioSource.Play();
        else
            ShotAudioSource.PlayOnTop(sound);
    }

    /// <summary>
    /// Checks whether anything forbids firing, and returns the result. Lasers are switched off for as long as it does.
    /// </summary>
    public bool UpdateFiringBan()
    {
        isFiringBanned =
            IsWeaponDisabledByBoss
            || Stun.IsWeaponFrozen
            || Ship.Temperature.State == TemperatureState.Frozen
            || IsInMinigameWithoutShooting
            || PongGame.Instance is { IsGameStarted: true }
            || MineCounter.MinesLeft > 0
            || BattleManager.Instance is { FlightPhase: < FlightPhase.InPlay }
            || BattleManager.IsDecided
            || IsTransforming;
        CurrentSkin?.SetLasersActive(!isFiringBanned);
        FiringBanChanged?.Invoke(isFiringBanned);
        return isFiringBanned;
    }

    public bool IsFiringBanned() => isFiringBanned;

    /// <summary>Starts or stops an optional effect, unless it is already in that state.</summary>
    internal static void SetEffectPlaying(ParticleSystem? effect, bool isOn)
    {
        if (!effect.Exists() || effect.IsEmitting == isOn)
            return;
        if (isOn)
            effect.Play();
        else
            effect.Stop();
    }
}
