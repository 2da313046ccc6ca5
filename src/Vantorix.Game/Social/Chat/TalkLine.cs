using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A chat message: the player's own on the right, others on the left with a portrait that opens the sender's card.
/// Messages that follow within a minute have no heading of their own.
/// </summary>
public sealed class TalkLine : Component
{
    const long GroupMilliseconds = 60_000;
    const float Edge = 326;
    const float BesidePortrait = 254;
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

    /// <param name="before">The message above, if there is one.</param>
    /// <param name="among">Whether there are several other participants, so that the heading names the sender.</param>
    /// <param name="isOpponent">Whether the sender is on the other side, in a chat of two clans.</param>
    public void Show(ChatReceipt message, ChatReceipt? before, bool among, bool isOpponent = false)
    {
        Message = message;
        bool isOwn = message.fK == GAMESTATE.user_id;
        bool isLost = message.c == SocialDoor.NotDelivered;
        bool hasHead = before?.fK != message.fK || message.ti - before.ti >= GroupMilliseconds;
        portrait.GameObject.SetActive(hasHead && !isOwn);
        head.GameObject.SetActive(hasHead);
        float top = hasHead ? HeadHeight : 0;
        if (hasHead)
            ShowHead(message, isOwn, among);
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

    void ShowHead(ChatReceipt message, bool isOwn, bool among)
    {
        AvatarDownloader.DownloadAvatar(portrait, message.fK, message.fA);
        portrait.OpenOnTap(message.fK);
        head.Value =
            (among && !isOwn ? $"<color=#FFE08A>{RankingRow.NameOf(message.fN)}</color>  " : "") + TimeOf(message.ti);
        head.Anchor = isOwn ? TextAnchor.MiddleRight : TextAnchor.MiddleLeft;
        Place(head.Rect, isOwn, 0);
    }

    float ShowWords(ChatReceipt message, bool isOwn, bool isLost, bool isOpponent, float top)
    {
        string? call = MatchInviteMessage.CodeIn(message.t);
        words.Value =
            call != null
                ? WordsOf(call, message.by)
                : SimulatedPlayerTexts.TextOf(message)
                    ?? ClanTexts.Of(message)
                    ?? Text.Escape(MGProfanityFilter.Parse(message.t));
        if (isLost)
            words.Value += $"\n<color=#FFB0A0>{Localize("chat_not_delivered")}</color>";
        bubble.SizeDelta = bubble.SizeDelta with { X = MaxWidth };
        bubble.SizeDelta = bubble.SizeDelta with
        {
            X = Math.Clamp(words.PreferredWidth + 2 * Margin, MinWidth, MaxWidth),
        };
        bubble.SizeDelta = bubble.SizeDelta with { Y = Math.Max(MinHeight, words.PreferredHeight + Margin) };
        Image back = bubble.Get<Image>()!;
        Action? way =
            isOwn ? null
            : call != null ? () => RoomJoiner.Join(call)
            : SimulatedPlayerTexts.ClickActionOf(message) ?? ClanTexts.ClickActionOf(message);
        back.Sprite = Sprite.Load(
            "ui/chat-"
                + (
                    isOwn ? "own"
                    : way != null ? "call"
                    : isOpponent ? "opponent"
                    : "other"
                )
        );
        back.OpenOnTap(way);
        return Place(bubble, isOwn, top);
    }

    /// <summary>
    /// Returns the text of an invitation to a match. It includes the sender's level, power and stake, so that nobody
    /// has to open the card first.
    /// </summary>
    static string WordsOf(string code, MatchCaller? by)
    {
        MatchBet bet = RoomCodes.BetIn(code);
        return string.Join(
            '\n',
            new[]
            {
                Localize("duel_call"),
                by != null
                    ? $"{Localize("hangar_lv", by.level)} · {Localize("clan_wants_in_power", Number(by.power))}"
                    : null,
                bet.Amount > 0
                    ? Localize(bet.Currency == BetType.Gold ? "duel_for_gold" : "duel_for_crystals", Number(bet.Amount))
                    : null,
            }.OfType<string>()
        );
    }

    /// <summary>Positions a part of the message and returns its height.</summary>
    static float Place(UIRect part, bool isOwn, float top)
    {
        part.AnchoredPosition = new(isOwn ? Edge - part.Width / 2 : -BesidePortrait + part.Width / 2, -top);
        return part.Height;
    }

    /// <summary>Adds the date to messages of another day.</summary>
    static string TimeOf(long milliseconds)
    {
        DateTime at = TrustedTime.DateOf(milliseconds).ToLocalTime();
        bool isToday = at.Date == TrustedTime.Instance.UtcNow.ToLocalTime().Date;
        return at.ToString(isToday ? "HH:mm" : "yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
    }
}
