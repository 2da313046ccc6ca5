using System.Globalization;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Everything that a player had when his game last started, for support questions about lost items.</summary>
static class Possessions
{
    /// <summary>Name of the log entry that contains it.</summary>
    public const string SnapshotName = ProfileLogRequests.SnapshotKind;

    static readonly (string Name, string What)[] Counts =
    [
        ("c", "Level"),
        ("cr", "Crystals"),
        ("pc", "Pieces"),
        ("tk", "Drone tickets"),
        ("vp", "VIP points"),
        ("ec", "Event coins"),
    ];

    const int HardestShown = 5;
    const int MaxRawTextLength = 400;

    static readonly string[] Headings = ["", "What", "Amount or level", "More"];

    public static PageTable Read(ProfileChange snapshot)
    {
        List<Cell[]> rows = [];
        try
        {
            using JsonDocument values = JsonDocument.Parse(snapshot.DetailsJson);
            rows.AddRange(RowsOf(values.RootElement));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            rows.Add(["", "Cannot be read", "", ChangeFormatter.Shorten(snapshot.DetailsJson, MaxRawTextLength)]);
        }
        return new(
            "What the player owns",
            $"As reported by the game on {Cell.TimeOf(snapshot.Time).ToString("d MMM HH:mm", CultureInfo.InvariantCulture)}, when it last started.",
            Headings,
            rows
        );
    }

    static IEnumerable<Cell[]> RowsOf(JsonElement all)
    {
        foreach ((string name, string what) in Counts)
            yield return ["", what, Number(all, name), ""];
        JsonProperty[] rewards = all.TryGetProperty("rs", out JsonElement rest) ? [.. rest.EnumerateObject()] : [];
        foreach (JsonProperty reward in rewards)
        {
            if (
                int.TryParse(reward.Name, CultureInfo.InvariantCulture, out int id)
                && reward.Value.TryGetInt32(out int amount)
                && amount != 0
            )
                yield return ["", GameNames.Title(GameNames.NameOf<RewardType>(id)), amount, ""];
        }
        IEnumerable<(int Tries, int Level, string Difficulty)> hardest = TriesOf(all)
            .Where(static level => level.Tries > 1)
            .OrderByDescending(static level => level.Tries)
            .Take(HardestShown);
        foreach ((int tries, int level, string difficulty) in hardest)
            yield return
            [
                "Hard level",
                $"Level {level}, {difficulty.ToLowerInvariant()}",
                tries,
                "tries so far, or until the first win",
            ];
        foreach (JsonElement ship in List(all, "sl").Where(static ship => Number(ship, "xp") >= 0))
            yield return
            [
                "Ship",
                GameNames.Ship(Number(ship, "s")),
                Number(ship, "sp"),
                $"weapon limit {Number(ship, "sb")}, experience {Number(ship, "xp")}{Skins(ship)}",
            ];
        foreach (JsonElement ship in List(all, "ht").Where(static ship => Number(ship, "lv") > 0))
            yield return ["Golden ship", GameNames.Ship(Number(ship, "st")), Number(ship, "lv"), ""];
        foreach (JsonElement drone in List(all, "dl").Where(static drone => Number(drone, "sp") >= 0))
            yield return
            [
                "Drone",
                GameNames.Drone(Number(drone, "di")),
                Number(drone, "sp"),
                Skins(drone).TrimStart(',', ' '),
            ];
        foreach (JsonElement pilot in List(all, "pl").Where(static pilot => Number(pilot, "lv") > 0))
            yield return ["Pilot", GameNames.Pilot(Number(pilot, "pi")), Number(pilot, "lv"), ""];
        foreach (JsonElement talent in List(all, "tl").Where(static talent => Number(talent, "lv") > 0))
            yield return ["Talent", NameOf<TalentId>(talent, "ti"), Number(talent, "lv"), ""];
        foreach (JsonElement item in List(all, "xl").Where(static item => Number(item, "lv") >= 0))
            yield return ["Item", NameOf<ExpertItemId>(item, "ei"), Number(item, "lv"), ""];
        foreach (JsonElement chest in List(all, "ch").Where(static chest => Number(chest, "am") > 0))
            yield return ["Chest", NameOf<ChestType>(chest, "ct"), Number(chest, "am"), ""];
        foreach (JsonElement stone in List(all, "es").Where(static stone => Number(stone, "am") > 0))
            yield return ["Evolve stones", GameNames.Ship(Number(stone, "st")), Number(stone, "am"), ""];
    }

    /// <summary>Returns the number of tries for each campaign level, which are stored level by level.</summary>
    static IEnumerable<(int Tries, int Level, string Difficulty)> TriesOf(JsonElement all)
    {
        if (!all.TryGetProperty("ct", out JsonElement counts) || counts.ValueKind != JsonValueKind.Object)
            return [];
        string[] difficulties = LevelsPage.Difficulties;
        return List(counts, "c")
            .Select(
                (count, i) =>
                {
                    int tries = count.ValueKind == JsonValueKind.Number && count.TryGetInt32(out int tried) ? tried : 0;
                    return (tries, 1 + i / difficulties.Length, difficulties[i % difficulties.Length]);
                }
            );
    }

    /// <summary>Returns the name of an item that is stored as a number.</summary>
    static string NameOf<T>(JsonElement owner, string name)
        where T : struct, Enum => GameNames.Title(GameNames.NameOf<T>(Number(owner, name)));

    static string Skins(JsonElement owner)
    {
        string[] owned =
        [
            .. List(owner, "ss")
                .Select(static (power, i) => (Power: power, Number: i + 1))
                .Where(static skin => skin.Power.TryGetInt32(out int power) && power >= 0)
                .Select(static skin => skin.Number.ToString(CultureInfo.InvariantCulture)),
        ];
        return owned.Length == 0 ? "" : ", skins " + string.Join(" ", owned);
    }

    static IEnumerable<JsonElement> List(JsonElement owner, string name) =>
        owner.TryGetProperty(name, out JsonElement list) && list.ValueKind == JsonValueKind.Array
            ? list.EnumerateArray()
            : [];

    static int Number(JsonElement owner, string name) =>
        owner.TryGetProperty(name, out JsonElement value)
        && value.ValueKind == JsonValueKind.Number
        && value.TryGetDouble(out double number)
            ? (int)number
            : 0;
}
