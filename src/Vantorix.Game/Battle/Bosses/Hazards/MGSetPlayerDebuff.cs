namespace Vantorix.Game;

/// <summary>Applies a debuff to the ship on contact.</summary>
public class MGSetPlayerDebuff : Component
{
    public GameObject? customCharFx;
    public PlayerDebuff debuffType;
    public float duration = 9;
    public bool canStack = true;

    /// <summary>
    /// Whether a shield is holding off acid. The contact is then checked again at every step, so that the debuff
    /// applies as soon as the shield is gone.
    /// </summary>
    bool isBlockedByShield;

    protected override void OnContactBegin(Contact contact) => ApplyDebuff(contact);

    protected override void OnContactStay(Contact contact)
    {
        if (isBlockedByShield)
            ApplyDebuff(contact);
    }

    void ApplyDebuff(Contact contact)
    {
        if (contact.Tag != "Player")
            return;
        isBlockedByShield = debuffType == PlayerDebuff.Corroded && TheShip.Player is { IsProtected: true };
        ElementType element = debuffType switch
        {
            PlayerDebuff.Disrupted => ElementType.Electro,
            PlayerDebuff.Corroded => ElementType.Acid,
            _ => ElementType.None,
        };
        ElementHint.ShowOnce(element);
        TheShip.Controller?.ApplyDebuff(debuffType, duration, customCharFx, canStack);
    }
}
