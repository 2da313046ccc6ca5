using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>
/// The player's progress as JSON with short names, which is how the profile log exchanges it with the server. Each
/// number is linked to its place in the save. It is read there for a snapshot, and written there by a correction.
/// </summary>
/// <remarks>
/// The short names stand next to what they mean: <c>["cr"]</c> is the number of crystals. Some have another meaning in
/// another row, such as "st", which is a golden ship or an evolve stone.
/// </remarks>
static class ProfileTable
{
    /// <summary>A number in the save.</summary>
    sealed record Number(Func<int> Get, Action<int> Set);

    /// <summary>A property of a row: one number or, if <see cref="IsList"/> is set, an array of them.</summary>
    sealed record Member(string Name, Number[] Numbers, bool IsList);

    /// <summary>
    /// A JSON object, such as a ship: <c>{ "s": 3, "sp": 12 }</c>. Its first property is its id, here "s". A row
    /// without an id has an empty <see cref="IdName"/>.
    /// </summary>
    sealed record Row(string IdName, int Id, params Member[] Members);

    /// <summary>
    /// Everything under one short name: one row or, if <see cref="IsList"/> is set, an array of them.
    /// </summary>
    sealed record Group(Row[] Rows, bool IsList)
    {
        /// <summary>Whether the value is in the log. Others can only be corrected.</summary>
        public bool IsLogged { get; init; } = true;
    }

    /// <summary>All kinds but the golden chest.</summary>
    const int ChestKindCount = 3;
    const int EvolveStoneKindCount = 10;

    /// <summary>One of the ids is NONE.</summary>
    static int ExpertItemCount => Enum.GetValues<ExpertItemId>().Length - 1;

    /// <summary>The whole progress, by short name.</summary>
    static readonly Dictionary<string, Group> Groups = new()
    {
        ["dr"] = CreateSingleValueGroup(LinkPlainNumber(HomeScreen.GiftDayKey)),
        ["dc"] = CreateSingleValueGroup(
            new(static () => DailyGifts.LastClaimedDay, static day => DailyGifts.LastClaimedDay = day)
        ),
        ["adr"] = CreateSingleValueGroup(LinkPlainNumber(HomeScreen.DaysInARowKey)) with { IsLogged = false },
        ["c"] = CreateSingleValueGroup(
            LinkOwnOrCopied(SaveKeys.CampaignLevel, LinkProtectedNumber(SaveKeys.CampaignLevel))
        ),
        ["cr"] = CreateSingleValueGroup(LinkOwnOrCopied(SaveKeys.Crystals, LinkOwnedAmount(RewardType.Crystal))),
        ["pc"] = CreateSingleValueGroup(LinkOwnOrCopied(SaveKeys.ShipPieces, LinkOwnedAmount(RewardType.ShipPiece))),
        ["vc"] = CreateListGroup(firstId: 0, DailyFreeRewards.KindCount, CreateFreeGiftRow) with { IsLogged = false },
        ["tk"] = CreateSingleValueGroup(
            LinkOwnOrCopied(SaveKeys.DroneTickets, LinkOwnedAmount(RewardType.DroneTicket))
        ),
        ["vp"] = CreateSingleValueGroup(LinkOwnOrCopied(SaveKeys.VipPoints, LinkOwnedAmount(RewardType.VipPoint))),
        ["ec"] = CreateSingleValueGroup(LinkEventCoins()),
        ["dd"] = new([Stars], IsList: false),
        ["sl"] = CreateListGroup(firstId: 1, GameNumbers.ShipCount, CreateShipRow),
        ["dl"] = CreateListGroup(firstId: 1, GameNumbers.DroneCount, CreateDroneRow),
        ["xl"] = CreateListGroup(firstId: 1, ExpertItemCount, static item => CreateItemRow((ExpertItemId)item)),
        ["tl"] = CreateListGroup(firstId: 0, Talent.All.Length, static talent => CreateTalentRow((TalentId)talent)),
        ["pl"] = CreateListGroup(firstId: 1, GameNumbers.PilotCount, CreatePilotRow),
        ["ch"] = CreateListGroup(firstId: 0, ChestKindCount, static chest => CreateChestRow((ChestType)chest)),
        ["es"] = CreateListGroup(firstId: 1, EvolveStoneKindCount, CreateEvolveStoneRow),
        ["ht"] = CreateListGroup(firstId: 1, GoldenShipStock.PartsPerShip.Count, CreateGoldenShipRow),
    };

