namespace Vantorix.Game;

/// <summary>
/// Gives an enemy that dives at the ship a trail of its planet's element. Two such enemies destroy each other on
/// contact.
/// </summary>
public sealed class DivingEnemyTrail : PlanetEnemyBehaviour
{
    const int LethalDamage = 99999999;

    ElementalTrail? trail;

    protected override void OnEnable()
    {
        if (Planet.Current.TrailElement == ElementType.None)
            return;
        trail = GetOrAdd<ElementalTrail>();
        trail.Show(Planet.Current.TrailElement);
    }

    protected override void OnDisable()
    {
        if (trail.Exists())
            trail.Show(ElementType.None);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Object.Get<DivingEnemyTrail>() != null)
            Get<Enemy>()?.TakePureDamage(LethalDamage);
    }
}
