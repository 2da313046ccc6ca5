namespace Vantorix.Game;

/// <summary>
/// Gives an enemy that dives at the ship a trail of its planet's element. Two such enemies destroy each other on
/// contact.
/// </summary>
public sealed class DivingEnemyTrail : PlanetEnemyBehaviour
{
    const int LethalDamage = 99999999;

    static readonly Dictionary<GamePlayMode, ElementType> Elements = new()
    {
        [GamePlayMode.Biotox] = ElementType.Ice,
        [GamePlayMode.Hydron] = ElementType.Fire,
        [GamePlayMode.Void] = ElementType.Acid,
        [GamePlayMode.Hellion] = ElementType.Electro,
    };

    ElementalTrail? trail;

    protected override void OnEnable()
    {
        if (
            BattleManager.Instance is not { } battle
            || !Elements.TryGetValue(battle.GetGameMode(), out ElementType element)
        )
            return;
        trail = GetOrAdd<ElementalTrail>();
        trail.Show(element);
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
