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

    public void Show(int index, Action<int, bool> claim, Action skip)
    {
        int level = BattlePassManager.GetLevel();
        BattlePassLevel content = BattlePassManager.Levels[index];
        LevelText.Value = $"{index + 1}";
        LevelFrameImage.Sprite = Sprite.Load(index < level ? "ui/button-round-gold" : "ui/button-round-grey");
        ReachedBar.SetActive(index < level);
        FreeCell.Show(content.FreePrize, StateOfPrize(index, false), () => claim(index, false));
        PassCell.Show(content.PassPrize, StateOfPrize(index, true), () => claim(index, true));
        SkipPanel.SetActive(index == level);
        PlainPrice.Show(SkipPriceText, RewardType.CRYSTAL, BattlePassManager.SkipCrystals);
        SkipButton.OnClick.SetOnlyListener(skip);
    }

    static TaskState StateOfPrize(int index, bool isPaid) =>
        BattlePassManager.IsClaimed(index, isPaid) ? TaskState.Claimed
        : BattlePassManager.CanClaim(index, isPaid) ? TaskState.Claimable
        : isPaid && BattlePassManager.GetPassBought() == 0 ? TaskState.Locked
        : TaskState.Open;
}
