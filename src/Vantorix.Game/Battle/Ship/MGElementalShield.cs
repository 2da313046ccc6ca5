namespace Vantorix.Game;

/// <summary>The fire or ice that the in-battle shield item puts around the ship while it is in use.</summary>
public class MGElementalShield : Component
{
    static MGElementalShield? last;

    public static MGElementalShield? instance => last.IsAlive() ? last : null;

    public bool isActivated;
    public bool activateOnEnabled;
    public ParticleSystem? psShieldFire, psShieldIce;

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

    /// <summary>The ship's own temperature is bound to the element first, for the shield then holds it.</summary>
    public void Activate(bool isOn)
    {
        // Both are gone when the battle is left under the shield.
        if (!Player.instanceExists || !GameManager.hasInstance)
            return;
        Player ship = Player.Instance;
        ShieldType element = isOn ? ship.playerCtrl.shieldType : ShieldType.Basic;
        isActivated = isOn;
        ship.ForceTemperature(element switch
        {
            ShieldType.Fire => Player.TEMPERATURE_BURNED,
            ShieldType.Ice => Player.TEMPERATURE_CHILLED,
            _ => Player.TEMPERATURE_DEFAULT,
        });
        PlayerController.Play(psShieldFire, element == ShieldType.Fire);
        PlayerController.Play(psShieldIce, element == ShieldType.Ice);
        if (element == ShieldType.Ice)
            GameManager.Instance.SuperSlowAll(10);
    }
}
