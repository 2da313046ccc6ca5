namespace Vantorix.Game;

/// <summary>
/// The special rules for the boss of the tutorial: it is invulnerable at first, keeps to its first attack for a while,
/// and drops a better ship once the player has begun to hit it.
/// </summary>
public sealed class TutorialBoss : Component
{
    const float ShipDropHealthFraction = 0.95f;

    BossController boss = null!;
    bool canDropShip;

    protected override void Wake()
    {
        boss = Get<BossController>()!;
        boss.CanPartsTakeDamage = false;
        CallLater(nameof(MakeVulnerable), 4);
        CallLater(nameof(AllowAttacks), 10);
        if (TutorialProgress.HasDroppedShip)
            return;
        TutorialProgress.HasDroppedShip = true;
        CallLater(nameof(AllowShipDrop), 0.5f);
    }

    protected override void OnDisable() => CancelCalls();

    void MakeVulnerable() => boss.CanPartsTakeDamage = true;

    void AllowShipDrop() => canDropShip = true;

    void AllowAttacks()
    {
        AnalyticsManager.Instance.PlayerProperties.SetTutorialStep(6);
        boss.Attacks.CanSwitch = true;
    }

    protected override void Update()
    {
        if (!canDropShip || boss.Health >= ShipDropHealthFraction * boss.MaxHealth)
            return;
        canDropShip = false;
        TutorialDrops.DropShip(boss);
    }
}
