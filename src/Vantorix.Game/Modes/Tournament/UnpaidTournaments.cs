using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Tournaments that the player has joined but not been paid for. A player who comes back after the end still gets the
/// prize, and the home screen shows it.
/// </summary>
static class UnpaidTournaments
{
    const string Key = "tourDues";

    /// <summary>More than a player can join before the server answers about the first one.</summary>
    const int MaxEntries = 8;

    sealed record UnpaidTournament(ScheduledTournament Slot, int League);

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

    public static void Add(ScheduledTournament slot, int league)
    {
        if (!Array.Exists(Entries, entry => entry.Slot.Id == slot.Id))
            Entries = [.. Entries.Append(new(slot, league)).TakeLast(MaxEntries)];
    }

    /// <summary>Removes a tournament. Returns false if it had been paid before.</summary>
    public static bool Remove(ScheduledTournament slot)
    {
        UnpaidTournament[] before = Entries;
        Entries = [.. before.Where(entry => entry.Slot.Id != slot.Id)];
        return Entries.Length < before.Length;
    }

    /// <summary>
    /// Requests the results of tournaments whose claim time is over, one after the other, and pays their prizes.
    /// </summary>
    public static void PayEnded()
    {
        if (isRequestPending)
            return;
        UnpaidTournament? next = Array.Find(
            Entries,
            static entry => entry.Slot.PhaseAt(TrustedTime.Instance.UtcNow) == TournamentPhase.Ended
        );
        if (next == null)
            return;
        isRequestPending = true;
        GameRequests.ReadTournamentConfig.Read(
            next.League,
            next.League,
            day =>
                GameRequests.ReadTournamentRanking.Read(
                    next.Slot,
                    next.League,
                    ranking =>
                    {
                        isRequestPending = false;
                        if (day == null || ranking?.Records == null)
                            return;
                        Pay(next, ranking, day.PrizesByPlace!);
                        PayEnded();
                    }
                )
        );
    }

    static void Pay(
        UnpaidTournament tournament,
        TournamentStanding ranking,
        IReadOnlyList<TournamentPlacePrizes> prizesByPlace
    )
    {
        if (Remove(tournament.Slot))
        {
            int place = CurrentTournament.PlaceIn(ranking);
            UnclaimedRewards.Add(CurrentTournament.PayPrizes(tournament.Slot, tournament.League, place, prizesByPlace));
        }
        SaveData.Save(false);
    }
}
