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

    sealed record Due(TournamentTimeInfo Slot, int League);

    static bool isRequestPending;

    static UnpaidTournaments() => World.OnReset(static () => isRequestPending = false);

    static Due[] Open
    {
        get => MGEncryptedData.GetString(Key) is { Length: > 0 } text ? JsonSerializer.Deserialize<Due[]>(text)! : [];
        set => MGEncryptedData.SetString(Key, value.Length == 0 ? "" : JsonSerializer.Serialize(value));
    }

    public static void Add(TournamentTimeInfo slot, int league)
    {
        if (!Array.Exists(Open, due => due.Slot.Id == slot.Id))
            Open = [.. Open.Append(new(slot, league)).TakeLast(MaxEntries)];
    }

    /// <summary>Removes a tournament. Returns false if it had been paid before.</summary>
    public static bool Remove(TournamentTimeInfo slot)
    {
        Due[] open = Open;
        Open = [.. open.Where(due => due.Slot.Id != slot.Id)];
        return Open.Length < open.Length;
    }

    /// <summary>
    /// Requests the results of tournaments whose claim time is over, one after the other, and pays their prizes.
    /// </summary>
    public static void PayEnded()
    {
        if (isRequestPending)
            return;
        Due? next = Array.Find(Open, static due => due.Slot.StateAt(TrustedTime.Instance.UtcNow) == EventState.Ended);
        if (next == null)
            return;
        isRequestPending = true;
        GameRequests.ReadTournamentConfig.ReadConfig(
            next.League,
            next.League,
            config =>
                GameRequests.ReadTournamentDetail.ReadDetail(
                    next.Slot,
                    next.League,
                    detail =>
                    {
                        isRequestPending = false;
                        if (config == null || detail?.records == null)
                            return;
                        if (Remove(next.Slot))
                            UnclaimedRewards.Add(
                                TournamentHandler.Pay(
                                    next.Slot,
                                    next.League,
                                    TournamentHandler.PlaceIn(detail),
                                    config.rankRewards!
                                )
                            );
                        MGEncryptedData.Save(false);
                        PayEnded();
                    }
                )
        );
    }
}
