namespace Vantorix.Game;

/// <summary>A word to the makers.</summary>
public sealed class SendWord : RequestBehaviour<SendWordRequest, SendWordResponse>
{
    public void Tell(string text, Action<bool> done) =>
        Ask(new() { text = text, version = AppVersion.Text }, reply => done(reply is { status: ReplyStatus.Ok }));
}

public partial class GameRequests
{
    public static SendWord mSendWord => Sender<SendWord>();
}
