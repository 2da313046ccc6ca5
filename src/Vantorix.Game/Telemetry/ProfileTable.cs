using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>
/// The player's progress under the short names that the server uses in its change log. Each name leads to the place in
/// the save that is read for a snapshot and written by a correction.
/// </summary>
static class ProfileTable
{
    sealed record Number(Func<int> Get, Action<int> Set);

    sealed record Member(string Name, Number[] Numbers, bool IsList);

    /// <summary>
    /// One of several entries of the same kind, such as a ship, with the name under which its id is sent.
    /// </summary>
    sealed record Row(string IdName, int Id, params Member[] Members);

    sealed record Group(Row[] Rows, bool IsList);

    static Member ValueMember(string name, Number number) => new(name, [number], false);

    static Member ListMember(string name, int count, Func<int, Number> number) =>
        new(name, [.. Enumerable.Range(1, count).Select(number)], true);

    static Number EncodedNumber(string key) =>
        new(() => ProtectedData.Get(key), value => ProtectedData.Set(key, Math.Max(0, value)));

    static Number StoredNumber(string key) => new(() => SaveData.GetInt(key), value => SaveData.SetInt(key, value));

    /// <summary>Videos watched towards the next "Free today" gift. At least one always remains to be watched.</summary>
    static Number FreeGiftProgress(int kind) =>
        new(
            () => PlayerState.GetFreeRewardsTowardsPrize(kind),
            value =>
                SaveData.SetInt(
                    SaveKeys.FreeTodayGiftProgress + kind,
                    Math.Clamp(value, 0, DailyFreeRewards.ClaimsNeededFor(kind) - 1)
                )
        );

    /// <summary>The power of an item, or -1 if the player does not own it.</summary>
    static Number PowerOrMissing(string owned, string power) =>
        new(
            () => ProtectedData.Get(owned) == 0 ? -1 : ProtectedData.Get(power),
            value =>
            {
                ProtectedData.Set(owned, value >= 0 ? 1 : 0);
                ProtectedData.Set(power, Math.Max(0, value));
            }
        );

    static Number OwnedAmount(RewardType id) =>
        new(
            () => Rewards.OwnedAmount(id),
            total => Rewards.AddOrRemove(id, Math.Max(0, total) - Rewards.OwnedAmount(id), TransactionSource.None, null)
        );

    /// <summary>
    /// Depending on the settings, a value from the server replaces the player's own, or is only stored as a copy next
    /// to it.
    /// </summary>
    static Number OwnOrCopied(string key, Number own) =>
        new(
            own.Get,
            total =>
            {
                if (ProfileChangeLog.Settings.ShouldReplaceLocalValues)
                    own.Set(total);
                else
                    ProtectedData.SetOwnOrServerCopy(key, Math.Max(0, total), 1);
            }
        );

    /// <summary>Most of the experience follows from the ship's upgrades, so only the rest is stored.</summary>
    static Number Experience(int ship)
    {
        string owned = ShipUpgradeCard.OwnedKey(ship);
        string gained = SaveKeys.ShipExpertExperience + ship;
        return new(
            () => ProtectedData.Get(owned) == 0 ? -1 : Inventory.GetShipExperience(ship),
            total =>
            {
                if (total != 0)
                    ProtectedData.Set(owned, total > 0 ? 1 : 0);
                ProtectedData.Set(
                    gained,
                    Math.Max(0, total - Inventory.GetShipExperience(ship) + ProtectedData.Get(gained))
                );
            }
        );
    }

    static Row Ship(int ship) =>
        new(
            "s",
            ship,
            ValueMember("se", EncodedNumber(SaveKeys.ShipEvolveStage + ship)),
            ValueMember("sp", EncodedNumber(SaveKeys.ShipPower + ship)),
            ValueMember("sb", EncodedNumber(SaveKeys.ShipPowerLimit + ship)),
            ListMember(
                "ss",
                GameNumbers.SkinsPerShip,
                skin => PowerOrMissing($"{SaveKeys.ShipSkinOwned}{ship}{skin}", $"{SaveKeys.ShipSkinPower}{ship}{skin}")
            ),
            ValueMember("xp", Experience(ship))
        );

