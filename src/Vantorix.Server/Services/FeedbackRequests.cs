namespace Vantorix.Server;

/// <summary>
/// A player's messages to the developers, newest last. The owner reads them at <see cref="Doors.Words"/>.
/// </summary>
public sealed class PlayerWords
{
    public sealed record Word(DateTime At, string Version, string Text);

    public const int MaxMessages = 20;

    public List<Word> words = [];
}

public sealed class FeedbackRequests(Store store, ServerClock clock) : Requests
{
    const int MaxVersionLength = 40;

    public SendWordResponse Send(Call call, SendWordRequest request)
    {
        string text = request.text.Trim();
        if (text == "" || !PlayerCards.Fits(text, SendWordRequest.Longest) || request.version.Length > MaxVersionLength)
            throw new Refusal(ReplyStatus.Refused);
        PlayerWords feedback = store.Get<PlayerWords>(call.Id);
        feedback.words.Add(new(clock.UtcNow, request.version, text));
        feedback.words.RemoveRange(0, Math.Max(0, feedback.words.Count - PlayerWords.MaxMessages));
        store.Put(call.Id, feedback);
        return new();
    }
}
