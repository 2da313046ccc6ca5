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
        QuesselRequestBehaviour.UpdatePvPLeaderboard.UpdateUserData(DecodeData.Get(GAMESTATE.PVP_POINT), isHeard =>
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
}
