namespace Vantorix.Game;

// Starts and ends the weeks of the mission track.
public static partial class OnlineQuestManager
{
    const string EndKey = "TimeBattlePass";
    const string WeekBackup = "Missions";
    const int GiftCount = 6;

    /// <summary>Whether the player has unlocked the mission track.</summary>
    public static bool IsOpen => DecodeData.Get(SaveKeys.LEVEL) >= FirstLevel;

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
            DateTime end = ItemManager.ReadTimestamp(EndKey, default);
            TimeSpan left = end - now;
            TimeSpan week = TimeSpan.FromSeconds(ItemManager.timeResetWeek);
            if (ItemManager.IsWithinWeek(left))
                return left;
            bool wasClockSetBack = left > TimeSpan.Zero;
            int keptPass = wasClockSetBack ? GetBattlePassBought() : 0;
            if (end != default)
                PayUnclaimed();
            PeriodBackup.StartNewPeriod(
                WeekBackup,
                end,
                () =>
                {
                    ResetAll();
                    SetBattlePassBought(keptPass);
                    ItemManager.WriteTimestamp(EndKey, now + week);
                }
            );
            return week;
        }
    }

    /// <summary>Returns 1 if the pass of this week was bought.</summary>
    public static int GetBattlePassBought() => DecodeData.Get(SaveKeys.BATTLE_PASS_BOUGHT);

    public static void SetBattlePassBought(int value) => DecodeData.Set(SaveKeys.BATTLE_PASS_BOUGHT, value);

    /// <summary>Starts a new week if necessary, even if the player does not open the mission track.</summary>
    internal static void BeginWeek()
    {
        if (IsOpen)
            _ = TimeLeft;
    }

    static void PayUnclaimed()
    {
        for (int kind = 0; kind < Kinds; kind++)
        {
            for (int quest = 0; quest < QuestsEach; quest++)
                UnclaimedRewards.Add(Claim(kind, quest));
        }
        for (int gift = 0; gift < CompletionGifts.Length; gift++)
            UnclaimedRewards.Add(ClaimGift(gift));
    }

    public static void ResetAll()
    {
        for (int kind = 0; kind < Kinds; kind++)
        {
            DecodeData.Set(SaveKeys.BATTLE_PASS_PROGRESS + kind, 0);
            DecodeData.Set(SaveKeys.BATTLE_PASS_CURRENT + kind, 0);
            for (int quest = 0; quest < QuestsEach; quest++)
                DecodeData.Set($"{SaveKeys.BATTLE_PASS_CLAIMED}{kind}{quest}", 0);
        }
        for (int boss = 0; boss < BossCount; boss++)
            DecodeData.Set(BossKilledKey + boss, 0);
        for (int gift = 1; gift <= GiftCount; gift++)
            DecodeData.Set(SaveKeys.BATTLE_PASS_FULL_CLAIMED + gift, 0);
        SetBattlePassBought(0);
        SetSkinCanClaim((int)ItemManager.GetSkinMatrixOnSale());
    }
}
