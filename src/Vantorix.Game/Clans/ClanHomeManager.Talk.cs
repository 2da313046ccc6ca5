/*
 * Shows the clan chat and sends the player's messages. StartTalk connects the input and subscribes
 * ShowTalk to clan events; ShowTalk then redraws the lines from DataStorage.clanTalk, and
 * OnDestroy unsubscribes it.
 */
namespace Vantorix.Game;

// What members say to each other.
public sealed partial class ClanHomeManager
{
    const int LongestMessage = 200;

    public GameObject talkPage = null!, lines = null!;
    public ScrollRect linesView = null!;
    public InputField ifTalk = null!;
    public Button btnMatch = null!;
    public Button[] faces = [];

    readonly List<ChatSocket> said = [];

    void StartTalk()
    {
        ifTalk.MaxLength = LongestMessage;
        ifTalk.OnSubmit.Add(_ => ClickSay());
        btnMatch.OnClick.Set(static () => UIMatchInvite.ShowForClan());
        Faces.Offer(faces, static letters => SocketManager.Instance.SendClanChat(letters));
        SocketManager.Instance.eventClan.Add(ShowTalk);
        ShowTalk();
    }

    protected override void OnDestroy()
    {
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventClan.Remove(ShowTalk);
    }

    void ShowTalk()
    {
        // Reading comes before the unread flag is used below, and only happens while the page is
        // open.
        if (talkPage.ActiveSelf)
            DataStorage.ReadClanTalk();
        tabs[(int)Page.Talk].notice.SetActive(DataStorage.isClanTalkUnread);
        List<ChatReceipt> messages = DataStorage.clanTalk;
        // Other pages use the same notice, so a chat event must not overwrite it while they are
        // open.
        if (talkPage.ActiveSelf)
            txtNotice.Value = messages.Count == 0 ? Say("clan_talk_none") : "";
        said.Fill(lines, "UI/ChatLine", messages, static (line, message, _) => line.Show(message, among: true));
        Invoke(nameof(ShowLast), 0.02f, unscaled: true);
    }

    void ShowLast()
    {
        // The page may have closed during the delay. The smaller count keeps the index within both
        // lists: 3 messages and 5 rows give row 2.
        if (talkPage.ActiveSelf && DataStorage.clanTalk.Count > 0)
            linesView.Show(said[Math.Min(DataStorage.clanTalk.Count, said.Count) - 1].Get<UIRect>()!);
    }

    public void ClickSay()
    {
        string text = ifTalk.Value.Trim();
        if (text == "" || !MGProfanityFilter.Check(text, true))
            return;
        // Text that could not be sent stays in the field for another try.
        if (SocketManager.Instance.SendClanChat(text))
            ifTalk.Value = "";
    }
}
