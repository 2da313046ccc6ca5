namespace Vantorix.Game;

// Stronger for a while. A new value replaces the old one; the later end counts.
public sealed partial class ShipStatsManager
{
    float boosterValue;
    double boosterEnds;
    MGEffectAttacher? boosterVfx;

    public void SetBooster(CONSTANTS.BOOSTER booster, float time, float value)
    {
        Screen?.UpdateBooster?.Invoke(booster, true);
        BonusDamage += value - boosterValue;
        boosterValue = value;
        boosterEnds = Math.Max(boosterEnds, Time.Now + time);
        if (boosterVfx != null || !Player.instanceExists)
            return;
        boosterVfx = Pools.Spawn<MGEffectAttacher>("UniverseX/Effects/AttackBuff", Player.Instance.Transform.Position);
        boosterVfx.target = Player.Instance.Transform;
    }

    public void ReleaseBooster(CONSTANTS.BOOSTER booster)
    {
        if (boosterValue == 0)
            return;
        BonusDamage -= boosterValue;
        (boosterValue, boosterEnds) = (0, 0);
        if (boosterVfx.IsAlive())
            boosterVfx.Detach();
        boosterVfx = null;
        Screen?.UpdateBooster?.Invoke(booster, false);
    }

    protected override void Update()
    {
        if (boosterValue != 0 && Time.Now >= boosterEnds)
            ReleaseBooster(CONSTANTS.BOOSTER.ATTACK);
    }
}
