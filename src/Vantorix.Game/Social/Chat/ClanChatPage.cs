/*
 * Switches between the clan's chat and a panel for players without a clan, and sends both of its
 * buttons through one check of whether the clan entry is unlocked.
 */
namespace Vantorix.Game;

/// <summary>The clan's chat. A player without a clan can look for one here.</summary>
public sealed class ClanChatPage : PublicChatPage
{
    public GameObject NoClanPanel = null!;
    public Button FindClanButton = null!;

    protected override PublicChat Chat => PublicChat.Clan;

    public override bool HasNews => Chat.IsUnread;

    protected override void ShowMessages()
    {
        bool hasClan = OwnClan.Name != "";
        ChatView.GameObject.SetActive(hasClan);
        NoClanPanel.SetActive(!hasClan);
        FindClanButton.Dim(!HomeEntries.Clan.IsUnlocked);
        if (!hasClan)
            return;
        // Comes after the return above, so messages count as read only when the chat is displayed.
        Chat.MarkRead();
        base.ShowMessages();
    }

    public void ClickFind() => OpenClanScreen(ClanScreen.OpenClansPage);

    public void ClickHelp() => OpenClanScreen(ClanScreen.OpenAidPage);

    static void OpenClanScreen(Action open)
    {
        // The chat window closes only when unlocked, and the same tab returns afterwards.
        if (HomeEntries.Clan.IsUnlocked)
            ChatPopup.Instance.CloseUntilReturnFrom(open);
        else
            HomeEntries.Clan.Open();
    }
}
