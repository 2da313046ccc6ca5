namespace Vantorix.Game;

/// <summary>
/// Knows when the ship must not fire.
/// </summary>
public partial class PlayerController
{
    public ParticleSystem? ElectricGlow;

    /// <summary>Whether a boss has disabled the weapon.</summary>
    public bool IsWeaponDisabledByBoss;
    public bool IsInMinigameWithoutShooting;

    /// <summary>Whether the ship is transforming. It neither fires nor can be hit meanwhile.</summary>
    public bool IsTransforming;
    public ShieldType ShieldType;

    /// <summary>Raised at every check, with its result.</summary>
    public event Action<bool>? FiringBanChanged;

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
