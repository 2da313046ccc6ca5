using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Sends and reads the chat of a match, which consists of faces and phrases.</summary>
public sealed partial class MatchFlow
{
    int messageNumber;
    double lastMessageTime = double.NegativeInfinity;

    /// <summary>Whether the player can send something. There is a minimum pause after the last message.</summary>
    public bool CanSendMessage => link.Room != null && link.Clock.Now - lastMessageTime >= MatchTalk.Pause;

    public void SendMessage(int code)
    {
        if (!CanSendMessage)
            return;
        lastMessageTime = link.Clock.Now;
        link.ChangeSelf(MatchTalk.Key, new MatchTalk(++messageNumber, code));
    }

    /// <summary>Returns a player's last message, however old it is.</summary>
    public MatchTalk? LastMessageOf(int seat) =>
        link.Players.FirstOrDefault(player => player.number == seat) is { } player
        && player.values.TryGetValue(MatchTalk.Key, out JsonElement talk)
            ? talk.Deserialize<MatchTalk>()
            : null;
}
