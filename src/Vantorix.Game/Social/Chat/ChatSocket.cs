/*
 * Fills one chat bubble from a message and fits it to its text. Show settles the words, the click
 * target and a possible emoticon first and measures last, because the size comes from the final
 * words.
 */
namespace Vantorix.Game;

/// <summary>A line of a private chat: the player's own on the right, the other's on the left.</summary>
public sealed class ChatSocket : Component
{
    const float Margin = 28, Least = 62, Widest = 430, Narrowest = 90, Side = 105;

    public Text words = null!;
    public UIRect bubble = null!;
    public Image back = null!, face = null!;

    static readonly Color OwnColor = Color.Hex("#2F7BEA"), OtherColor = Color.Hex("#26355F");

    /// <param name="among">In a talk of many a line says whose it is, and leads to his card.</param>
    public void Show(ChatReceipt message, bool among = false)
    {
        bool isOwn = message.fK == GAMESTATE.user_id;
        string? call = MatchCall.CodeIn(message.t);
        // A match call wins over a clan phrase, which is only looked up in a talk of many.
        words.Value = call != null ? Say("duel_call") : (among ? ClanWords.Known(message.t) : null) ?? Text.Escape(MGProfanityFilter.Parse(message.t));
        if (among && !isOwn)
            words.Value = $"<color=#FFE08A>{Text.Escape(message.fN)}</color>\n{words.Value}";
        if (message.c == SocialDoor.NotDelivered)
            words.Value += $"\n<color=#FFB0A0>{Say("chat_not_delivered")}</color>";
        if (among)
            back.LeadsTo(isOwn ? null : call != null ? () => MatchDoor.Join(call) : () => ProfileBehaviour.Visit(message.fK));
        // An undelivered emoticon stays text, so that the blank lines below do not replace its
        // notice.
        bool isFace = message.c != SocialDoor.NotDelivered && Faces.Find(message.t) is { } picture && (face.Sprite = picture) != null;
        face.GameObject.SetActive(isFace);
        if (isFace)
            words.Value = among && !isOwn ? $"<color=#FFE08A>{Text.Escape(message.fN)}</color>\n\n" : "\n";
        float width = Math.Clamp(words.PreferredWidth + 2 * Margin, Narrowest, Widest);
        // Set before the height is read, since wrapping depends on the width.
        bubble.SizeDelta = bubble.SizeDelta with { X = width };
        float height = Math.Max(Least, words.PreferredHeight + Margin);
        bubble.SizeDelta = new(width, height);
        // Narrower bubbles sit further out: a width of 256 gives 105 + (430 - 256) / 2 = 192,
        // positive for own lines and negative for others.
        bubble.AnchoredPosition = bubble.AnchoredPosition with { X = (isOwn ? 1 : -1) * (Side + (Widest - width) / 2) };
        Get<UIRect>()!.SizeDelta = Get<UIRect>()!.SizeDelta with { Y = height };
        back.Color = isOwn ? OwnColor : OtherColor;
    }
}