    /// <summary>Resources without a short name. They are sent by their reward id.</summary>
    static readonly RewardType[] UnnamedResources =
    [
        RewardType.Gold,
        RewardType.GoldenKeyPiece,
        RewardType.GoldenKey,
        RewardType.GoldenChest,
        RewardType.GiftBox,
        RewardType.UniverseXSapphire,
        RewardType.OverloadOrb,
        RewardType.BossRushCoin,
    ];

    public static Dictionary<int, int> GetResourceTotals() =>
        UnnamedResources.ToDictionary(static id => (int)id, Rewards.GetOwnedAmount);

    /// <summary>Returns all current values by their short names.</summary>
    public static IEnumerable<(string Name, JsonNode? Value)> CreateSnapshot() =>
        Groups.Select(static entry => (entry.Key, ReadAsJson(entry.Value)));

    /// <summary>Returns the current values that belong in the log.</summary>
    public static IEnumerable<(string Name, JsonNode? Value)> CreateLoggedSnapshot() =>
        CreateSnapshot().Where(static entry => Groups[entry.Name].IsLogged);

    static JsonNode? ReadAsJson(Group group) =>
        group.IsList ? new JsonArray([.. group.Rows.Select(ReadAsJson)]) : ReadAsJson(group.Rows[0]);

    static JsonNode? ReadAsJson(Row row)
    {
        // A single number without a name is sent as it is, not as an object.
        if (row.Members is [{ Name: "" } only])
            return only.Numbers[0].Get();
        JsonObject values = [];
        if (row.IdName != "")
            values[row.IdName] = row.Id;
        foreach (Member member in row.Members)
            values[member.Name] = member.IsList
                ? new JsonArray([.. member.Numbers.Select(static number => (JsonNode?)number.Get())])
                : member.Numbers[0].Get();
        return values;
    }

    /// <summary>
    /// Applies a correction. Returns false if the name is unknown. Values that are missing or unreadable are skipped.
    /// </summary>
    public static bool ApplyCorrection(string name, JsonElement value, PlayerRules settings)
    {
        if (!Groups.TryGetValue(name, out Group? group))
            return false;
        if (!settings.CanCorrect(name))
            return true;
        if (!group.IsList)
            ApplyCorrection(group.Rows[0], value);
        else if (value.ValueKind == JsonValueKind.Array)
        {
            foreach (JsonElement entry in value.EnumerateArray())
            {
                if (FindRow(group, entry) is { } row)
                    ApplyCorrection(row, entry);
            }
        }
        return true;
    }

    /// <summary>Returns the row with the id that an entry of a list contains; null if there is none.</summary>
    static Row? FindRow(Group group, JsonElement entry)
    {
        if (entry.ValueKind != JsonValueKind.Object)
            return null;
        return Array.Find(
            group.Rows,
            row => entry.TryGetProperty(row.IdName, out JsonElement id) && ReadNumber(id) == row.Id
        );
    }

    static void ApplyCorrection(Row row, JsonElement entry)
    {
        foreach (Member member in row.Members)
        {
            JsonElement[] values = ReadValues(member, entry);
            int count = Math.Min(values.Length, member.Numbers.Length);
            for (int i = 0; i < count; i++)
            {
                if (ReadNumber(values[i]) is { } number)
                    member.Numbers[i].Set(number);
            }
        }
    }

    /// <summary>Returns the values of a member, or none if they are missing.</summary>
    static JsonElement[] ReadValues(Member member, JsonElement entry)
    {
        // If the member has no name, the entry itself is the value.
        JsonElement value = entry;
        if (member.Name != "")
        {
            if (entry.ValueKind != JsonValueKind.Object || !entry.TryGetProperty(member.Name, out value))
                return [];
        }
        if (!member.IsList)
            return [value];
        return value.ValueKind == JsonValueKind.Array ? [.. value.EnumerateArray()] : [];
    }

