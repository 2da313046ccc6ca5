using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Switches by which the server's operator turns features off for everybody: 0 is off. Features that he does not list
/// are on.
/// </summary>
public sealed class FeatureSwitches
{
    [JsonPropertyName("isEvent")]
    [Switch]
    public int Events = 1;

    [JsonPropertyName("isMessage")]
    [Switch]
    public int OperatorNotices = 1;

    [JsonPropertyName("isGiveForAllUser")]
    [Switch]
    public int GiftsForEverybody = 1;

    [JsonPropertyName("isBestSale")]
    [Switch]
    public int BigSales = 1;

    [JsonPropertyName("isLiveOps")]
    [Switch]
    public int LiveOffers = 1;

    [JsonPropertyName("isGiveByCheck")]
    [Switch]
    public int ShipRental = 1;

    [JsonPropertyName("isBossMode")]
    [Switch]
    public int BossMode = 1;

    [JsonPropertyName("isClan")]
    [Switch]
    public int Clans = 1;

    [JsonPropertyName("isPvp")]
    [Switch]
    public int Matches = 1;

    [JsonPropertyName("isChat")]
    [Switch]
    public int Chat = 1;

    [JsonPropertyName("isTypedChat")]
    [Switch]
    public int TypedChat = 1;

    [JsonPropertyName("isMail")]
    [Switch]
    public int Mail = 1;

    /// <summary>
    /// Returns the features that are closed for everybody, as the flags that also close them for a single player. The
    /// other switches are missing here, because nobody can be banned from events, offers and modes.
    /// </summary>
    public ClosableFeatures GetClosedFeatures() =>
        GetFeaturesIfOff(Clans, ClosableFeatures.clan)
        | GetFeaturesIfOff(Matches, ClosableFeatures.pvp)
        | GetFeaturesIfOff(Chat, ClosableFeatures.chat | ClosableFeatures.typedChat)
        | GetFeaturesIfOff(TypedChat, ClosableFeatures.typedChat)
        | GetFeaturesIfOff(Mail, ClosableFeatures.mail);

    static ClosableFeatures GetFeaturesIfOff(int featureSwitch, ClosableFeatures features) =>
        featureSwitch == 0 ? features : ClosableFeatures.none;
}
