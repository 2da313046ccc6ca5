using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Result of a tournament battle. It is stored until the server has received it. <see cref="Date"/> and <see
/// cref="StartTime"/> say which tournament it was.
/// </summary>
readonly record struct TournamentReport(string Date, string StartTime, int League, int Wave, string DurationText)
{
    const string WaitingReportKey = "TOURWAIT";

    /// <summary>Stores the report, unless a better one for the same tournament is still waiting.</summary>
    public void Store()
    {
        if (Parse(SaveData.GetString(WaitingReportKey)) is { } waiting)
        {
            bool isSameTournament = waiting.Date == Date && waiting.StartTime == StartTime && waiting.League == League;
            if (isSameTournament && waiting.Wave > Wave)
                return;
        }
        SaveData.SetString(
            WaitingReportKey,
            string.Create(CultureInfo.InvariantCulture, $"{Date} {StartTime} {League} {Wave} {DurationText}")
        );
    }

    /// <summary>Calls back when there is no report to send, or when the attempt has ended.</summary>
    public static void SendWaitingReport(Action done)
    {
        string stored = SaveData.GetString(WaitingReportKey);
        if (Parse(stored) is not { } report)
        {
            done();
            return;
        }
        TournamentRequests.SendResult(
            report,
            isReceived =>
            {
                // A new report may have replaced this one meanwhile.
                if (isReceived && SaveData.GetString(WaitingReportKey) == stored)
                    SaveData.SetString(WaitingReportKey, "");
                done();
            }
        );
    }

    /// <summary>Returns null if no report is stored.</summary>
    static TournamentReport? Parse(string stored)
    {
        if (stored.Split(' ') is not [var date, var startTime, var leagueText, var waveText, var durationText])
            return null;
        if (!int.TryParse(leagueText, out int league) || !int.TryParse(waveText, out int wave))
            return null;
        return new(date, startTime, league, wave, durationText);
    }
}
