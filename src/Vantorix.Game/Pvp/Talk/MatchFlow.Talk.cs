namespace Vantorix.Game;

/// <summary>Sends and reads the chat of a match, which consists of faces and phrases.</summary>
public sealed partial class MatchFlow
{
    int messageNumber;
    double lastMessageTime = double.NegativeInfinity;

    /// <summary>Whether the player can send something. There is a minimum pause after the last message.</summary>
    public bool CanSendMessage =>
        link.Room != null && link.Clock.NowMilliseconds - lastMessageTime >= MatchEmote.MinPauseMilliseconds;

    public void SendMessage(int code)
    {
        if (!CanSendMessage)
            return;
        lastMessageTime = link.Clock.NowMilliseconds;
        messageNumber++;
        link.ChangeSelf(MatchEmote.Key, new MatchEmote(messageNumber, code));
    }

    /// <summary>Returns a player's last message, however old it is.</summary>
    public MatchEmote? LastMessageOf(int seatNumber)
    {
        RoomPlayer? player = link.Players.FirstOrDefault(player => player.Number == seatNumber);
        return player == null ? null : ReadValue<MatchEmote>(player.Values, MatchEmote.Key);
    }
}
