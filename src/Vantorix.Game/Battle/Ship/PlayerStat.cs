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

    /// <param name="replace">Whether to replace the bonus of that source instead of increasing it.</param>
    public void AddBonus(string source, float value, bool replace)
    {
        Bonuses[source] = replace ? value : Bonuses.GetValueOrDefault(source) + value;
        UpdateTotal();
    }

    public void RemoveBonus(string source)
    {
        Bonuses.Remove(source);
        UpdateTotal();
    }

    public void UpdateTotal()
    {
        Total = 0;
        foreach (float value in Bonuses.Values)
            Total += value;
    }

    /// <summary>Rolls the stat as a chance from 0 to 1, multiplied by a factor.</summary>
    public bool RollChance(float factor)
    {
        if (Total <= 0 || CooldownSecondsLeft > 0 || Time.Now < LastRollTime + RollInterval)
            return false;
        LastRollTime = Time.Now;
        if (GameRandom.Fraction > Total * factor)
            return false;
        StartCooldown();
        return true;
    }

    public void StartCooldown() => cooldownEndTime = Time.Now + CooldownSeconds;
}
