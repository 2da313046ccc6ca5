/*
 * Lets the player open the operator's notice from the home screen and remembers which one was
 * opened. The home entry passes the current text to the popup, which saves it, and an entry has
 * news while the saved and current texts differ. The link is not passed but read from the shared
 * notice.
 */
namespace Vantorix.Game;

/// <summary>Shows the notice of the server's operator, with a button to a web page if there is one.</summary>
public sealed class OperatorNoticePopup : SingletonPopup<OperatorNoticePopup>
{
    const string ReadNoticeKey = "noticeRead";

    public Button OkButton = null!;
    public Button WebPageButton = null!;
    public Text NoticeText = null!;

    /// <summary>Whether there is a notice that the player has not opened yet.</summary>
    public static bool HasUnreadNotice =>
        ServerAnnouncements.OperatorNotice.Text != ""
        && SaveData.GetString(ReadNoticeKey) != ServerAnnouncements.OperatorNotice.Text;

    public void Show(string content)
    {
        NoticeText.Value = Text.Escape(content);
        WebPageButton.GameObject.SetActive(ServerAnnouncements.OperatorNotice.LinkType != 0);
        OkButton.Clicked.SetOnlyListener(ClickOk);
        WebPageButton.Clicked.SetOnlyListener(ClickWebPage);
        // Saved unescaped, because the unread check compares it with the raw notice. If the
        // operator changes even one character, the notice counts as unread again.
        SaveData.SetString(ReadNoticeKey, content);
        SaveData.Save();
        ShowOnTop();
    }

    void ClickOk()
    {
        SoundManager.PlayClick();
        Hide();
    }

    static void ClickWebPage()
    {
        SoundManager.PlayClick();
        // Read at the click, not when the popup opened.
        Browser.Open(ServerAnnouncements.OperatorNotice.Url);
    }
}

public static partial class HomeEntries
{
    public static readonly HomeEntry Notice = new("operator_notice_title", "icons/news", HomePlace.Right, order: 5)
    {
        IsNeeded = static () => ServerAnnouncements.OperatorNotice.Text != "",
        HasNews = static () => OperatorNoticePopup.HasUnreadNotice,
        OpenAction = static () => OperatorNoticePopup.Instance.Show(ServerAnnouncements.OperatorNotice.Text),
    };
}
