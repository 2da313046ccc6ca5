/*
 * Paying grants the stage's reward at once and keeps it in a field for a later call to show.
 */
namespace Vantorix.Game;

// The reward for completing a stage of the endless mode.
public partial class BattleManager
{
    RewardList? milestoneReward;

    void PayMilestone()
    {
        EndlessStage passed = EndlessLevelGenerator.LastCompletedStage;
        milestoneReward = new RewardList().Grant(passed.Reward, passed.RewardAmount, TransactionSource.Endless);
    }

    void ShowMilestoneReward()
    {
        if (milestoneReward != null && !World.IsQuitting)
            RewardPopup.Instance.Show(milestoneReward);
        // Cleared even when quitting skips the popup, so a repeated call shows nothing.
        milestoneReward = null;
    }
}
