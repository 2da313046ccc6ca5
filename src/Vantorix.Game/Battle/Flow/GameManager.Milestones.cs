namespace Vantorix.Game;

// The reward for completing a stage of the endless mode.
public partial class GameManager
{
    RewardList? milestoneReward;

    void PayMilestone()
    {
        EndlessMilestone passed = EndlessLevelGenerator.Passed;
        milestoneReward = new RewardList().Grant(passed.Reward, passed.Amount, TransactionSource.Endless);
    }

    void ShowMilestoneReward()
    {
        if (milestoneReward != null && !World.IsQuitting)
            UIRewardAll.instance.Show(milestoneReward);
        milestoneReward = null;
    }
}
