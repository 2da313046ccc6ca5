using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The menu for fighting the campaign's bosses again, at three difficulties. Each win unlocks the next difficulty, and
/// starts a cooldown.
/// </summary>
public sealed class BossMenu : Component
{
    const float SlideSeconds = 0.3f;
    const float SlideDistance = 520;

    public Button NextButton = null!;
    public Button PreviousButton = null!;
    public Button HelpButton = null!;
    public Button BossPackButton = null!;
    public Button DamageBonusInfoButton = null!;
    public Image BossImage = null!;
    public Text NameText = null!;
    public Text NumberText = null!;
    public GameObject LockMark = null!;
    public Image[] Stars = [];

    // The following arrays have an entry for each difficulty.
    public Button[] DifficultyButtons = [];

    /// <summary>How many crystals the boss has dropped, and how many it can drop in all.</summary>
    public Text[] CrystalTexts = [];
    public Text[] CooldownTexts = [];

    public BossRewardPanel RewardPanel = null!;

    /// <summary>Shown if this boss already counts for this week's missions.</summary>
    public GameObject CountedThisWeekMark = null!;

    int shownBoss = 1;

    protected override void OnEnable()
    {
        NextButton.Clicked.SetOnlyListener(() => ShowNeighbour(1));
        PreviousButton.Clicked.SetOnlyListener(() => ShowNeighbour(-1));
        HelpButton.Clicked.SetOnlyListener(ClickHelp);
        DamageBonusInfoButton.Clicked.SetOnlyListener(ClickDamageBonusInfo);
        BossPackButton.Clicked.SetOnlyListener(ClickBossPack);
        for (int i = 0; i < DifficultyButtons.Length; i++)
        {
            int difficulty = Difficulties.Normal + i;
            DifficultyButtons[i].Clicked.SetOnlyListener(() => ClickDifficulty(difficulty));
        }
        shownBoss = Math.Clamp(ChooseFirstBoss(), 1, GameNumbers.BossCount);
        Refresh();
    }

    /// <summary>Returns the boss that a quest asks for, or else the latest one that the player has met.</summary>
    static int ChooseFirstBoss()
    {
        int questBoss = NextScreen.BossInMenu;
        NextScreen.BossInMenu = 0;
        if (questBoss != 0)
            return questBoss;
        return ProtectedData.Get(SaveKeys.HighestBossLevelSeen) / BossRecord.LevelsPerBoss;
    }

    static void ClickHelp()
    {
        SoundManager.PlayClick();
        BossHelpPopup.Instance.Show();
    }

    static void ClickDamageBonusInfo()
    {
        SoundManager.PlayClick();
        ConfirmPopup.Instance.Show(Localize("boss_mastery_about"));
    }

    void ClickBossPack()
    {
        SoundManager.PlayClick();
        BossPacks.ShowPackOfBoss(shownBoss, Refresh);
    }

    /// <param name="step">1 for the next boss, -1 for the previous one.</param>
    void ShowNeighbour(int step)
    {
        SoundManager.PlayClick();
        shownBoss = Math.Clamp(shownBoss + step, 1, GameNumbers.BossCount);
        Refresh();
        Tweens.StopAll(BossImage.GameObject);
        Tween
            .Value(
                SlideDistance * step,
                0,
                SlideSeconds,
                x => BossImage.Rect.AnchoredPosition = BossImage.Rect.AnchoredPosition with { X = x },
                BossImage.GameObject
            )
            .Ease(Ease.OutCubic);
    }

    void Refresh()
    {
        bool isSeen = BossRecord.IsDiscovered(shownBoss);
        BossImage.Sprite = BossCatalog.GetPortrait(shownBoss);
        BossImage.Color = isSeen ? Color.White : new Color(0.02f, 0.03f, 0.08f, 1);
        LockMark.SetActive(!isSeen);
        NameText.Value = isSeen ? BossCatalog.GetName(shownBoss) : "???";
        NumberText.Value = Localize("boss_number", shownBoss);
        PreviousButton.GameObject.SetActive(shownBoss > 1);
        NextButton.GameObject.SetActive(shownBoss < GameNumbers.BossCount);
        for (int i = 0; i < Stars.Length; i++)
            Stars[i].Sprite = Sprite.Load(
                i < BossRecord.GetHighestWonDifficulty(shownBoss) ? "ui/star-on" : "ui/star-off"
            );
        CountedThisWeekMark.SetActive(MissionTrack.IsUnlocked && MissionTrack.IsBossCounted(shownBoss));
        BossPackButton.GameObject.SetActive(BossPacks.HasPack(shownBoss));
        RewardPanel.RewardSection.SetActive(isSeen && !BossRewardPanel.IsClaimed(shownBoss));
        if (RewardPanel.RewardSection.IsActiveSelf)
            RewardPanel.ShowReward(shownBoss, BossRecord.GetHighestWonDifficulty(shownBoss));
        ShowDifficulties(isSeen);
        ShowCrystals();
    }

