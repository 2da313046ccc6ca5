/*
 * Schedules the opening of the tutorial's boss fight: the parts take no damage for 4 seconds, and
 * attacks may switch after 10.
 */
namespace Vantorix.Game;

// The special rules for the tutorial's boss.
public partial class Enemy
{
    void StartTutorialBoss()
    {
        if (!GameContext.Instance.HasDroppedTutorialShip && IsBoss)
        {
            // Set when the drop is scheduled, so a later boss in the same GameContext does not
            // schedule it again.
            GameContext.Instance.HasDroppedTutorialShip = true;
            CallLater(nameof(AllowTutorialShipDrop), 0.5f);
        }
        if (BossController == null)
            return;
        BossController.CanPartsTakeDamage = false;
        CallLater(nameof(MakeTutorialBossVulnerable), 4);
        CallLater(nameof(StartTutorialBossAttacks), 10);
    }

    public void MakeTutorialBossVulnerable()
    {
        // Checked again, as the controller may be gone when the delayed call runs.
        if (BossController != null)
            BossController.CanPartsTakeDamage = true;
    }

    public void AllowTutorialShipDrop() => ShouldDropTutorialShip = true;

    public void StartTutorialBossAttacks()
    {
        AnalyticsManager.Instance.SetTutorialStepProperty(6);
        if (BossController != null)
            BossController.Attacks.CanSwitch = true;
    }
}
