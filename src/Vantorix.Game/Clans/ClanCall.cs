/*
 * Sends a clan request and splits the result in two: AskClan obtains a sender for the reply type,
 * and its Send passes a reply with status OK to one callback and turns anything else into
 * localized text for the other.
 */
namespace Vantorix.Game;

/// <summary>Asks the clan server. A "no" comes back in words for the player.</summary>
public sealed class ClanCall<TReply> : ClanRequestBehaviour<ClanBaseRequest, TReply> where TReply : ClanBaseResponse
{
    public void Send(ClanRequest<TReply> request, Action<TReply>? done, Action<string>? failed) => Ask(request, reply =>
    {
        // A null reply fails this pattern too, so the other branch must test for null before it
        // reads the status.
        if (reply is { status: (int)ClanStt.OK })
            done?.Invoke(reply);
        else
            failed?.Invoke(reply == null ? LocalizationManager.Instance.GetLocalizedValue("msg_check_internet") : QuesselRequestBehaviour.ConvertClanSttToString((ClanStt)reply.status));
    });
}

public partial class QuesselRequestBehaviour
{
    /// <summary>
    /// Either callback may be left out; that outcome then passes silently.
    /// </summary>
    public static void AskClan<TReply>(ClanRequest<TReply> request, Action<TReply>? done = null, Action<string>? failed = null) where TReply : ClanBaseResponse =>
        Sender<ClanCall<TReply>>().Send(request, done, failed);

    /// <summary>
    /// Statuses not listed here share res_stt02, so a newly added one still gets a key, while
    /// CLAN_IS_FULL, for example, gives res_stt19.
    /// </summary>
    public static string ConvertClanSttToString(ClanStt status) => LocalizationManager.Instance.GetLocalizedValue(status switch
    {
        ClanStt.INVALID_PARAM => "res_stt03",
        ClanStt.USER_NOT_JOIN_CLAN => "res_stt04",
        ClanStt.FORBIDDEN_ACCESS => "res_stt05",
        ClanStt.LEADER_SHALL_NOT_LEAVE => "res_stt06",
        ClanStt.REACHED_LIMIT => "res_stt08",
        ClanStt.NEED_CLAIM_OLD_AID => "res_stt29",
        ClanStt.AID_HAD_BEEN_APPROVED => "res_stt26",
        ClanStt.USER_HAD_JOINED_CLAN => "res_stt13",
        ClanStt.CLAN_EXISTED => "res_stt14",
        ClanStt.NOT_ENOUGH_GOLD => "res_stt16",
        ClanStt.CLAN_NOT_EXIST => "res_stt17",
        ClanStt.CLAN_IS_FULL => "res_stt19",
        _ => "res_stt02",
    });
}
