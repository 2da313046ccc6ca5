namespace Vantorix.Game;

/// <summary>
/// Gives an enemy that dives at the ship a trail of its planet's element. Two such enemies destroy each other on
/// contact.
/// </summary>
public sealed class DivingEnemyTrail : PlanetEnemyBehaviour
{
    const int LethalDamage = 99999999;

    static readonly Dictionary<BattleModeId, ElementType> Elements = new()
    {
        [BattleModeId.Biotox] = ElementType.Ice,
        [BattleModeId.Hydron] = ElementType.Fire,
        [BattleModeId.Void] = ElementType.Acid,
        [BattleModeId.Hellion] = ElementType.Electro,
    };

    ElementalTrail? trail;

    protected override void OnEnable()
    {
        if (
            BattleManager.Instance is not { } battle
            || !Elements.TryGetValue(battle.GetModeId(), out ElementType element)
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
