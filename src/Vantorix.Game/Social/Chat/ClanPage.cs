namespace Vantorix.Game;

/// <summary>The clan's chat. A player without a clan can look for one here.</summary>
public sealed class ClanPage : PublicPage
{
    public GameObject homeless = null!;
    public Button btnFind = null!;

    protected override PublicTalk Talk => PublicTalk.Clan;

    public override bool HasNews => Talk.IsUnread;

    protected override void ShowLines()
    {
        bool hasClan = OwnClan.Name != "";
        channel.GameObject.SetActive(hasClan);
        homeless.SetActive(!hasClan);
        btnFind.Dim(!HomeWays.Clan.IsOpen);
        if (!hasClan)
            return;
        Talk.MarkRead();
        base.ShowLines();
    }

    public void ClickFind() => Lead(ClanHomeManager.ShowClans);

    public void ClickHelp() => Lead(ClanHomeManager.ShowHelp);

    static void Lead(Action place)
    {
        if (HomeWays.Clan.IsOpen)
            PopupChatSocket.Instance.LeaveFor(place);
        else
            HomeWays.Clan.Go();
    }
}
