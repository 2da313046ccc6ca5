namespace Vantorix.Game;

/// <summary>A talk with its lines and what one writes with: of everybody, of the clan, or of two.</summary>
public sealed class UIChatChannel : Component
{
    public GameObject lines = null!, emotions = null!;
    public ScrollRect linesView = null!;
    public InputField input = null!;
    public Text txtNotice = null!;
    public Button btnMatch = null!;
    public Button[] faces = [];

    readonly List<ChatSocket> said = [];
    Func<string, bool> say = static _ => false;
    int shown;

    /// <param name="say">False if it was not said; the player knows why.</param>
    /// <param name="challenge">What the crossed swords do.</param>
    public void Begin(Func<string, bool> say, int longest, Action challenge)
    {
        btnMatch.OnClick.Set(() =>
        {
            PopupChatSocket.Click();
            PopupChatSocket.Instance.Hide(challenge);
        });
        this.say = say;
        input.MaxLength = longest;
        input.OnSubmit.Set(_ => ClickSay());
        Faces.Offer(faces, letters =>
        {
            emotions.SetActive(false);
            Speak(letters);
        });
    }

    /// <param name="among">In a talk of many a line says whose it is.</param>
    public void Show(IReadOnlyList<ChatReceipt> messages, bool among)
    {
        txtNotice.Value = messages.Count == 0 ? Say("clan_talk_none") : "";
        said.Fill(lines, "UI/ChatLine", messages, (line, message, _) => line.Show(message, among));
        shown = messages.Count;
        Invoke(nameof(ShowLast), 0.02f, unscaled: true);
    }

    void ShowLast()
    {
        if (shown > 0)
            linesView.Show(said[shown - 1].Get<UIRect>()!);
    }

    public void ClickSay()
    {
        string text = input.Value.Trim();
        if (text != "" && MGProfanityFilter.Check(text, true) && Speak(text))
            input.Value = "";
    }

    /// <summary>Nobody speaks without a name.</summary>
    bool Speak(string text)
    {
        if (SyncDataUtil.GetNameUser("") != "")
            return say(text);
        UIInputName.Instance.Show(() => Speak(text));
        return false;
    }

    public void ClickEmotions()
    {
        PopupChatSocket.Click();
        emotions.SetActive(!emotions.ActiveSelf);
    }
}
