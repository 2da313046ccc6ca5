/*
 * Draws one level of the pass from the current season's state, and passes clicks on to the
 * callbacks it was given. It changes no progress itself, so Show must be called again after a
 * claim or purchase.
 */
namespace Vantorix.Game;

/// <summary>The row of one level of the battle pass.</summary>
public sealed class BattlePassRow : Component
{
    public StageCell FreeCell = null!;
    public StageCell PassCell = null!;
    public Text LevelText = null!;
    public Text SkipPriceText = null!;
    public Image LevelFrameImage = null!;
    public GameObject ReachedBar = null!;
    public GameObject SkipPanel = null!;
    public Button SkipButton = null!;

    /// <param name="claim">Claims a reward, by its level and whether it belongs to the pass.</param>
    /// <param name="skip">Buys the rest of the current level.</param>
    public void Show(int level, Action<int, bool> claim, Action skip)
    {
        int reachedLevel = BattlePassManager.GetLevel();
        bool isReached = level <= reachedLevel;
        BattlePassLevel content = BattlePassManager.Levels[level - 1];
        LevelText.Value = $"{level}";
        LevelFrameImage.Sprite = Sprite.Load(isReached ? "ui/button-round-gold" : "ui/button-round-grey");
        ReachedBar.SetActive(isReached);
        FreeCell.Show(content.FreePrize, GetPrizeState(level, isPassReward: false), () => claim(level, false));
        PassCell.Show(content.PassPrize, GetPrizeState(level, isPassReward: true), () => claim(level, true));
        // Only the next level can be bought: with level 5 reached, the panel is on row 6. Once the
        // last level is reached, no row has it.
        SkipPanel.SetActive(level == reachedLevel + 1);
        PlainPrice.Show(SkipPriceText, RewardType.Crystal, BattlePassManager.SkipCrystals);
        SkipButton.Clicked.SetOnlyListener(skip);
    }

    /// <summary>
    /// The order matters: a claimed reward is no longer claimable, so it must be recognised first.
    /// What remains is a pass reward without the pass, which is locked whether or not its level is
    /// reached, or a reward whose level is still ahead, which is open.
    /// </summary>
    static TaskState GetPrizeState(int level, bool isPassReward)
    {
        if (BattlePassManager.IsClaimed(level, isPassReward))
            return TaskState.Claimed;
        if (BattlePassManager.CanClaim(level, isPassReward))
            return TaskState.Claimable;
        bool needsPass = isPassReward && !BattlePassManager.IsPassBought();
        return needsPass ? TaskState.Locked : TaskState.Open;
    }
}
