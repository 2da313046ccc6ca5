using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The menu for fighting campaign bosses again, at three difficulties.</summary>
public sealed class UIChooseBoss : Component
{
    const float SlideSeconds = 0.3f;
    const float SlideDistance = 520;

    public Button next = null!;
    public Button back = null!;
    public Button btnHelpBoss = null!;
    public Button btnBossPack = null!;
    public Button btnInfoCrawl = null!;
    public Image picture = null!;
    public Text txtNameBoss = null!;
    public Text txtLevelBoss = null!;
    public GameObject locked = null!;
    public Image[] stars = [];

    /// <summary>Easy, medium, hard.</summary>
    public Button[] difficulties = [];

    /// <summary>Crystals dropped and their maximum, for each difficulty.</summary>
    public Text[] txtCurrentCrystal = [];

    public UIRewardBoss uiRewardBoss = null!;

    /// <summary>Shown if this boss already counts for this week's missions.</summary>
    public GameObject defeatedBoss = null!;

    /// <summary>The remaining cooldown of each difficulty.</summary>
    public Text[] txtTimeDisable = [];

    /// <summary>The number of the boss shown, from 1.</summary>
    int boss = 1;

    protected override void OnEnable()
    {
        next.OnClick.Set(() => ChangeBossView(1));
        back.OnClick.Set(() => ChangeBossView(-1));
        btnHelpBoss.OnClick.Set(ClickShowHelp);
        btnInfoCrawl.OnClick.Set(ClickShowInfoCrawl);
        btnBossPack.OnClick.Set(ClickBossPack);
        for (int i = 0; i < difficulties.Length; i++)
        {
            int difficulty = i + 1;
            difficulties[i].OnClick.Set(() => Click(difficulty));
        }
        int questBoss = ItemManager.levelBossQuest;
        ItemManager.levelBossQuest = 0;
        int latestBoss = DecodeData.Get(SaveKeys.LEVEL_BOSS) / BossRecord.LevelsPerBoss;
        boss = Math.Clamp(questBoss != 0 ? questBoss : latestBoss, 1, GameNumbers.TOTAL_BOSS);
        Show();
    }

    static void ClickShowHelp()
    {
        SoundManager.PlayClick();
        UIHelpBoss.Instance.Show();
    }

    static void ClickShowInfoCrawl()
    {
        SoundManager.PlayClick();
        DialogConfirm.Instance.Show(Localize("boss_crawl_info"));
    }

    void ClickBossPack()
    {
        SoundManager.PlayClick();
        BossOffer.ShowPackOf(boss, Show);
    }

    void ChangeBossView(int change)
    {
        SoundManager.PlayClick();
        boss = Math.Clamp(boss + change, 1, GameNumbers.TOTAL_BOSS);
        Show();
        Tweens.KillAll(picture.GameObject);
        Tween
            .Value(
                SlideDistance * change,
                0,
                SlideSeconds,
                x => picture.Rect.AnchoredPosition = picture.Rect.AnchoredPosition with { X = x },
                picture.GameObject
            )
            .Ease(Ease.OutCubic);
    }

    void Show()
    {
        bool isSeen = BossRecord.IsDiscovered(boss);
        picture.Sprite = BossBook.PortraitOf(boss);
        picture.Color = isSeen ? Color.White : new Color(0.02f, 0.03f, 0.08f, 1);
        locked.SetActive(!isSeen);
        txtNameBoss.Value = isSeen ? BossBook.NameOf(boss) : "???";
        txtLevelBoss.Value = Localize("boss_number", boss);
        back.GameObject.SetActive(boss > 1);
        next.GameObject.SetActive(boss < GameNumbers.TOTAL_BOSS);
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load(i < BossRecord.StarsOf(boss) ? "ui/star-on" : "ui/star-off");
        defeatedBoss.SetActive(OnlineQuestManager.IsOpen && OnlineQuestManager.GetBossKilled(boss));
        btnBossPack.GameObject.SetActive(BossOffer.HasPack(boss));
        uiRewardBoss.objReward.SetActive(isSeen && !UIRewardBoss.IsClaimed(boss - 1));
        if (uiRewardBoss.objReward.ActiveSelf)
            uiRewardBoss.CheckRewardBoss(boss - 1, BossRecord.StarsOf(boss));
        for (int i = 0; i < difficulties.Length; i++)
        {
            ShowLock(difficulties[i], isSeen && IsOpen(i + 1));
            if (BossRecord.CooldownOf(boss, i + 1) > TimeSpan.Zero)
                AnalyticsManager.Instance.VideoPopupShow(PlacementName.BossEasy + i);
        }
        difficulties[0].Get<ContinueKeyTarget>()!.Enabled = isSeen && !IsOpen(2);
        difficulties[1].Get<ContinueKeyTarget>()!.Enabled = isSeen && IsOpen(2);
        for (int i = 0; i < txtCurrentCrystal.Length; i++)
        {
            (int dropped, int max) = BossRecord.CrystalsOf(boss, i + 1);
            txtCurrentCrystal[i].Value = $"{dropped}/{max}";
            txtCurrentCrystal[i].Color = dropped < max ? Color.White : Color.Hex("#7CF08A");
        }
    }

    bool IsOpen(int difficulty) => BossRecord.StarsOf(boss) >= difficulty - 1;

    /// <summary>Shows or hides the lock. The button stays active, since a tap says what is missing.</summary>
    static void ShowLock(Button button, bool isOpen)
    {
        button.Transform.Find("Lock")?.GameObject.SetActive(!isOpen);
        if (button.Get<Image>() is { } plate)
            plate.Color = isOpen ? Color.White : Color.Hex("#6A7390");
    }

    protected override void Update()
    {
        for (int i = 0; i < txtTimeDisable.Length; i++)
        {
            TimeSpan cooldown = BossRecord.CooldownOf(boss, i + 1);
            bool isCoolingDown = cooldown > TimeSpan.Zero;
            txtTimeDisable[i].Value = isCoolingDown
                ? string.Create(CultureInfo.InvariantCulture, $"{cooldown.Minutes:D2}:{cooldown.Seconds:D2}")
                : "";
            // During the cooldown, a fight costs watching a video.
            difficulties[i].Transform.Find("Video")?.GameObject.SetActive(isCoolingDown);
        }
    }

    void Click(int difficulty)
    {
        SoundManager.PlayClick();
        LocalizationManager texts = LocalizationManager.Instance;
        if (!BossRecord.IsDiscovered(boss))
            ToastManager.instance.Show(texts.GetLocalizedValue(LocalizationKey.msg_boss_not_discovered));
        else if (!IsOpen(difficulty))
            DialogConfirm.Instance.Show(
                texts.GetLocalizedValue(
                    difficulty == 2 ? LocalizationKey.msg_defeat_boss_easy : LocalizationKey.msg_defeat_boss_medium,
                    boss
                )
            );
        else if (!EnergyTimeManager.CheckEnoughEnergy(ItemManager.costEnergyCampaign))
            PopupBonusEnergy.Show();
        else if (BossRecord.CooldownOf(boss, difficulty) <= TimeSpan.Zero)
            BossRecord.Fight(boss, difficulty);
        else if (FreeGifts.AreOpen())
            FreeGifts.Give(FightAfterVideo(boss, difficulty), PlacementName.BossEasy + (difficulty - 1));
    }

    /// <summary>Starts a fight despite the cooldown, once the player has watched a video.</summary>
    static IEnumerator FightAfterVideo(int boss, int difficulty)
    {
        yield return null;
        BossRecord.Fight(boss, difficulty);
    }
}
