using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// Tournaments that the player has joined, and whose prizes are still to come. Players can claim them on the tournament
/// screen. Those who miss the claim time are paid automatically, and the home screen shows what they have got.
/// </summary>
static class UnpaidTournaments
{
    const string Key = "tourDues";

    /// <summary>More than a player can join before the server answers about the first one.</summary>
    const int MaxEntries = 8;

    /// <param name="League">The league in which the player has joined.</param>
    sealed record UnpaidTournament([property: JsonPropertyName("Slot")] ScheduledTournament Tournament, int League);

    static bool isRequestPending;

    static UnpaidTournaments() => World.OnReset(static () => isRequestPending = false);

    static UnpaidTournament[] Entries
    {
        get =>
            SaveData.GetString(Key) is { Length: > 0 } text
                ? JsonSerializer.Deserialize<UnpaidTournament[]>(text)!
                : [];
        set => SaveData.SetString(Key, value.Length == 0 ? "" : JsonSerializer.Serialize(value));
    }

    public static void Add(ScheduledTournament tournament, int league)
    {
        if (!Array.Exists(Entries, entry => entry.Tournament.Id == tournament.Id))
            Entries = [.. Entries.Append(new(tournament, league)).TakeLast(MaxEntries)];
    }

    /// <summary>Removes a tournament, because it is paid now. Returns false if it had been paid before.</summary>
    public static bool Remove(ScheduledTournament tournament)
    {
        UnpaidTournament[] before = Entries;
        Entries = [.. before.Where(entry => entry.Tournament.Id != tournament.Id)];
        return Entries.Length < before.Length;
    }

    /// <summary>
    /// Pays the prizes of tournaments whose claim time is over. For each, the server is first asked for the prizes and
    /// for the final ranking. If it does not answer, the next call tries again.
    /// </summary>
    public static void PayEnded()
    {
        if (isRequestPending)
            return;
        UnpaidTournament? next = Array.Find(
            Entries,
            static entry => entry.Tournament.GetPhase(TrustedTime.Instance.UtcNow) == TournamentPhase.Ended
        );
        if (next == null)
            return;
        isRequestPending = true;
        TournamentRequests.ReadDay(
            next.League,
            viewedLeague: next.League,
            day => RequestRankingAndPay(next, day?.PrizesByPlace)
        );
    }

    /// <summary>
    /// Requests the ranking and pays the player's prizes. After that, continues with the next tournament.
    /// </summary>
    /// <param name="prizesByPlace">Null if the server has not sent them. In that case, nothing is paid.</param>
    static void RequestRankingAndPay(UnpaidTournament unpaid, List<TournamentPlacePrizes>? prizesByPlace) =>
        TournamentRequests.ReadRanking(
            unpaid.Tournament,
            unpaid.League,
            ranking =>
            {
                isRequestPending = false;
                if (prizesByPlace == null || ranking?.Rows == null)
                    return;
                Pay(unpaid, ranking, prizesByPlace);
                PayEnded();
            }
        );

    static void Pay(
        UnpaidTournament unpaid,
        TournamentStanding ranking,
        IReadOnlyList<TournamentPlacePrizes> prizesByPlace
    )
    {
        if (Remove(unpaid.Tournament))
        {
            int place = CurrentTournament.FindOwnPlace(ranking);
            UnclaimedRewards.Add(CurrentTournament.PayPrizes(unpaid.Tournament, unpaid.League, place, prizesByPlace));
        }
        SaveData.Save();
    }
}
