namespace Vantorix.Game;

// A stage of the endless mode was flown to its end.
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
