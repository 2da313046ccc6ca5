using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A player's report about another player, for the operator.</summary>
[StoredAs("PlayerComplaint")]
public sealed class AbuseReport
{
    public DateTime At;

    [JsonPropertyName("About")]
    public string ReportedPlayerId = "";

    /// <summary>The screen from which the report was sent.</summary>
    [JsonPropertyName("Source")]
    public string SourceScreen = "";

    /// <summary>For each possible reason, 1 if it was given, and 0 otherwise.</summary>
    public int[] Reasons = [];

    /// <summary>What the reported player has said in the world and clan channels, as recorded by the server.</summary>
    [JsonPropertyName("Heard")]
    public ReportedMessage[] PublicMessages = [];

    /// <summary>Private messages between the two, as sent by the reporting player. They prove nothing.</summary>
    [JsonPropertyName("Told")]
    public ReportedMessage[] PrivateMessages = [];

    /// <summary>Each player has one report about each other player, so the key consists of both ids.</summary>
    internal static string GetKey(string reportedId, string reporterId) => $"{reportedId}/{reporterId}";

    static string GetReporterId(string key) => key.Split('/')[^1];

    /// <summary>Returns all reports with the ids of the players who made them, newest first.</summary>
    public static IEnumerable<(string ReporterId, AbuseReport Report)> GetAll(Store store) =>
        store
            .GetAll<AbuseReport>()
            .Select(static entry => (ReporterId: GetReporterId(entry.Id), Report: entry.Record))
            .OrderByDescending(static entry => entry.Report.At);
}

/// <summary>
/// Stores players' reports about each other. If somebody reports the same player again, only his last report is kept.
/// </summary>
sealed class AbuseReportRequests(
    Store store,
    PlayerCards cards,
    ServerClock clock,
    ChatChannels channels,
    ClanRegistry clans
) : RequestGroup
{
    const int MaxSourceLength = 30;
    const int MaxMessageLength = 500;

    public ReportPlayerResponse Report(Sender sender, ReportPlayerRequest request)
    {
        bool isValid =
            request.ReportedPlayerId != sender.PlayerId
            && cards.Find(request.ReportedPlayerId) != null
            && request.ReasonFlags.Length == ReportPlayerRequest.ReasonCount
            && request.ReasonFlags.All(static reason => reason is 0 or 1)
            && request.ReasonFlags.Contains(1);
        if (!isValid)
            throw new Refusal(ReplyStatus.Refused);
        store.Put(
            AbuseReport.GetKey(request.ReportedPlayerId, sender.PlayerId),
            new AbuseReport
            {
                At = clock.UtcNow,
                ReportedPlayerId = request.ReportedPlayerId,
                SourceScreen = PlayerCards.CleanName(request.ScreenName, MaxSourceLength),
                Reasons = request.ReasonFlags,
                PublicMessages = GetPublicMessages(request.ReportedPlayerId, sender.PlayerId),
                PrivateMessages =
                [
                    .. request
                        .ChatMessages.Where(message =>
                            message.SenderId == sender.PlayerId || message.SenderId == request.ReportedPlayerId
                        )
                        .TakeLast(ReportPlayerRequest.MaxChatMessages)
                        .Select(Clean),
                ],
            }
        );
        return new();
    }

    /// <summary>Returns what the reported player has written in the channels that the reporting one can read.</summary>
    ReportedMessage[] GetPublicMessages(string reportedId, string reporterId)
    {
        IEnumerable<ChatMessage> messages = channels.GetMessages(ChatChannels.World);
        if (clans.Find(clans.GetPlayer(reporterId).Member.ClanId) is { } clan)
            messages = messages.Concat(channels.GetMessages(ChatChannels.GetChannel(clan)));
        return
        [
            .. messages
                .Where(message => message.SenderId == reportedId)
                .OrderBy(static message => message.Time)
                .TakeLast(ReportPlayerRequest.MaxChatMessages)
                .Select(static message => new ReportedMessage
                {
                    SenderId = message.SenderId,
                    Time = message.Time,
                    Text = message.Text,
                }),
        ];
    }

    static ReportedMessage Clean(ReportedMessage message) =>
        new()
        {
            SenderId = message.SenderId,
            Time = message.Time,
            Text = PlayerCards.CleanMessage(message.Text, MaxMessageLength),
        };
}
