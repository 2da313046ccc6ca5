namespace Vantorix.Game;

/// <summary>Sends and reads the emotes of a match, which are pictures and phrases.</summary>
public sealed partial class MatchFlow
{
    int messageNumber;
    double lastMessageTime = double.NegativeInfinity;

    /// <summary>Whether the player can send an emote. There is a minimum pause after the last one.</summary>
    public bool CanSendMessage =>
        link.Room != null && link.Clock.NowMilliseconds - lastMessageTime >= MatchEmote.MinPauseMilliseconds;

    public void SendMessage(int emoteNumber)
    {
        if (!CanSendMessage)
            return;
        lastMessageTime = link.Clock.NowMilliseconds;
        messageNumber++;
        link.ChangeSelf(MatchEmote.Key, new MatchEmote(messageNumber, emoteNumber));
    }

    /// <summary>Returns a player's last emote, however old it is.</summary>
    public MatchEmote? LastMessageOf(int seatNumber)
    {
        RoomPlayer? player = link.Players.FirstOrDefault(player => player.Number == seatNumber);
        return player == null ? null : ReadValue<MatchEmote>(player.Values, MatchEmote.Key);
    }
}
