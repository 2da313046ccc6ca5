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
        new(() => DecodeData.Get(key), value => DecodeData.Set(key, Math.Max(0, value)));

    static Number StoredNumber(string key) =>
        new(() => MGEncryptedData.GetInt(key), value => MGEncryptedData.SetInt(key, value));

    /// <summary>Videos watched towards the next "Free today" gift. At least one always remains to be watched.</summary>
    static Number FreeGiftProgress(int kind) =>
        new(
            () => ItemManager.GetVideoRecordWatched(kind),
            value =>
                MGEncryptedData.SetInt(
                    SaveKeys.VIDEO_RECORD_TOTAL + kind,
                    Math.Clamp(value, 0, FreeToday.ClaimsNeeded(kind) - 1)
                )
        );

    /// <summary>The power of an item, or -1 if the player does not own it.</summary>
    static Number PowerIfOwned(string owned, string power) =>
        new(
            () => DecodeData.Get(owned) == 0 ? -1 : DecodeData.Get(power),
            value =>
            {
                DecodeData.Set(owned, value >= 0 ? 1 : 0);
                DecodeData.Set(power, Math.Max(0, value));
            }
        );

    static Number Good(TypeRewardAll id) =>
        new(
            () => Rewards.Owned(id),
            total => Rewards.Adjust(id, Math.Max(0, total) - Rewards.Owned(id), TransactionSource.None, null)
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
                if (UpdateProfileBehaviour.config.sHW)
                    own.Set(total);
                else
                    DecodeData.Profile_Set(key, Math.Max(0, total), 1);
            }
        );

    /// <summary>Most of the experience follows from the ship's upgrades, so only the rest is stored.</summary>
    static Number Experience(int ship)
    {
        string owned = UpgradeWP.GetSpaceShipPrefsNew(ship);
        string gained = SaveKeys.EXPERT_EXP_SHIP + ship;
        return new(
            () => DecodeData.Get(owned) == 0 ? -1 : Inventory.GetExpExpert(ship),
            total =>
            {
                if (total != 0)
                    DecodeData.Set(owned, total > 0 ? 1 : 0);
                DecodeData.Set(gained, Math.Max(0, total - Inventory.GetExpExpert(ship) + DecodeData.Get(gained)));
            }
        );
    }

    static Row Ship(int ship) =>
        new(
            "s",
            ship,
            ValueMember("se", EncodedNumber(SaveKeys.SHIP_UNLOCK_EVOLVE + ship)),
            ValueMember("sp", EncodedNumber(SaveKeys.POWER_UP_SHIP2 + ship)),
            ValueMember("sb", EncodedNumber(SaveKeys.LIMIT_POWER2 + ship)),
            ListMember(
                "ss",
                GameNumbers.MAX_SKIN_SHIP_NEW,
                skin => PowerIfOwned($"{SaveKeys.SKIN}{ship}{skin}", $"{SaveKeys.POWER_SKIN_SHIP}{ship}{skin}")
            ),
            ValueMember("xp", Experience(ship))
        );

    static Row Drone(int drone) =>
        new(
            "di",
            drone,
            ValueMember("sp", PowerIfOwned(SaveKeys.MINI_SHIP + drone, SaveKeys.POWER_MINI_SHIP + drone)),
            ListMember(
                "ss",
                GameNumbers.MAX_SKIN_DRONE,
                skin => PowerIfOwned($"{SaveKeys.SKIN_DRONE}{drone}{skin}", $"{SaveKeys.SKIN_DRONE_POWER}{drone}{skin}")
            )
        );

    static Row Item(ExpertItemId item) =>
        new(
            "ei",
            (int)item,
            ValueMember(
                "lv",
                new(
                    () => Inventory.GetTypeItemOwned((int)item),
                    rarity =>
                    {
                        ItemExpert? owned = Inventory.GetItemExpertById((int)item);
                        IEnumerable<ItemExpert> others = Inventory.listItem.Where(other => other != owned);
                        ItemExpert corrected = new()
                        {
                            id = (int)item,
                            name = item.ToString(),
                            type = Math.Min(rarity, (int)ExpertItemRarity.Mythical),
                            shipUsing = owned?.shipUsing ?? 0,
                            slotUsing = owned?.slotUsing ?? 0,
                        };
                        Inventory.ForceSaveData(rarity < 0 ? others : others.Append(corrected));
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
                    () => PilotManager.GetPilotUnlock(pilot) == 0 ? 0 : PilotManager.GetPilotLevel(pilot),
                    level => PilotManager.SetPilotUnlock(pilot, level == 0 ? 0 : 1, PilotSource.NONE, null)
                )
            )
        );

    static Row GoldenShip(int ship) =>
        new(
            "st",
            ship,
            ValueMember("lv", EncodedNumber(HextechManager.LevelKey(ship - 1, TypeHextechShip.GOLDEN))),
            ListMember(
                "pa",
                HextechManager.totalPart[ship - 1],
                part => Good(HextechManager.GetShipPartEnum(ship, part, TypeHextechShip.GOLDEN))
            )
        );

    static readonly Row Stars = new(
        "",
        0,
        ListMember("c", GameNumbers.MAX_LEVEL, level => EncodedNumber(SaveKeys.PASS_CAMPAIGN + level)),
        ListMember("s", GameNumbers.MAX_LEVEL_SPECIAL, level => StoredNumber(SaveKeys.PASS_SHIP_MISSION + level)),
        ListMember("ss", GameNumbers.MAX_LEVEL_SPECIAL, level => StoredNumber(SaveKeys.PASS_SKIN_MISSION + level)),
        ListMember("d", GameNumbers.MAX_LEVEL_SPECIAL, level => EncodedNumber(SaveKeys.PASS_DRONE_MISSION + level)),
        ValueMember(
            "h",
            new(
                () => DecodeData.Get(SaveKeys.LEVEL_HERO, 1) - 1,
                passed => DecodeData.Set(SaveKeys.LEVEL_HERO, passed + 1)
            )
        ),
        ValueMember("b", EncodedNumber(SaveKeys.MINI_BOSS_STAGE))
    );

    static Group List(int first, int count, Func<int, Row> row) =>
        new([.. Enumerable.Range(first, count).Select(row)], true);

    static Group Single(Number number) => new([new("", 0, ValueMember("", number))], false);

    static readonly Dictionary<string, Group> Groups = new()
    {
        ["dr"] = Single(StoredNumber(HomeController.GiftDayKey)),
        ["dc"] = Single(
            new(static () => SyncUtils.dailyGiftClaimedDay, static day => SyncUtils.dailyGiftClaimedDay = day)
        ),
        ["adr"] = Single(StoredNumber(HomeController.DaysInARowKey)),
        ["c"] = Single(OwnOrCopied(SaveKeys.LEVEL, EncodedNumber(SaveKeys.LEVEL))),
        ["cr"] = Single(OwnOrCopied(SaveKeys.CRYSTAl, Good(TypeRewardAll.CRYSTAL))),
        ["pc"] = Single(OwnOrCopied(SaveKeys.PIECE, Good(TypeRewardAll.PIECE))),
        ["vc"] = List(
            0,
            FreeToday.KindCount,
            static kind => new("vt", kind, ValueMember("vw", FreeGiftProgress(kind)))
        ),
        ["tk"] = Single(OwnOrCopied(SaveKeys.TICKET, Good(TypeRewardAll.TICKET_MINISHIP))),
        ["vp"] = Single(OwnOrCopied(SaveKeys.VIP_POINT, Good(TypeRewardAll.VIP_POINT))),
        ["ec"] = Single(
            new(
                ItemManager.GetEventCoin,
                static total => OwnOrCopied(ItemManager.EventCoinKey, Good(TypeRewardAll.COIN_EVENT)).Set(total)
            )
        ),
        ["dd"] = new([Stars], false),
        ["sl"] = List(1, GameNumbers.MAX_SHIP, Ship),
        ["dl"] = List(1, GameNumbers.MAX_DRONE, Drone),
        ["xl"] = List(1, Enum.GetValues<ExpertItemId>().Length - 1, static item => Item((ExpertItemId)item)),
        ["tl"] = List(
            0,
            GameNumbers.MAX_TALENT,
            static talent =>
                new("ti", talent, ValueMember("lv", EncodedNumber(SaveKeys.TALENT_LEVEL + (TalentID)talent)))
        ),
        ["pl"] = List(1, GameNumbers.MAX_PILOT, Pilot),
        ["ch"] = List(
            0,
            3,
            static chest =>
                new(
                    "ct",
                    chest,
                    ValueMember(
                        "am",
                        new(
                            () => ItemManager.GetChest((TypeChest)chest),
                            amount => ItemManager.SetChest((TypeChest)chest, Math.Max(0, amount))
                        )
                    )
                )
        ),
        ["es"] = List(
            1,
            10,
            static stone => new("st", stone, ValueMember("am", EncodedNumber(SaveKeys.EVOLVE_STONE + stone)))
        ),
        ["ht"] = List(1, HextechManager.totalPart.Length, GoldenShip),
    };

    /// <summary>Resources without a short name. They are sent by their reward id.</summary>
    static readonly TypeRewardAll[] UnnamedResources =
    [
        TypeRewardAll.GOLD,
        TypeRewardAll.HEXTECH_KEY_PIECE,
        TypeRewardAll.HEXTECH_KEY,
        TypeRewardAll.HEXTECH_CHEST,
        TypeRewardAll.EASTER_EGG,
        TypeRewardAll.X_SAPPHIRE,
        TypeRewardAll.OVERLOAD_BALL,
        TypeRewardAll.BOSS_RUSH_COIN,
    ];

    public static Dictionary<int, int> Totals() => UnnamedResources.ToDictionary(static id => (int)id, Rewards.Owned);

    /// <summary>Returns all current values by their short names.</summary>
    public static IEnumerable<(string Name, JsonNode? Value)> Snapshot() =>
        Groups.Select(static entry => (entry.Key, Read(entry.Value)));

    static JsonNode? Read(Group group) =>
        group.IsList ? new JsonArray([.. group.Rows.Select(Read)]) : Read(group.Rows[0]);

    static JsonNode? Read(Row row)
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
    public static bool Write(string name, JsonElement value, ProfileCacheConfig config)
    {
        if (!Groups.TryGetValue(name, out Group? group))
            return false;
        if (!config.Takes(name))
            return true;
        if (!group.IsList)
            Write(group.Rows[0], value);
        else if (value.ValueKind == JsonValueKind.Array)
        {
            foreach (JsonElement entry in value.EnumerateArray())
            {
                if (FindRow(group, entry) is { } row)
                    Write(row, entry);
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

    static void Write(Row row, JsonElement entry)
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
