namespace Vantorix.Game;

/// <summary>
/// Tracks what the player has won from stakes today. Simulated opponents own no money, so their stakes are a present
/// from the game. Winnings are therefore limited: above one amount there is a fee on gold, and above another, matches
/// with a stake are closed for the day. Both amounts are counted in units: one unit is one crystal, or
/// <see cref="GoldPerUnit"/> gold.
/// </summary>
public static class StakeWinnings
{
    /// <summary>Units won today from which there is a fee on gold. Matches with a room code always have one.</summary>
    public static int FeeThreshold => GetConfiguredValue(RemoteSettingKey.pvp_limit_bet_remote_40);

    /// <summary>Units won today from which matches with a stake are closed.</summary>
    public static int DailyLimit => GetConfiguredValue(RemoteSettingKey.pvp_limit_bet_remote_60);

    /// <summary>Gold that counts as much as one crystal.</summary>
    public static int GoldPerUnit => GetConfiguredValue(RemoteSettingKey.pvp_limit_bet_remote_gold_ratio);

    static int GetConfiguredValue(RemoteSettingKey key) => RemoteSettings.Instance.GetInt(key);

    const int FeePercent = 10;
    const string WonTodayKey = "pvpVirtualAmount";
    const string ClosedKey = "noBetPlay";
    const string DayKey = "pvpDay2";

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>When matches with a stake are open again.</summary>
    public static DateTime ReopensAt => Now.Date.AddDays(1);

    /// <summary>Units won today, minus those lost.</summary>
    public static float WonToday => WasSavedToday ? SaveData.GetFloat(WonTodayKey) : 0;

    /// <summary>Whether the player has reached the day's limit. Later losses change nothing.</summary>
    public static bool IsDailyLimitReached => WasSavedToday && SaveData.GetInt(ClosedKey) == 1;

    static bool WasSavedToday => SaveData.GetInt(DayKey) == GetDayNumber(Now);

    static int GetDayNumber(DateTime time) => time.Year * 1000 + time.DayOfYear;

    /// <summary>Converts an amount of gold or crystals to units.</summary>
    public static float ConvertToUnits(int amount, StakeCurrency currency) =>
        currency == StakeCurrency.Crystal ? amount : amount / (float)GoldPerUnit;

    /// <summary>
    /// Returns what the winner receives, including the winner's own stake. The fee is taken from the stakes of the
    /// others.
    /// </summary>
    public static int CalculatePrize(MatchTerms terms)
    {
        // In a team match, each winner receives the stake of one opponent.
        int paidStakes = terms.Format.PlayersPerTeam > 1 ? 1 : terms.Format.PlayerCount - 1;
        int winnings = terms.Stake * paidStakes;
        bool hasCode = terms.RoomCode != "";
        bool isCrystal = terms.Currency == StakeCurrency.Crystal;
        bool hasWonMuch = WonToday > FeeThreshold;
        bool hasFee = hasCode || (!isCrystal && hasWonMuch);
        float fee = hasFee ? winnings * FeePercent / 100f : 0;
        int roundedFee = isCrystal ? (int)MathF.Round(fee) : RoundToLeadingDigit(fee);
        return winnings + terms.Stake - roundedFee;
    }

    /// <summary>Rounds a fee down to its first digit: 1,500 becomes 1,000.</summary>
    static int RoundToLeadingDigit(float fee)
    {
        int placeValue = 10;
        while (placeValue * 10 <= fee)
            placeValue *= 10;
        return (int)fee / placeValue * placeValue;
    }

    /// <summary>Adds the result of a match to today's winnings. At the limit, no more stakes are possible.</summary>
    /// <param name="change">Gain or loss from the match, with the stake already deducted.</param>
    public static void AddResult(int change, StakeCurrency currency)
    {
        float won = WonToday + ConvertToUnits(change, currency);
        bool isClosed = IsDailyLimitReached || won >= DailyLimit;
        SaveData.SetInt(DayKey, GetDayNumber(Now));
        SaveData.SetFloat(WonTodayKey, won);
        SaveData.SetInt(ClosedKey, isClosed ? 1 : 0);
    }

    /// <summary>
    /// Returns the terms as they apply to this player. Clan matches remain possible after the day's limit is reached,
    /// but without a stake.
    /// </summary>
    public static MatchTerms GetTermsForPlayer(MatchTerms terms)
    {
        bool isClanMatch = terms.Kind is MatchKind.PvP1vs1Clan or MatchKind.PvP1vs1ClanTour;
        return isClanMatch && IsDailyLimitReached ? terms with { Stake = 0 } : terms;
    }

    /// <summary>
    /// Returns whether the player may play for the stake of this match. If not, tells why and until when, or offers to
    /// buy what is missing.
    /// </summary>
    public static bool CheckStakeAndNotify(MatchTerms terms)
    {
        if (terms.Stake == 0)
            return true;
        if (IsDailyLimitReached)
        {
            string reason = Localize("match_bet_closed", EventTime.FormatTimeLeft(ReopensAt - Now));
            bool canPlayWithoutStake = GetTermsForPlayer(terms).Stake == 0;
            if (canPlayWithoutStake)
                ToastManager.Instance.Show(reason);
            else
                ConfirmPopup.Instance.Show(reason);
            return canPlayWithoutStake;
        }
        if (Rewards.GetOwnedAmount(GetCurrency(terms)) >= terms.Stake)
            return true;
        if (terms.Currency == StakeCurrency.Gold)
            PurchasePopup.OfferMissingGold(terms.Stake);
        else
            PurchasePopup.OfferMissingCrystals(terms.Stake);
        return false;
    }

    public static RewardType GetCurrency(MatchTerms terms) =>
        terms.Currency == StakeCurrency.Gold ? RewardType.Gold : RewardType.Crystal;
}
