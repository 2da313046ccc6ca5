using System.Globalization;

namespace Vantorix.Game;

readonly record struct RushReport(int Season, int Level, int Percent, int Fight)
{
    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{Season} {Level} {Percent} {Fight}");

    public static RushReport Parse(string text) =>
        text.Split(' ').Select(static word => int.Parse(word, CultureInfo.InvariantCulture)).ToArray()
            is [var season, var level, var percent, var fight]
            ? new(season, level, percent, fight)
            : throw new FormatException($"\"{text}\" is not a boss rush report");
}

/// <summary>Results that the server has not confirmed yet. They are stored, and sent again until it does.</summary>
static class RushReports
{
    const string UnconfirmedKey = "BRWAIT";
    const string LastFightKey = "BRFIGHTS";

    static string[] Unconfirmed
    {
        get => SaveData.GetString(UnconfirmedKey).Split(';', StringSplitOptions.RemoveEmptyEntries);
        set => SaveData.SetString(UnconfirmedKey, string.Join(';', value));
    }

    public static void Add(int season, int level, int percent)
    {
        // The number follows the clock, so that a new device of the same player does not start below the last one on
        // the server.
        int fight = Math.Max(
            ProtectedData.Get(LastFightKey) + 1,
            (int)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalSeconds
        );
        ProtectedData.Set(LastFightKey, fight);
        Unconfirmed = [.. Unconfirmed, new RushReport(season, level, percent, fight).ToString()];
        SaveData.Save(false);
        SendAll(static () => { });
    }

    /// <summary>Sends the reports one after another. After a failure, the rest waits for the next call.</summary>
    public static void SendAll(Action done)
    {
        if (Unconfirmed.FirstOrDefault() is not { } next)
        {
            done();
            return;
        }
        GameRequests.ReportBossRushDamage.ReportDamage(
            RushReport.Parse(next),
            isReceived =>
            {
                if (!isReceived)
                {
                    done();
                    return;
                }
                Unconfirmed = [.. Unconfirmed.Where(report => report != next)];
                SaveData.Save(false);
                SendAll(done);
            }
        );
    }
}
