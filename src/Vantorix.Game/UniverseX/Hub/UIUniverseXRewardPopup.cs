/*
 * Explains a reward that the player clicked but could not claim. It shows either the wave
 * condition or, for a reward of a pass not yet bought, a button that closes the popup and opens
 * the shop.
 */
namespace Vantorix.Game;

/// <summary>Explains a reward that cannot be claimed yet, and how to earn it.</summary>
public sealed class UIUniverseXRewardPopup : UniverseXPanel
{
    public Image icon = null!;
    public Text title = null!;
    public Text amount = null!;
    public Text about = null!;
    public Text condition = null!;
    public Button goBuy = null!;
    public UIWatchAds shop = null!;

    protected override void Start() =>
        goBuy.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            Hide();
            shop.Show();
        });

    public void Show(ChapterDataSO.Rewards reward)
    {
        ItemInfo info = ItemInfo.Of(reward.Prize.Id);
        icon.Sprite = reward.Prize.Icon;
        amount.Value = reward.Prize.AmountText;
        title.Value = info.Name;
        about.Value = info.About;
        condition.Value = Localize("txt_reward_condition", reward.ConditionValue);
        // Once the pass is bought, its rewards show the wave condition like the free ones.
        bool needsPass = reward.NeedToPay && !UniverseXManager.XMapRewardIAP;
        goBuy.GameObject.SetActive(needsPass);
        condition.GameObject.SetActive(!needsPass);
        Open();
    }
}
