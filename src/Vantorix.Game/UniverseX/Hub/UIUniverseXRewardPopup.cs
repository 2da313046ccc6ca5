namespace Vantorix.Game;

/// <summary>A reward that cannot be taken yet: what it is, and what earns it.</summary>
public sealed class UIUniverseXRewardPopup : Component, IBackStep
{
    public Image icon = null!;
    public Text title = null!, amount = null!, about = null!, condition = null!;
    public Button goBuy = null!;
    public Transform panel = null!;
    public UIWatchAds shop = null!;

    int IBackStep.BackOrder => 20;

    bool IBackStep.GoBack()
    {
        bool isOpen = GameObject.Active;
        Hide();
        return isOpen;
    }

    protected override void Start() => goBuy.OnClick.Set(() =>
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
        shop.Show();
    });

    public void Show(ChapterDataSO.Rewards reward)
    {
        ItemInfo info = ItemInfo.Of(reward.Prize.Id);
        (icon.Sprite, amount.Value) = (reward.Prize.Icon, reward.Prize.AmountText);
        (title.Value, about.Value) = (info.Name, info.About);
        condition.Value = Say("txt_reward_condition", reward.ConditionValue);
        bool needsPass = reward.NeedToPay && !UniverseXManager.XMapRewardIAP;
        goBuy.GameObject.SetActive(needsPass);
        condition.GameObject.SetActive(!needsPass);
        GameObject.SetActive(true);
        panel.TweenScale(1, 0.25f).From(0.7f).Ease(Ease.OutBack);
    }

    public void Hide() => GameObject.SetActive(false);
}
