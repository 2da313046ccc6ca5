namespace Vantorix.Game;

/// <summary>Sends a message from the player to the developers.</summary>
public sealed class SendWord : RequestBehaviour<SendWordRequest, SendWordResponse>
{
    public void Tell(string text, Action<bool> done) =>
        Ask(new() { text = text, version = AppVersion.Text }, reply => done(reply is { status: ReplyStatus.Ok }));
}

public partial class GameRequests
{
    public static SendWord mSendWord => Sender<SendWord>();
}
