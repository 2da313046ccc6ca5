namespace Vantorix.Game;

// Starts and ends the weeks of the mission track.
public static partial class MissionTrack
{
    const string WeekEndKey = "TimeBattlePass";
    const string WeekBackup = "Missions";
    const int GiftCount = 6;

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
            DateTime end = PlayerState.ReadTimestamp(WeekEndKey, default);
            TimeSpan left = end - now;
            TimeSpan week = TimeSpan.FromSeconds(PlayerState.WeekSeconds);
            if (PlayerState.IsWithinWeek(left))
                return left;
            bool wasClockSetBack = left > TimeSpan.Zero;
            int keptPass = wasClockSetBack ? GetPassBought() : 0;
            if (end != default)
                PayUnclaimed();
            PeriodBackup.StartNewPeriod(
                WeekBackup,
                end,
                () =>
                {
                    ResetAll();
                    SetPassBought(keptPass);
                    PlayerState.WriteTimestamp(WeekEndKey, now + week);
                }
            );
            return week;
        }
    }

    /// <summary>Returns 1 if the pass of this week was bought.</summary>
    public static int GetPassBought() => ProtectedData.Get(SaveKeys.OnlineQuestPassBought);

    public static void SetPassBought(int value) => ProtectedData.Set(SaveKeys.OnlineQuestPassBought, value);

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
            for (int quest = 0; quest < QuestsPerKind; quest++)
                UnclaimedRewards.Add(Claim(kind, quest));
        }
        for (int gift = 0; gift < GiftsForCompletion.Length; gift++)
            UnclaimedRewards.Add(ClaimGift(gift));
    }

    public static void ResetAll()
    {
        for (int kind = 0; kind < KindCount; kind++)
        {
            ProtectedData.Set(SaveKeys.OnlineQuestProgress + kind, 0);
            ProtectedData.Set(SaveKeys.OnlineQuestStep + kind, 0);
            for (int quest = 0; quest < QuestsPerKind; quest++)
                ProtectedData.Set($"{SaveKeys.OnlineQuestClaimed}{kind}{quest}", 0);
        }
        for (int boss = 0; boss < BossCount; boss++)
            ProtectedData.Set(BossCountedKey + boss, 0);
        for (int gift = 1; gift <= GiftCount; gift++)
            ProtectedData.Set(SaveKeys.OnlineQuestGiftClaimed + gift, 0);
        SetPassBought(0);
        SetRewardSkin((int)PlayerState.GetSkinOnSale());
    }
}
