namespace Vantorix.Game;

/// <summary>
/// The messages and the input field of a chat. The same view is used for chats of everybody, a clan, two clans and two
/// players.
/// </summary>
public sealed class ChatChannelView : Component
{
    const float MatchButtonWidth = 84;

    /// <summary>
    /// A view that is scrolled this close to the end counts as being there. The end is at 0, the start at 1.
    /// </summary>
    const float EndTolerance = 0.02f;

    public GameObject MessageContainer = null!;
    public ScrollRect MessageScrollView = null!;
    public InputField Input = null!;
    public Text NoticeText = null!;
    public Button MatchButton = null!;
    public EmoticonPicker EmoticonPicker = null!;

    /// <summary>The visible messages, the oldest first.</summary>
    readonly List<ChatMessageRow> shownMessages = [];

    /// <summary>Rows to reuse for new messages.</summary>
    readonly List<ChatMessageRow> hiddenMessages = [];

    Func<string, bool> trySend = static _ => false;
    string lastSentText = "";

    // The state in the previous frame.
    float viewHeight;
    bool wasAtEnd = true;

    /// <summary>Whether there are several other participants, so that messages name their sender.</summary>
    public bool ShouldShowSenders { get; set; } = true;

    /// <summary>Returns whether a player is on the other side, in a chat of two clans.</summary>
    public Predicate<string> IsOpponent { get; set; } = static _ => false;

