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

    /// <param name="claim">Claims a reward, by the index of its level and whether it belongs to the pass.</param>
    /// <param name="skip">Buys the rest of the current level.</param>
    public void Show(int index, Action<int, bool> claim, Action skip)
    {
        int level = BattlePassManager.GetLevel();
        BattlePassLevel content = BattlePassManager.Levels[index];
        LevelText.Value = $"{index + 1}";
        LevelFrameImage.Sprite = Sprite.Load(index < level ? "ui/button-round-gold" : "ui/button-round-grey");
        ReachedBar.SetActive(index < level);
        FreeCell.Show(content.FreePrize, GetPrizeState(index, isPaid: false), () => claim(index, false));
        PassCell.Show(content.PassPrize, GetPrizeState(index, isPaid: true), () => claim(index, true));
        SkipPanel.SetActive(index == level);
        PlainPrice.Show(SkipPriceText, RewardType.Crystal, BattlePassManager.SkipCrystals);
        SkipButton.Clicked.SetOnlyListener(skip);
    }

    static TaskState GetPrizeState(int index, bool isPaid)
    {
        if (BattlePassManager.IsClaimed(index, isPaid))
            return TaskState.Claimed;
        if (BattlePassManager.CanClaim(index, isPaid))
            return TaskState.Claimable;
        bool needsPass = isPaid && !BattlePassManager.IsPassBought();
        return needsPass ? TaskState.Locked : TaskState.Open;
    }
}
