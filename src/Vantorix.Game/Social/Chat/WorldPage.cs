namespace Vantorix.Game;

/// <summary>What everybody says to everybody. The server tells it only to those who look.</summary>
public sealed class WorldPage : PublicPage
{
    protected override PublicTalk Talk => PublicTalk.World;

    protected override void OnDisable()
    {
        base.OnDisable();
        if (SocketManager.hasInstance)
            SocketManager.Instance.Send(new(SocialDoor.LeaveWorldChat));
    }
}
