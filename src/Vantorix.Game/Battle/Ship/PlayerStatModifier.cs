namespace Vantorix.Game;

/// <summary>
/// A battle stat that several named sources can raise. It can also be rolled as a chance: at most once per interval,
/// and not during the cooldown after a success.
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
