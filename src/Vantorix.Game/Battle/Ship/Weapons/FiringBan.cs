namespace Vantorix.Game;

/// <summary>
/// Knows whether anything forbids the ship to fire. Its lasers are switched off for as long as that lasts.
/// </summary>
public sealed class FiringBan(PlayerController controller)
{
    /// <summary>Whether a boss has disabled the weapon.</summary>
    public bool IsDisabledByBoss;

    /// <summary>Raised at every check, with its result.</summary>
    public event Action<bool>? Checked;

    /// <summary>The result of the last check.</summary>
    public bool IsActive { get; private set; } = true;

    public void Update()
    {
        IsActive =
            IsDisabledByBoss
            || controller.Stun.IsWeaponFrozen
            || controller.Ship.Temperature.State == TemperatureState.Frozen
            || PongGame.Instance is { IsGameStarted: true }
            || MineCounter.MinesLeft > 0
            || BattleManager.Instance is { FlightPhase: < FlightPhase.InPlay }
            || BattleManager.IsDecided
            || controller.IsTransforming;
        controller.CurrentSkin?.SetLasersActive(!IsActive);
        Checked?.Invoke(IsActive);
    }
}
