namespace Vantorix.Game;

// The modes beside the campaign.
public partial class UIChooseLevel
{
    const int LevelOfEndless = 10, GiftOfEndless = 20;

    /// <summary>Another screen leads to the endless mode.</summary>
    public static bool isGoEndless;

    public Button btnCampaign = null!, btnEndless = null!;
    public GameObject groupCampaign = null!, groupEndless = null!, lockEndless = null!;

    void OpenTabs()
    {
        btnCampaign.OnClick.Set(ClickCampaign);
        btnEndless.OnClick.Set(ClickEndless);
        lockEndless.SetActive(passlevel < LevelOfEndless);
        ActiveStateMode(groupCampaign);
        if (isGoEndless)
            GoEndless();
        isGoEndless = false;
    }

    void ActiveStateMode(GameObject chosen)
    {
        foreach ((Button tab, GameObject group) in new[] { (btnCampaign, groupCampaign), (btnEndless, groupEndless) })
        {
            group.SetActive(group == chosen);
            tab.Get<Image>()!.Sprite = Sprite.Load(group == chosen ? "ui/tab-active" : "ui/tab-idle");
        }
    }

    public void ClickCampaign()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ActiveStateMode(groupCampaign);
    }

    public void ClickEndless()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (passlevel < LevelOfEndless)
            ToastManager.instance.Show(LocalizationManager.Instance.GetLocalizedValue(LocalizationKey.msg_require_level, LevelOfEndless));
        else
            GoEndless();
    }

    void GoEndless()
    {
        ItemManager.shipRecommend = 0;
        ActiveStateMode(groupEndless);
        GiveFirstEnergy("FirstEnergyEndless", LocalizationKey.title_endless, GiftOfEndless);
    }

    /// <summary>The first visit to a mode is free, so to speak.</summary>
    static void GiveFirstEnergy(string key, LocalizationKey mode, int energy)
    {
        if (MGEncryptedData.GetInt(key) != 0)
            return;
        MGEncryptedData.SetInt(key, 1);
        ItemManager.unlockedMode = LocalizationManager.Instance.GetLocalizedValue(mode);
        UIRewardAll.instance.Show(new RewardList().Grant(TypeRewardAll.ENERGY, energy, TransactionSource.None));
    }
}
