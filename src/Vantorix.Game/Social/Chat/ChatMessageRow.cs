using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A chat message. The player's own messages are on the right. Those of other players are on the left, with a portrait
/// that opens the sender's card. If one player sends several messages within a minute, only the first one has a
/// heading.
/// </summary>
public sealed class ChatMessageRow : Component
{
    /// <summary>A message needs no heading if its sender has sent the previous one less than this time ago.</summary>
    const long MaxGroupedPauseMilliseconds = 60_000;

    // The row has its origin at the top centre.
    const float RightEdge = 326;
    const float LeftEdge = -254;
    const float HeadingHeight = 30;
    const float BubbleMargin = 26;
    const float MinBubbleHeight = 54;
    const float MaxBubbleWidth = 500;
    const float MinBubbleWidth = 70;

    public Text HeadingText = null!;
    public Text MessageText = null!;
    public UIRect Bubble = null!;
    public Image PortraitImage = null!;
    public Image EmoticonImage = null!;

    public ChatMessage? Message { get; private set; }

    /// <param name="previous">The message above, if there is one.</param>
    /// <param name="namesSender">Whether the heading names the sender, as in chats of more than two players.</param>
    /// <param name="isOpponent">Whether the sender is on the other side, in a chat of two clans.</param>
    public void Show(ChatMessage message, ChatMessage? previous, bool namesSender, bool isOpponent = false)
    {
        Message = message;
        bool isOwn = message.SenderId == PlayerSession.PlayerId;
        bool isUndelivered = message.Code == SocialProtocol.NotDelivered;
        bool hasHeading =
            previous?.SenderId != message.SenderId || message.Time - previous.Time >= MaxGroupedPauseMilliseconds;
        bool hasPortrait = hasHeading && !isOwn;
        PortraitImage.GameObject.SetActive(hasPortrait);
        HeadingText.GameObject.SetActive(hasHeading);
        if (hasHeading)
            ShowHeading(message, isOwn, namesSender);
        Sprite? emoticon = isUndelivered ? null : Emoticons.FindPicture(message.Text);
        EmoticonImage.GameObject.SetActive(emoticon != null);
        Bubble.GameObject.SetActive(emoticon == null);
        UIRect content;
        if (emoticon != null)
        {
            EmoticonImage.Sprite = emoticon;
            content = EmoticonImage.Rect;
        }
        else
        {
            FillBubble(message, isOwn, isUndelivered, isOpponent);
            content = Bubble;
        }
        float top = hasHeading ? HeadingHeight : 0;
        PlacePart(content, isOwn, top);
        float height = top + content.Height;
        if (hasPortrait)
            height = Math.Max(height, PortraitImage.Rect.Height);
        Get<UIRect>()!.SizeDelta = Get<UIRect>()!.SizeDelta with { Y = height };
    }

    void ShowHeading(ChatMessage message, bool isOwn, bool namesSender)
    {
        Avatars.ShowAvatar(PortraitImage, message.SenderId, message.SenderAvatar);
        PortraitImage.OpenOnClick(message.SenderId);
        string name =
            namesSender && !isOwn ? $"<color=#FFE08A>{RankingRow.GetDisplayName(message.SenderName)}</color>  " : "";
        HeadingText.Value = name + FormatTime(message.Time);
        HeadingText.Alignment = isOwn ? Alignment.MiddleRight : Alignment.MiddleLeft;
        PlacePart(HeadingText.Rect, isOwn, top: 0);
    }

    void FillBubble(ChatMessage message, bool isOwn, bool isUndelivered, bool isOpponent)
    {
        string? inviteCode = MatchInviteMessage.FindCode(message.Text);
        MessageText.Value = inviteCode != null ? GetInvitationText(inviteCode, message.MatchCaller) : GetText(message);
        if (isUndelivered)
            MessageText.Value += $"\n<color=#FFB0A0>{Localize("chat_not_delivered")}</color>";
        FitBubbleToText();
        Action? clickAction = isOwn ? null : FindClickAction(message, inviteCode);
        Image background = Bubble.Get<Image>()!;
        background.Sprite = Sprite.Load(GetBubbleSprite(isOwn, clickAction != null, isOpponent));
        background.OpenOnClick(clickAction);
    }

    /// <summary>Measures the text in the widest bubble, and then shrinks the bubble to it.</summary>
    void FitBubbleToText()
    {
        Bubble.SizeDelta = Bubble.SizeDelta with { X = MaxBubbleWidth };
        float width = Math.Clamp(MessageText.PreferredWidth + 2 * BubbleMargin, MinBubbleWidth, MaxBubbleWidth);
        Bubble.SizeDelta = Bubble.SizeDelta with { X = width };
        float height = Math.Max(MinBubbleHeight, MessageText.PreferredHeight + BubbleMargin);
        Bubble.SizeDelta = Bubble.SizeDelta with { Y = height };
    }

    static string GetText(ChatMessage message) =>
        SimulatedPlayerTexts.FindText(message)
        ?? ClanTexts.TranslateChatMessage(message)
        ?? Text.Escape(ProfanityFilter.Censor(message.Text));

    static Action? FindClickAction(ChatMessage message, string? inviteCode)
    {
        if (inviteCode != null)
            return () => RoomJoiner.Join(inviteCode);
        return SimulatedPlayerTexts.FindClickAction(message) ?? ClanTexts.FindClickAction(message);
    }

    static string GetBubbleSprite(bool isOwn, bool isClickable, bool isOpponent)
    {
        if (isOwn)
            return "ui/chat-own";
        if (isClickable)
            return "ui/chat-call";
        return isOpponent ? "ui/chat-opponent" : "ui/chat-other";
    }

    /// <summary>
    /// Returns the text of an invitation to a match. It includes the sender's level, power and stake, so that nobody
    /// has to open the card first.
    /// </summary>
    static string GetInvitationText(string code, MatchCaller? sender)
    {
        List<string> lines = [Localize("match_invitation_to_all")];
        if (sender != null)
        {
            string power = Localize("clan_wants_in_power", FormatNumber(sender.CombatPower));
            lines.Add($"{Localize("level_number_short", sender.CampaignLevel)} · {power}");
        }
        MatchStake stake = RoomCodes.GetStake(code);
        if (stake.Amount > 0)
        {
            string key =
                stake.Currency == StakeCurrency.Gold ? "match_invitation_for_gold" : "match_invitation_for_crystals";
            lines.Add(Localize(key, FormatNumber(stake.Amount)));
        }
        return string.Join('\n', lines);
    }

    /// <summary>Positions a part of the message: on the right for the player's own, otherwise on the left.</summary>
    static void PlacePart(UIRect part, bool isOwn, float top) =>
        part.AnchoredPosition = new(isOwn ? RightEdge - part.Width / 2 : LeftEdge + part.Width / 2, -top);

    /// <summary>Returns the time of a message, with the date if it is from another day.</summary>
    static string FormatTime(long milliseconds)
    {
        DateTime time = TrustedTime.ToDate(milliseconds).ToLocalTime();
        bool isToday = time.Date == TrustedTime.Instance.UtcNow.ToLocalTime().Date;
        return time.ToString(isToday ? "HH:mm" : "yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
    }
}