    void ShowDifficulties(bool isSeen)
    {
        for (int i = 0; i < DifficultyButtons.Length; i++)
        {
            int difficulty = Difficulties.Normal + i;
            ShowAsOpenOrLocked(DifficultyButtons[i], isSeen && IsUnlocked(difficulty));
            if (BossRecord.GetRemainingCooldown(shownBoss, difficulty) > TimeSpan.Zero)
                AnalyticsManager.Instance.FreeRewards.ReportOffer(GetFreeRewardPlace(difficulty));
        }
        // The key that continues chooses the second difficulty as soon as it is unlocked, and the first one until then.
        bool isHardUnlocked = IsUnlocked(Difficulties.Hard);
        DifficultyButtons[0].Get<ContinueKeyTarget>()!.Enabled = isSeen && !isHardUnlocked;
        DifficultyButtons[1].Get<ContinueKeyTarget>()!.Enabled = isSeen && isHardUnlocked;
    }

    void ShowCrystals()
    {
        for (int i = 0; i < CrystalTexts.Length; i++)
        {
            (int dropped, int max) = BossRecord.GetDroppedCrystals(shownBoss, Difficulties.Normal + i);
            CrystalTexts[i].Value = $"{dropped}/{max}";
            CrystalTexts[i].Color = dropped < max ? Color.White : Color.FromHex("#7CF08A");
        }
    }

    /// <summary>Whether the player has won at the difficulty before this one. The first is always unlocked.</summary>
    bool IsUnlocked(int difficulty) => BossRecord.GetHighestWonDifficulty(shownBoss) >= difficulty - 1;

    static FreeRewardPlace GetFreeRewardPlace(int difficulty) =>
        FreeRewardPlace.BossEasy + (difficulty - Difficulties.Normal);

    /// <summary>Shows or hides the lock. A locked button can still be clicked, and then says what is missing.</summary>
    static void ShowAsOpenOrLocked(Button button, bool isOpen)
    {
        button.Transform.Find("Lock")?.GameObject.SetActive(!isOpen);
        if (button.Get<Image>() is { } plate)
            plate.Color = isOpen ? Color.White : Color.FromHex("#6A7390");
    }

    protected override void Update()
    {
        for (int i = 0; i < CooldownTexts.Length; i++)
        {
            TimeSpan cooldown = BossRecord.GetRemainingCooldown(shownBoss, Difficulties.Normal + i);
            bool isCoolingDown = cooldown > TimeSpan.Zero;
            CooldownTexts[i].Value = isCoolingDown
                ? string.Create(CultureInfo.InvariantCulture, $"{cooldown.Minutes:D2}:{cooldown.Seconds:D2}")
                : "";
            // The boss can also be fought during the cooldown, as one of the free rewards. This sign shows it.
            DifficultyButtons[i].Transform.Find("Video")?.GameObject.SetActive(isCoolingDown);
        }
    }

    void ClickDifficulty(int difficulty)
    {
        SoundManager.PlayClick();
        if (!BossRecord.IsDiscovered(shownBoss))
            ToastManager.Instance.Show(LocalizationManager.Instance.GetText(LocalizationKey.msg_boss_not_discovered));
        else if (!IsUnlocked(difficulty))
            ShowWhatUnlocks(difficulty);
        else if (!EnergyRegeneration.RegenerateAndCheckEnergy(PlayerEnergy.CampaignCost))
            EnergyOfferPopup.Show();
        else if (BossRecord.GetRemainingCooldown(shownBoss, difficulty) <= TimeSpan.Zero)
            BossRecord.Fight(shownBoss, difficulty);
        else if (FreeRewards.AreEnabled())
            FreeRewards.GrantIfEnabled(FightAsFreeReward(shownBoss, difficulty), GetFreeRewardPlace(difficulty));
    }

    void ShowWhatUnlocks(int difficulty)
    {
        LocalizationKey key =
            difficulty == Difficulties.Hard
                ? LocalizationKey.msg_defeat_boss_easy
                : LocalizationKey.msg_defeat_boss_medium;
        ConfirmPopup.Instance.Show(LocalizationManager.Instance.GetText(key, shownBoss));
    }

    /// <summary>Starts a fight that the player gets as a free reward, despite the cooldown.</summary>
    static IEnumerator FightAsFreeReward(int boss, int difficulty)
    {
        yield return null;
        BossRecord.Fight(boss, difficulty);
    }
}
