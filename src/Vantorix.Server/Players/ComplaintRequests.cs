namespace Vantorix.Server;

/// <summary>What somebody has said about somebody else, for whoever looks after the players.</summary>
public sealed class PlayerComplaint
{
    public DateTime At;
    public string About = "", Source = "";
    public int[] Reasons = [];
}

/// <summary>One complaint of each player about each other one: the last one counts.</summary>
sealed class ComplaintRequests(Store store, PlayerCards cards, ServerClock clock) : Requests
{
    const int LongestSource = 30;

    public UserReportOthersRespone Report(Call call, UserReportOthersRequest request)
    {
        bool isSound = request.victimId != call.Id && cards.Find(request.victimId) != null && request.reasons.Length == UserReportOthersRequest.Reasons
            && request.reasons.All(static reason => reason is 0 or 1) && request.reasons.Contains(1);
        if (!isSound)
            throw new Refusal(ReplyStatus.Refused);
        store.Put($"{request.victimId}/{call.Id}", new PlayerComplaint { At = clock.UtcNow, About = request.victimId, Source = PlayerCards.Clean(request.source, LongestSource), Reasons = request.reasons });
        return new();
    }
}
