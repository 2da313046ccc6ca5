namespace Vantorix.Game;

/// <summary>Shows the notice of the server's operator, with a button to a web page if there is one.</summary>
public sealed class UIDialogMessage : SingletonPopup<UIDialogMessage>
{
    const string ReadKey = "noticeRead";

    public Button btnOk = null!;
    public Button btnGoPage = null!;
    public Text txtContent = null!;

    /// <summary>Whether there is a notice that the player has not opened yet.</summary>
    public static bool HasNews =>
        GAMESTATE.Mes.Content != "" && MGEncryptedData.GetString(ReadKey) != GAMESTATE.Mes.Content;

    public void Show(string content)
    {
        txtContent.Value = Text.Escape(content);
        btnGoPage.GameObject.SetActive(GAMESTATE.Mes.type != 0);
        btnOk.OnClick.Set(ClickOK);
        btnGoPage.OnClick.Set(ClickGoPage);
        MGEncryptedData.SetString(ReadKey, content);
        MGEncryptedData.Save(false);
        ShowOnTop();
    }

    void ClickOK()
    {
        SoundManager.PlayClick();
        Hide();
    }

    static void ClickGoPage()
    {
        SoundManager.PlayClick();
        Browser.Open(GAMESTATE.Mes.Url);
    }
}

public static partial class HomeEntries
{
    public static readonly HomeEntry Notice = new("notice_title", "icons/news", HomePlace.Right, 5)
    {
        IsNeeded = static () => GAMESTATE.Mes.Content != "",
        HasNews = static () => UIDialogMessage.HasNews,
        Open = static () => UIDialogMessage.Instance.Show(GAMESTATE.Mes.Content),
    };
}
