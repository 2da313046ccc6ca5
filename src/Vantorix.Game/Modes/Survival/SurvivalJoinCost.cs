namespace Vantorix.Game;

/// <summary>What the next survival race costs: some a day are free, then each is a crystal dearer. Gold or a video may stand in for the first prices.</summary>
public sealed class SurvivalJoinCost
{
    const int FirstDayTurns = 3, GoldOfCrystal = 4000;
    const string Flown = "survivalMatchCount", Won = "wonSurvival", Days = "returnDaySurvival", NextDay = "survivalDay2", LastRace = "survivalLastRace";

    /// <summary>A watched video waits under this key for its race; later the race that had it stands there, in case it is called off.</summary>
    const string Video = "survivalVideo", Waits = "waits";

    readonly int freeTurns;

    public static int FlownToday => MGEncryptedData.GetInt(Flown);
    public static int WonToday => MGEncryptedData.GetInt(Won);

    static DateTime Now => TrustedTime.Instance.Now;

    public SurvivalJoinCost()
    {
        if (IsDayOver)
            BeginDay();
        freeTurns = FreeTurnsOn(MGEncryptedData.GetInt(Days));
    }

    static int FreeTurnsOn(int day) => (day <= 0 ? FirstDayTurns : ItemManager.free_turn_survival)
        + FreeTurnsOfVip(ItemManager.vip) + (ClientSubscriptionManager.IsActive(SubscriptionState.BattleSubscription) ? FreeTurnsOfSubscription : 0);

    /// <summary>After the first day there are fewer.</summary>
    public static int FreeTurnsOfNextDay => FreeTurnsOn(MGEncryptedData.GetInt(Days) + 1);

    public const int FreeTurnsOfSubscription = 1;

    /// <summary>A day, beside everybody's.</summary>
    public static int FreeTurnsOfVip(int vip) => vip >= 5 ? 1 : 0;

    public int FreeTurnsLeft => Math.Max(0, freeTurns - FlownToday);

    /// <summary>Crystals; 0 for a free race.</summary>
    public int GetBetAmount() => IsVideoWatched ? 0 : Math.Max(0, FlownToday - freeTurns + 1);

    static bool IsVideoWatched => MGEncryptedData.GetString(Video) == Waits;

    /// <summary>The next race is free, whenever it comes: who leaves the waiting room has not watched for nothing.</summary>
    public static void WatchVideo() => MGEncryptedData.SetString(Video, Waits);

    /// <summary>Gold that may be paid instead; 0 if only crystals will do.</summary>
    public int GetSecondChoiceBet() => GetBetAmount() is 2 or 3 ? GoldOfCrystal * (GetBetAmount() - 1) : 0;

    public bool IsSecondChoiceWatchVideo() => GetBetAmount() == 1;

    /// <summary>When the next free races come.</summary>
    public static DateTime GetRemainFreeTurnTime() => ItemManager.ReadTimestamp(NextDay, DateTime.MinValue);

    public static bool IsDayOver => GetRemainFreeTurnTime() <= Now;

    /// <summary>For who does not open the races any more. Who never did still has his first day before him.</summary>
    internal static void EndDay()
    {
        if (IsDayOver && GetRemainFreeTurnTime() != DateTime.MinValue)
            BeginDay();
    }

    static void BeginDay()
    {
        SurvivalAwards.PayWhatWaits();
        MGEncryptedData.SetInt(Days, MGEncryptedData.GetInt(Days, -1) + 1);
        MGEncryptedData.SetInt(Won, 0);
        MGEncryptedData.SetInt(Flown, 0);
        ItemManager.WriteTimestamp(NextDay, ItemManager.NextMidnight());
        ItemManager.SetCrystalDropSurvival(0);
        SurvivalAwards.BeginDay();
        SurvivalPVPPointCalculator.Reset();
    }

    /// <summary>Counted when it starts, not when one enters.</summary>
    public static void IncreaseMatchCount(string race)
    {
        // It may be another day than when one entered.
        SurvivalJoinCost today = new();
        if (IsVideoWatched && today.FreeTurnsLeft == 0)
            MGEncryptedData.SetString(Video, race);
        MGEncryptedData.SetInt(Flown, FlownToday + 1);
        MGEncryptedData.SetString(LastRace, race);
    }

    public static void CountVictory() => MGEncryptedData.SetInt(Won, WonToday + 1);

    /// <summary>A race that was called off has not been flown.</summary>
    public static void GiveBack(string race)
    {
        if (MGEncryptedData.GetString(LastRace) != race)
            return;
        MGEncryptedData.SetString(LastRace, "");
        if (MGEncryptedData.GetString(Video) == race)
            WatchVideo();
        MGEncryptedData.SetInt(Flown, Math.Max(0, FlownToday - 1));
    }
}
