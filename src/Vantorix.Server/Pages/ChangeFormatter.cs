using System.Globalization;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Describes a logged change to a player's possessions in words that the server's operator understands. Games log each
/// change with fields whose names are very short. The tables below translate them.
/// </summary>
static class ChangeFormatter
{
    const int MaxValueLength = 60;

    // Short field names that are treated in a special way.
    const string SourceField = "sr";
    const string TransactionField = "ssr";
    const string RewardsField = "rp";

    /// <summary>How a field is shown.</summary>
    /// <param name="Name">What the field is called here.</param>
    /// <param name="Read">Returns what a value stands for, if the game stores a number instead of a name.</param>
    sealed record Word(string Name, Func<int, string>? Read = null);

    /// <summary>Returns a word for a field whose values are members of an enum.</summary>
    static Word CreateEnumWord<T>(string name)
        where T : struct, Enum => new(name, GameNames.GetName<T>);

    /// <summary>
    /// For fields that a reader does not need: ids that link log entries, and values that another field expresses
    /// better.
    /// </summary>
    static readonly Word Hidden = new("");

    /// <summary>What a short field name means in most changes.</summary>
    static readonly Dictionary<string, Word> Words = new()
    {
        ["am"] = new("amount"),
        ["ta"] = new("then"),
        ["gm"] = new("mode"),
        ["w"] = new("won"),
        ["lv"] = new("level"),
        ["c"] = new("level"),
        ["ld"] = new("difficulty"),
        ["cr"] = new("crystals"),
        ["cp"] = new("power"),
        ["pc"] = new("pieces"),
        ["sk"] = new("product"),
        ["vl"] = new("VIP"),
        ["vp"] = new("VIP points"),
        ["dy"] = new("day"),
        ["en"] = new("event"),
        ["rk"] = new("place"),
        ["sp"] = new("firepower"),
        ["sb"] = new("weapon limit"),
        ["si"] = new("skin"),
        [SourceField] = new("source"),
        ["qi"] = new("quest"),
        ["st"] = new("ship", GameNames.GetShipName),
        ["di"] = new("drone", GameNames.GetDroneName),
        ["ei"] = CreateEnumWord<ExpertItemId>("item"),
        ["tg"] = CreateEnumWord<RewardType>("what"),
        ["at"] = CreateEnumWord<ClanAidType>("what"),
        ["pt"] = CreateEnumWord<MatchKind>("in"),
        ["es"] = CreateEnumWord<EventCoinSource>("source"),
        [TransactionField] = CreateEnumWord<TransactionSource>("source"),
        ["ut"] = CreateEnumWord<SkinUnlockType>("by"),
        ["du"] = CreateEnumWord<DroneUnlockType>("by"),
        ["bt"] = Hidden,
        ["td"] = Hidden,
        ["tr"] = Hidden,
        ["pa"] = Hidden,
        ["vt"] = Hidden,
        ["vw"] = Hidden,
        ["clt"] = Hidden,
    };