    static Row Drone(int drone) =>
        new(
            "di",
            drone,
            ValueMember("sp", PowerOrMissing(SaveKeys.DroneOwned + drone, SaveKeys.DronePower + drone)),
            ListMember(
                "ss",
                GameNumbers.SkinsPerDrone,
                skin =>
                    PowerOrMissing($"{SaveKeys.DroneSkinOwned}{drone}{skin}", $"{SaveKeys.DroneSkinPower}{drone}{skin}")
            )
        );

    static Row Item(ExpertItemId item) =>
        new(
            "ei",
            (int)item,
            ValueMember(
                "lv",
                new(
                    () => Inventory.GetOwnedRarity((int)item),
                    rarity =>
                    {
                        OwnedExpertItem? owned = Inventory.FindItem((int)item);
                        IEnumerable<OwnedExpertItem> others = Inventory.Items.Where(other => other != owned);
                        OwnedExpertItem corrected = new()
                        {
                            Id = (int)item,
                            Name = item.ToString(),
                            Rarity = Math.Min(rarity, (int)ExpertItemRarity.Mythical),
                            EquippedShip = owned?.EquippedShip ?? 0,
                            EquippedSlot = owned?.EquippedSlot ?? 0,
                        };
                        Inventory.ReplaceItems(rarity < 0 ? others : others.Append(corrected));
                    }
                )
            )
        );

    static Row Pilot(int pilot) =>
        new(
            "pi",
            pilot,
            ValueMember(
                "lv",
                new(
                    () => PilotManager.GetOwnedState(pilot) == 0 ? 0 : PilotManager.LevelOf(pilot),
                    level => PilotManager.SetOwnedState(pilot, level == 0 ? 0 : 1, PilotSource.None, null)
                )
            )
        );

    static Row GoldenShip(int ship) =>
        new(
            "st",
            ship,
            ValueMember("lv", EncodedNumber(GoldenShipStock.LevelKey(ship - 1, GoldenShipKind.GOLDEN))),
            ListMember(
                "pa",
                GoldenShipStock.PartsPerShip[ship - 1],
                part => OwnedAmount(GoldenShipStock.RewardOfPart(ship, part, GoldenShipKind.GOLDEN))
            )
        );

    static readonly Row Stars = new(
        "",
        0,
        ListMember("c", GameNumbers.CampaignLevelCount, level => EncodedNumber(SaveKeys.LevelStars + level)),
        ListMember("s", GameNumbers.MissionLevelCount, level => StoredNumber(SaveKeys.ShipMissionPassed + level)),
        ListMember("ss", GameNumbers.MissionLevelCount, level => StoredNumber(SaveKeys.SkinMissionPassed + level)),
        ListMember("d", GameNumbers.MissionLevelCount, level => EncodedNumber(SaveKeys.DroneMissionPassed + level)),
        ValueMember(
            "h",
            new(
                () => ProtectedData.Get(SaveKeys.PlanetLevel, 1) - 1,
                passed => ProtectedData.Set(SaveKeys.PlanetLevel, passed + 1)
            )
        ),
        ValueMember("b", EncodedNumber(SaveKeys.MiniBossStage))
    );

    static Group ListGroup(int first, int count, Func<int, Row> row) =>
        new([.. Enumerable.Range(first, count).Select(row)], true);

    static Group SingleValueGroup(Number number) => new([new("", 0, ValueMember("", number))], false);

