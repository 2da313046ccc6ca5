using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Tournaments that the player has joined but not been paid for. A player who comes back after the end still gets the
/// prize, and the home screen shows it.
/// </summary>
static class UnpaidTournaments
{
    const string Key = "tourDues";

    /// <summary>Nobody can join more of them before the server answers.</summary>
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
        if (!Array.Exists(Entries, due => due.Slot.Id == slot.Id))
            Entries = [.. Entries.Append(new(slot, league)).TakeLast(MaxEntries)];
    }

    /// <summary>Removes a tournament. Returns false if it had been paid before.</summary>
    public static bool Remove(ScheduledTournament slot)
    {
        UnpaidTournament[] open = Entries;
        Entries = [.. open.Where(due => due.Slot.Id != slot.Id)];
        return Entries.Length < open.Length;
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
            static due => due.Slot.PhaseAt(TrustedTime.Instance.UtcNow) == TournamentPhase.Ended
        );
        if (next == null)
            return;
        isRequestPending = true;
        GameRequests.ReadTournamentConfig.Read(
            next.League,
            next.League,
            config =>
                GameRequests.ReadTournamentRanking.Read(
                    next.Slot,
                    next.League,
                    detail =>
                    {
                        isRequestPending = false;
                        if (config == null || detail?.Records == null)
                            return;
                        if (Remove(next.Slot))
                            UnclaimedRewards.Add(
                                CurrentTournament.PayPrizes(
                                    next.Slot,
                                    next.League,
                                    CurrentTournament.PlaceIn(detail),
                                    config.PrizesByPlace!
                                )
                            );
                        SaveData.Save(false);
                        PayEnded();
                    }
                )
        );
    }
}
