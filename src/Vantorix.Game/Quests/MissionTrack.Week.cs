namespace Vantorix.Game;

// Starts and ends the weeks of the mission track.
public static partial class MissionTrack
{
    const string WeekEndKey = "TimeBattlePass";
    const string WeekBackup = "Missions";

    /// <summary>Whether the player has unlocked the mission track.</summary>
    public static bool IsUnlocked => ProtectedData.Get(SaveKeys.CampaignLevel) >= MinPlayerLevel;

    /// <summary>Starts a new week if necessary, even if the player does not open the mission track.</summary>
    internal static void BeginWeekIfDue()
    {
        if (IsUnlocked)
            RenewAndGetTimeLeft();
    }

    /// <summary>
    /// Starts a new week if this one is over, and pays what was not claimed in it. Returns the time left of the week.
    /// </summary>
    public static TimeSpan RenewAndGetTimeLeft()
    {
        // If a wrong clock has ended the week too early, this brings its progress back.
        PeriodBackup.ActivateCurrentPeriod(WeekBackup, PayUnclaimed);
        DateTime now = TrustedTime.Instance.Now;
        DateTime endOfOldWeek = PlayerValues.ReadTimestamp(WeekEndKey, default);
        TimeSpan left = endOfOldWeek - now;
        if (GameCalendar.FitsInWeek(left))
            return left;
        TimeSpan week = TimeSpan.FromSeconds(GameCalendar.SecondsPerWeek);
        // More than a week is left if the clock was set back. The player keeps the pass then.
        bool wasClockSetBack = left > TimeSpan.Zero;
        StartNewWeek(endOfOldWeek, endOfNewWeek: now + week, hasPass: wasClockSetBack && IsPassBought());
        return week;
    }

    /// <param name="endOfOldWeek"><c>default</c> if this is the player's first week.</param>
    /// <param name="hasPass">Whether the player has the pass of the new week from the start.</param>
    static void StartNewWeek(DateTime endOfOldWeek, DateTime endOfNewWeek, bool hasPass)
    {
        if (endOfOldWeek != default)
            PayUnclaimed();
        PeriodBackup.StartNewPeriod(
            WeekBackup,
            endOfOldWeek,
            () =>
            {
                ResetProgress();
                SetPassBought(hasPass);
                SetRewardSkin((int)SkinOfTheWeek.Current);
                PlayerValues.WriteTimestamp(WeekEndKey, endOfNewWeek);
            }
        );
    }

    /// <summary>Whether the pass of this week was bought.</summary>
    public static bool IsPassBought() => ProtectedData.Get(SaveKeys.MissionTrackPassBought) == 1;

    public static void SetPassBought(bool value) => ProtectedData.Set(SaveKeys.MissionTrackPassBought, value ? 1 : 0);

    static void PayUnclaimed()
    {
        foreach (MissionTrackKind kind in Kinds)
        {
            for (int index = 0; index < QuestsPerKind; index++)
                UnclaimedRewards.Add(Claim(kind, index));
        }
        foreach (MissionTrackGift gift in MissionTrackGift.All)
            UnclaimedRewards.Add(gift.Claim());
    }

    static void ResetProgress()
    {
        foreach (MissionTrackKind kind in Kinds)
        {
            ProtectedData.Set(GetProgressKey(kind), 0);
            ProtectedData.Set(GetCurrentQuestKey(kind), 0);
            for (int index = 0; index < QuestsPerKind; index++)
                ProtectedData.Set(GetPassClaimedKey(kind, index), 0);
        }
        for (int boss = 1; boss <= GameNumbers.BossCount; boss++)
            ProtectedData.Set(GetBossKey(boss), 0);
        foreach (MissionTrackGift gift in MissionTrackGift.All)
            gift.IsClaimed = false;
    }
}
