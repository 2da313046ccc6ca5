namespace Vantorix.Game;

/// <summary>Makes a bullet apply its element to the ship instead of destroying it.</summary>
public class ElementalBullet : Component
{
    public ElementType Element;
    public float TemperaturePerHit = 3;

    public void AffectShip()
    {
        ElementalEffects.ChangeTemperature(TemperaturePerHit);
        ElementalEffects.ApplyElement(Element);
    }
}

/// <summary>An area that heats or cools the ship while it is inside.</summary>
public class TemperatureZone : Component
{
    public float TemperaturePerSecond = 30;

    protected override void OnContactStay(Contact contact)
    {
        if (contact.Tag != "Player")
            return;
        ElementHint.ShowOnce(TemperaturePerSecond > 0 ? ElementType.Fire : ElementType.Ice);
        ElementalEffects.ChangeTemperature(TemperaturePerSecond * Time.PhysicsDelta);
    }
}

/// <summary>An object that heats the ship once on contact, or freezes it instantly.</summary>
public class TemperatureBullet : Component
{
    const float TemperatureThroughIceShield = -25;

    public float TemperaturePerHit = 3;
    public bool ShouldFreezeInstantly;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "Player" || TheShip.Player is not { } ship)
            return;
        if (!ShouldFreezeInstantly)
            ElementalEffects.ChangeTemperature(TemperaturePerHit);
        else if (TheShip.Controller?.ShieldType == ShieldType.Ice)
            ship.Temperature.Add(TemperatureThroughIceShield);
        else
            ship.Temperature.Value = ShipTemperature.Lowest;
    }
}
