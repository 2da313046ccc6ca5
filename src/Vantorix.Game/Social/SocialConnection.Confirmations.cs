using System.Globalization;

namespace Vantorix.Game;

// Confirms private messages to the server, which then deletes its copy. So each message must be saved here first.
public sealed partial class SocialConnection
{
    /// <summary>
    /// Most messages that may wait until they are saved. During a long battle, the oldest are confirmed earlier,
    /// because the server keeps only ten unconfirmed messages per sender.
    /// </summary>
    const int MaxUnconfirmedMessages = 5;

    readonly Queue<ChatMessage> unconfirmedMessages = [];

    void QueueConfirmation(ChatMessage message) => unconfirmedMessages.Enqueue(message);

    /// <summary>Saving takes longer during a battle, and while the disk is full.</summary>
    void ConfirmSavedMessages()
    {
        // This game is about to restart and never saves again. The server sends unconfirmed messages once more then.
        if (!SaveData.CanWriteToDisk)
            return;
        bool areSaved = !SaveData.HasUnwrittenChanges && !SavedValues.CannotSave;
        int maxUnconfirmed = areSaved ? 0 : MaxUnconfirmedMessages;
        while (unconfirmedMessages.Count > maxUnconfirmed)
        {
            ChatMessage message = unconfirmedMessages.Dequeue();
            Send(
                new(
                    SocialProtocol.ConfirmMessage,
                    PartnerId: message.SenderId,
                    Detail: message.Time.ToString(CultureInfo.InvariantCulture)
                )
            );
        }
    }
}
