namespace Vantorix.Game;

/// <summary>Applies a debuff to the ship on contact.</summary>
public class DebuffOnContact : Component
{
    public PlayerDebuff Debuff;
    public float DebuffSeconds = 9;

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
        isBlockedByShield = Debuff == PlayerDebuff.Corroded && TheShip.Player is { Protection.IsActive: true };
        ElementType element = Debuff switch
        {
            PlayerDebuff.Disrupted => ElementType.Electro,
            PlayerDebuff.Corroded => ElementType.Acid,
            _ => ElementType.None,
        };
        ElementHint.ShowOnce(element);
        TheShip.Controller?.Debuffs.Apply(Debuff, DebuffSeconds);
    }
}
