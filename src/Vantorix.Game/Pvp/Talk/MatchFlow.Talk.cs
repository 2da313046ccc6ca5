namespace Vantorix.Game;

/// <summary>Sends and reads the emotes of a match, which are pictures and phrases.</summary>
public sealed partial class MatchFlow
{
    int emoteCount;
    double lastEmoteTime = double.NegativeInfinity;

    /// <summary>Whether the player can send an emote. There is a minimum pause after the last one.</summary>
    public bool CanSendEmote =>
        link.Room != null && link.Clock.NowMilliseconds - lastEmoteTime >= MatchEmote.MinPauseMilliseconds;

    public void SendEmote(int emoteNumber)
    {
        if (!CanSendEmote)
            return;
        lastEmoteTime = link.Clock.NowMilliseconds;
        emoteCount++;
        link.ChangeSelf(MatchEmote.Key, new MatchEmote(emoteCount, emoteNumber));
    }

    /// <summary>Returns a player's last emote, however old it is.</summary>
    public MatchEmote? LastEmoteOf(int seatNumber)
    {
        RoomPlayer? player = link.Players.FirstOrDefault(player => player.Number == seatNumber);
        return player == null ? null : ReadValue<MatchEmote>(player.Values, MatchEmote.Key);
    }
}
