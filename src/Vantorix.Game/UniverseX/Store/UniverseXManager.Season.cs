namespace Vantorix.Game;

// Seasons. A new one begins with empty hands; what was left of the sapphires is paid in crystals.
public sealed partial class UniverseXManager
{
    public const int MaxEnergy = 5;
    const int SapphiresForCrystal = 10;
    const string NewsKey = "UniverseX_NewSeason", Page = "Roguelite";

    /// <summary>Opens the second half of all rewards.</summary>
    public static bool XMapRewardIAP => MGEncryptedData.GetInt(GAMESTATE.X_MAP_REWARD_IAP) == 1;

    public event Action? OnMapRewardIAPChange;

    public void SetXMapRewardIAP(bool on)
    {
        MGEncryptedData.SetInt(GAMESTATE.X_MAP_REWARD_IAP, on ? 1 : 0);
        foreach (ChapterDataSO chapter in chapterData)
        {
            chapter.SetIsPaid(on);
            KeepStates(chapter);
        }
        OnMapRewardIAPChange?.Invoke();
    }

    /// <summary>A season is a month.</summary>
    public static DateTime EndOfSeason
    {
        get
        {
            DateTime now = TrustedTime.Instance.UtcNow;
            return new DateTime(now.Year, now.Month, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(1);
        }
    }

    static int Season => EndOfSeason.Year * 12 + EndOfSeason.Month;

    /// <summary>The hub stands open since an earlier one: what is bought there would go with it.</summary>
    internal static bool IsSeasonOver => DecodeData.Get(GAMESTATE.X_CURRENT_SEASON) < Season;

    /// <summary>In the player's own time; long ago for who has seen none.</summary>
    static DateTime EndOf(int season) => season is > 12 and < 100_000
        ? new DateTime((season - 1) / 12, (season - 1) % 12 + 1, 1) + (TrustedTime.Instance.Now - TrustedTime.Instance.UtcNow) : DateTime.MinValue;

    /// <summary>Every day: energy for five runs, and what the shop gives a day.</summary>
    public static void Refill()
    {
        DecodeData.Set(GAMESTATE.X_WATCH_X_ENERGY_REMAIN, 3);
        DecodeData.Set(GAMESTATE.X_BUY_DAILY_SAPPHIRE, 2);
        DecodeData.Set(GAMESTATE.X_WATCH_X_COIN_REMAIN, 3);
        DecodeData.Set(GAMESTATE.X_WATCH_X_SAPPHIRE_REMAIN, 1);
        if (XEnergy < MaxEnergy)
            AddXEnergy(MaxEnergy - XEnergy, TransactionSource.Unix_Reset_Daily, null);
    }

    /// <summary>Before the hub opens.</summary>
    public void CheckingCurrentSeason()
    {
        // The developers' panel asks for the mode before the player's game is read.
        LoadRecords();
        bool isTurned = TurnedPage.Look(Page, () => PayChapters(TypeRewardAll.X_COIN));
        if (isTurned)
        {
            LoadRecords();
            UniverseXTalent.InvokeTalent();
        }
        int season = DecodeData.Get(GAMESTATE.X_CURRENT_SEASON);
        if (!DayMark.HasTurned(GAMESTATE.X_CURRENT_SEASON, season, Season))
            return;
        if (isTurned)
        {
            DecodeData.Set(GAMESTATE.X_CURRENT_SEASON, Season);
            return;
        }
        PayChapters(TypeRewardAll.X_SAPPHIRE, TypeRewardAll.X_COIN);
        string token = MGUtils.NewId_FromRandomLong();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUnixChangeSeason(season, Season, token);
        DecodeData.Set(GAMESTATE.X_CURRENT_SEASON, Season);
        // After the rewards, for sapphires are among them.
        EarnedBefore.Add(new RewardList(token).Grant(TypeRewardAll.CRYSTAL, XSapphire / SapphiresForCrystal, TransactionSource.UniX_Reset_Season));
        DecodeData.Set(NewsKey, season > 0 ? 1 : 0);
        Refill();
        AddXSapphire(-XSapphire, TransactionSource.UniX_Reset_Season, token);
        TurnedPage.Turn(Page, EndOf(season), () =>
        {
            AddXCoin(-XCoin, TransactionSource.UniX_Reset_Season, token);
            SetXMapRewardIAP(false);
            ForgetChapters();
            UniverseXTalent.ResetTalentData();
        });
        (GetNotiMapHelp, GetNotiWeaponHelp) = (false, false);
        SyncGameManager.SaveBatchData(false, false, SendSaveReason.UnixReset);
    }

    void PayChapters(params ReadOnlySpan<TypeRewardAll> takenBack)
    {
        foreach (ChapterDataSO chapter in chapterData)
        {
            for (int reward = 0; reward < chapter.rewards.Count; reward++)
                EarnedBefore.Add(Claim(chapter.Id, reward), takenBack);
        }
    }

    /// <summary>For who does not open the hub: what its home button calls for is of this season.</summary>
    internal static void EndSeason()
    {
        if (DecodeData.Get(GAMESTATE.X_CURRENT_SEASON) > 0)
            Instance.CheckingCurrentSeason();
    }

    /// <summary>Once, so that nobody wonders where his talents are.</summary>
    public static void TellOfNewSeason()
    {
        if (DecodeData.Get(NewsKey) == 0)
            return;
        DecodeData.Set(NewsKey, 0);
        DialogConfirm.Instance.Show(Say("unix_new_season"));
    }

    // Notes that the player has read.

    public static bool GetNotiMapHelp
    {
        get => MGEncryptedData.GetInt(GAMESTATE.X_MAP_NOTI) == 1;
        set => MGEncryptedData.SetInt(GAMESTATE.X_MAP_NOTI, value ? 1 : 0);
    }

    public static bool GetNotiWeaponHelp
    {
        get => MGEncryptedData.GetInt(GAMESTATE.X_WEAPON_NOTI) == 1;
        set => MGEncryptedData.SetInt(GAMESTATE.X_WEAPON_NOTI, value ? 1 : 0);
    }
}
