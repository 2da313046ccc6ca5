namespace Vantorix.Server;

/// <summary>A player's report about another player, for the operator.</summary>
public sealed class PlayerComplaint
{
    public DateTime At;
    public string About = "";
    public string Source = "";
    public int[] Reasons = [];

    /// <summary>What the reported player has said in the world and clan channels, as recorded by the server.</summary>
    public SaidLine[] Heard = [];

    /// <summary>Private messages between the two, as sent by the reporting player. They prove nothing.</summary>
    public SaidLine[] Told = [];

    /// <summary>Returns all reports with the ids of the players who made them, newest first.</summary>
    public static IEnumerable<(string By, PlayerComplaint What)> All(Store store) =>
        store
            .All<PlayerComplaint>()
            .Select(static report => (report.Id[(report.Id.LastIndexOf('/') + 1)..], report.Record))
            .OrderByDescending(static report => report.Record.At);
}

/// <summary>Each player has one report about each other player. A new one replaces it.</summary>
sealed class ComplaintRequests(Store store, PlayerCards cards, ServerClock clock, ChatChannels talks, ClanBook clans)
    : Requests
{
    const int MaxSourceLength = 30;
    const int MaxLineLength = 500;

    public UserReportOthersRespone Report(Call call, UserReportOthersRequest request)
    {
        bool isValid =
            request.victimId != call.Id
            && cards.Find(request.victimId) != null
            && request.reasons.Length == UserReportOthersRequest.Reasons
            && request.reasons.All(static reason => reason is 0 or 1)
            && request.reasons.Contains(1);
        if (!isValid)
            throw new Refusal(ReplyStatus.Refused);
        store.Put(
            $"{request.victimId}/{call.Id}",
            new PlayerComplaint
            {
                At = clock.UtcNow,
                About = request.victimId,
                Source = PlayerCards.CleanName(request.source, MaxSourceLength),
                Reasons = request.reasons,
                Heard = PublicMessagesOf(request.victimId, call.Id),
                Told =
                [
                    .. request
                        .talk.Where(line => line.by == call.Id || line.by == request.victimId)
                        .TakeLast(UserReportOthersRequest.MostLines)
                        .Select(Clean),
                ],
            }
        );
        return new();
    }

    SaidLine[] PublicMessagesOf(string victim, string listener)
    {
        IEnumerable<ChatReceipt> lines = talks.In(ChatChannels.World);
        if (clans.Find(clans.GetMate(listener).member.clanId) is { } clan)
            lines = lines.Concat(talks.In(ChatChannels.ChannelOf(clan)));
        return
        [
            .. lines
                .Where(line => line.fK == victim)
                .OrderBy(static line => line.ti)
                .TakeLast(UserReportOthersRequest.MostLines)
                .Select(static line => new SaidLine
                {
                    by = line.fK,
                    time = line.ti,
                    text = line.t,
                }),
        ];
    }

    static SaidLine Clean(SaidLine line) =>
        new()
        {
            by = line.by,
            time = line.time,
            text = PlayerCards.CleanMessage(line.text, MaxLineLength),
        };
}
