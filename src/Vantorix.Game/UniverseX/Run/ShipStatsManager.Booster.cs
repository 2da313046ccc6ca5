/*
 * Keeps boosters strictly descending by value, so the first entry is the one in force. SetBooster
 * and Update change the list, then ApplyStrongestBooster carries the difference into BonusDamage.
 */
namespace Vantorix.Game;

// Temporary damage boosts, of which only the strongest applies. A stronger one replaces weaker ones and keeps the
// latest end. A weaker one takes effect once the stronger has ended.
public sealed partial class ShipStatsManager
{
    /// <summary>Strongest first.</summary>
    readonly List<(float Value, double Ends)> boosters = [];
    float boosterValue;
    MGEffectAttacher? boosterVfx;

    public void SetBooster(CONSTANTS.BOOSTER booster, float time, float value)
    {
        Screen?.UpdateBooster?.Invoke(booster, true);
        // With 10 percent ending at 60, a boost of 30 for 15 seconds set at 40 ends at 60, not 55.
        // Equal values merge the same way.
        double ends = boosters
            .Where(other => other.Value <= value)
            .Select(static other => other.Ends)
            .Append(Time.Now + time)
            .Max();
        boosters.RemoveAll(other => other.Value <= value);
        boosters.Add((value, ends));
        ApplyStrongestBooster();
        if (boosterVfx != null || !Player.instanceExists)
            return;
        boosterVfx = Pools.Spawn<MGEffectAttacher>("UniverseX/Effects/AttackBuff", Player.Instance.Transform.Position);
        boosterVfx.target = Player.Instance.Transform;
    }

    void ApplyStrongestBooster()
    {
        float strongest = boosters.Count > 0 ? boosters[0].Value : 0;
        // Adding only the difference leaves other bonuses in BonusDamage intact.
        BonusDamage += strongest - boosterValue;
        boosterValue = strongest;
    }

    /// <summary>
    /// ResetRun calls this before zeroing BonusDamage; the other way round, the subtraction would
    /// leave it negative.
    /// </summary>
    public void ReleaseBooster(CONSTANTS.BOOSTER booster)
    {
        if (boosterValue == 0)
            return;
        boosters.Clear();
        ApplyStrongestBooster();
        if (boosterVfx.IsAlive())
            boosterVfx.Detach();
        boosterVfx = null;
        Screen?.UpdateBooster?.Invoke(booster, false);
    }

    protected override void Update()
    {
        if (boosterValue == 0 || Time.Now < boosters[0].Ends)
            return;
        // Weaker boosts may have run out unnoticed behind the strongest, so all expired ones go
        // together.
        boosters.RemoveAll(static booster => Time.Now >= booster.Ends);
        if (boosters.Count > 0)
            ApplyStrongestBooster();
        else
            ReleaseBooster(CONSTANTS.BOOSTER.ATTACK);
    }
}
