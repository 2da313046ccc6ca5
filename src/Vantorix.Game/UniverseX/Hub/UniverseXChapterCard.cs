/*
 * Draws one chapter and turns clicks on it into runs, claims or explanations. UniverseXChapterTab
 * hands a chapter to Show, which stores it and fills the whole card; Start connects the buttons
 * once, and their handlers work on the stored chapter. Runs and claims are decided by
 * UniverseXManager, and the card reacts to the result: it redraws after a claim, or opens the shop
 * or reward panel of the hub when something is missing.
 */
namespace Vantorix.Game;

/// <summary>A chapter on the map, with its planet, the player's best result, and its rewards.</summary>
public sealed class UniverseXChapterCard : Component
{
    static readonly Color LockedColor = new(1 / 3f, 1 / 3f, 1 / 3f);
    static readonly Color LockedTextColor = Color.FromHex("#A9B8D8");

    public Image PlanetImage = null!;
    public Text PlanetNameText = null!;
    public Text HighestWaveText = null!;
    public Text BestTimeText = null!;
    public Text EnemyDamageText = null!;
    public Button PlayButton = null!;
    public Button PadlockButton = null!;
    public UniverseXRewardButton[] RewardButtons = [];

    /// <summary>
    /// Set by Show, which has to run before the first click. The handlers read it at click time, so
    /// they follow the card when it gets another chapter.
    /// </summary>
    UniverseXChapter chapter = null!;

    protected override void Start()
    {
        PlayButton.Clicked.SetOnlyListener(OnPlayButtonClick);
        PadlockButton.Clicked.SetOnlyListener(OnPadlockClick);
        for (int i = 0; i < RewardButtons.Length; i++)
        {
            int reward = i;
            RewardButtons[i].Button.Clicked.SetOnlyListener(() => OnRewardButtonClick(reward));
        }
    }

    public void Show(UniverseXChapter chapter)
    {
        this.chapter = chapter;
        PlanetImage.Sprite = chapter.PlanetSprite;
        PlanetImage.Color = chapter.IsUnlocked ? Color.White : LockedColor;
        PlanetNameText.Color = chapter.IsUnlocked ? Color.White : LockedTextColor;
        PlanetNameText.Value = $"{chapter.Number}. {chapter.PlanetName}";
        HighestWaveText.Value = chapter.IsComplete
            ? Localize("universe_x_complete")
            : Localize("universe_x_best_wave", $"{chapter.HighestWave}/{UniverseXWaves.WaveCount}");
        BestTimeText.Value = chapter.BestSeconds > 0 ? UniverseXRunScreen.FormatSeconds(chapter.BestSeconds) : "–";
        // The casts drop the fraction before the two ends are compared, so 4.2 and 4.9 both become
        // 4 and appear as one number instead of a range.
        int minDamage = (int)chapter.Waves.HitDamage.Evaluate(0);
        int maxDamage = (int)chapter.Waves.HitDamage.Evaluate(UniverseXWaves.WaveCount);
        EnemyDamageText.Value = minDamage == maxDamage ? $"{maxDamage}" : $"{minDamage}–{maxDamage}";
        PlayButton.GameObject.SetActive(chapter.IsUnlocked);
        PadlockButton.GameObject.SetActive(!chapter.IsUnlocked);
        // Surplus buttons get null, which hides them: with 3 rewards and 5 buttons, those at index
        // 3 and 4 disappear.
        for (int i = 0; i < RewardButtons.Length; i++)
            RewardButtons[i].Show(i < chapter.Rewards.Count ? chapter.Rewards[i] : null);
    }

    void OnPlayButtonClick()
    {
        SoundManager.PlayClick();
        bool hasStarted = UniverseXManager.Instance.TryStartRun(chapter.Number);
        // If there is energy left, a run is already loading.
        if (hasStarted || UniverseXWallet.Energy > 0)
            return;
        ToastManager.Instance.Show(Localize("universe_x_no_energy"));
        GameObject.FindFirst<UniverseXHubScreen>()?.ShopPanel.Show();
    }

    void OnPadlockClick()
    {
        SoundManager.PlayClick();
        // The message names the preceding chapter: the padlock of chapter 4 mentions chapter 3.
        ToastManager.Instance.Show(Localize("universe_x_chapter_locked", chapter.Number - 1));
    }

    /// <summary>
    /// Claims a reward. If the player has not earned it yet, a panel explains what it is and how to earn it.
    /// </summary>
    void OnRewardButtonClick(int index)
    {
        SoundManager.PlayClick();
        UniverseXChapter.ChapterReward reward = chapter.Rewards[index];
        // A successful claim has changed the state of the reward, so the card is drawn again. For
        // a reward claimed earlier neither branch runs, and the click only makes a sound.
        if (UniverseXManager.Instance.TryClaimReward(chapter, index))
            Show(chapter);
        else if (reward.State != UniverseXTypes.ChapterRewardState.Claimed)
            GameObject.FindFirst<UniverseXHubScreen>()?.RewardPanel.Show(reward);
    }
}
