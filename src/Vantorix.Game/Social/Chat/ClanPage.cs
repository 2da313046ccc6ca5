/*
 * Shows either the clan's channel or the panel for players without a clan, and routes both of its
 * buttons through one check of the clan entry.
 */
namespace Vantorix.Game;

/// <summary>The clan's chat. A player without a clan can look for one here.</summary>
public sealed class ClanPage : PublicPage
{
    public GameObject noClanPanel = null!;
    public Button btnFind = null!;

    protected override PublicChat Chat => PublicChat.Clan;

    public override bool HasNews => Chat.IsUnread;

    protected override void ShowLines()
    {
        bool hasClan = OwnClan.Name != "";
        channel.GameObject.SetActive(hasClan);
        noClanPanel.SetActive(!hasClan);
        btnFind.Dim(!HomeEntries.Clan.IsOpen);
        if (!hasClan)
            return;
        // Skipped without a clan, so the unread state behind HasNews is cleared only when the
        // channel is displayed.
        Chat.MarkRead();
        base.ShowLines();
    }

    public void ClickFind() => OpenClanScreen(ClanHomeManager.ShowClans);

    public void ClickHelp() => OpenClanScreen(ClanHomeManager.ShowHelp);

    static void OpenClanScreen(Action open)
    {
        // While the entry is not open, the requested screen is dropped and Go runs instead.
        if (HomeEntries.Clan.IsOpen)
            PopupChatSocket.Instance.LeaveFor(open);
        else
            HomeEntries.Clan.Go();
    }
}
