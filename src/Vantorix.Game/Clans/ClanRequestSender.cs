namespace Vantorix.Game;

/// <summary>
/// Sends requests to the clan server. If something goes wrong, the callbacks get a text that explains it to the player.
/// </summary>
public sealed class ClanRequestSender<TReply> : ClanRequestBehaviour<ClanBaseRequest, TReply>
    where TReply : ClanBaseResponse
{
    /// <param name="failed">Called if there is no reply, or if the server cannot process the request.</param>
    /// <param name="refused">Called if the server refuses the request; null to call <paramref name="failed"/>.</param>
    public void Send(
        ClanRequest<TReply> request,
        Action<TReply>? done,
        Action<string>? failed,
        Action<string>? refused
    ) =>
        SendRequest(
            request,
            reply =>
            {
                if (reply == null)
                {
                    failed?.Invoke(Localize("msg_check_internet"));
                    return;
                }
                if (reply.Status == (int)ClanStatusCode.Ok)
                {
                    ClanReports.ReportAccepted(request);
                    done?.Invoke(reply);
                    return;
                }
                // With a wrong password, the server has not even looked at the request.
                bool isRefused = reply.Status != ReplyStatus.WrongPassword;
                Action<string>? callback = isRefused && refused != null ? refused : failed;
                callback?.Invoke(GameRequests.ClanRefusalText((ClanStatusCode)reply.Status));
            }
        );
}

public partial class GameRequests
{
    /// <summary>Sends a request to the clan server.</summary>
    /// <param name="failed">Called with a text for the player if there is no reply.</param>
    /// <param name="refused">The same for a refusal; null to call <paramref name="failed"/> then, too.</param>
    public static void SendClanRequest<TReply>(
        ClanRequest<TReply> request,
        Action<TReply>? done = null,
        Action<string>? failed = null,
        Action<string>? refused = null
    )
        where TReply : ClanBaseResponse =>
        GetOrAddBehaviour<ClanRequestSender<TReply>>().Send(request, done, failed, refused);

    public static string ClanRefusalText(ClanStatusCode status) =>
        Localize(
            status switch
            {
                ClanStatusCode.InvalidRequest => "res_stt03",
                ClanStatusCode.NotInClan => "res_stt04",
                ClanStatusCode.NotAllowed => "res_stt05",
                ClanStatusCode.LeaderCannotLeave => "res_stt06",
                ClanStatusCode.ReachedLimit => "res_stt08",
                ClanStatusCode.BossNotOpen => "res_stt23",
                ClanStatusCode.BossOngoing => "res_stt21",
                ClanStatusCode.InvalidBossTime => "res_stt22",
                ClanStatusCode.ClanAlreadyInBattle => "clan_war_taken",
                ClanStatusCode.TooManyJoinRequests => "res_stt31",
                ClanStatusCode.ConditionsNotMet => "clan_condition_lacks",
                ClanStatusCode.PlayerNotFound => "res_stt15",
                ClanStatusCode.AidNotClaimed => "res_stt29",
                ClanStatusCode.AidAlreadyGiven => "res_stt26",
                ClanStatusCode.AlreadyInClan => "res_stt13",
                ClanStatusCode.ClanNameTaken => "res_stt14",
                ClanStatusCode.NotEnoughGold => "res_stt16",
                ClanStatusCode.ClanNotFound => "res_stt17",
                ClanStatusCode.ClanIsFull => "res_stt19",
                _ => "res_stt02",
            }
        );
}
