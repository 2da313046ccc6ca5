/*
 * Fills its texts from the reward passed to Show, then opens over the hub. The player sees either
 * the wave to reach or a button that leads to the shop, depending on the pass.
 */
namespace Vantorix.Game;

/// <summary>Explains a reward that cannot be claimed yet, and how to earn it.</summary>
public sealed class UniverseXRewardPanel : UniverseXPanel
{
    public Image IconImage = null!;
    public Text TitleText = null!;
    public Text AmountText = null!;
    public Text AboutText = null!;
    public Text ConditionText = null!;
    public Button ShopButton = null!;
    public UniverseXShopPanel ShopPanel = null!;

    protected override void Start() =>
        ShopButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            // Closed first, so that the shop does not open with this panel still showing.
            Hide();
            ShopPanel.Show();
        });

    public void Show(UniverseXChapter.ChapterReward reward)
    {
        ItemInfo info = ItemInfo.Of(reward.Prize.Id);
        IconImage.Sprite = reward.Prize.Icon;
        AmountText.Value = reward.Prize.AmountText;
        TitleText.Value = info.Name;
        AboutText.Value = info.Description;
        ConditionText.Value = Localize("universe_x_reward_wave", reward.RequiredWave);
        // A pass-only reward shows the shop button until the pass is owned; after that, the
        // required wave is shown like for other rewards.
        bool needsPass = reward.IsPassOnly && !UniverseXManager.HasPass;
        ShopButton.GameObject.SetActive(needsPass);
        ConditionText.GameObject.SetActive(!needsPass);
        Open();
    }
}
