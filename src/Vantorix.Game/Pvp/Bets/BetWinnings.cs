namespace Vantorix.Game;

/// <summary>
/// Tracks today's winnings from bets. The stakes of computer-controlled opponents come from nowhere, so winnings are
/// limited: above one amount there is a fee, and above another, bets are closed for the day.
/// </summary>
public static class BetWinnings
{
    /// <summary>
    /// Winnings from which there is a fee, in units. One unit is one crystal, or <see cref="Gold"/> gold.
    /// </summary>
    public static int FeeFrom => Tuned(RemoteConfigKey.pvp_limit_bet_remote_40);
    public static int ClosedFrom => Tuned(RemoteConfigKey.pvp_limit_bet_remote_60);
    public static int Gold => Tuned(RemoteConfigKey.pvp_limit_bet_remote_gold_ratio);

    static int Tuned(RemoteConfigKey key) => RemoteConfigManager.Instance.GetIntValue(key);

    const int FeePercent = 10;
    const string WonKey = "pvpVirtualAmount";
    const string ClosedKey = "noBetPlay";
    const string DayKey = "pvpDay2";

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>When bets are open again.</summary>
    public static DateTime ReopensAt => Now.Date.AddDays(1);

    public static float Won => IsToday ? MGEncryptedData.GetFloat(WonKey) : 0;

    /// <summary>Whether the player has reached the day's limit. Losses do not open bets again.</summary>
    public static bool IsClosed => IsToday && MGEncryptedData.GetInt(ClosedKey) == 1;

    static bool IsToday => MGEncryptedData.GetInt(DayKey) == DayOf(Now);

    static int DayOf(DateTime time) => time.Year * 1000 + time.DayOfYear;

    public static float UnitsOf(int amount, BetType currency) =>
        currency == BetType.Crystal ? amount : amount / (float)Gold;

    /// <summary>Returns what the winner receives, including the winner's own stake.</summary>
    public static int PrizeOf(MatchTerms terms)
    {
        int pot = terms.bet * (terms.Form.Team > 1 ? 1 : terms.Form.Seats - 1);
        bool isByCode = terms.code != "";
        bool isCrystal = terms.currency == BetType.Crystal;
        bool hasFee = isByCode || (!isCrystal && Won > FeeFrom);
        float fee = hasFee ? pot * FeePercent / 100f : 0;
        return pot + terms.bet - (isCrystal ? (int)MathF.Round(fee) : RoundToLeadingDigit(fee));
    }

    /// <summary>Rounds a fee down to its first digit: 1,500 becomes 1,000.</summary>
    static int RoundToLeadingDigit(float fee)
    {
        int digit = 10;
        while (digit * 10 <= fee)
            digit *= 10;
        return (int)fee / digit * digit;
    }

    /// <param name="change">Gain or loss from the match, with the stake already deducted.</param>
    public static void AddResult(int change, BetType currency)
    {
        float won = Won + UnitsOf(change, currency);
        bool isClosed = IsClosed || won >= ClosedFrom;
        MGEncryptedData.SetInt(DayKey, DayOf(Now));
        MGEncryptedData.SetFloat(WonKey, won);
        MGEncryptedData.SetInt(ClosedKey, isClosed ? 1 : 0);
    }

    /// <summary>
    /// Returns the terms as they apply to this player. Clan matches remain possible after the day's limit is reached,
    /// but without a stake.
    /// </summary>
    public static MatchTerms TermsForPlayer(MatchTerms terms) =>
        IsClosed && terms.kind is PVPType.PvP1vs1Clan or PVPType.PVP1vs1ClanTour ? terms with { bet = 0 } : terms;

    /// <summary>
    /// Returns whether the player may bet on this match. If not, tells why and until when, or offers to buy what is
    /// missing.
    /// </summary>
    public static bool MayBet(MatchTerms terms)
    {
        if (terms.bet == 0)
            return true;
        if (IsClosed)
        {
            string why = Localize("bet_closed", EventTime.Text(ReopensAt - Now));
            bool isForClan = TermsForPlayer(terms).bet == 0;
            if (isForClan)
                ToastManager.instance.Show(why);
            else
                DialogConfirm.Instance.Show(why);
            return isForClan;
        }
        if (Rewards.Owned(CurrencyOf(terms)) >= terms.bet)
            return true;
        if (terms.currency == BetType.Gold)
            UIDialogBuyItem.CallShowGoldEnough(terms.bet);
        else
            UIDialogBuyItem.ShowNotEnoughCrystal(terms.bet);
        return false;
    }

    public static TypeRewardAll CurrencyOf(MatchTerms terms) =>
        terms.currency == BetType.Gold ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL;
}
