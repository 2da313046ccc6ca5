namespace Vantorix.Game;

/// <summary>Protects its targets from everything but pure damage while it is enabled.</summary>
public class MGNormalDamageBlocker : Component
{
    public List<Enemy> targets = [];

    protected override void OnEnable() => targets.ForEach(static enemy => enemy.blocksNormalDamage = true);

    protected override void OnDisable() => targets.ForEach(static enemy => enemy.blocksNormalDamage = false);
}
