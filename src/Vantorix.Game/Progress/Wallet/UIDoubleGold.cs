using System.Collections;

namespace Vantorix.Game;

/// <summary>After a battle: its gold once more, or a bonus to be taken, of which there are so many a day.</summary>
public partial class UIDoubleGold : Component
{
    const string CooldownKey = "CountDownDoubleGold";
    const int MostSpins = 19, RateOfSpin = 70, PercentEach = 5;
    const float BeforeDoubling = 0.6f;

    /// <summary>How long the game must have run before the first offer, by campaign level.</summary>
    static readonly (int UpTo, int Seconds)[] StartTimes = [(25, 60), (50, 90), (80, 120), (81, 180), (120, 150), (int.MaxValue, 180)];

    /// <summary>First the usual gold of such a level, then the bonus.</summary>
    public int gold;

    /// <summary>From this much on a battle needs no doubling.</summary>
    public int maxBonus = 5000;

    /// <summary>The wheel is to come instead; with the second it is the wheel of crystals.</summary>
    public bool isShowSpinEndgame, isShowCrystal;

    public GameObject? objFree, objVideoBonus, objDouble, objGold, objCrystal, videoGift;
    public Button? btnBonus;
    public Text? txtDoubleGold, txtBonusGold, txtRemain;

    bool isTaken;

    /// <summary>Paid already, and not shown yet.</summary>
    public int Doubled { get; private set; }

    static int VideosWatched
    {
        get => MGEncryptedData.GetInt(GAMESTATE.BONUS_VIDEO_SUCCESS);
        set => MGEncryptedData.SetInt(GAMESTATE.BONUS_VIDEO_SUCCESS, value);
    }

    static bool HasBattleSubscription => ClientSubscriptionManager.IsActive(SubscriptionState.BattleSubscription);

    /// <summary>What a battle of this level usually brings.</summary>
    static int UsualGold => EndGameGoldManager.LevelToGoldReward(DecodeData.Get(GAMESTATE.LEVEL), 0, 10) * 5 / 100 * 100;

    /// <summary>That for who has nothing that brings more.</summary>
    static int LittleGold => EndGameGoldManager.PlainGold(DecodeData.Get(GAMESTATE.LEVEL)) / 200 * 100;

    /// <summary>
    /// The battle's gold once more, where that is neither little nor very much. It costs nothing and nobody would leave it: it comes with
    /// the result, whether anybody looks at that or not.
    /// </summary>
    public void Double()
    {
        int earned = GameManager.goldMake;
        if (!FreeGifts.AreOpen() || GameContext.Instance.isTutorial || earned <= LittleGold || Math.Min(earned, Plain(earned)) >= maxBonus)
            return;
        Doubled = earned;
        ItemManager.CountClickVideoReward();
        FreeGifts.Give(DoubleGoldDone(), PlacementName.DoubleGold);
    }

    /// <summary>What the battle pays without all that brings more gold, a boss, a higher difficulty and the player's own level too: they would make it too rich to be doubled, and leave less.</summary>
    static int Plain(int earned) => (GameManager.hasInstance ? GameManager.Instance.Mode : null) switch
    {
        CampaignMode => EndGameGoldManager.PlainGold(GameManager.levelScene),
        EndlessMode or BossCampaignMode => EndGameGoldManager.WithoutPilots(GameManager.IsGoldDoubled ? earned / 2 : earned),
        PlanetMode => EndGameGoldManager.WithoutPilots(earned),
        DailyChallengeMode => ItemManager.totalRewardGold,
        _ => earned,
    };

    public void Show()
    {
        foreach (GameObject? part in new[] { objFree, objDouble, objGold, objCrystal })
            part?.SetActive(false);
        isTaken = isShowSpinEndgame = isShowCrystal = false;
        int level = DecodeData.Get(GAMESTATE.LEVEL);
        if (!FreeGifts.AreOpen())
            return;
        BattleWheel.LimitCrystals();
        if (GameContext.Instance.isTutorial)
            return;
        gold = UsualGold;
        int earned = GameManager.goldMake;
        if (Doubled > 0)
        {
            ShowDoubled();
            return;
        }
        if (gold >= earned && ItemManager.timeGame < Array.Find(StartTimes, row => level <= row.UpTo).Seconds)
            return;
        if (earned >= maxBonus)
            OfferBonus(isLeast: false);
        else if (ItemManager.ReadTimestamp(CooldownKey, TrustedTime.Instance.Now) <= TrustedTime.Instance.Now)
            OfferWheelOrBonus(level);
    }

