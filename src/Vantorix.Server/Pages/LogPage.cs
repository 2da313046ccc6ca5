using System.Globalization;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The last changes of what one player has: how did it come about?</summary>
sealed class LogPage(Store store, PlayerCards cards)
{
    const int Shown = 200, LongestValue = 80;

    public IEnumerable<Sheet> Read(Func<string, string> asked)
    {
        if (asked("id") is not { Length: > 0 } id)
            return [];
        string player = store.Find<LinkedDevice>(id)?.account ?? id;
        List<UpdateProfileMessage> changes = store.Get<ProfileLog>(player).messages;
        string name = cards.Find(player)?.n is { Length: > 0 } known ? known : player;
        return [new(name, $"The last {Math.Min(Shown, changes.Count)} changes of {player}, the newest first.", ["When", "Change", "Level", "Session", "Version", "What"], [.. changes.AsEnumerable().Reverse().Take(Shown).Select(Row)])];
    }

    static Cell[] Row(UpdateProfileMessage change) =>
    [
        DateTime.UnixEpoch.AddMilliseconds(Math.Clamp(change.t, 0, 250_000_000_000_000)).ToString("d MMM HH:mm:ss", CultureInfo.InvariantCulture),
        change.m, change.c, change.s, change.av == 0 ? "·" : (change.av / 100.0).ToString("0.0#", CultureInfo.InvariantCulture), ValuesOf(change.v),
    ];

    /// <summary>What has come from a game can be anything.</summary>
    static string ValuesOf(string json)
    {
        try
        {
            using JsonDocument values = JsonDocument.Parse(json);
            return values.RootElement.ValueKind != JsonValueKind.Object ? Short(json)
                : string.Join("  ", values.RootElement.EnumerateObject().Where(static one => one.Value.ValueKind != JsonValueKind.Null).Select(static one => $"{one.Name} {Short(one.Value.ToString())}"));
        }
        catch (JsonException)
        {
            return Short(json);
        }
    }

    static string Short(string value) => value.Length <= LongestValue ? value : value[..LongestValue] + "…";
}
