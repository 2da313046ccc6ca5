using System.Globalization;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Describes a logged change in words that the server's owner understands. The same short field name can mean something
/// else in another change.
/// </summary>
static class ChangeFormatter
{
    const int MaxValueLength = 60;

    sealed record Word(string Name, Func<int, string>? Read = null);

    static Word As<T>(string name)
        where T : struct, Enum => new(name, GameNames.Of<T>);

    /// <summary>
    /// Fields that a reader does not need: ids that link log entries, and values that another field expresses better.
    /// </summary>
    static readonly Word Hidden = new("");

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
        ["sr"] = new("source"),
        ["qi"] = new("quest"),
        ["st"] = new("ship", GameNames.Ship),
        ["di"] = new("drone", GameNames.Drone),
        ["ei"] = As<ExpertItemId>("item"),
        ["tg"] = As<TypeRewardAll>("what"),
        ["at"] = As<ClanAidType>("what"),
        ["pt"] = As<PVPType>("in"),
        ["es"] = As<EventCoinSource>("source"),
        ["ssr"] = As<TransactionSource>("source"),
        ["ut"] = As<SkinUnlockType>("by"),
        ["du"] = As<DroneUnlockType>("by"),
        ["bt"] = Hidden,
        ["td"] = Hidden,
        ["tr"] = Hidden,
        ["pa"] = Hidden,
        ["vt"] = Hidden,
        ["vw"] = Hidden,
        ["clt"] = Hidden,
    };

    static readonly Dictionary<(string Change, string Name), Word> Special = new()
    {
        [("ObtainCrystal", "sr")] = As<CollectCrystal>("source"),
        [("SpendCrystal", "sr")] = As<SpendCrystal>("for"),
        [("ObtainPiece", "sr")] = As<PieceSource>("source"),
        [("SpendPiece", "sr")] = As<PieceSource>("for"),
        [("ObtainChest", "sr")] = As<CollectChest>("source"),
        [("ObtainChest", "ct")] = As<TypeChest>("what"),
        [("OpenChest", "ct")] = As<TypeChest>("what"),
        [("OpenChestSS", "ct")] = As<TypeChest>("what"),
        [("BuyChest", "ct")] = As<TypeChest>("what"),
        [("OpenChest", "sr")] = As<TypeOpenChest>("by"),
        [("OpenChestSS", "sr")] = As<TypeOpenChest>("by"),
        [("ObtainTalent", "ti")] = As<TalentID>("talent"),
        [("ObtainTalent", "sr")] = As<TalentSource>("source"),
        [("ObtainPilot", "pi")] = new("pilot", GameNames.Pilot),
        [("ObtainPilot", "sr")] = new(
            "source",
            static source =>
                (PilotSource)source switch
                {
                    PilotSource.Handle => "gift",
                    PilotSource.Mini => "mini event",
                    _ => GameNames.Of<PilotSource>(source),
                }
        ),
        [("ObtainExpertItem", "sr")] = As<ItemSource>("source"),
        [("SendSaveData", "sr")] = As<SendSaveReason>("because of"),
        [("GetSaveData", "sr")] = new(
            "taken",
            static reason => (GetSaveReason)reason == GetSaveReason.UserAccepts ? "by choice" : "by itself"
        ),
        [("UnlockShip", "rt")] = As<ResourceType>("for"),
        [("UnlockDrone", "rt")] = As<ResourceType>("for"),
        [("UpgradeDrone", "rt")] = As<ResourceType>("for"),
        [("UpgradeShipSkin", "ss")] = new("firepower"),
        [("UpgradeDroneSkin", "ds")] = new("firepower"),
        [("SpinEndGame", "st")] = new("wheel"),
        [("PlayEndless", "w")] = new("wave"),
        [("EvolveShip", "se")] = new("stage"),
        [("IapDone", "it")] = Hidden,
        [("IapDone", "co")] = Hidden,
        [("PlayBoss", "bo")] = As<PlayBossType>("in"),
        [("Dif", "dt")] = new("to"),
    };

    /// <summary>The values come from a game and may be of any kind.</summary>
    public static string Of(string change, JsonElement values)
    {
        JsonProperty[] all = [.. values.EnumerateObject()];
        // The transaction (ssr) names its source more exactly, so it replaces the general source (sr) where it is set.
        bool hasTransaction = Array.Exists(
            all,
            static property =>
                property.Name == "ssr"
                && property.Value.ValueKind == JsonValueKind.Number
                && property.Value.TryGetInt32(out int source)
                && source != 0
        );
        string hidden = hasTransaction ? "sr" : "ssr";
        return string.Join(
            ", ",
            all.Where(property => property.Name != hidden)
                .Select(property => Of(change, property))
                .Where(static words => words != "")
                .Distinct()
        );
    }

    static string Of(string change, JsonProperty property)
    {
        Word word =
            Special.GetValueOrDefault((change, property.Name))
            ?? Words.GetValueOrDefault(property.Name)
            ?? new(property.Name);
        if (word == Hidden)
            return "";
        JsonElement value = property.Value;
        if (property.Name == "rp" && value.ValueKind == JsonValueKind.Object)
            return string.Join(", ", value.EnumerateObject().Select(RewardOf));
        string text =
            word.Read != null && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number)
                ? word.Read(number)
                : value.ToString();
        return text is "" or "none" ? "" : $"{word.Name} {Shorten(text, MaxValueLength)}";
    }

    /// <summary>Describes a reward, which is stored as its id and its amount.</summary>
    static string RewardOf(JsonProperty reward)
    {
        bool hasId = int.TryParse(reward.Name, CultureInfo.InvariantCulture, out int id);
        return $"{reward.Value} {(hasId ? GameNames.Of<TypeRewardAll>(id) : reward.Name)}";
    }

    public static string Shorten(string value, int maxLength) =>
        value.Length <= maxLength ? value : value[..maxLength] + "…";
}
