namespace Vantorix.Game;

/// <summary>
/// Sets a boss's part to a fraction of its full health whenever it is activated, and revives it if it was destroyed.
/// </summary>
public class MGSetHealthOnEnable : Component
{
    public float targetHealthPerc = 1;
    public MGBaseModule? module;
    public bool removeBurning;

    protected override void OnEnable()
    {
        module ??= Get<MGBaseModule>();
        if (module == null)
            return;
        module.health = targetHealthPerc * module.maxHp;
        if (module.hp > 0)
            module.Revive();
        if (removeBurning)
        {
            module.effectBurning?.GameObject.Destroy();
            module.effectBurning = null;
            module.templateBurning = "";
        }
        if (module is { isShieldGen: true, parentBossController: { } boss })
            boss.shieldGens.AddDistinct(module);
    }
}
