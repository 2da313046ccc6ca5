namespace Vantorix.Game;

/// <summary>Selects the two cards that are open on a day, and restores the turns every day.</summary>
public static class ChallengeDays
{
    const string LastRefillKey = "LastTimeDailyChalenge2";
    const string SundayKey = "TypeSunDay";

    /// <summary>Stands for a card that is drawn from the first three.</summary>
    const int RandomCard = 0;

    // The cards by their prizes, in the order of DailyChallenge.All.
    const int Gold = 1;
    const int Crystals = 2;
    const int Tickets = 3;
    const int Stones = 4;
    const int Pieces = 5;

    /// <summary>The two open cards by weekday, starting with Sunday.</summary>
    static readonly (int First, int Second)[] OpenCardsByWeekday =
    [
        (RandomCard, Pieces),
        (Gold, Crystals),
        (Gold, Tickets),
        (Crystals, Stones),
        (Tickets, Stones),
        (Gold, Stones),
        (Crystals, Tickets),
    ];

    static readonly DateTime BeforeFirstRefill = new(2020, 2, 10);

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Restores the turns once a day. A clock that was set back grants no extra turns.</summary>
    public static void RefillTurns()
    {
        DateTime lastRefill = PlayerValues.ReadTimestamp(LastRefillKey, BeforeFirstRefill);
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
            // One of the first three cards: gold on the second day, then crystals, then tickets.
            return [PlayHistory.GetDaysPlayed() - 1];
        }
        (int first, int second) = OpenCardsByWeekday[(int)Now.DayOfWeek];
        return [first == RandomCard ? GetSundayCard() : first, second];
    }

    /// <summary>Draws the card the first time, and then returns the same one for the whole day.</summary>
    static int GetSundayCard()
    {
        if (ProtectedData.Get(SundayKey, RandomCard) == RandomCard)
            ProtectedData.Set(SundayKey, GameRandom.Range(Gold, Tickets + 1));
        return ProtectedData.Get(SundayKey, RandomCard);
    }
}
