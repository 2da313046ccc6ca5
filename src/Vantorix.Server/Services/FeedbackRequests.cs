/*
 * Appends each valid message to a list stored under the sender's id and drops the oldest beyond a
 * fixed count, so one player's feedback stays bounded however often he writes.
 */
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// A player's messages to the developers, newest last. The operator reads them at
/// <see cref="ServerEndpoints.FeedbackPage"/>.
/// </summary>
[StoredAs("PlayerWords")]
public sealed class PlayerFeedback
{
    public sealed record Message(DateTime At, string Version, string Text);

    public const int MaxMessages = 20;

    [JsonPropertyName("words")]
    public List<Message> Messages = [];
}

public sealed class FeedbackRequests(Store store, ServerClock clock) : RequestGroup
{
    const int MaxVersionLength = 40;

    public SendFeedbackResponse Send(Sender sender, SendFeedbackRequest request)
    {
        // Trimmed before the checks, so a text of only spaces counts as empty and is refused, and
        // outer spaces don't use up the length limit.
        string text = request.Text.Trim();
        bool isTextValid = text != "" && PlayerCards.Fits(text, SendFeedbackRequest.MaxLength);
        if (!isTextValid || request.GameVersion.Length > MaxVersionLength)
            throw new Refusal(ReplyStatus.Refused);
        PlayerFeedback feedback = store.Get<PlayerFeedback>(sender.PlayerId);
        feedback.Messages.Add(new(clock.UtcNow, request.GameVersion, text));
        // With 20 messages stored, the new one makes 21, so one is removed from the front, where
        // the oldest is. Below the limit, Math.Max gives 0 and nothing is removed.
        int excessCount = Math.Max(0, feedback.Messages.Count - PlayerFeedback.MaxMessages);
        feedback.Messages.RemoveRange(0, excessCount);
        store.Put(sender.PlayerId, feedback);
        return new();
    }
}
