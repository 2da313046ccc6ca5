namespace Vantorix.Game;

/// <summary>
/// One battle statistic that several sources raise at once, each under its own name. A chance statistic is rolled here too:
/// at most once an interval, and not again until the cooldown after a success has passed.
/// </summary>
public sealed class PlayerStatModifier
{
    double cooldownEnds;

    public Dictionary<string, float> modifiers { get; } = [];
    public float total { get; private set; }
    public float checkInterval { get; set; }
    public double lastCheck { get; private set; }
    public float cooldown { get; set; }
    public float curCooldown => (float)Math.Max(0, cooldownEnds - Time.Now);

    public void AddMod(string modId, float value, bool replace)
    {
        modifiers[modId] = replace ? value : modifiers.GetValueOrDefault(modId) + value;
        CalculateTotal();
    }

    public void RemoveMod(string modId)
    {
        modifiers.Remove(modId);
        CalculateTotal();
    }

    public void CalculateTotal()
    {
        total = 0;
        foreach (float value in modifiers.Values)
            total += value;
    }

    public bool Check(float mult)
    {
        if (total <= 0 || curCooldown > 0 || Time.Now < lastCheck + checkInterval)
            return false;
        lastCheck = Time.Now;
        if (Rng.Value > total * mult)
            return false;
        StartCooldown();
        return true;
    }

    public void StartCooldown() => cooldownEnds = Time.Now + cooldown;
}