    /// <summary>Also reads numbers that were sent as text. Returns null for anything else.</summary>
    public static int? ReadNumber(JsonElement value)
    {
        if (value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number))
            return number;
        if (value.ValueKind == JsonValueKind.String && int.TryParse(value.GetString(), out int parsed))
            return parsed;
        return null;
    }

    /// <summary>A single number, which needs neither an id nor a name of its own.</summary>
    static Group CreateSingleValueGroup(Number number) =>
        new([new Row(IdName: "", Id: 0, CreateValueMember(name: "", number))], IsList: false);

    /// <param name="firstId">Id of the first row. The others follow it without gaps.</param>
    static Group CreateListGroup(int firstId, int count, Func<int, Row> row) =>
        new([.. Enumerable.Range(firstId, count).Select(row)], IsList: true);

    static Member CreateValueMember(string name, Number number) => new(name, [number], IsList: false);

    /// <param name="number">Returns the number for each position, counted from 1.</param>
    static Member CreateListMember(string name, int count, Func<int, Number> number) =>
        new(name, [.. Enumerable.Range(1, count).Select(number)], IsList: true);

    static Row CreateShipRow(int ship) =>
        new(
            "s",
            ship,
            CreateValueMember("se", LinkProtectedNumber(SaveKeys.ShipEvolveStage + ship)),
            CreateValueMember("sp", LinkProtectedNumber(SaveKeys.ShipPowerLevel + ship)),
            CreateValueMember("sb", LinkProtectedNumber(SaveKeys.ShipLimitLevel + ship)),
            CreateListMember(
                "ss",
                GameNumbers.SkinsPerShip,
                skin =>
                    LinkPowerOrMissing($"{SaveKeys.ShipSkinOwned}{ship}{skin}", $"{SaveKeys.ShipSkinLevel}{ship}{skin}")
            ),
            CreateValueMember("xp", LinkExperience(ship))
        );

    static Row CreateDroneRow(int drone) =>
        new(
            "di",
            drone,
            CreateValueMember("sp", LinkPowerOrMissing(SaveKeys.DroneOwned + drone, SaveKeys.DroneLevel + drone)),
            CreateListMember(
                "ss",
                GameNumbers.SkinsPerDrone,
                skin =>
                    LinkPowerOrMissing(
                        $"{SaveKeys.DroneSkinOwned}{drone}{skin}",
                        $"{SaveKeys.DroneSkinLevel}{drone}{skin}"
                    )
            )
        );

    static Row CreateGoldenShipRow(int ship) =>
        new(
            "st",
            ship,
            CreateValueMember("lv", LinkProtectedNumber(GoldenShipStock.GetLevelKey(ship))),
            CreateListMember(
                "pa",
                GoldenShipStock.PartsPerShip[ship],
                part => LinkOwnedAmount(NumberedRewards.FindGoldenShipPart(ship, part))
            )
        );

    static Row CreatePilotRow(int pilot) => new("pi", pilot, CreateValueMember("lv", LinkPilotLevel(pilot)));

    static Row CreateItemRow(ExpertItemId item) => new("ei", (int)item, CreateValueMember("lv", LinkItemRarity(item)));

    static Row CreateTalentRow(TalentId talent) =>
        new(
            "ti",
            (int)talent,
            CreateValueMember("lv", LinkProtectedNumber(SaveKeys.TalentLevel + StoredNames.Get(talent)))
        );

    static Row CreateChestRow(ChestType chest) =>
        new(
            "ct",
            (int)chest,
            CreateValueMember(
                "am",
                new(() => ItemStock.GetChests(chest), amount => ItemStock.SetChests(chest, Math.Max(0, amount)))
            )
        );

    static Row CreateEvolveStoneRow(int stone) =>
        new("st", stone, CreateValueMember("am", LinkProtectedNumber(SaveKeys.EvolveStones + stone)));

    static Row CreateFreeGiftRow(int kind) => new("vt", kind, CreateValueMember("vw", LinkFreeGiftProgress(kind)));

    /// <summary>The stars or passed levels of all modes that have them.</summary>
    static Row Stars =>
        new(
            IdName: "",
            Id: 0,
            CreateListMember(
                "c",
                GameNumbers.CampaignLevelCount,
                level => LinkProtectedNumber(SaveKeys.LevelStars + level)
            ),
            CreateListMember(
                "s",
                GameNumbers.MissionLevelCount,
                level => LinkPlainNumber(SaveKeys.ShipMissionPassed + level)
            ),
            CreateListMember(
                "ss",
                GameNumbers.MissionLevelCount,
                level => LinkPlainNumber(SaveKeys.SkinMissionPassed + level)
            ),
            CreateListMember(
                "d",
                GameNumbers.MissionLevelCount,
                level => LinkProtectedNumber(SaveKeys.DroneMissionSteps + level)
            ),
            CreateValueMember("h", PassedPlanetLevels),
            CreateValueMember("b", LinkProtectedNumber(SaveKeys.MiniBossStage))
        );

    /// <summary>A number in <see cref="ProtectedData"/>.</summary>
    static Number LinkProtectedNumber(string key) =>
        new(() => ProtectedData.Get(key), value => ProtectedData.Set(key, Math.Max(0, value)));

    /// <summary>A number in <see cref="SaveData"/>.</summary>
    static Number LinkPlainNumber(string key) => new(() => SaveData.GetInt(key), value => SaveData.SetInt(key, value));

    static Number LinkOwnedAmount(RewardType id) =>
        new(
            () => Rewards.GetOwnedAmount(id),
            total =>
                Rewards.AddOrRemove(
                    id,
                    Math.Max(0, total) - Rewards.GetOwnedAmount(id),
                    TransactionSource.None,
                    bindingToken: null
                )
        );

    /// <summary>A number that a correction replaces or only copies, depending on the settings.</summary>
    static Number LinkOwnOrCopied(string key, Number own) => new(own.Get, total => ReplaceOrCopy(key, own, total));

    /// <summary>
    /// Replaces the player's own number with that from the server. If the settings forbid it, the server's number is
    /// only stored as a copy next to it.
    /// </summary>
    static void ReplaceOrCopy(string key, Number own, int total)
    {
        if (OperatorRules.Current.ShouldReplaceLocalValues)
            own.Set(total);
        else
            ProtectedData.SetServerCopy(key, Math.Max(0, total));
    }

    /// <summary>Each event has its own coins, so the key is only known when the value is set.</summary>
    static Number LinkEventCoins()
    {
        Number coins = LinkOwnedAmount(RewardType.EventCoin);
        return new(EventCounters.GetCoins, total => ReplaceOrCopy(EventCounters.CoinKey, coins, total));
    }

    /// <summary>The power of an item, or -1 if the player does not own it.</summary>
    static Number LinkPowerOrMissing(string ownedKey, string powerKey) =>
        new(
            () => ProtectedData.Get(ownedKey) == 0 ? -1 : ProtectedData.Get(powerKey),
            value =>
            {
                ProtectedData.Set(ownedKey, value >= 0 ? 1 : 0);
                ProtectedData.Set(powerKey, Math.Max(0, value));
            }
        );

    /// <summary>The experience of a ship, or -1 if the player does not own it.</summary>
    static Number LinkExperience(int ship)
    {
        string ownedKey = Ships.GetOwnedKey(ship);
        // Most of the experience follows from the ship's upgrades. Only the rest is stored.
        string storedExperienceKey = SaveKeys.ShipExpertExperience + ship;
        return new(
            () => ProtectedData.Get(ownedKey) == 0 ? -1 : Inventory.GetShipExperience(ship),
            total =>
            {
                if (total != 0)
                    ProtectedData.Set(ownedKey, total > 0 ? 1 : 0);
                int difference = total - Inventory.GetShipExperience(ship);
                int stored = ProtectedData.Get(storedExperienceKey);
                ProtectedData.Set(storedExperienceKey, Math.Max(0, stored + difference));
            }
        );
    }

    /// <summary>The level of a pilot, or 0 if the player does not own him.</summary>
    static Number LinkPilotLevel(int pilot) =>
        new(
            () => PilotManager.IsOwned(pilot) ? PilotManager.GetLevel(pilot) : 0,
            level => PilotManager.SetOwned(pilot, level != 0, PilotSource.None, bindingToken: null)
        );

    /// <summary>The rarity of an expert item, or -1 if the player does not own it.</summary>
    static Number LinkItemRarity(ExpertItemId item) =>
        new(() => Inventory.GetOwnedRarity(item), rarity => SetItemRarity(item, rarity));

    static void SetItemRarity(ExpertItemId item, int rarity)
    {
        OwnedExpertItem? owned = Inventory.FindItem(item);
        IEnumerable<OwnedExpertItem> others = Inventory.Items.Where(other => other != owned);
        if (rarity < 0)
        {
            Inventory.ReplaceItems(others);
            return;
        }
        OwnedExpertItem corrected = new()
        {
            Id = (int)item,
            Name = StoredNames.Get(item),
            Rarity = Math.Min(rarity, (int)ExpertItemRarity.Mythical),
            EquippedShip = owned?.EquippedShip ?? 0,
            EquippedSlot = owned?.EquippedSlot ?? 0,
        };
        Inventory.ReplaceItems(others.Append(corrected));
    }

    /// <summary>Progress towards the next "Free today" gift. At least one step always remains.</summary>
    static Number LinkFreeGiftProgress(int kind) =>
        new(
            () => FreeRewardCounters.GetClaimsTowardsPrize(kind),
            value =>
                SaveData.SetInt(
                    SaveKeys.FreeRewardPrizeProgress + kind,
                    Math.Clamp(value, 0, DailyFreeRewards.GetNeededClaims(kind) - 1)
                )
        );

    /// <summary>The save contains the next level instead of the passed ones.</summary>
    static Number PassedPlanetLevels =>
        new(
            static () => ProtectedData.Get(SaveKeys.PlanetLevel, 1) - 1,
            static passed => ProtectedData.Set(SaveKeys.PlanetLevel, passed + 1)
        );
}
