namespace Vantorix.Game;

/// <summary>The fire or ice effect around the ship while an elemental shield item is in use.</summary>
public class MGElementalShield : Component
{
    static MGElementalShield? last;

    public static MGElementalShield? instance => last.IsAlive() ? last : null;

    public bool isActivated;
    public bool activateOnEnabled;
    public ParticleSystem? psShieldFire;
    public ParticleSystem? psShieldIce;

    protected override void Wake() => last = this;

    protected override void OnEnable()
    {
        if (activateOnEnabled)
            Activate(true);
    }

    protected override void OnDisable()
    {
        if (isActivated)
            Activate(false);
    }

    /// <summary>
    /// Starts or ends the effect. The ship takes on the element's temperature and keeps it while the shield is active.
    /// </summary>
    public void Activate(bool isOn)
    {
        // Both are already destroyed when the player leaves the battle with an active shield.
        if (!Player.instanceExists || !GameManager.hasInstance)
            return;
        Player ship = Player.Instance;
        ShieldType element = isOn ? ship.playerCtrl.shieldType : ShieldType.Basic;
        isActivated = isOn;
        ship.ForceTemperature(
            element switch
            {
                ShieldType.Fire => Player.TEMPERATURE_BURNED,
                ShieldType.Ice => Player.TEMPERATURE_CHILLED,
                _ => Player.TEMPERATURE_DEFAULT,
            }
        );
        PlayerController.Play(psShieldFire, element == ShieldType.Fire);
        PlayerController.Play(psShieldIce, element == ShieldType.Ice);
        if (element == ShieldType.Ice)
            GameManager.Instance.SuperSlowAll(10);
    }
}
