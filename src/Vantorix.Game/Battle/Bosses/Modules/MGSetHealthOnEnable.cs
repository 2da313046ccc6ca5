namespace Vantorix.Game;

/// <summary>Gives a boss's part so much of its health each time it is switched on, also when it had none left.</summary>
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
            module.Rise();
        if (removeBurning)
        {
            module.effectBurning?.GameObject.Destroy();
            (module.effectBurning, module.templateBurning) = (null, "");
        }
        if (module is { isShieldGen: true, parentBossController: { } boss })
            boss.shieldGens.AddDistinct(module);
    }
}