    static readonly Dictionary<string, Group> Groups = new()
    {
        ["dr"] = SingleValueGroup(StoredNumber(HomeScreen.GiftDayKey)),
        ["dc"] = SingleValueGroup(
            new(static () => ServerIdentity.DailyGiftClaimedDay, static day => ServerIdentity.DailyGiftClaimedDay = day)
        ),
        ["adr"] = SingleValueGroup(StoredNumber(HomeScreen.DaysInARowKey)),
        ["c"] = SingleValueGroup(OwnOrCopied(SaveKeys.CampaignLevel, EncodedNumber(SaveKeys.CampaignLevel))),
        ["cr"] = SingleValueGroup(OwnOrCopied(SaveKeys.Crystals, OwnedAmount(RewardType.CRYSTAL))),
        ["pc"] = SingleValueGroup(OwnOrCopied(SaveKeys.CardPieces, OwnedAmount(RewardType.PIECE))),
        ["vc"] = ListGroup(
            0,
            DailyFreeRewards.KindCount,
            static kind => new("vt", kind, ValueMember("vw", FreeGiftProgress(kind)))
        ),
        ["tk"] = SingleValueGroup(OwnOrCopied(SaveKeys.DroneTickets, OwnedAmount(RewardType.TICKET_MINISHIP))),
        ["vp"] = SingleValueGroup(OwnOrCopied(SaveKeys.VipPoints, OwnedAmount(RewardType.VIP_POINT))),
        ["ec"] = SingleValueGroup(
            new(
                PlayerState.GetEventCoins,
                static total => OwnOrCopied(PlayerState.EventCoinKey, OwnedAmount(RewardType.COIN_EVENT)).Set(total)
            )
        ),
        ["dd"] = new([Stars], false),
        ["sl"] = ListGroup(1, GameNumbers.ShipCount, Ship),
        ["dl"] = ListGroup(1, GameNumbers.DroneCount, Drone),
        ["xl"] = ListGroup(1, Enum.GetValues<ExpertItemId>().Length - 1, static item => Item((ExpertItemId)item)),
        ["tl"] = ListGroup(
            0,
            GameNumbers.TalentCount,
            static talent =>
                new("ti", talent, ValueMember("lv", EncodedNumber(SaveKeys.TalentLevel + (TalentId)talent)))
        ),
        ["pl"] = ListGroup(1, GameNumbers.PilotCount, Pilot),
        ["ch"] = ListGroup(
            0,
            3,
            static chest =>
                new(
                    "ct",
                    chest,
                    ValueMember(
                        "am",
                        new(
                            () => PlayerState.GetChests((ChestType)chest),
                            amount => PlayerState.SetChests((ChestType)chest, Math.Max(0, amount))
                        )
                    )
                )
        ),
        ["es"] = ListGroup(
            1,
            10,
            static stone => new("st", stone, ValueMember("am", EncodedNumber(SaveKeys.EvolveStones + stone)))
        ),
        ["ht"] = ListGroup(1, GoldenShipStock.PartsPerShip.Length, GoldenShip),
    };

    /// <summary>Resources without a short name. They are sent by their reward id.</summary>
    static readonly RewardType[] UnnamedResources =
    [
        RewardType.GOLD,
        RewardType.HEXTECH_KEY_PIECE,
        RewardType.HEXTECH_KEY,
        RewardType.HEXTECH_CHEST,
        RewardType.EASTER_EGG,
        RewardType.X_SAPPHIRE,
        RewardType.OVERLOAD_BALL,
        RewardType.BOSS_RUSH_COIN,
    ];

    public static Dictionary<int, int> ResourceTotals() =>
        UnnamedResources.ToDictionary(static id => (int)id, Rewards.OwnedAmount);

    /// <summary>Returns all current values by their short names.</summary>
    public static IEnumerable<(string Name, JsonNode? Value)> CreateSnapshot() =>
        Groups.Select(static entry => (entry.Key, ReadAsJson(entry.Value)));

    static JsonNode? ReadAsJson(Group group) =>
        group.IsList ? new JsonArray([.. group.Rows.Select(ReadAsJson)]) : ReadAsJson(group.Rows[0]);

    static JsonNode? ReadAsJson(Row row)
    {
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
    public static bool ApplyCorrection(string name, JsonElement value, ProfileLogSettings config)
    {
        if (!Groups.TryGetValue(name, out Group? group))
            return false;
        if (!config.CanCorrect(name))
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
            row => entry.TryGetProperty(row.IdName, out JsonElement id) && NumberOf(id) == row.Id
        );
    }

    static void ApplyCorrection(Row row, JsonElement entry)
    {
        foreach (Member member in row.Members)
        {
            JsonElement[] values = ValuesOf(member, entry);
            for (int i = 0; i < Math.Min(values.Length, member.Numbers.Length); i++)
            {
                if (NumberOf(values[i]) is { } number)
                    member.Numbers[i].Set(number);
            }
        }
    }

    /// <summary>Returns the values of a member, or none if they are missing. Without a name, it is the entry.</summary>
    static JsonElement[] ValuesOf(Member member, JsonElement entry)
    {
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
    public static int? NumberOf(JsonElement value) =>
        value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number)
        || value.ValueKind == JsonValueKind.String && int.TryParse(value.GetString(), out number)
            ? number
            : null;
}
