namespace Vantorix.Game;

/// <summary>Selects the two cards that are open on a day, and restores the turns every day.</summary>
public static class ChallengeDays
{
    const string LastRefillKey = "LastTimeDailyChalenge2";
    const string SundayKey = "TypeSunDay";

    /// <summary>Stands for a card that is drawn from the first three.</summary>
    const int RandomCard = 0;

    /// <summary>
    /// The two open cards by weekday, starting with Sunday. Card 1 is for gold, 2 for crystals, 3 for tickets, 4 for
    /// stones, and 5 for pieces.
    /// </summary>
    static readonly (int First, int Second)[] OpenCardsByWeekday =
    [
        (RandomCard, 5),
        (1, 2),
        (1, 3),
        (2, 4),
        (3, 4),
        (1, 4),
        (2, 3),
    ];

    static readonly DateTime Never = new(2020, 2, 10);

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Restores the turns once a day. A clock that was set back grants no extra turns.</summary>
    public static void RefillTurns()
    {
        DateTime lastRefill = PlayerValues.ReadTimestamp(LastRefillKey, Never);
        if (Now.Date <= lastRefill.Date)
            return;
        PlayerValues.WriteTimestamp(LastRefillKey, Now);
        foreach (DailyChallenge card in DailyChallenge.All)
        {
            card.TurnsLeft = card.TurnsPerDay;
            card.HasFreeTurnLeft = false;
        }
        ProtectedData.Set(SundayKey, RandomCard);
        SaveData.Save();
    }

    /// <summary>
    /// Whether the player sees only one card, as new players do from their second to their fourth day.
    /// </summary>
    public static bool IsForBeginner => PlayHistory.GetDaysPlayed() is >= 2 and <= 4;

    /// <summary>Returns the numbers of the cards that can be played today.</summary>
    public static int[] GetOpenCards()
    {
        if (IsForBeginner)
        {
            // Card 1 on the second day, then cards 2 and 3.
            return [PlayHistory.GetDaysPlayed() - 1];
        }
        (int first, int second) = OpenCardsByWeekday[(int)Now.DayOfWeek];
        return [first == RandomCard ? GetSundayCard() : first, second];
    }

    /// <summary>Draws the card the first time, and then returns the same one for the whole day.</summary>
    static int GetSundayCard()
    {
        if (ProtectedData.Get(SundayKey, RandomCard) == RandomCard)
            ProtectedData.Set(SundayKey, GameRandom.Range(1, 4));
        return ProtectedData.Get(SundayKey, RandomCard);
    }
}
