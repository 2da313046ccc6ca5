namespace Vantorix.Server;

sealed partial class Friends
{
    /// <summary>Something has changed about his clan's battle: his game asks what.</summary>
    public void Ring(string id) => PassOn(id, new SocketResBase(SocialDoor.ClanBattle, 0));
}
