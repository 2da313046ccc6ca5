/*
 * Turns one JSON text from the server into a call on the friend, invitation, chat or clan code.
 * HandleMessage reads the number in "c", offers the message to pendingRequests, then picks a case
 * by that number and deserializes the same JSON into the type its handler takes. Private messages
 * and friend status use the strict options, so an incomplete one throws before its handler can
 * change or save anything.
 */
using System.Text.Json;

namespace Vantorix.Game;

// Passes each message of the server to the method that handles it.
public sealed partial class SocialConnection
{
    /// <summary>
    /// Used for messages that are saved. It refuses those without a name, because a chat with them could not be opened
    /// again.
    /// </summary>
    static readonly JsonSerializerOptions StrictJsonOptions = new()
    {
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    void HandleMessage(string data)
    {
        using JsonDocument message = JsonDocument.Parse(data);
        int code = message.RootElement.GetProperty("c").GetInt32();
        // Answers such as Result or PlayersFound have no case below, so only this call can pass
        // them on. The element dies with the document when this method returns, so a callback must
        // deserialize what it wants to keep.
        pendingRequests.HandleResponse(code, message.RootElement);
        switch (code)
        {
            case SocialProtocol.MatchInvitation:
                HandleInvitation(message.Deserialize<MatchInvitationMessage>()!);
                break;
            case SocialProtocol.InvitationAccepted:
                HandleAcceptedInvitation(message.Deserialize<MatchInvitationMessage>()!);
                break;
            case SocialProtocol.InvitationEnded:
                HandleEndedInvitation(message.Deserialize<InvitationEndedMessage>()!);
                break;
            case SocialProtocol.FollowLists:
                ReceiveFollowLists(message.Deserialize<FollowListsMessage>()!);
                break;
            case SocialProtocol.Followed:
                ReceiveFollower(message.Deserialize<FriendStatusMessage>()!);
                break;
            case SocialProtocol.FriendStatus:
                ReceiveFriendStatus(message.Deserialize<FriendStatusMessage>(StrictJsonOptions)!);
                break;
            case SocialProtocol.PrivateMessage:
                ReceivePrivateMessage(message.Deserialize<ChatMessage>(StrictJsonOptions)!);
                break;
            case SocialProtocol.OwnMessage:
                ReceiveOwnMessage(message.Deserialize<ChatMessage>(StrictJsonOptions)!);
                break;
            // ReceiveReadMark uses only the sender's id and the time, so a missing name does no
            // harm here.
            case SocialProtocol.ChatReadElsewhere:
                ReceiveReadMark(message.Deserialize<ChatMessage>()!);
                break;
            case SocialProtocol.NotDelivered:
                ReceiveUndelivered(message.Deserialize<ChatMessage>()!);
                break;
            case SocialProtocol.ClanMessage:
                PublicChat.Clan.Receive([message.Deserialize<ChatMessage>()!]);
                break;
            case SocialProtocol.ClanChatHistory:
                PublicChat.Clan.Receive(message.Deserialize<ChatHistoryMessage>()!.Messages, isWholeHistory: true);
                break;
            // Both codes carry a list, but only the history replaces what is held. With 60
            // messages held, 2 new ones push out the oldest 2.
            case SocialProtocol.WorldChatHistory or SocialProtocol.NewWorldMessages:
                PublicChat.Global.Receive(
                    message.Deserialize<ChatHistoryMessage>()!.Messages,
                    isWholeHistory: code == SocialProtocol.WorldChatHistory
                );
                break;
            case SocialProtocol.ClanChanged:
                ClanChangedMessage changed = message.Deserialize<ClanChangedMessage>()!;
                OwnClan.ApplyChange(changed.ClanName, changed.ClanEmblem);
                break;
            // Only sets a flag; no handler runs and no signal is raised here.
            case SocialProtocol.ClanBattleChanged:
                hasClanBattleNews = true;
                break;
        }
    }
}
