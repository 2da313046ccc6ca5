namespace Vantorix.Game;

/// <summary>The chat of all players. The server sends its messages only while this page is open.</summary>
public sealed class WorldChatPage : PublicChatPage
{
    protected override PublicChat Chat => PublicChat.Global;

    protected override void OnDisable()
    {
        base.OnDisable();
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.Send(new(SocialProtocol.LeaveWorldChat));
    }
}