    /// <summary>The result counts up what was earned before it runs on.</summary>
    void ShowDoubled()
    {
        AnalyticsManager.Instance.ShowDoubleGold();
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.DoubleGold);
        Write(txtDoubleGold, "+" + Number(Doubled));
        Doubled = 0;
        objDouble?.SetActive(true);
        videoGift?.SetActive(false);
        if (GoldDoubleView.instanceExists)
            GoldDoubleView.Instance.Invoke(GoldDoubleView.Instance.RunDouble, BeforeDoubling, unscaled: true);
    }

    void OfferWheelOrBonus(int level)
    {
        int spins = MGEncryptedData.GetInt(GAMESTATE.SPIN_ENDGAME_SUCCESS), shown = ItemManager.GetCountSpinEndgameShow();
        DateTime now = TrustedTime.Instance.Now;
        bool maySpin = spins < GameNumbers.MAX_VIDEO_INGAME && shown <= MostSpins
            && ItemManager.ReadTimestamp("TimeShowAgainSpin", now) <= now && ItemManager.ReadTimestamp("TimeSkipSpin", now) <= now;
        if (maySpin && level > 5 && Rng.Range(0, 100) < RateOfSpin)
        {
            isShowSpinEndgame = true;
            return;
        }
        if ((GameManager.hasInstance && GameManager.Instance.survival) || VideosWatched >= GameNumbers.MAX_VIDEO_INGAME)
            return;
        if (maySpin && Rng.Range(0, 100) <= 9 && ItemManager.GetTimeReceiveCrystal() < ItemManager.max_crystal_bonus_video && shown <= MostSpins)
            isShowSpinEndgame = isShowCrystal = true;
        else
            OfferBonus(isLeast: true);
    }

    /// <summary>The least bonus grows with the offers that were left alone.</summary>
    void OfferBonus(bool isLeast)
    {
        objGold?.SetActive(true);
        if (isLeast)
            ItemManager.checkWatchVideoBonus = 1;
        gold = gold >= maxBonus ? maxBonus : gold + (int)(gold * (PercentEach / 100f) * ItemManager.GetTurnDontWatchVideo());
        Write(txtBonusGold, Number(gold));
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.BonusGold);
        // The last one of the day brings a present, too. After a rich battle there are more, which count for nothing.
        videoGift?.SetActive(VideosWatched == GameNumbers.MAX_VIDEO_INGAME - 1);
        Write(txtRemain, VideosWatched < GameNumbers.MAX_VIDEO_INGAME ? Say("txt_video_watched", $"{VideosWatched}/{GameNumbers.MAX_VIDEO_INGAME}") : "");
        btnBonus?.GameObject.SetActive(true);
        btnBonus?.OnClick.Set(ClickBonusGold);
        MarkSubscription();
    }

    void MarkSubscription()
    {
        objFree?.SetActive(HasBattleSubscription);
        objVideoBonus?.SetActive(!HasBattleSubscription);
    }

    static void Write(Text? text, string words)
    {
        if (text != null)
            text.Value = words;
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

    /// <summary>One tap counts; without a video the offer stays.</summary>
    void Claim(IEnumerator grant, PlacementName placement, bool isFree)
    {
        if (isTaken || (!isFree && !FreeGifts.AreOpen()))
            return;
        isTaken = true;
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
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

    /// <summary>The player leaves the result: an offer that was left alone makes the next one better.</summary>
    public void CheckTurnDontWatchVideo()
    {
        if (ItemManager.checkWatchVideoBonus != 1 || gold < GameManager.goldMake)
            return;
        ItemManager.AddTurnDontWatchVideo(1);
        ItemManager.checkWatchVideoBonus = 0;
    }

    public void ShowCrystal() => isShowSpinEndgame = isShowCrystal = true;
}
