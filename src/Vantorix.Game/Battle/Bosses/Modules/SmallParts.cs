namespace Vantorix.Game;

/// <summary>Covers or bares several parts at once.</summary>
public class MGModuleGroup : Component
{
    public List<MGBaseModule> modules = [];

    public void HideAllHitBoxes() => modules.ForEach(static module => module.ShowHitBox(false));

    public void ShowAllHitBoxes() => modules.ForEach(static module => module.ShowHitBox(true));
}

/// <summary>While it is on, only pure damage hurts its enemies.</summary>
public class MGNormalDamageBlocker : Component
{
    public List<Enemy> targets = [];

    protected override void OnEnable() => targets.ForEach(static enemy => enemy.blocksNormalDamage = true);

    protected override void OnDisable() => targets.ForEach(static enemy => enemy.blocksNormalDamage = false);
}
