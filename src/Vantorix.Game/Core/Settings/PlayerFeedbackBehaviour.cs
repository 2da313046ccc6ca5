/*
 * Posts the player's text together with the game version, and tells the caller true only for a
 * reply with status Ok, so no reply at all gives false.
 */
namespace Vantorix.Game;

/// <summary>Sends a message from the player to the developers.</summary>
public sealed class PlayerFeedbackBehaviour : RequestBehaviour<SendFeedbackRequest, SendFeedbackResponse>
{
    public void SendFeedback(string text, Action<bool> done) =>
        SendRequest(
            new() { Text = text, GameVersion = AppVersion.Text },
            reply => done(reply is { Status: ReplyStatus.Ok })
        );
}

public partial class GameRequests
{
    public static PlayerFeedbackBehaviour PlayerFeedback => GetOrAddBehaviour<PlayerFeedbackBehaviour>();
}
