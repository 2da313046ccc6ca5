namespace Vantorix.Game;

/// <summary>Sends a request to the clan server. A refusal comes back as a text for the player.</summary>
public sealed class ClanRequestSender<TReply> : ClanRequestBehaviour<ClanBaseRequest, TReply>
    where TReply : ClanBaseResponse
{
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
                if (reply.status == (int)ClanStt.OK)
                {
                    ClanEvents.ReportAccepted(request);
                    done?.Invoke(reply);
                    return;
                }
                // A wrong password means that the request itself was never answered.
                bool isRefused = reply.status != ReplyStatus.WrongPassword;
                Action<string>? callback = isRefused ? refused ?? failed : failed;
                callback?.Invoke(GameRequests.ConvertClanSttToString((ClanStt)reply.status));
            }
        );
}

public partial class GameRequests
{
    /// <summary>
    /// Sends a request to the clan server. Without <paramref name="refused"/>, a refusal calls <paramref
    /// name="failed"/>, like a missing reply.
    /// </summary>
    public static void SendClanRequest<TReply>(
        ClanRequest<TReply> request,
        Action<TReply>? done = null,
        Action<string>? failed = null,
        Action<string>? refused = null
    )
        where TReply : ClanBaseResponse => Sender<ClanRequestSender<TReply>>().Send(request, done, failed, refused);

    public static string ConvertClanSttToString(ClanStt status) =>
        Localize(
            status switch
            {
                ClanStt.INVALID_PARAM => "res_stt03",
                ClanStt.USER_NOT_JOIN_CLAN => "res_stt04",
                ClanStt.FORBIDDEN_ACCESS => "res_stt05",
                ClanStt.LEADER_SHALL_NOT_LEAVE => "res_stt06",
                ClanStt.REACHED_LIMIT => "res_stt08",
                ClanStt.NOT_IN_BOSS_TIME => "res_stt23",
                ClanStt.BOSS_ONGOING => "res_stt21",
                ClanStt.BOSS_TIME_INVALID => "res_stt22",
                ClanStt.CLAN_HAD_OTHER_PVP_MATCH => "clan_war_taken",
                ClanStt.REACHED_MAX_CLAN_REQUEST => "res_stt31",
                ClanStt.NOT_ENOUGH_CONDITION => "clan_condition_lacks",
                ClanStt.USER_NOT_FOUND => "res_stt15",
                ClanStt.NEED_CLAIM_OLD_AID => "res_stt29",
                ClanStt.AID_HAD_BEEN_APPROVED => "res_stt26",
                ClanStt.USER_HAD_JOINED_CLAN => "res_stt13",
                ClanStt.CLAN_EXISTED => "res_stt14",
                ClanStt.NOT_ENOUGH_GOLD => "res_stt16",
                ClanStt.CLAN_NOT_EXIST => "res_stt17",
                ClanStt.CLAN_IS_FULL => "res_stt19",
                _ => "res_stt02",
            }
        );
}
