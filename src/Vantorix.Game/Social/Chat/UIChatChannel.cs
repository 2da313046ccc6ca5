namespace Vantorix.Game;

/// <summary>The messages and the input field of a chat: of everybody, a clan, two clans or two players.</summary>
public sealed class UIChatChannel : Component
{
    const float ButtonWidth = 84;

    /// <summary>A view that is scrolled this close to the end counts as being there. 1 is the start.</summary>
    const float EndTolerance = 0.02f;

    public GameObject lines = null!;
    public ScrollRect linesView = null!;
    public InputField input = null!;
    public Text txtNotice = null!;
    public Button btnMatch = null!;
    public EmotionManager emotions = null!;

    /// <summary>The visible messages, the oldest first, and hidden rows to reuse.</summary>
    readonly List<TalkLine> shown = [];
    readonly List<TalkLine> hiddenLines = [];

    Func<string, bool> trySend = static _ => false;
    string lastSentText = "";
    float viewHeight;
    bool wasAtEnd = true;

    /// <summary>Whether there are several other participants, so that messages name their sender.</summary>
    public bool ShowsSenders { get; set; } = true;

    /// <summary>Returns whether a player is on the other side, in a chat of two clans.</summary>
    public Predicate<string> IsOpponent { get; set; } = static _ => false;

    /// <param name="say">
    /// Sends a message. Returns false if it was not sent, in which case the player has been told why.
    /// </param>
    /// <param name="challenge">
    /// Runs when the player taps the crossed swords. If it is null, that button is hidden.
    /// </param>
    public void Begin(Func<string, bool> say, int maxLength, Action? challenge)
    {
        this.trySend = say;
        input.MaxLength = maxLength;
        input.OnSubmit.Set(_ => ClickSay());
        txtNotice.GameObject.Get<EmptyPage>()!.RepeatRequest = SocketManager.Instance.TryNow;
        btnMatch.GameObject.SetActive(challenge != null);
        btnMatch.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            PopupChatSocket.Instance.LeaveFor(challenge!);
        });
        if (challenge != null)
            return;
        UIRect field = input.Get<UIRect>()!;
        field.SizeDelta += new Vector2(ButtonWidth, 0);
        field.AnchoredPosition += new Vector2(ButtonWidth / 2, 0);
    }

    /// <summary>
    /// Updates the messages, creating only rows for new ones. If the player has scrolled up to read, the view stays
    /// there.
    /// </summary>
    /// <param name="isLoaded">If false, the server may have messages even though the list is empty.</param>
    public void Show(IReadOnlyList<ChatReceipt> messages, bool isLoaded = true)
    {
        txtNotice.Value =
            messages.Count == 0 ? SocketManager.Instance.NoticeFor(isLoaded ? "clan_talk_none" : "clan_waiting") : "";
        bool isAtEnd = IsAtEnd;
        int firstKept = messages.Count == 0 ? -1 : shown.FindIndex(line => line.Message == messages[0]);
        Drop(firstKept >= 0 ? firstKept : shown.Count);
        bool hasOtherMessages =
            shown.Count > messages.Count || shown.Where((line, i) => line.Message != messages[i]).Any();
        if (hasOtherMessages)
            Drop(shown.Count);
        int known = shown.Count;
        for (int i = known; i < messages.Count; i++)
            shown.Add(CreateLine(messages[i], i == 0 ? null : messages[i - 1]));
        if (shown.Count == known)
            return;
        lines.Get<LayoutGroup>()!.RebuildNow();
        if (isAtEnd || messages[^1].fK == GAMESTATE.user_id)
        {
            linesView.Show(shown[^1].Get<UIRect>()!);
            lines.GetOrAdd<CanvasGroup>().IgnoreTapsBriefly();
        }
    }

    /// <summary>If all messages fit into the view, it cannot scroll and always counts as being at the end.</summary>
    bool IsAtEnd =>
        lines.Get<UIRect>()!.Height <= linesView.Get<UIRect>()!.Height || linesView.NormalizedPosition.Y < EndTolerance;

    /// <summary>Keeps the last message visible when the list of open chats takes some of the view's space.</summary>
    protected override void Update()
    {
        float height = linesView.Get<UIRect>()!.Height;
        if (height != viewHeight && wasAtEnd && shown is [.., var last])
            linesView.Show(last.Get<UIRect>()!);
        viewHeight = height;
        wasAtEnd = IsAtEnd;
    }

    void Drop(int count)
    {
        foreach (TalkLine line in shown.Take(count))
        {
            line.GameObject.SetActive(false);
            hiddenLines.Add(line);
        }
        shown.RemoveRange(0, count);
        // Its heading may have been on a message that was removed.
        if (count > 0 && shown is [var first, ..])
            first.Show(first.Message!, null, ShowsSenders, IsOpponent(first.Message!.fK));
    }

    TalkLine CreateLine(ChatReceipt message, ChatReceipt? previous)
    {
        TalkLine line = hiddenLines is [.., var hiddenLine]
            ? hiddenLine
            : Templates.Create("UI/ChatLine", parent: lines.Transform).Get<TalkLine>()!;
        hiddenLines.Remove(line);
        line.Transform.SetAsLastSibling();
        line.GameObject.SetActive(true);
        line.Show(message, previous, ShowsSenders, IsOpponent(message.fK));
        return line;
    }

    public void ClickSay()
    {
        string text = input.Value.Trim();
        if (text == "")
            txtNotice.GameObject.Get<EmptyPage>()!.RetryIfOffered();
        else if (MGProfanityFilter.Check(text, true))
            SendText(text);
        // Keep the focus, because players often send several messages, and one that was sent too soon only needs
        // another Enter. If the player is asked for a name, that field has the focus.
        if (!InputField.Focused.IsAlive())
            input.FocusAndSelect();
    }

    protected override void OnEnable() => PublicChat.MessageLost.Add(RestoreUnsent);

    protected override void OnDisable() => PublicChat.MessageLost.Remove(RestoreUnsent);

    /// <summary>
    /// Returns a message that could not be sent to the input field, so that the player need not type it again.
    /// </summary>
    void RestoreUnsent(string text)
    {
        if (text == lastSentText && input.Value == "")
            input.Value = text;
    }

    /// <summary>Sends a message. A player without a name has to enter one first.</summary>
    void SendText(string text) =>
        UIInputName.EnsureName(() =>
        {
            if (trySend(text) && input.Value.Trim() == text)
            {
                lastSentText = text;
                input.Value = "";
            }
        });

    public void ClickEmotions()
    {
        SoundManager.PlayClick();
        emotions.Show(SendText);
    }
}
