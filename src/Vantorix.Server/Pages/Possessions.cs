using System.Globalization;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// A table with everything that a player had when his game last started. It helps support when somebody has lost items.
/// The game logs a snapshot at each start, as JSON with very short names.
/// </summary>
static class Possessions
{
    /// <summary>Kind of the log entry that contains the snapshot.</summary>
    public const string SnapshotName = ProfileLogRequests.SnapshotKind;

    const int HardestLevelCount = 5;
    const int MaxRawTextLength = 400;

    static readonly string[] Headings = ["", "What", "Amount or level", "More"];

    /// <summary>
    /// Short names under which the game stores its values in the snapshot. The same name can mean something else inside
    /// of a list.
    /// </summary>
    static class Keys
    {
        // Single numbers.
        public const string CampaignLevel = "c";
        public const string Crystals = "cr";
        public const string Pieces = "pc";
        public const string DroneTickets = "tk";
        public const string VipPoints = "vp";
        public const string EventCoins = "ec";

        /// <summary>Amounts of all other resources, by the number of their <see cref="RewardType"/>.</summary>
        public const string OtherResources = "rs";

        /// <summary>Lists with the number of tries for each level.</summary>
        public const string LevelTries = "ct";

        /// <summary>The list for the campaign among them.</summary>
        public const string CampaignTries = "c";

        // Lists with an entry for each ship, each drone and so on.
        public const string Ships = "sl";
        public const string GoldenShips = "ht";
        public const string Drones = "dl";
        public const string Pilots = "pl";
        public const string Talents = "tl";
        public const string Items = "xl";
        public const string Chests = "ch";
        public const string EvolveStones = "es";

        // In such an entry: the number of the ship, the drone and so on.
        public const string ShipNumber = "s";
        public const string GoldenShipNumber = "st";
        public const string DroneNumber = "di";
        public const string PilotNumber = "pi";
        public const string TalentNumber = "ti";
        public const string ItemNumber = "ei";
        public const string ChestNumber = "ct";
        public const string StoneNumber = "st";

        // In such an entry: what the player has of it.
        public const string Amount = "am";
        public const string Level = "lv";
        public const string Firepower = "sp";
        public const string WeaponLimit = "sb";
        public const string Experience = "xp";
        public const string SkinFirepowers = "ss";
    }

    static readonly (string Key, string Title)[] Resources =
    [
        (Keys.CampaignLevel, "Level"),
        (Keys.Crystals, "Crystals"),
        (Keys.Pieces, "Pieces"),
        (Keys.DroneTickets, "Drone tickets"),
        (Keys.VipPoints, "VIP points"),
        (Keys.EventCoins, "Event coins"),
    ];

    /// <summary>A list in the snapshot. The page has a row for each of its entries that the player owns.</summary>
    /// <param name="Title">What each entry is.</param>
    /// <param name="Key">Name of the list.</param>
    /// <param name="GetName">Returns the name of an entry.</param>
    /// <param name="AmountKey">Name of the value that the page shows as amount or level.</param>
    sealed record Collection(string Title, string Key, Func<JsonElement, string> GetName, string AmountKey)
    {
        /// <summary>Name of a value that is above <see cref="MissingValue"/> if the player owns the entry.</summary>
        public string OwnedKey { get; init; } = AmountKey;

        /// <summary>What the game logs there for an entry that the player does not own.</summary>
        public int MissingValue { get; init; }

        /// <summary>Returns what else the page shows about an entry.</summary>
        public Func<JsonElement, string> GetDetails { get; init; } = static _ => "";
    }

    static readonly Collection[] Collections =
    [
        new("Ship", Keys.Ships, static ship => GameNames.GetShipName(GetNumber(ship, Keys.ShipNumber)), Keys.Firepower)
        {
            OwnedKey = Keys.Experience,
            MissingValue = -1,
            GetDetails = DescribeShip,
        },
        new(
            "Golden ship",
            Keys.GoldenShips,
            static ship => GameNames.GetShipName(GetNumber(ship, Keys.GoldenShipNumber)),
            Keys.Level
        ),
        new(
            "Drone",
            Keys.Drones,
            static drone => GameNames.GetDroneName(GetNumber(drone, Keys.DroneNumber)),
            Keys.Firepower
        )
        {
            MissingValue = -1,
            GetDetails = ListSkins,
        },
        new(
            "Pilot",
            Keys.Pilots,
            static pilot => GameNames.GetPilotName(GetNumber(pilot, Keys.PilotNumber)),
            Keys.Level
        ),
        new("Talent", Keys.Talents, static talent => GetName<TalentId>(talent, Keys.TalentNumber), Keys.Level),
        new("Item", Keys.Items, static item => GetName<ExpertItemId>(item, Keys.ItemNumber), Keys.Level)
        {
            MissingValue = -1,
        },
        new("Chest", Keys.Chests, static chest => GetName<ChestType>(chest, Keys.ChestNumber), Keys.Amount),
        new(
            "Evolve stones",
            Keys.EvolveStones,
            static stone => GameNames.GetShipName(GetNumber(stone, Keys.StoneNumber)),
            Keys.Amount
        ),
    ];

