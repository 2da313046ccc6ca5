namespace Vantorix.Game;

/// <summary>Selects the two cards that are open on a day, and restores the turns every day.</summary>
public static class ChallengeDays
{
    const string RefilledKey = "LastTimeDailyChalenge2";
    const string SundayKey = "TypeSunDay";
    const int RandomCard = 0;

    /// <summary>
    /// The two open cards by weekday, starting with Sunday. Cards count from 1. Sunday's first card is drawn from the
    /// first three.
    /// </summary>
    static readonly (int First, int Second)[] Open = [(RandomCard, 5), (1, 2), (1, 3), (2, 4), (3, 4), (1, 4), (2, 3)];

    static readonly DateTime Never = new(2020, 2, 10);

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Restores the turns once a day. A clock that was set back grants no extra turns.</summary>
    public static void RefillTurns()
    {
        DateTime lastRefill = ItemManager.ReadTimestamp(RefilledKey, Never);
        if (Now.Date <= lastRefill.Date)
            return;
        ItemManager.WriteTimestamp(RefilledKey, Now);
        foreach (DailyChallenge card in DailyChallenge.All)
        {
            card.Left = card.Turns;
            card.IsPaid = false;
        }
        DecodeData.Set(SundayKey, RandomCard);
        MGEncryptedData.Save(false);
    }

    /// <summary>
    /// Whether the player sees only one card, as new players do from their second to their fourth day.
    /// </summary>
    public static bool IsForBeginner => ItemManager.GetDayTotalPlay() is >= 2 and <= 4;

    public static int[] OpenCards()
    {
        if (IsForBeginner)
            return [ItemManager.GetDayTotalPlay() - 1];
        (int first, int second) = Open[(int)Now.DayOfWeek];
        return [first == RandomCard ? SundayCard() : first, second];
    }

    static int SundayCard()
    {
        if (DecodeData.Get(SundayKey, RandomCard) == RandomCard)
            DecodeData.Set(SundayKey, Rng.Range(1, 4));
        return DecodeData.Get(SundayKey, RandomCard);
    }
}
