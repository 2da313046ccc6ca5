namespace Vantorix.Game;

/// <summary>
/// What the player has won in matches for a stake today. Made-up opponents bring their money from nowhere: so gains have a fee from some
/// point on, and end for the day at another.
/// </summary>
public static class MatchPurse
{
    /// <summary>Of these units; a crystal is one, and so much gold.</summary>
    public static int FeeFrom => Tuned(RemoteConfigKey.pvp_limit_bet_remote_40);
    public static int NoMoreFrom => Tuned(RemoteConfigKey.pvp_limit_bet_remote_60);
    public static int Gold => Tuned(RemoteConfigKey.pvp_limit_bet_remote_gold_ratio);

    static int Tuned(RemoteConfigKey key) => RemoteConfigManager.Instance.GetIntValue(key);

    const int Percent = 10, Whole = 100;
    const string WonKey = "pvpVirtualAmount", ClosedKey = "noBetPlay", DayKey = "pvpDay2";

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>When bets are open again.</summary>
    public static DateTime Until => Now.Date.AddDays(1);

    public static float Won => IsToday ? MGEncryptedData.GetFloat(WonKey) : 0;

    /// <summary>He has won all that a day gives. Losing some of it back opens nothing.</summary>
    public static bool IsClosed => IsToday && MGEncryptedData.GetInt(ClosedKey) == 1;

    static bool IsToday => MGEncryptedData.GetInt(DayKey) == DayOf(Now);

    static int DayOf(DateTime time) => time.Year * 1000 + time.DayOfYear;

    public static float UnitsOf(int amount, BetType currency) => currency == BetType.Crystal ? amount : amount / (float)Gold;

    /// <summary>What a winner gets, his own stake among it.</summary>
    public static int PrizeOf(MatchTerms terms)
    {
        int pot = terms.bet * (terms.Form.Team > 1 ? 1 : terms.Form.Seats - 1);
        bool isByCode = terms.code != "", isCrystal = terms.currency == BetType.Crystal;
        float fee = isByCode || (!isCrystal && Won > FeeFrom) ? pot * Percent / (float)Whole : 0;
        return pot + terms.bet - (isCrystal ? (int)MathF.Round(fee) : LeadingDigit(fee));
    }

    /// <summary>Fees are round: 1,500 are 1,000.</summary>
    static int LeadingDigit(float fee)
    {
        int digit = 10;
        while (digit * 10 <= fee)
            digit *= 10;
        return (int)fee / digit * digit;
    }

    /// <param name="change">Of the purse, the stake included.</param>
    public static void Book(int change, BetType currency)
    {
        float won = Won + UnitsOf(change, currency);
        bool isClosed = IsClosed || won >= NoMoreFrom;
        MGEncryptedData.SetInt(DayKey, DayOf(Now));
        MGEncryptedData.SetFloat(WonKey, won);
        MGEncryptedData.SetInt(ClosedKey, isClosed ? 1 : 0);
    }

    /// <summary>What a match is about for the player himself. His clan needs him also when he has won all that a day gives: then he flies without a stake.</summary>
    public static MatchTerms OwnOf(MatchTerms terms) => IsClosed && terms.kind is PVPType.PvP1vs1Clan or PVPType.PVP1vs1ClanTour ? terms with { bet = 0 } : terms;

    /// <summary>Whoever may not play for that is told why, and until when. What he lacks he can have at once.</summary>
    public static bool MayBet(MatchTerms terms)
    {
        if (terms.bet == 0)
            return true;
        if (IsClosed)
        {
            string why = Say("bet_closed", EventTime.Text(Until - Now));
            bool isForClan = OwnOf(terms).bet == 0;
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

    public static TypeRewardAll CurrencyOf(MatchTerms terms) => terms.currency == BetType.Gold ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL;
}
