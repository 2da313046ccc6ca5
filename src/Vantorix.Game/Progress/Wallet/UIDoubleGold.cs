using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Offers after a battle: the battle's gold is doubled, or there is a bonus to claim. The number of bonuses per day is
/// limited.
/// </summary>
public partial class UIDoubleGold : Component
{
    const string CooldownKey = "CountDownDoubleGold";
    const int MaxWheelOffers = 19;
    const int WheelPercent = 70;
    const int CrystalWheelPercent = 10;
    const int PercentPerIgnoredOffer = 5;
    const float DoublingDelay = 0.6f;

    /// <summary>Seconds that the app must have run before the first offer, by campaign level.</summary>
    static readonly (int UpTo, int Seconds)[] StartTimes =
    [
        (25, 60),
        (50, 90),
        (80, 120),
        (81, 180),
        (120, 150),
        (int.MaxValue, 180),
    ];

    /// <summary>The usual gold of a battle at the player's level, later raised to the bonus on offer.</summary>
    public int gold;

    /// <summary>Gold from which a battle is not doubled. Also the highest bonus.</summary>
    public int maxBonus = 5000;

    /// <summary>Whether a wheel appears instead of an offer. If both are set, it is the wheel for crystals.</summary>
    public bool isShowSpinEndgame;
    public bool isShowCrystal;

    public GameObject? objFree;
    public GameObject? objVideoBonus;
    public GameObject? objDouble;
    public GameObject? objGold;
    public GameObject? objCrystal;
    public GameObject? videoGift;
    public Button? btnBonus;
    public Text? txtDoubleGold;
    public Text? txtBonusGold;
    public Text? txtRemain;

    bool isTaken;

    /// <summary>Extra gold from doubling that is already granted but not shown yet.</summary>
    public int DoubledGold { get; private set; }

    static int VideosWatched
    {
        get => MGEncryptedData.GetInt(SaveKeys.BONUS_VIDEO_SUCCESS);
        set => MGEncryptedData.SetInt(SaveKeys.BONUS_VIDEO_SUCCESS, value);
    }

    static bool HasBattleSubscription => ClientSubscriptionManager.IsActive(SubscriptionState.BattleSubscription);

    /// <summary>Gold that a battle at the player's level usually earns.</summary>
    static int UsualGold => EndGameGoldManager.LevelToGoldReward(DecodeData.Get(SaveKeys.LEVEL), 0, 10) * 5 / 100 * 100;

    /// <summary>The same without the pilots' bonus. Battles that earn no more than this are not doubled.</summary>
    static int DoublingThreshold => EndGameGoldManager.BaseGold(DecodeData.Get(SaveKeys.LEVEL)) / 200 * 100;

    /// <summary>
    /// Grants the battle's gold a second time, unless it is very little or very much. As it is free and nobody would
    /// decline, it happens without a click, even if the player skips the result.
    /// </summary>
    public void Double()
    {
        int earned = GameManager.goldMake;
        if (
            !FreeGifts.AreOpen()
            || GameContext.Instance.isTutorial
            || earned <= DoublingThreshold
            || Math.Min(earned, WithoutBonuses(earned)) >= maxBonus
        )
            return;
        DoubledGold = earned;
        ItemManager.CountClickVideoReward();
        FreeGifts.Give(DoubleGoldDone(), PlacementName.DoubleGold);
    }

    /// <summary>
    /// Returns the battle's gold without bonuses, such as those for a boss, the difficulty, pilots or the player's
    /// level. Otherwise a bonus could lift the gold above the limit for doubling, and the player would end up with
    /// less.
    /// </summary>
    static int WithoutBonuses(int earned) =>
        (GameManager.hasInstance ? GameManager.Instance.Mode : null) switch
        {
            CampaignMode => EndGameGoldManager.BaseGold(GameManager.levelScene),
            EndlessMode or BossCampaignMode => EndGameGoldManager.WithoutPilots(
                GameManager.IsGoldDoubled ? earned / 2 : earned
            ),
            PlanetMode => EndGameGoldManager.WithoutPilots(earned),
            DailyChallengeMode => ItemManager.totalRewardGold,
            _ => earned,
        };

    public void Show()
    {
        foreach (GameObject? part in new[] { objFree, objDouble, objGold, objCrystal })
            part?.SetActive(false);
        isTaken = isShowSpinEndgame = isShowCrystal = false;
        int level = DecodeData.Get(SaveKeys.LEVEL);
        if (!FreeGifts.AreOpen())
            return;
        BattleWheel.UpdateCrystalLimit();
        if (GameContext.Instance.isTutorial)
            return;
        gold = UsualGold;
        int earned = GameManager.goldMake;
        if (DoubledGold > 0)
        {
            ShowDoubled();
            return;
        }
        if (gold >= earned && ItemManager.timeGame < Array.Find(StartTimes, row => level <= row.UpTo).Seconds)
            return;
        if (earned >= maxBonus)
            OfferBonus(countsIfIgnored: false);
        else if (ItemManager.ReadTimestamp(CooldownKey, TrustedTime.Instance.Now) <= TrustedTime.Instance.Now)
            OfferWheelOrBonus(level);
    }