    /// <param name="trySendMessage">
    /// Sends a message. Returns false if it was not sent, in which case the player has been told why.
    /// </param>
    /// <param name="inviteToMatch">
    /// Runs when the player taps the crossed swords. If it is null, that button is hidden.
    /// </param>
    public void Initialise(Func<string, bool> trySendMessage, int maxLength, Action? inviteToMatch)
    {
        trySend = trySendMessage;
        Input.MaxLength = maxLength;
        Input.Submitted.SetOnlyListener(_ => ClickSend());
        NoticeText.GameObject.Get<EmptyPageNotice>()!.RepeatRequest = SocialConnection.Instance.ReconnectNow;
        MatchButton.GameObject.SetActive(inviteToMatch != null);
        MatchButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            ChatPopup.Instance.CloseUntilReturnFrom(inviteToMatch!);
        });
        if (inviteToMatch == null)
            ExtendInputOverMatchButton();
    }

    void ExtendInputOverMatchButton()
    {
        UIRect field = Input.Get<UIRect>()!;
        field.SizeDelta += new Vector2(MatchButtonWidth, 0);
        field.AnchoredPosition += new Vector2(MatchButtonWidth / 2, 0);
    }

    /// <summary>
    /// Updates the messages, creating only rows for new ones. If the player has scrolled up to read, the view stays
    /// there.
    /// </summary>
    /// <param name="isLoaded">If false, the server may have messages even though the list is empty.</param>
    public void Show(IReadOnlyList<ChatMessage> messages, bool isLoaded = true)
    {
        NoticeText.Value =
            messages.Count == 0
                ? SocialConnection.Instance.GetEmptyListText(isLoaded ? "clan_chat_none" : "loading_one_moment")
                : "";
        bool isAtEnd = IsAtEnd;
        HideOutdatedMessages(messages);
        int known = shownMessages.Count;
        for (int i = known; i < messages.Count; i++)
            shownMessages.Add(ShowNewMessage(messages[i], i == 0 ? null : messages[i - 1]));
        if (shownMessages.Count == known)
            return;
        MessageContainer.Get<LayoutGroup>()!.RebuildNow();
        bool isLastByPlayer = messages[^1].SenderId == PlayerSession.PlayerId;
        if (isAtEnd || isLastByPlayer)
        {
            MessageScrollView.ScrollTo(shownMessages[^1].Get<UIRect>()!);
            MessageContainer.GetOrAdd<ControlGroup>().IgnoreClicksBriefly();
        }
    }

    /// <summary>
    /// Hides rows until the remaining ones show the beginning of the new list. Usually a long list has only lost its
    /// oldest messages: if it was 1 2 3 and is 2 3 4 now, this hides the row of message 1.
    /// </summary>
    void HideOutdatedMessages(IReadOnlyList<ChatMessage> messages)
    {
        int firstKept = messages.Count == 0 ? -1 : shownMessages.FindIndex(row => row.Message == messages[0]);
        HideOldest(firstKept >= 0 ? firstKept : shownMessages.Count);
        IEnumerable<ChatMessage?> remaining = shownMessages.Select(static row => row.Message);
        bool isBeginningOfList = remaining.SequenceEqual(messages.Take(shownMessages.Count));
        // If anything else has changed, start again with an empty view.
        if (!isBeginningOfList)
            HideOldest(shownMessages.Count);
    }

    /// <summary>If all messages fit into the view, it cannot scroll and always counts as being at the end.</summary>
    bool IsAtEnd =>
        MessageContainer.Get<UIRect>()!.Height <= MessageScrollView.Get<UIRect>()!.Height
        || MessageScrollView.ScrollPosition.Y < EndTolerance;

    /// <summary>Keeps the last message visible when the list of open chats takes some of the view's space.</summary>
    protected override void Update()
    {
        float height = MessageScrollView.Get<UIRect>()!.Height;
        if (height != viewHeight && wasAtEnd && shownMessages is [.., var last])
            MessageScrollView.ScrollTo(last.Get<UIRect>()!);
        viewHeight = height;
        wasAtEnd = IsAtEnd;
    }

    void HideOldest(int count)
    {
        foreach (ChatMessageRow row in shownMessages.Take(count))
        {
            row.GameObject.SetActive(false);
            hiddenMessages.Add(row);
        }
        shownMessages.RemoveRange(0, count);
        // The first message that remains may have had no heading, because it followed a hidden one.
        if (count > 0 && shownMessages is [var first, ..])
            first.Show(first.Message!, previous: null, ShouldShowSenders, IsOpponent(first.Message!.SenderId));
    }

    ChatMessageRow ShowNewMessage(ChatMessage message, ChatMessage? previous)
    {
        ChatMessageRow row = hiddenMessages is [.., var hiddenRow]
            ? hiddenRow
            : Templates.Create("UI/Chat/ChatMessageRow", parent: MessageContainer.Transform).Get<ChatMessageRow>()!;
        hiddenMessages.Remove(row);
        row.Transform.SetAsLastSibling();
        row.GameObject.SetActive(true);
        row.Show(message, previous, ShouldShowSenders, IsOpponent(message.SenderId));
        return row;
    }

    public void ClickSend()
    {
        string text = Input.Value.Trim();
        // Without a connection, the view shows a notice with a retry button. If there is nothing to send, press that.
        if (text == "")
            NoticeText.GameObject.Get<EmptyPageNotice>()!.RetryIfOffered();
        else if (ProfanityFilter.CheckAndNotify(text))
            SendText(text);
        // Keep the focus, because players often send several messages. If the player is asked for a name, that field
        // has it instead.
        if (!InputField.Focused.Exists())
            Input.Focus();
    }

    protected override void OnEnable() => PublicChat.MessageLost.Add(RestoreUnsent);

    protected override void OnDisable() => PublicChat.MessageLost.Remove(RestoreUnsent);

    /// <summary>Puts a lost message back into the input field, so that the player need not type it again.</summary>
    void RestoreUnsent(string text)
    {
        if (text == lastSentText && Input.Value == "")
            Input.Value = text;
    }

    /// <summary>Sends a message. A player without a name has to enter one first.</summary>
    void SendText(string text) =>
        PlayerNamePopup.EnsureName(() =>
        {
            if (trySend(text) && Input.Value.Trim() == text)
            {
                lastSentText = text;
                Input.Value = "";
            }
        });

    public void ClickEmoticons()
    {
        SoundManager.PlayClick();
        EmoticonPicker.Show(SendText);
    }
}
