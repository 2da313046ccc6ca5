namespace Vantorix.Game;

/// <summary>A talk with its lines and what one writes with: of everybody, of the clan, of two clans, or of two players.</summary>
public sealed class UIChatChannel : Component
{
    const float ButtonWidth = 84;

    public GameObject lines = null!;
    public ScrollRect linesView = null!;
    public InputField input = null!;
    public Text txtNotice = null!;
    public Button btnMatch = null!;
    public EmotionManager emotions = null!;

    /// <summary>Lines that stand there, the oldest first, and rows that wait for the next ones.</summary>
    readonly List<TalkLine> shown = [], spare = [];

    Func<string, bool> say = static _ => false;
    string typed = "";
    float viewHeight;
    bool wasAtEnd = true;

    /// <summary>In a talk of many each line says whose it is.</summary>
    public bool IsAmong { get; set; } = true;

    /// <summary>Where two sides talk.</summary>
    public Predicate<string> IsOpponent { get; set; } = static _ => false;

    /// <param name="say">False if it was not said; the player knows why.</param>
    /// <param name="challenge">What the crossed swords do, if they are there.</param>
    public void Begin(Func<string, bool> say, int longest, Action? challenge)
    {
        this.say = say;
        input.MaxLength = longest;
        input.OnSubmit.Set(_ => ClickSay());
        txtNotice.GameObject.Get<EmptyPage>()!.Ask = SocketManager.Instance.TryNow;
        btnMatch.GameObject.SetActive(challenge != null);
        btnMatch.OnClick.Set(() =>
        {
            PopupChatSocket.Click();
            PopupChatSocket.Instance.LeaveFor(challenge!);
        });
        if (challenge != null)
            return;
        UIRect field = input.Get<UIRect>()!;
        (field.SizeDelta, field.AnchoredPosition) = (field.SizeDelta + new Vector2(ButtonWidth, 0), field.AnchoredPosition + new Vector2(ButtonWidth / 2, 0));
    }

    /// <summary>Only lines that are new cost anything. Whoever has scrolled up to read stays there.</summary>
    public void Show(IReadOnlyList<ChatReceipt> messages, bool isTold = true)
    {
        txtNotice.Value = messages.Count == 0 ? SocketManager.Instance.NoticeFor(isTold ? "clan_talk_none" : "clan_waiting") : "";
        bool isAtEnd = IsAtEnd;
        Drop(messages.Count == 0 ? shown.Count : shown.FindIndex(line => line.Message == messages[0]) is >= 0 and var gone ? gone : shown.Count);
        if (shown.Count > messages.Count || shown.Where((line, i) => line.Message != messages[i]).Any())
            Drop(shown.Count);
        int known = shown.Count;
        for (int i = known; i < messages.Count; i++)
            shown.Add(Line(messages[i], i == 0 ? null : messages[i - 1]));
        if (shown.Count == known)
            return;
        lines.Get<LayoutGroup>()!.RebuildNow();
        if (isAtEnd || messages[^1].fK == GAMESTATE.user_id)
        {
            linesView.Show(shown[^1].Get<UIRect>()!);
            lines.GetOrAdd<CanvasGroup>().MissTaps();
        }
    }

    /// <summary>Where all fits into the view there is nothing to scroll, and so no end to be at.</summary>
    bool IsAtEnd => lines.Get<UIRect>()!.Height <= linesView.Get<UIRect>()!.Height || linesView.Normalized.Y < 0.02f;

    /// <summary>The open talks take their room from the lines: the last one stays in sight.</summary>
    protected override void Update()
    {
        float height = linesView.Get<UIRect>()!.Height;
        if (height != viewHeight && wasAtEnd && shown is [.., var last])
            linesView.Show(last.Get<UIRect>()!);
        (viewHeight, wasAtEnd) = (height, IsAtEnd);
    }

    void Drop(int count)
    {
        foreach (TalkLine line in shown.Take(count))
        {
            line.GameObject.SetActive(false);
            spare.Add(line);
        }
        shown.RemoveRange(0, count);
        // Its head may have stood above a line that is gone.
        if (count > 0 && shown is [var first, ..])
            first.Show(first.Message!, null, IsAmong, IsOpponent(first.Message!.fK));
    }

    TalkLine Line(ChatReceipt message, ChatReceipt? before)
    {
        TalkLine line = spare is [.., var waiting] ? waiting : Templates.Create("UI/ChatLine", parent: lines.Transform).Get<TalkLine>()!;
        spare.Remove(line);
        line.Transform.SetAsLastSibling();
        line.GameObject.SetActive(true);
        line.Show(message, before, IsAmong, IsOpponent(message.fK));
        return line;
    }

    public void ClickSay()
    {
        string text = input.Value.Trim();
        if (text == "")
            txtNotice.GameObject.Get<EmptyPage>()!.TryAgainIfOffered();
        else if (MGProfanityFilter.Check(text, true))
            Speak(text);
        // One line seldom comes alone, and one that came too soon only waits for the next Enter. Who is asked for his name writes that first.
        if (!InputField.Focused.IsAlive())
            input.Offer();
    }

    protected override void OnEnable() => PublicTalk.Lost.Add(TakeBack);

    protected override void OnDisable() => PublicTalk.Lost.Remove(TakeBack);

    /// <summary>Nobody has to write the same words twice.</summary>
    void TakeBack(string text)
    {
        if (text == typed && input.Value == "")
            input.Value = text;
    }

    /// <summary>Nobody speaks without a name.</summary>
    void Speak(string text) => UIInputName.Before(() =>
    {
        if (say(text) && input.Value.Trim() == text)
            (typed, input.Value) = (text, "");
    });

    public void ClickEmotions()
    {
        PopupChatSocket.Click();
        emotions.Show(Speak);
    }
}
