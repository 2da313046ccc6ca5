using System.Globalization;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The last changes of what one player has: how did it come about?</summary>
sealed class LogPage(Store store, PlayerCards cards)
{
    const int Shown = 200, LongestValue = 60, LongestRow = 400;

    /// <summary>The short names that come most often. What ties lines together says nothing to a reader.</summary>
    static readonly Dictionary<string, string> Words = new()
    {
        ["am"] = "amount",
        ["ta"] = "then",
        ["gm"] = "mode",
        ["w"] = "won",
        ["lv"] = "level",
        ["c"] = "level",
        ["ld"] = "difficulty",
        ["st"] = "ship",
        ["cr"] = "crystals",
        ["pc"] = "pieces",
        ["sk"] = "product",
        ["sr"] = "source",
        ["vl"] = "VIP",
        ["dy"] = "day",
        ["bt"] = "",
        ["ssr"] = "",
        ["tr"] = "",
    };

    public IEnumerable<Sheet> Read(Func<string, string> asked)
    {
        if (asked("id") is not { Length: > 0 } id)
            return [];
        string player = store.Find<LinkedDevice>(id)?.account ?? id;
        List<UpdateProfileMessage> changes = store.Get<ProfileLog>(player).messages;
        string name = cards.NameOf(player) is { Length: > 0 } known ? known : "One player";
        return [new(name, $"The last {Math.Min(Shown, changes.Count)} changes of {player}, the newest first.", ["When", "Change", "Level", "Session", "Version", "What"], [.. changes.AsEnumerable().Reverse().Take(Shown).Select(Row)])];
    }

    static Cell[] Row(UpdateProfileMessage change) =>
    [
        Cell.TimeOf(change.t).ToString("d MMM HH:mm:ss", CultureInfo.InvariantCulture),
        change.m, change.c, change.s, change.av == 0 ? "·" : (change.av / 100.0).ToString("0.0#", CultureInfo.InvariantCulture), ValuesOf(change.v),
    ];

    /// <summary>What has come from a game can be anything.</summary>
    static string ValuesOf(string json)
    {
        try
        {
            using JsonDocument values = JsonDocument.Parse(json);
            if (values.RootElement.ValueKind != JsonValueKind.Object)
                return Short(json, LongestRow);
            var told = values.RootElement.EnumerateObject().Select(static one => (Name: Words.GetValueOrDefault(one.Name, one.Name), Value: one.Value.ToString())).Where(static one => one.Name != "" && one.Value != "");
            return Short(string.Join("  ", told.Select(static one => $"{one.Name} {Short(one.Value, LongestValue)}")), LongestRow);
        }
        catch (JsonException)
        {
            return Short(json, LongestRow);
        }
    }

    static string Short(string value, int longest) => value.Length <= longest ? value : value[..longest] + "…";
}
