namespace Vantorix.Game;

/// <summary>The fire or ice effect around the ship while an elemental shield item is in use.</summary>
public class ElementalShieldEffect : Component
{
    static ElementalShieldEffect? lastInstance;

    public static ElementalShieldEffect? Instance => lastInstance.Exists() ? lastInstance : null;

    /// <summary>Whether the player is using an elemental shield.</summary>
    public static bool IsShieldOn => Instance is { isOn: true };

    public bool ShouldActivateWhenEnabled;
    public ParticleSystem? FireEffect;
    public ParticleSystem? IceEffect;

    bool isOn;

    protected override void Wake() => lastInstance = this;

    protected override void OnEnable()
    {
        if (ShouldActivateWhenEnabled)
            SetActivated(true);
    }

    protected override void OnDisable()
    {
        if (isOn)
            SetActivated(false);
    }

    /// <summary>
    /// Starts or ends the effect. The ship takes on the element's temperature and keeps it while the shield is active.
    /// </summary>
    public void SetActivated(bool shouldBeOn)
    {
        // Both are already destroyed when the player leaves the battle with an active shield.
        if (!PlayerShip.HasInstance || !BattleManager.HasInstance)
            return;
        PlayerShip ship = PlayerShip.Instance;
        ShieldType element = shouldBeOn ? ship.Controller.ShieldType : ShieldType.Basic;
        isOn = shouldBeOn;
        ship.Temperature.Force(
            element switch
            {
                ShieldType.Fire => ShipTemperature.MinBurned,
                ShieldType.Ice => ShipTemperature.MaxChilled,
                _ => ShipTemperature.Neutral,
            }
        );
        BattleEffects.SetPlaying(FireEffect, element == ShieldType.Fire);
        BattleEffects.SetPlaying(IceEffect, element == ShieldType.Ice);
        if (element == ShieldType.Ice)
            EnemySlowdown.SlowAll(seconds: 10);
    }
}
