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
    const string Waiting = "BRWAIT";
    const string LastFightKey = "BRFIGHTS";

    static string[] Stored
    {
        get => MGEncryptedData.GetString(Waiting).Split(';', StringSplitOptions.RemoveEmptyEntries);
        set => MGEncryptedData.SetString(Waiting, string.Join(';', value));
    }

    public static void Add(int season, int level, int percent)
    {
        // The number follows the clock, so that a new device of the same player does not start below the last one on
        // the server.
        int fight = Math.Max(
            DecodeData.Get(LastFightKey) + 1,
            (int)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalSeconds
        );
        DecodeData.Set(LastFightKey, fight);
        Stored = [.. Stored, new RushReport(season, level, percent, fight).ToString()];
        MGEncryptedData.Save(false);
        Send(static () => { });
    }

    /// <summary>Sends the reports one after another. After a failure, the rest waits for the next call.</summary>
    public static void Send(Action done)
    {
        if (Stored.FirstOrDefault() is not { } next)
        {
            done();
            return;
        }
        GameRequests.DamageBossRushBehaviour.DamageBossRush(
            RushReport.Parse(next),
            isReceived =>
            {
                if (!isReceived)
                {
                    done();
                    return;
                }
                Stored = [.. Stored.Where(report => report != next)];
                MGEncryptedData.Save(false);
                Send(done);
            }
        );
    }
}
