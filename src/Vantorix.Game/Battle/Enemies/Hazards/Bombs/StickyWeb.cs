namespace Vantorix.Game;

/// <summary>Slows the ship while it is in it.</summary>
public sealed class StickyWeb : Component
{
    public float lifeTime = 5;

    protected override void OnEnable() => PoolUtils.Despawn(Transform, lifeTime);

    protected override void OnContactStay(Contact contact)
    {
        if (contact.Tag == "Player")
            TheShip.Body?.BeFrozenMove();
    }
}
