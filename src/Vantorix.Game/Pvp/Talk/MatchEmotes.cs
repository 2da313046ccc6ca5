namespace Vantorix.Game;

/// <summary>Sends and reads the emotes of a match, which are pictures and phrases.</summary>
public sealed class MatchEmotes(MatchFlow match)
{
    int emoteCount;
    double lastEmoteTime = double.NegativeInfinity;

    /// <summary>Whether the player can send an emote. There is a minimum pause after the last one.</summary>
    public bool CanSend =>
        match.Link.Room != null && match.Link.Clock.NowMilliseconds - lastEmoteTime >= MatchEmote.MinPauseMilliseconds;

    public void Send(int emoteNumber)
    {
        if (!CanSend)
            return;
        lastEmoteTime = match.Link.Clock.NowMilliseconds;
        emoteCount++;
        match.Link.SetOwnValue(MatchEmote.Key, new MatchEmote(emoteCount, emoteNumber));
    }

    /// <summary>Returns a player's last emote, however old it is.</summary>
    public MatchEmote? FindLastEmote(int seatNumber)
    {
        RoomPlayer? player = match.Link.Players.FirstOrDefault(player => player.Number == seatNumber);
        return player == null ? null : RoomLink.ReadValue<MatchEmote>(player.Values, MatchEmote.Key);
    }
}
