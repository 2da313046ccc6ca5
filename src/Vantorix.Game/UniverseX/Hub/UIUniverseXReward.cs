/*
 * Draws one reward slot of a chapter from the state of the reward. UIUniverseXChapter sets the
 * click handler and calls Show again after a claim.
 */
using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

/// <summary>A reward of a chapter, with the wave that must be reached for it.</summary>
public sealed class UIUniverseXReward : Component
{
    public Button button = null!;
    public PrizeTag prize = null!;
    public Text wave = null!;
    public GameObject glow = null!;
    public GameObject taken = null!;

    public void Show(ChapterDataSO.Rewards? reward)
    {
        // A null reward hides the slot, and a later call with a reward brings it back.
        GameObject.SetActive(reward != null);
        if (reward == null)
            return;
        prize.Show(reward.Prize, reward.State == REWARD_STATES.DISABLE);
        wave.Value = $"{reward.ConditionValue}";
        glow.SetActive(reward.State == REWARD_STATES.CAN_CLAIM);
        taken.SetActive(reward.State == REWARD_STATES.IS_CLAIMED);
    }
}
