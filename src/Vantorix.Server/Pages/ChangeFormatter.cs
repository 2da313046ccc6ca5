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

    /// <summary>
    /// How a field is shown. With the values, the labels form phrases such as "amount 50, then 1200".
    /// </summary>
    /// <param name="Text">What the field is called here.</param>
    /// <param name="Translate">Returns what a value stands for, if the game stores a number instead of a name.</param>
    sealed record FieldLabel(string Text, Func<int, string>? Translate = null);

    /// <summary>Returns a label for a field whose values are members of an enum.</summary>
    static FieldLabel CreateEnumLabel<T>(string name)
        where T : struct, Enum => new(name, GameNames.GetName<T>);

    /// <summary>
    /// For fields that a reader does not need: ids that link log entries, and values that another field expresses
    /// better.
    /// </summary>
    static readonly FieldLabel Hidden = new("");

    /// <summary>What a short field name means in most changes.</summary>
    static readonly Dictionary<string, FieldLabel> Labels = new()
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
        ["ei"] = CreateEnumLabel<ExpertItemId>("item"),
        ["tg"] = CreateEnumLabel<RewardType>("what"),
        ["at"] = CreateEnumLabel<ClanAidType>("what"),
        ["pt"] = CreateEnumLabel<MatchKind>("in"),
        ["es"] = CreateEnumLabel<EventCoinSource>("source"),
        [TransactionField] = CreateEnumLabel<TransactionSource>("source"),
        ["ut"] = CreateEnumLabel<SkinUnlockType>("by"),
        ["du"] = CreateEnumLabel<DroneUnlockType>("by"),
        ["bt"] = Hidden,
        ["td"] = Hidden,
        ["tr"] = Hidden,
        ["pa"] = Hidden,
        ["vt"] = Hidden,
        ["vw"] = Hidden,
        ["clt"] = Hidden,
    };

    /// <summary>What a short field name means in one kind of change, if this differs from the table above.</summary>
    static readonly Dictionary<(string Change, string Name), FieldLabel> LabelsByChangeAndField = new()
    {
        [("ObtainCrystal", SourceField)] = CreateEnumLabel<CrystalSource>("source"),
        [("SpendCrystal", SourceField)] = CreateEnumLabel<CrystalUse>("for"),
        [("ObtainPiece", SourceField)] = CreateEnumLabel<PieceSource>("source"),
        [("SpendPiece", SourceField)] = CreateEnumLabel<PieceSource>("for"),
        [("ObtainChest", SourceField)] = CreateEnumLabel<ChestSource>("source"),
        [("ObtainChest", "ct")] = CreateEnumLabel<ChestType>("what"),
        [("OpenChest", "ct")] = CreateEnumLabel<ChestType>("what"),
        [("OpenChestSS", "ct")] = CreateEnumLabel<ChestType>("what"),
        [("BuyChest", "ct")] = CreateEnumLabel<ChestType>("what"),
        [("OpenChest", SourceField)] = CreateEnumLabel<ChestOpening>("by"),
        [("OpenChestSS", SourceField)] = CreateEnumLabel<ChestOpening>("by"),
        [("ObtainTalent", "ti")] = CreateEnumLabel<TalentId>("talent"),
        [("ObtainTalent", SourceField)] = CreateEnumLabel<TalentSource>("source"),
        [("ObtainPilot", "pi")] = new("pilot", GameNames.GetPilotName),
        [("ObtainPilot", SourceField)] = new(
            "source",
            static source =>
                (PilotSource)source switch
                {
                    PilotSource.Handle => "gift",
                    PilotSource.Mini => "mini event",
                    _ => GameNames.GetName<PilotSource>(source),
                }
        ),
        [("ObtainExpertItem", SourceField)] = CreateEnumLabel<ItemSource>("source"),
        [("SendSaveData", SourceField)] = CreateEnumLabel<SaveUploadReason>("because of"),
        [("GetSaveData", SourceField)] = new(
            "taken",
            static reason =>
                (SaveReplacementReason)reason == SaveReplacementReason.ChosenByPlayer ? "by choice" : "by itself"
        ),
        [("UnlockShip", "rt")] = CreateEnumLabel<ResourceType>("for"),
        [("UnlockDrone", "rt")] = CreateEnumLabel<ResourceType>("for"),
        [("UpgradeDrone", "rt")] = CreateEnumLabel<ResourceType>("for"),
        [("UpgradeShipSkin", "ss")] = new("firepower"),
        [("UpgradeDroneSkin", "ds")] = new("firepower"),
        [("SpinEndGame", "st")] = new("wheel"),
        [("PlayEndless", "w")] = new("wave"),
        [("EvolveShip", "se")] = new("stage"),
        // Games log the index of a golden ship, which starts at 0.
        [("HextechCraftShip", "st")] = new("ship", static index => GameNames.GetShipName(index + 1)),
        [("IapDone", "it")] = Hidden,
        [("IapDone", "co")] = Hidden,
        [("PlayBoss", "bo")] = CreateEnumLabel<CrystalBossMode>("in"),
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
        FieldLabel label =
            LabelsByChangeAndField.GetValueOrDefault((change, field.Name))
            ?? Labels.GetValueOrDefault(field.Name)
            ?? new(field.Name);
        if (label == Hidden)
            return "";
        JsonElement value = field.Value;
        if (field.Name == RewardsField && value.ValueKind == JsonValueKind.Object)
            return string.Join(", ", value.EnumerateObject().Select(DescribeReward));
        string text = value.ToString();
        if (label.Translate != null && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number))
            text = label.Translate(number);
        return text is "" or "none" ? "" : $"{label.Text} {Shorten(text, MaxValueLength)}";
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
