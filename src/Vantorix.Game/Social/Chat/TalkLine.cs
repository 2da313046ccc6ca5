using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A chat message: the player's own on the right, others on the left with a portrait that opens the sender's card.
/// Messages that follow within a minute have no heading of their own.
/// </summary>
public sealed class TalkLine : Component
{
    const long GroupMilliseconds = 60_000;
    const float RightEdge = 326;
    const float LeftEdge = 254;
    const float HeadHeight = 30;
    const float Margin = 26;
    const float MinHeight = 54;
    const float MaxWidth = 500;
    const float MinWidth = 70;

    public Text head = null!;
    public Text words = null!;
    public UIRect bubble = null!;
    public Image portrait = null!;
    public Image face = null!;

    public ChatReceipt? Message { get; private set; }

    /// <param name="previous">The message above, if there is one.</param>
    /// <param name="namesSender">Whether the heading names the sender, as in chats of more than two players.</param>
    /// <param name="isOpponent">Whether the sender is on the other side, in a chat of two clans.</param>
    public void Show(ChatReceipt message, ChatReceipt? previous, bool namesSender, bool isOpponent = false)
    {
        Message = message;
        bool isOwn = message.fK == GAMESTATE.user_id;
        bool isLost = message.c == SocialDoor.NotDelivered;
        bool hasHead = previous?.fK != message.fK || message.ti - previous.ti >= GroupMilliseconds;
        portrait.GameObject.SetActive(hasHead && !isOwn);
        head.GameObject.SetActive(hasHead);
        float top = hasHead ? HeadHeight : 0;
        if (hasHead)
            ShowHeading(message, isOwn, namesSender);
        Sprite? picture = isLost ? null : Faces.Find(message.t);
        face.GameObject.SetActive(picture != null);
        bubble.GameObject.SetActive(picture == null);
        if (picture != null)
        {
            face.Sprite = picture;
            top += Place(face.Rect, isOwn, top);
        }
        else
        {
            top += ShowWords(message, isOwn, isLost, isOpponent, top);
        }
        Get<UIRect>()!.SizeDelta = Get<UIRect>()!.SizeDelta with
        {
            Y = Math.Max(top, portrait.GameObject.ActiveSelf ? portrait.Rect.Height : 0),
        };
    }

    void ShowHeading(ChatReceipt message, bool isOwn, bool namesSender)
    {
        AvatarDownloader.DownloadAvatar(portrait, message.fK, message.fA);
        portrait.OpenOnTap(message.fK);
        string name = namesSender && !isOwn ? $"<color=#FFE08A>{RankingRow.NameOf(message.fN)}</color>  " : "";
        head.Value = name + TimeOf(message.ti);
        head.Anchor = isOwn ? TextAnchor.MiddleRight : TextAnchor.MiddleLeft;
        Place(head.Rect, isOwn, 0);
    }

    float ShowWords(ChatReceipt message, bool isOwn, bool isLost, bool isOpponent, float top)
    {
        string? inviteCode = MatchInviteMessage.CodeIn(message.t);
        words.Value = inviteCode != null ? InvitationText(inviteCode, message.by) : TextOf(message);
        if (isLost)
            words.Value += $"\n<color=#FFB0A0>{Localize("chat_not_delivered")}</color>";
        // Measure the text in the widest bubble, and then shrink the bubble to it.
        bubble.SizeDelta = bubble.SizeDelta with
        {
            X = MaxWidth,
        };
        bubble.SizeDelta = bubble.SizeDelta with
        {
            X = Math.Clamp(words.PreferredWidth + 2 * Margin, MinWidth, MaxWidth),
        };
        bubble.SizeDelta = bubble.SizeDelta with { Y = Math.Max(MinHeight, words.PreferredHeight + Margin) };
        Action? clickAction = isOwn ? null : ClickActionOf(message, inviteCode);
        Image background = bubble.Get<Image>()!;
        background.Sprite = Sprite.Load(BubbleSprite(isOwn, clickAction != null, isOpponent));
        background.OpenOnTap(clickAction);
        return Place(bubble, isOwn, top);
    }

    static string TextOf(ChatReceipt message) =>
        SimulatedPlayerTexts.TextOf(message)
        ?? ClanTexts.Of(message)
        ?? Text.Escape(MGProfanityFilter.Parse(message.t));

    static Action? ClickActionOf(ChatReceipt message, string? inviteCode)
    {
        if (inviteCode != null)
            return () => RoomJoiner.Join(inviteCode);
        return SimulatedPlayerTexts.ClickActionOf(message) ?? ClanTexts.ClickActionOf(message);
    }

    static string BubbleSprite(bool isOwn, bool isClickable, bool isOpponent)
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
    static string InvitationText(string code, MatchCaller? sender)
    {
        List<string> lines = [Localize("duel_call")];
        if (sender != null)
        {
            string power = Localize("clan_wants_in_power", Number(sender.power));
            lines.Add($"{Localize("hangar_lv", sender.level)} · {power}");
        }
        MatchBet bet = RoomCodes.BetIn(code);
        if (bet.Amount > 0)
        {
            string key = bet.Currency == BetType.Gold ? "duel_for_gold" : "duel_for_crystals";
            lines.Add(Localize(key, Number(bet.Amount)));
        }
        return string.Join('\n', lines);
    }

    /// <summary>Positions a part of the message and returns its height.</summary>
    static float Place(UIRect part, bool isOwn, float top)
    {
        part.AnchoredPosition = new(isOwn ? RightEdge - part.Width / 2 : -LeftEdge + part.Width / 2, -top);
        return part.Height;
    }

    /// <summary>Adds the date to messages of another day.</summary>
    static string TimeOf(long milliseconds)
    {
        DateTime time = TrustedTime.DateOf(milliseconds).ToLocalTime();
        bool isToday = time.Date == TrustedTime.Instance.UtcNow.ToLocalTime().Date;
        return time.ToString(isToday ? "HH:mm" : "yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
    }
}