    public static PageTable CreateTable(ProfileChange snapshot)
    {
        List<Cell[]> rows = [];
        try
        {
            using JsonDocument values = JsonDocument.Parse(snapshot.DetailsJson);
            rows.AddRange(CreateRows(values.RootElement));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            rows.Add(["", "Cannot be read", "", ChangeFormatter.Shorten(snapshot.DetailsJson, MaxRawTextLength)]);
        }
        return new(
            "What the player owns",
            $"As reported by the game on {Cell.ToTime(snapshot.Time).ToString("d MMM HH:mm", CultureInfo.InvariantCulture)}, when it last started.",
            Headings,
            rows
        );
    }

    static IEnumerable<Cell[]> CreateRows(JsonElement snapshot) =>
        CreateResourceRows(snapshot)
            .Concat(CreateHardLevelRows(snapshot))
            .Concat(Collections.SelectMany(collection => CreateCollectionRows(collection, snapshot)));

    static IEnumerable<Cell[]> CreateResourceRows(JsonElement snapshot)
    {
        foreach ((string key, string title) in Resources)
            yield return ["", title, GetNumber(snapshot, key), ""];
        if (!snapshot.TryGetProperty(Keys.OtherResources, out JsonElement others))
            yield break;
        foreach (JsonProperty resource in others.EnumerateObject())
        {
            if (
                int.TryParse(resource.Name, CultureInfo.InvariantCulture, out int id)
                && resource.Value.TryGetInt32(out int amount)
                && amount != 0
            )
                yield return ["", GameNames.Capitalise(GameNames.GetName<RewardType>(id)), amount, ""];
        }
    }

    /// <summary>Returns the campaign levels that took the player most tries.</summary>
    static IEnumerable<Cell[]> CreateHardLevelRows(JsonElement snapshot)
    {
        IEnumerable<(int Tries, int Level, string Difficulty)> hardestLevels = GetLevelTries(snapshot)
            .Where(static level => level.Tries > 1)
            .OrderByDescending(static level => level.Tries)
            .Take(HardestLevelCount);
        foreach ((int tries, int level, string difficulty) in hardestLevels)
            yield return
            [
                "Hard level",
                $"Level {level}, {difficulty.ToLowerInvariant()}",
                tries,
                "tries so far, or until the first win",
            ];
    }

    /// <summary>
    /// Returns the number of tries for each campaign level. The snapshot lists all difficulties of the first level,
    /// then those of the second, and so on.
    /// </summary>
    static IEnumerable<(int Tries, int Level, string Difficulty)> GetLevelTries(JsonElement snapshot)
    {
        if (
            !snapshot.TryGetProperty(Keys.LevelTries, out JsonElement levelTries)
            || levelTries.ValueKind != JsonValueKind.Object
        )
            yield break;
        string[] difficulties = LevelsPage.Difficulties;
        int index = 0;
        foreach (JsonElement count in GetList(levelTries, Keys.CampaignTries))
        {
            int tries = count.ValueKind == JsonValueKind.Number && count.TryGetInt32(out int number) ? number : 0;
            yield return (tries, 1 + index / difficulties.Length, difficulties[index % difficulties.Length]);
            index++;
        }
    }

    static IEnumerable<Cell[]> CreateCollectionRows(Collection collection, JsonElement snapshot)
    {
        foreach (JsonElement entry in GetList(snapshot, collection.Key))
        {
            bool isOwned = GetNumber(entry, collection.OwnedKey) > collection.MissingValue;
            if (isOwned)
                yield return
                [
                    collection.Title,
                    collection.GetName(entry),
                    GetNumber(entry, collection.AmountKey),
                    collection.GetDetails(entry),
                ];
        }
    }

    static string DescribeShip(JsonElement ship)
    {
        string details =
            $"weapon limit {GetNumber(ship, Keys.WeaponLimit)}, experience {GetNumber(ship, Keys.Experience)}";
        string skins = ListSkins(ship);
        return skins == "" ? details : $"{details}, {skins}";
    }

    /// <summary>Lists the skins that the player owns for a ship or drone.</summary>
    static string ListSkins(JsonElement owner)
    {
        List<int> owned = [];
        int skin = 0;
        foreach (JsonElement firepower in GetList(owner, Keys.SkinFirepowers))
        {
            skin++;
            bool isOwned = firepower.TryGetInt32(out int number) && number >= 0;
            if (isOwned)
                owned.Add(skin);
        }
        return owned.Count == 0 ? "" : "skins " + string.Join(" ", owned);
    }

    /// <summary>Returns the name of something that is stored as a number.</summary>
    static string GetName<T>(JsonElement owner, string key)
        where T : struct, Enum => GameNames.Capitalise(GameNames.GetName<T>(GetNumber(owner, key)));

    static IEnumerable<JsonElement> GetList(JsonElement owner, string key) =>
        owner.TryGetProperty(key, out JsonElement list) && list.ValueKind == JsonValueKind.Array
            ? list.EnumerateArray()
            : [];

    static int GetNumber(JsonElement owner, string key) =>
        owner.TryGetProperty(key, out JsonElement value)
        && value.ValueKind == JsonValueKind.Number
        && value.TryGetDouble(out double number)
            ? (int)number
            : 0;
}
