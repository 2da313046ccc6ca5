namespace Vantorix.Game;

/// <summary>
/// Sets a boss's part to a fraction of its full health whenever it is activated, and revives it if it was destroyed.
/// </summary>
public class PartRevival : Component
{
    public float HealthFraction = 1;
    public BossPart? RevivedPart;
    public bool ShouldPutOutFire;

    protected override void OnEnable()
    {
        RevivedPart ??= Get<BossPart>();
        if (RevivedPart == null)
            return;
        RevivedPart.ProtectedHp = HealthFraction * RevivedPart.MaxHp;
        if (RevivedPart.Hp > 0)
            RevivedPart.Revive();
        if (ShouldPutOutFire)
        {
            RevivedPart.FireEffect?.GameObject.Destroy();
            RevivedPart.FireEffect = null;
            RevivedPart.FireTemplate = "";
        }
        if (RevivedPart is { IsShieldGenerator: true, OwningBoss: { } boss })
            boss.ShieldGenerators.AddDistinct(RevivedPart);
    }
}
