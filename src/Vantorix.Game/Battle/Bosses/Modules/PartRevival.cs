namespace Vantorix.Game;

/// <summary>
/// Sets a boss's part to a fraction of its full health whenever it is activated, and revives it if it was destroyed.
/// </summary>
public class PartRevival : Component
{
    public float HealthFraction = 1;

    protected override void OnEnable()
    {
        if (Get<BossPart>() is not { } part)
            return;
        part.SetHealth(HealthFraction * part.MaxHealth);
        if (part.Health > 0)
            part.Revive();
        if (part is { IsShieldGenerator: true, OwningBoss: { } boss })
            boss.Get<BossShield>()?.Generators.AddDistinct(part);
    }
}
