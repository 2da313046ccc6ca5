using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// Private messages that one of a player's devices has not received yet. They include those that he has written on
/// another device. A device that stays away for a month is forgotten.
/// </summary>
[StoredAs("LetterBox")]
public sealed class PendingMessages
{
    const int MaxMessages = 50;
    const int MaxMessagesPerSender = 10;
    const int MaxDevices = 5;
    const int MaxAbsenceDays = 30;

    public sealed class KeptMessage
    {
        [JsonPropertyName("letter")]
        public ChatMessage Message = null!;

        /// <summary>Ids of the devices that have not received the message yet.</summary>
        [JsonPropertyName("due")]
        public List<string> PendingDeviceIds = [];

        /// <summary>
        /// Whether the message is on at least one of the player's devices. Messages that he has written always are. If
        /// the box is full, only such messages are removed.
        /// </summary>
        [JsonPropertyName("isHeard")]
        public bool IsOnAnyDevice;

        /// <summary>Whether the player has read the message on one of his devices.</summary>
        [JsonPropertyName("isRead")]
        public bool IsRead;
    }

    [JsonPropertyName("letters")]
    public List<KeptMessage> Messages = [];

    /// <summary>The day on which each of the player's devices was last online.</summary>
    [JsonPropertyName("devices")]
    public Dictionary<string, int> LastOnlineDayByDevice = [];

    /// <summary>
    /// Number of messages that each blocked player has written since this one was last online. They are not kept, but
    /// count towards the same limit as others. So the blocked player does not notice anything.
    /// </summary>
    [JsonPropertyName("unseen")]
    public Dictionary<string, int> BlockedMessageCounts = [];

    /// <summary>
    /// Whether the box accepts another message. Strangers can fill only half of it, however many ids they use. The rest
    /// is free for players whom the recipient follows.
    /// </summary>
    public bool HasRoomFor(string sender, bool isFollowed)
    {
        int maxMessages = isFollowed ? MaxMessages : MaxMessages / 2;
        int countFromSender = CountUndelivered(sender) + BlockedMessageCounts.GetValueOrDefault(sender);
        return CountUndelivered() < maxMessages && countFromSender < MaxMessagesPerSender;
    }

    /// <param name="sender">Counts only messages from this player, if it is set.</param>
    int CountUndelivered(string sender = "") =>
        Messages.Count(kept => !kept.IsOnAnyDevice && (sender == "" || kept.Message.SenderId == sender));

    /// <summary>Adds a message. Returns it with a unique time, by which games identify it.</summary>
    /// <param name="writtenOn">For the player's own messages: the device that has them already.</param>
    public ChatMessage Add(ChatMessage message, string? writtenOn = null)
    {
        while (Messages.Exists(kept => kept.Message.Time == message.Time))
            message = message with { Time = message.Time + 1 };
        Messages.Add(
            new()
            {
                Message = message,
                PendingDeviceIds = [.. LastOnlineDayByDevice.Keys.Where(device => device != writtenOn)],
                IsOnAnyDevice = writtenOn != null,
            }
        );
        Messages.RemoveAll(static kept => kept is { IsOnAnyDevice: true, PendingDeviceIds.Count: 0 });
        // Messages that no device has received are never removed.
        int oldestReceived = Messages.FindIndex(static kept => kept.IsOnAnyDevice);
        if (Messages.Count > MaxMessages && oldestReceived >= 0)
            Messages.RemoveAt(oldestReceived);
        return message;
    }

    /// <summary>
    /// Records that a device has come online, and returns the messages that it has not received yet. A new device gets
    /// those that no other one has received.
    /// </summary>
    public IEnumerable<KeptMessage> ConnectDevice(string device, int today)
    {
        BlockedMessageCounts.Clear();
        bool isNewDevice = !LastOnlineDayByDevice.ContainsKey(device);
        if (isNewDevice)
            Messages.FindAll(static kept => !kept.IsOnAnyDevice).ForEach(kept => kept.PendingDeviceIds.Add(device));
        LastOnlineDayByDevice[device] = today;
        ForgetOldDevices(today);
        return Messages.Where(kept => kept.PendingDeviceIds.Contains(device));
    }

    /// <summary>Keeps only the latest devices, and none that has been away for too long.</summary>
    void ForgetOldDevices(int today)
    {
        string[] forgottenDevices =
        [
            .. LastOnlineDayByDevice
                .OrderByDescending(static known => known.Value)
                .Where((known, i) => i >= MaxDevices || today - known.Value > MaxAbsenceDays)
                .Select(static known => known.Key),
        ];
        foreach (string forgotten in forgottenDevices)
        {
            LastOnlineDayByDevice.Remove(forgotten);
            Messages.ForEach(kept => kept.PendingDeviceIds.Remove(forgotten));
        }
        Messages.RemoveAll(static kept => kept is { IsOnAnyDevice: true, PendingDeviceIds.Count: 0 });
    }

    /// <summary>Records that a device has received a message. Returns false if the message is not in the box.</summary>
    /// <param name="partner">
    /// The other player in the chat. Own messages have him as their sender, too, see <see cref="PrivateMessages"/>.
    /// </param>
    public bool ConfirmReceived(string device, string partner, string time)
    {
        KeptMessage? message = Messages.Find(kept =>
            kept.Message.SenderId == partner
            && kept.Message.Time.ToString(System.Globalization.CultureInfo.InvariantCulture) == time
        );
        if (message == null || !message.PendingDeviceIds.Remove(device))
            return false;
        message.IsOnAnyDevice = true;
        if (message.PendingDeviceIds.Count == 0)
            Messages.Remove(message);
        return true;
    }
}
