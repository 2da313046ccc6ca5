namespace Vantorix.Game;

/// <summary>While it is on, only pure damage hurts its enemies.</summary>
public class MGNormalDamageBlocker : Component
{
    public List<Enemy> targets = [];

    protected override void OnEnable() => targets.ForEach(static enemy => enemy.blocksNormalDamage = true);

    protected override void OnDisable() => targets.ForEach(static enemy => enemy.blocksNormalDamage = false);
}
