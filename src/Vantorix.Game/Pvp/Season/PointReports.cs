using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// Reports the change in points by each match to the server. A report stays in the save file until the server has
/// confirmed it, and the server counts each match only once.
/// </summary>
public static class PointReports
{
    const string ReportsKey = "pointNews";
    const int MaxReports = 50;

    sealed record PointReport(
        [property: JsonPropertyName("match")] string MatchId,
        [property: JsonPropertyName("change")] int PointChange
    );

    static bool isSending;

    static PointReports() => World.OnReset(static () => isSending = false);

    /// <summary>Reports that the server has not confirmed yet, oldest first.</summary>
    static PointReport[] Unconfirmed
    {
        get =>
            SaveData.GetString(ReportsKey) is { Length: > 0 } text
                ? JsonSerializer.Deserialize<PointReport[]>(text)!
                : [];
        set => SaveData.SetString(ReportsKey, value.Length == 0 ? "" : JsonSerializer.Serialize(value));
    }

    public static void AddReport(string matchId, int change)
    {
        if (change == 0)
            return;
        Unconfirmed = [.. Unconfirmed.Append(new PointReport(matchId, change)).TakeLast(MaxReports)];
        SendAll();
    }

    /// <summary>Sends the reports one after the other. If one fails, the rest waits for the next call.</summary>
    public static void SendAll(Action? done = null)
    {
        if (isSending || Unconfirmed is not [var next, ..])
        {
            done?.Invoke();
            return;
        }
        isSending = true;
        SaveAndReportPoints(
            next.MatchId,
            next.PointChange,
            isReceived =>
            {
                isSending = false;
                if (!isReceived)
                {
                    done?.Invoke();
                    return;
                }
                Unconfirmed = [.. Unconfirmed.Where(report => report.MatchId != next.MatchId)];
                SendAll(done);
            }
        );
    }

    /// <summary>
    /// Saves the progress on the server, and then reports the player's points. Does not report them if the save was
    /// refused: the player has played on another device since, and old points would replace those won there. Saving can
    /// take as long as a battle, so the points are read after it.
    /// </summary>
    /// <param name="matchId">The match that has changed the points; empty if there was none.</param>
    /// <param name="done">Receives whether the server has confirmed the report.</param>
    public static void SaveAndReportPoints(string matchId = "", int change = 0, Action<bool>? done = null) =>
        ProgressSync.Instance.SaveNow(
            (_, isAccepted) =>
            {
                if (!isAccepted)
                {
                    done?.Invoke(false);
                    return;
                }
                int points = ProtectedData.Get(SaveKeys.PvpPoints);
                MatchRequests.ReportPoints(points, done, matchId, change);
            },
            SaveUploadReason.CheckSync
        );
}
