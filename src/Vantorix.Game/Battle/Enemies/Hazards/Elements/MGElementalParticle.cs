namespace Vantorix.Game;

/// <summary>Makes a puff out of a bullet: it does not kill, but leaves its element on the ship.</summary>
public class MGElementalParticle : Component
{
    public ElementType element;
    public float tempPerHit = 3;
    public bool byPassFrameLimit;

    public void TouchShip()
    {
        ElementalTouch.Heat(tempPerHit, byPassFrameLimit);
        ElementalTouch.Afflict(element);
    }
}

/// <summary>An area that goes on heating the ship, or cooling it, as long as it stays inside.</summary>
public class MGFlameCollider : Component
{
    public float tempPerSec = 30;
    public bool byPassFrameLimit;

    protected override void OnContactStay(Contact contact)
    {
        if (contact.Tag != "Player")
            return;
        ElementLesson.Tell(tempPerSec > 0 ? ElementType.Fire : ElementType.Ice);
        ElementalTouch.Heat(tempPerSec * Time.StepDelta, byPassFrameLimit);
    }
}

/// <summary>A thing that heats the ship once, or freezes it on the spot.</summary>
public class MGHeatBullet : Component
{
    const float ColdThroughIceShield = -25;

    public float tempPerHit = 3;
    public bool instantFrozen;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "Player" || TheShip.Body is not { } ship)
            return;
        if (!instantFrozen)
            ElementalTouch.Heat(tempPerHit);
        else if (TheShip.Controls?.shieldType == ShieldType.Ice)
            ship.AddTempInFrame(ColdThroughIceShield);
        else
            ship.temperature = Player.TEMPERATURE_MIN;
    }
}
