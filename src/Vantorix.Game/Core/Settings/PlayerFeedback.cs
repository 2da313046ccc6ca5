/*
 * Sends the player's text with the app version as one request and reduces the reply to a bool,
 * where a missing reply counts as failure.
 */
namespace Vantorix.Game;

/// <summary>Sends a message from the player to the developers.</summary>
public sealed class PlayerFeedback : RequestBehaviour<SendWordRequest, SendWordResponse>
{
    public void Send(string text, Action<bool> done) =>
        SendRequest(
            new() { text = text, version = AppVersion.Text },
            reply => done(reply is { status: ReplyStatus.Ok })
        );
}

public partial class GameRequests
{
    public static PlayerFeedback mPlayerFeedback => Sender<PlayerFeedback>();
}
