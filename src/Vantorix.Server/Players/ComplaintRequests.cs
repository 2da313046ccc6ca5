/*
 * Takes one player's report about another and keeps it in the store for later reading. Report
 * checks the request, gathers the server's own record of public chat through PublicMessagesOf,
 * adds the private lines sent with the request after Clean has limited them, and writes everything
 * as one record. The record's key joins both player ids, and All splits that key again to tell who
 * reported, because the record itself holds only the reported player's id.
 */
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A player's report about another player, for the operator.</summary>
public sealed class PlayerComplaint
{
    public DateTime At;

    [JsonPropertyName("About")]
    public string ReportedPlayerId = "";

    [JsonPropertyName("Source")]
    public string ScreenName = "";
    /// <summary>
    /// One entry per possible reason, each 0 or 1, with at least one 1, as Report checks before
    /// storing.
    /// </summary>
    public int[] Reasons = [];

    /// <summary>What the reported player has said in the world and clan channels, as recorded by the server.</summary>
    [JsonPropertyName("Heard")]
    public ReportedChatLine[] PublicMessages = [];

    /// <summary>Private messages between the two, as sent by the reporting player. They prove nothing.</summary>
    [JsonPropertyName("Told")]
    public ReportedChatLine[] PrivateMessages = [];

    /// <summary>Returns all reports with the ids of the players who made them, newest first.</summary>
    public static IEnumerable<(string By, PlayerComplaint What)> All(Store store) =>
        store
            .All<PlayerComplaint>()
            .Select(static report => (report.Id[(report.Id.LastIndexOf('/') + 1)..], report.Record))
            .OrderByDescending(static report => report.Record.At);
}

/// <summary>Each player has one report about each other player. A new one replaces it.</summary>
sealed class ComplaintRequests(
    Store store,
    PlayerCards cards,
    ServerClock clock,
    ChatChannels talks,
    ClanRegistry clans
) : RequestGroup
{
    /// <summary>
    /// Counted in visible letters, not chars, as is the limit below.
    /// </summary>
    const int MaxSourceLength = 30;
    const int MaxLineLength = 500;

    public ReportPlayerResponse Report(Call call, ReportPlayerRequest request)
    {
        // The length is checked too, since an array that is too short could still pass the last
        // two tests. All zeros are refused, because a report needs a reason.
        bool isValid =
            request.ReportedPlayerId != call.PlayerId
            && cards.Find(request.ReportedPlayerId) != null
            && request.Reasons.Length == ReportPlayerRequest.ReasonCount
            && request.Reasons.All(static reason => reason is 0 or 1)
            && request.Reasons.Contains(1);
        if (!isValid)
            throw new Refusal(ReplyStatus.Refused);
        // The reporter's id must stay last in the key, because All reads what follows the last
        // slash: "abcd/wxyz" was sent by wxyz. Private lines are filtered before the last ones are
        // taken, so that lines from third players don't use up the limit.
        store.Put(
            $"{request.ReportedPlayerId}/{call.PlayerId}",
            new PlayerComplaint
            {
                At = clock.UtcNow,
                ReportedPlayerId = request.ReportedPlayerId,
                ScreenName = PlayerCards.CleanName(request.ScreenName, MaxSourceLength),
                Reasons = request.Reasons,
                PublicMessages = PublicMessagesOf(request.ReportedPlayerId, call.PlayerId),
                PrivateMessages =
                [
                    .. request
                        .ChatLines.Where(line =>
                            line.SenderId == call.PlayerId || line.SenderId == request.ReportedPlayerId
                        )
                        .TakeLast(ReportPlayerRequest.MaxChatLines)
                        .Select(Clean),
                ],
            }
        );
        return new();
    }

    /// <summary>
    /// Only the listener's clan channel is searched, so what the other player wrote in a different
    /// clan is left out.
    /// </summary>
    ReportedChatLine[] PublicMessagesOf(string victim, string listener)
    {
        IEnumerable<ChatMessage> lines = talks.MessagesIn(ChatChannels.World);
        if (clans.Find(clans.GetMate(listener).Member.ClanId) is { } clan)
            lines = lines.Concat(talks.MessagesIn(ChatChannels.ChannelOf(clan)));
        // Concat puts all clan lines after the world lines, so they must be sorted before the last
        // ones are taken. With world times 1 and 9, clan times 2 and 5 and a limit of two, this
        // keeps 5 and 9 instead of 2 and 5.
        return
        [
            .. lines
                .Where(line => line.SenderId == victim)
                .OrderBy(static line => line.Time)
                .TakeLast(ReportPlayerRequest.MaxChatLines)
                .Select(static line => new ReportedChatLine
                {
                    SenderId = line.SenderId,
                    Time = line.Time,
                    Text = line.Text,
                }),
        ];
    }

    /// <summary>
    /// Sender and time stay as the reporting player's game sent them; only the text is cleaned and
    /// shortened.
    /// </summary>
    static ReportedChatLine Clean(ReportedChatLine line) =>
        new()
        {
            SenderId = line.SenderId,
            Time = line.Time,
            Text = PlayerCards.CleanMessage(line.Text, MaxLineLength),
        };
}
