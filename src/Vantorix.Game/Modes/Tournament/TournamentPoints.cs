using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Points that are not yet in the list of all times. They are stored until the server has heard of them, and go before whoever asks for that list.</summary>
static class TournamentPoints
{
    const string Waiting = "tourPoints";

    sealed record Report(TournamentTimeInfo Slot, int League, int Points);

    static Report[] Stored
    {
        get => MGEncryptedData.GetString(Waiting) is { Length: > 0 } text ? JsonSerializer.Deserialize<Report[]>(text)! : [];
        set => MGEncryptedData.SetString(Waiting, value.Length == 0 ? "" : JsonSerializer.Serialize(value));
    }

    public static void Add(TournamentTimeInfo slot, int league, int points)
    {
        Stored = [.. Stored, new(slot, league, points)];
        Send(static () => { });
    }

    /// <summary>One after the other; what cannot be told now waits.</summary>
    public static void Send(Action done)
    {
        if (Stored.FirstOrDefault() is not { } next)
        {
            done();
            return;
        }
        QuesselRequestBehaviour.UpdateTopAllTournament.UpdateScore(next.Slot, next.League, next.Points, isHeard =>
        {
            if (!isHeard)
            {
                done();
                return;
            }
            Stored = [.. Stored.Where(report => report != next)];
            Send(done);
        });
    }
}