    /// <summary>Shows the doubling, after the result has counted up to the gold earned in the battle.</summary>
    void ShowDoubled()
    {
        AnalyticsManager.Instance.ShowDoubleGold();
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.DoubleGold);
        SetText(txtDoubleGold, "+" + Number(DoubledGold));
        DoubledGold = 0;
        objDouble?.SetActive(true);
        videoGift?.SetActive(false);
        if (GoldDoubleView.instanceExists)
            GoldDoubleView.Instance.Invoke(GoldDoubleView.Instance.RunDouble, DoublingDelay, unscaled: true);
    }

    void OfferWheelOrBonus(int level)
    {
        int spins = MGEncryptedData.GetInt(SaveKeys.SPIN_ENDGAME_SUCCESS);
        int shown = ItemManager.GetCountSpinEndgameShow();
        bool maySpin = spins < GameNumbers.MAX_VIDEO_INGAME && shown <= MaxWheelOffers && !UISpinEndgame.IsOnCooldown;
        if (maySpin && level > 5 && Rng.Range(0, 100) < WheelPercent)
        {
            isShowSpinEndgame = true;
            return;
        }
        if ((GameManager.hasInstance && GameManager.Instance.survival) || VideosWatched >= GameNumbers.MAX_VIDEO_INGAME)
            return;
        if (
            maySpin
            && Rng.Range(0, 100) < CrystalWheelPercent
            && ItemManager.GetTimeReceiveCrystal() < ItemManager.max_crystal_bonus_video
        )
            isShowSpinEndgame = isShowCrystal = true;
        else
            OfferBonus(countsIfIgnored: true);
    }

    /// <summary>Offers a bonus, which grows with each offer that was ignored.</summary>
    /// <param name="countsIfIgnored">Whether the next bonus grows if the player ignores this one.</param>
    void OfferBonus(bool countsIfIgnored)
    {
        objGold?.SetActive(true);
        if (countsIfIgnored)
            ItemManager.checkWatchVideoBonus = 1;
        if (gold >= maxBonus)
            gold = maxBonus;
        else
            gold += (int)(gold * (PercentPerIgnoredOffer / 100f) * ItemManager.GetTurnDontWatchVideo());
        SetText(txtBonusGold, Number(gold));
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.BonusGold);
        // The last bonus of the day also brings a gift. After a battle with much gold there are further bonuses, but
        // these bring no gift.
        videoGift?.SetActive(VideosWatched == GameNumbers.MAX_VIDEO_INGAME - 1);
        SetText(
            txtRemain,
            VideosWatched < GameNumbers.MAX_VIDEO_INGAME
                ? Localize("txt_video_watched", $"{VideosWatched}/{GameNumbers.MAX_VIDEO_INGAME}")
                : ""
        );
        btnBonus?.GameObject.SetActive(true);
        btnBonus?.OnClick.Set(ClickBonusGold);
        MarkSubscription();
    }

    void MarkSubscription()
    {
        objFree?.SetActive(HasBattleSubscription);
        objVideoBonus?.SetActive(!HasBattleSubscription);
    }

    static void SetText(Text? text, string value)
    {
        if (text != null)
            text.Value = value;
    }

    public void ClickBonusGold()
    {
        AnalyticsManager.Instance.ClickBonus("");
        Claim(BonusGoldDone(), PlacementName.BonusGold, isFree: HasBattleSubscription);
    }

    public void ClickBonusCrystal()
    {
        AnalyticsManager.Instance.ClickBonusCrystal();
        Claim(BonusCrystalDone(), PlacementName.BonusCrystal, isFree: false);
    }

    /// <summary>
    /// Claims the offer. Only the first click counts, and the offer stays if no free rewards are available.
    /// </summary>
    void Claim(IEnumerator grant, PlacementName placement, bool isFree)
    {
        if (isTaken || (!isFree && !FreeGifts.AreOpen()))
            return;
        isTaken = true;
        SoundManager.PlayClick();
        ItemManager.CountClickVideoReward();
        if (isFree)
        {
            FreeGifts.CountFree();
            StartRoutine(grant);
        }
        else
        {
            FreeGifts.Give(grant, placement);
        }
    }

    /// <summary>Called when the player leaves the result. An ignored offer makes the next one better.</summary>
    public void CheckTurnDontWatchVideo()
    {
        if (ItemManager.checkWatchVideoBonus != 1 || gold < GameManager.goldMake)
            return;
        ItemManager.AddTurnDontWatchVideo(1);
        ItemManager.checkWatchVideoBonus = 0;
    }

    public void ShowCrystal() => isShowSpinEndgame = isShowCrystal = true;
}
