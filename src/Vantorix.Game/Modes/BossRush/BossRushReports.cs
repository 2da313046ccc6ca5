using System.Globalization;

namespace Vantorix.Game;

/// <param name="DamagePercent">Damage dealt, in percent of the boss's health.</param>
/// <param name="FightNumber">The server counts each fight only once.</param>
readonly record struct BossRushReport(int Season, int Level, int DamagePercent, int FightNumber)
{
    /// <summary>The text that <see cref="Parse"/> reads.</summary>
    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{Season} {Level} {DamagePercent} {FightNumber}");

    public static BossRushReport Parse(string text)
    {
        int[] numbers = [.. text.Split(' ').Select(static word => int.Parse(word, CultureInfo.InvariantCulture))];
        if (numbers is not [var season, var level, var percent, var fight])
            throw new FormatException($"\"{text}\" is not a boss rush report");
        return new(season, level, percent, fight);
    }
}

/// <summary>Results that the server has not confirmed yet. They are stored, and sent again until it does.</summary>
static class BossRushReports
{
    const string UnconfirmedKey = "BRWAIT";
    const string LastFightKey = "BRFIGHTS";

    static string[] Unconfirmed
    {
        get => SaveData.GetString(UnconfirmedKey).Split(';', StringSplitOptions.RemoveEmptyEntries);
        set => SaveData.SetString(UnconfirmedKey, string.Join(';', value));
    }

    /// <summary>Stores a result and sends it.</summary>
    public static void Add(int season, int level, int damagePercent)
    {
        // The server expects rising numbers, even if the player changes to another device. So they follow the clock.
        int secondsSince1970 = (int)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalSeconds;
        int fightNumber = Math.Max(ProtectedData.Get(LastFightKey) + 1, secondsSince1970);
        ProtectedData.Set(LastFightKey, fightNumber);
        Unconfirmed = [.. Unconfirmed, new BossRushReport(season, level, damagePercent, fightNumber).ToString()];
        SaveData.Save();
        SendAll(static () => { });
    }

    /// <summary>Sends the reports one after another. After a failure, the rest waits for the next call.</summary>
    public static void SendAll(Action done)
    {
        if (Unconfirmed.FirstOrDefault() is not { } oldest)
        {
            done();
            return;
        }
        BossRushRequests.ReportFight(
            BossRushReport.Parse(oldest),
            isReceived =>
            {
                if (!isReceived)
                {
                    done();
                    return;
                }
                Unconfirmed = [.. Unconfirmed.Where(report => report != oldest)];
                SaveData.Save();
                // Continue with the next report.
                SendAll(done);
            }
        );
    }
}
