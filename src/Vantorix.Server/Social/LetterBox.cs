namespace Vantorix.Server;

/// <summary>
/// Messages to a player, and those that he wrote on one of his devices, until each of his devices has received them. A
/// device that stays away for a month is not waited for.
/// </summary>
public sealed class LetterBox
{
    const int MaxMessages = 50;
    const int MaxMessagesPerSender = 10;
    const int MaxDevices = 5;
    const int MaxAbsenceDays = 30;

    public sealed class KeptMessage
    {
        public ChatReceipt letter = null!;
        public List<string> due = [];

        /// <summary>
        /// Whether one of his devices has received it, so that nothing is lost if it is removed from a full box.
        /// </summary>
        public bool isHeard;

        /// <summary>Whether the player has also read it there.</summary>
        public bool isRead;
    }

    public List<KeptMessage> letters = [];

    /// <summary>The day on which each of his devices was last online.</summary>
    public Dictionary<string, int> devices = [];

    /// <summary>
    /// Number of messages that each blocked player has written since the reader was last online. They count towards the
    /// same limit as other messages, so that the sender does not notice that he is blocked.
    /// </summary>
    public Dictionary<string, int> unseen = [];

    int CountUndelivered(string sender = "") =>
        letters.Count(kept => !kept.isHeard && (sender == "" || kept.letter.fK == sender));

    /// <summary>
    /// Whether the box accepts another message. Strangers can fill only half of it, however many ids they use, so that
    /// players whom he follows still get through.
    /// </summary>
    public bool HasRoomFor(string sender, bool isFollowed) =>
        CountUndelivered() < (isFollowed ? MaxMessages : MaxMessages / 2)
        && CountUndelivered(sender) + unseen.GetValueOrDefault(sender) < MaxMessagesPerSender;

    /// <summary>Returns the message with a unique time, by which games identify it.</summary>
    /// <param name="writtenOn">For the player's own messages: the device that has them already.</param>
    public ChatReceipt Add(ChatReceipt message, string? writtenOn = null)
    {
        while (letters.Exists(kept => kept.letter.ti == message.ti))
            message = message with { ti = message.ti + 1 };
        letters.Add(
            new()
            {
                letter = message,
                due = [.. devices.Keys.Where(device => device != writtenOn)],
                isHeard = writtenOn != null,
            }
        );
        letters.RemoveAll(static kept => kept is { isHeard: true, due.Count: 0 });
        // Messages that no device has received are never removed.
        int oldestReceived = letters.FindIndex(static kept => kept.isHeard);
        if (letters.Count > MaxMessages && oldestReceived >= 0)
            letters.RemoveAt(oldestReceived);
        return message;
    }

    /// <summary>Returns the messages that this device has not received yet.</summary>
    public IEnumerable<KeptMessage> GetUndelivered(string device, int today)
    {
        unseen.Clear();
        if (!devices.ContainsKey(device))
            letters.FindAll(static kept => !kept.isHeard).ForEach(kept => kept.due.Add(device));
        devices[device] = today;
        string[] expired =
        [
            .. devices
                .OrderByDescending(static known => known.Value)
                .Where((known, i) => i >= MaxDevices || today - known.Value > MaxAbsenceDays)
                .Select(static known => known.Key),
        ];
        foreach (string old in expired)
        {
            devices.Remove(old);
            letters.ForEach(kept => kept.due.Remove(old));
        }
        letters.RemoveAll(static kept => kept is { isHeard: true, due.Count: 0 });
        return letters.Where(kept => kept.due.Contains(device));
    }

    /// <summary>Records that a device has received a message. Returns false if the message is not in the box.</summary>
    /// <param name="other">The player who wrote the message or, if it is an own one, to whom it was written.</param>
    public bool ConfirmReceived(string device, string other, string time)
    {
        KeptMessage? message = letters.Find(kept =>
            kept.letter.fK == other
            && kept.letter.ti.ToString(System.Globalization.CultureInfo.InvariantCulture) == time
        );
        if (message == null || !message.due.Remove(device))
            return false;
        message.isHeard = true;
        if (message.due.Count == 0)
            letters.Remove(message);
        return true;
    }
}