    /// <summary>What a short field name means in one kind of change, if this differs from the table above.</summary>
    static readonly Dictionary<(string Change, string Name), Word> WordsByChangeAndField = new()
    {
        [("ObtainCrystal", "sr")] = CreateEnumWord<CrystalSource>("source"),
        [("SpendCrystal", "sr")] = CreateEnumWord<CrystalUse>("for"),
        [("ObtainPiece", "sr")] = CreateEnumWord<PieceSource>("source"),
        [("SpendPiece", "sr")] = CreateEnumWord<PieceSource>("for"),
        [("ObtainChest", "sr")] = CreateEnumWord<ChestSource>("source"),
        [("ObtainChest", "ct")] = CreateEnumWord<ChestType>("what"),
        [("OpenChest", "ct")] = CreateEnumWord<ChestType>("what"),
        [("OpenChestSS", "ct")] = CreateEnumWord<ChestType>("what"),
        [("BuyChest", "ct")] = CreateEnumWord<ChestType>("what"),
        [("OpenChest", "sr")] = CreateEnumWord<ChestOpening>("by"),
        [("OpenChestSS", "sr")] = CreateEnumWord<ChestOpening>("by"),
        [("ObtainTalent", "ti")] = CreateEnumWord<TalentId>("talent"),
        [("ObtainTalent", "sr")] = CreateEnumWord<TalentSource>("source"),
        [("ObtainPilot", "pi")] = new("pilot", GameNames.GetPilotName),
        [("ObtainPilot", "sr")] = new(
            "source",
            static source =>
                (PilotSource)source switch
                {
                    PilotSource.Handle => "gift",
                    PilotSource.Mini => "mini event",
                    _ => GameNames.GetName<PilotSource>(source),
                }
        ),
        [("ObtainExpertItem", "sr")] = CreateEnumWord<ItemSource>("source"),
        [("SendSaveData", "sr")] = CreateEnumWord<SaveUploadReason>("because of"),
        [("GetSaveData", "sr")] = new(
            "taken",
            static reason =>
                (SaveReplacementReason)reason == SaveReplacementReason.ChosenByPlayer ? "by choice" : "by itself"
        ),
        [("UnlockShip", "rt")] = CreateEnumWord<ResourceType>("for"),
        [("UnlockDrone", "rt")] = CreateEnumWord<ResourceType>("for"),
        [("UpgradeDrone", "rt")] = CreateEnumWord<ResourceType>("for"),
        [("UpgradeShipSkin", "ss")] = new("firepower"),
        [("UpgradeDroneSkin", "ds")] = new("firepower"),
        [("SpinEndGame", "st")] = new("wheel"),
        [("PlayEndless", "w")] = new("wave"),
        [("EvolveShip", "se")] = new("stage"),
        // Games log the index of a golden ship, which starts at 0.
        [("HextechCraftShip", "st")] = new("ship", static index => GameNames.GetShipName(index + 1)),
        [("IapDone", "it")] = Hidden,
        [("IapDone", "co")] = Hidden,
        [("PlayBoss", "bo")] = CreateEnumWord<CrystalBossMode>("in"),
        [("Dif", "dt")] = new("to"),
    };

    /// <param name="change">Kind of the change, as the game calls it.</param>
    /// <param name="values">The logged fields. They come from a game, so their values may be of any kind.</param>
    public static string Describe(string change, JsonElement values)
    {
        JsonProperty[] fields = [.. values.EnumerateObject()];
        // Both fields tell where something came from. The transaction is more exact, but may be missing or 0.
        string hiddenField = Array.Exists(fields, IsTransaction) ? SourceField : TransactionField;
        return string.Join(
            ", ",
            fields
                .Where(field => field.Name != hiddenField)
                .Select(field => Describe(change, field))
                .Where(static description => description != "")
                .Distinct()
        );
    }

    /// <summary>Whether this field names a transaction. 0 stands for none.</summary>
    static bool IsTransaction(JsonProperty field) =>
        field.Name == TransactionField
        && field.Value.ValueKind == JsonValueKind.Number
        && field.Value.TryGetInt32(out int transaction)
        && transaction != 0;

    /// <summary>Returns an empty text for a field that is not shown.</summary>
    static string Describe(string change, JsonProperty field)
    {
        Word word =
            WordsByChangeAndField.GetValueOrDefault((change, field.Name))
            ?? Words.GetValueOrDefault(field.Name)
            ?? new(field.Name);
        if (word == Hidden)
            return "";
        JsonElement value = field.Value;
        if (field.Name == RewardsField && value.ValueKind == JsonValueKind.Object)
            return string.Join(", ", value.EnumerateObject().Select(DescribeReward));
        string text = value.ToString();
        if (word.Read != null && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number))
            text = word.Read(number);
        return text is "" or "none" ? "" : $"{word.Name} {Shorten(text, MaxValueLength)}";
    }

    /// <summary>Describes a reward, which is stored as its id and its amount.</summary>
    static string DescribeReward(JsonProperty reward)
    {
        bool hasId = int.TryParse(reward.Name, CultureInfo.InvariantCulture, out int id);
        string name = hasId ? GameNames.GetName<RewardType>(id) : reward.Name;
        return $"{reward.Value} {name}";
    }

    public static string Shorten(string value, int maxLength) =>
        value.Length <= maxLength ? value : value[..maxLength] + "…";
}
