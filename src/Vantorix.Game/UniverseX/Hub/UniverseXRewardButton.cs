/*
 * Draws one reward slot of a chapter card from the state of the reward. UniverseXChapterCard calls
 * Show again after a claim, which moves the slot from the glow to the claimed mark.
 */
using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

/// <summary>A reward of a chapter, with the wave that must be reached for it.</summary>
public sealed class UniverseXRewardButton : Component
{
    public Button Button = null!;
    public PrizeTag Prize = null!;
    public Text RequiredWaveText = null!;
    public GameObject ClaimableGlow = null!;
    public GameObject ClaimedMark = null!;

    public void Show(UniverseXChapter.ChapterReward? reward)
    {
        // Null means that the chapter has no reward for this slot.
        GameObject.SetActive(reward != null);
        if (reward == null)
            return;
        Prize.Show(reward.Prize, reward.State == ChapterRewardState.NeedsPass);
        RequiredWaveText.Value = $"{reward.RequiredWave}";
        ClaimableGlow.SetActive(reward.State == ChapterRewardState.Claimable);
        ClaimedMark.SetActive(reward.State == ChapterRewardState.Claimed);
    }
}
