using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Tells the server what each match has changed, once for all: a line stays in the player's record until the server has heard it, and
/// the server counts each match only the first time.
/// </summary>
public static class PointNews
{
    const string Key = "pointNews";
    const int Most = 50;

    sealed record Line(string match, int change);

    static bool isTelling;

    static PointNews() => World.OnReset(static () => isTelling = false);

    static Line[] Open
    {
        get => MGEncryptedData.GetString(Key) is { Length: > 0 } text ? JsonSerializer.Deserialize<Line[]>(text)! : [];
        set => MGEncryptedData.SetString(Key, value.Length == 0 ? "" : JsonSerializer.Serialize(value));
    }

    public static void Tell(string match, int change)
    {
        if (change == 0)
            return;
        Open = [.. Open.Append(new Line(match, change)).TakeLast(Most)];
        TellAll();
    }

    /// <summary>One after the other. What cannot be told now is told at the next occasion.</summary>
    public static void TellAll(Action? done = null)
    {
        if (isTelling || Open is not [var next, ..])
        {
            done?.Invoke();
            return;
        }
        isTelling = true;
        TellStanding(isHeard =>
        {
            isTelling = false;
            if (isHeard)
                Open = [.. Open.Where(line => line.match != next.match)];
            if (isHeard)
                TellAll(done);
            else
                done?.Invoke();
        }, next.match, next.change);
    }

    /// <summary>
    /// Points fall as the game says. So only a device speaks whose progress the server takes: one that was left open would take back what
    /// another has won since. That may last as long as a battle: what counts is how the points stand then.
    /// </summary>
    public static void TellStanding(Action<bool>? done = null, string match = "", int change = 0) => SyncGameManager.Instance.SaveData((_, isTaken) =>
    {
        if (isTaken)
            GameRequests.UpdatePvPLeaderboard.UpdateUserData(DecodeData.Get(GAMESTATE.PVP_POINT), done, match, change);
        else
            done?.Invoke(false);
    }, SendSaveReason.CheckSync);
}
