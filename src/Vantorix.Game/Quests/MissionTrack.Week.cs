namespace Vantorix.Game;

// Starts and ends the weeks of the mission track.
public static partial class MissionTrack
{
    const string WeekEndKey = "TimeBattlePass";
    const string WeekBackup = "Missions";

    /// <summary>Whether the player has unlocked the mission track.</summary>
    public static bool IsUnlocked => ProtectedData.Get(SaveKeys.CampaignLevel) >= MinPlayerLevel;

    /// <summary>
    /// Time left of this week. Starts a new week if this one is over, or if its end is further ahead than a week
    /// because the clock was set back. In that case the player keeps the pass.
    /// </summary>
    public static TimeSpan TimeLeft
    {
        get
        {
            _ = PeriodBackup.ActivateCurrentPeriod(WeekBackup, PayUnclaimed);
            DateTime now = TrustedTime.Instance.Now;
            DateTime end = Counters.ReadTimestamp(WeekEndKey, default);
            TimeSpan left = end - now;
            if (GameCalendar.FitsInWeek(left))
                return left;
            TimeSpan week = TimeSpan.FromSeconds(GameCalendar.SecondsPerWeek);
            bool wasClockSetBack = left > TimeSpan.Zero;
            StartNewWeek(endOfOldWeek: end, endOfNewWeek: now + week, keepsPass: wasClockSetBack);
            return week;
        }
    }

    /// <param name="endOfOldWeek"><c>default</c> if this is the player's first week.</param>
    static void StartNewWeek(DateTime endOfOldWeek, DateTime endOfNewWeek, bool keepsPass)
    {
        bool isPassKept = keepsPass && IsPassBought();
        if (endOfOldWeek != default)
            PayUnclaimed();
        PeriodBackup.StartNewPeriod(
            WeekBackup,
            endOfOldWeek,
            () =>
            {
                ResetAll();
                SetPassBought(isPassKept);
                Counters.WriteTimestamp(WeekEndKey, endOfNewWeek);
            }
        );
    }

    /// <summary>Whether the pass of this week was bought.</summary>
    public static bool IsPassBought() => ProtectedData.Get(SaveKeys.MissionTrackPassBought) == 1;

    public static void SetPassBought(bool value) => ProtectedData.Set(SaveKeys.MissionTrackPassBought, value ? 1 : 0);

    /// <summary>Starts a new week if necessary, even if the player does not open the mission track.</summary>
    internal static void BeginWeek()
    {
        if (IsUnlocked)
            _ = TimeLeft;
    }

    static void PayUnclaimed()
    {
        for (int kind = 0; kind < KindCount; kind++)
        {
            for (int index = 0; index < QuestsPerKind; index++)
                UnclaimedRewards.Add(Claim(kind, index));
        }
        for (int index = 0; index < GiftsForCompletion.Length; index++)
            UnclaimedRewards.Add(ClaimGift(index));
    }

    public static void ResetAll()
    {
        for (int kind = 0; kind < KindCount; kind++)
        {
            ProtectedData.Set(SaveKeys.MissionTrackProgress + kind, 0);
            ProtectedData.Set(SaveKeys.MissionTrackStep + kind, 0);
            for (int index = 0; index < QuestsPerKind; index++)
                ProtectedData.Set(GetPassClaimedKey(kind, index), 0);
        }
        for (int boss = 1; boss <= BossCount; boss++)
            ProtectedData.Set(GetBossKey(boss), 0);
        foreach (CompletionGift gift in GiftsForCompletion)
            ProtectedData.Set(GetGiftClaimedKey(gift.Number), 0);
        SetPassBought(false);
        SetRewardSkin((int)MatrixStock.GetSkinOnSale());
    }
}
