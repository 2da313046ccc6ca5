namespace Vantorix.Game;

/// <summary>
/// A battle stat that several named sources can raise. It can also be rolled as a chance: at most once per interval,
/// and not during the cooldown after a success.
/// </summary>
public sealed class PlayerStat
{
    double cooldownEndTime;

    public Dictionary<string, float> Bonuses { get; } = [];
    public float Total { get; private set; }
    public float RollInterval { get; set; }
    public double LastRollTime { get; private set; }
    public float CooldownSeconds { get; set; }
    public float CooldownSecondsLeft => (float)Math.Max(0, cooldownEndTime - Time.Now);

    public void AddBonus(string modId, float value, bool replace)
    {
        Bonuses[modId] = replace ? value : Bonuses.GetValueOrDefault(modId) + value;
        CalculateTotal();
    }

    public void RemoveBonus(string modId)
    {
        Bonuses.Remove(modId);
        CalculateTotal();
    }

    public void CalculateTotal()
    {
        Total = 0;
        foreach (float value in Bonuses.Values)
            Total += value;
    }

    public bool RollChance(float mult)
    {
        if (Total <= 0 || CooldownSecondsLeft > 0 || Time.Now < LastRollTime + RollInterval)
            return false;
        LastRollTime = Time.Now;
        if (GameRandom.Fraction > Total * mult)
            return false;
        StartCooldown();
        return true;
    }

    public void StartCooldown() => cooldownEndTime = Time.Now + CooldownSeconds;
}
