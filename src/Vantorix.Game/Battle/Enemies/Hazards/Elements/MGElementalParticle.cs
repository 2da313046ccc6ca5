namespace Vantorix.Game;

/// <summary>Makes a bullet apply its element to the ship instead of destroying it.</summary>
public class MGElementalParticle : Component
{
    public ElementType element;
    public float tempPerHit = 3;
    public bool byPassFrameLimit;

    public void TouchShip()
    {
        ElementalEffects.ChangeTemperature(tempPerHit, byPassFrameLimit);
        ElementalEffects.ApplyElement(element);
    }
}

/// <summary>An area that heats or cools the ship while it is inside.</summary>
public class MGFlameCollider : Component
{
    public float tempPerSec = 30;
    public bool byPassFrameLimit;

    protected override void OnContactStay(Contact contact)
    {
        if (contact.Tag != "Player")
            return;
        ElementHint.ShowOnce(tempPerSec > 0 ? ElementType.Fire : ElementType.Ice);
        ElementalEffects.ChangeTemperature(tempPerSec * Time.StepDelta, byPassFrameLimit);
    }
}

/// <summary>An object that heats the ship once on contact, or freezes it instantly.</summary>
public class MGHeatBullet : Component
{
    const float ColdThroughIceShield = -25;

    public float tempPerHit = 3;
    public bool instantFrozen;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "Player" || TheShip.Player is not { } ship)
            return;
        if (!instantFrozen)
            ElementalEffects.ChangeTemperature(tempPerHit);
        else if (TheShip.Controller?.shieldType == ShieldType.Ice)
            ship.AddTempInFrame(ColdThroughIceShield);
        else
            ship.temperature = Player.TEMPERATURE_MIN;
    }
}
