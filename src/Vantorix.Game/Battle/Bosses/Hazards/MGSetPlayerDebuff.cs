namespace Vantorix.Game;

/// <summary>Puts a debuff on the ship that touches it.</summary>
public class MGSetPlayerDebuff : Component
{
    public GameObject? customCharFx;
    public PlayerDebuff debuffType;
    public float duration = 9;
    public bool canStack = true;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "Player")
            return;
        ElementLesson.Tell(debuffType switch { PlayerDebuff.Disrupted => ElementType.Electro, PlayerDebuff.Corroded => ElementType.Acid, _ => ElementType.None });
        TheShip.Controls?.ApplyDebuff(debuffType, duration, customCharFx, canStack);
    }
}
