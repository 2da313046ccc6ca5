using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The chat of a match: speech bubbles next to the players, and the faces and phrases to choose from.
/// </summary>
public sealed class MatchTalkView : Component, IBackStep
{
    /// <summary>Setting for speech bubbles: 1 shows them, 0 hides them.</summary>
    const string Setting = "chatSetting";

    const float VisibleSeconds = 2.5f;
    const float PopSeconds = 0.2f;

    /// <summary>Seconds until the choices close by themselves.</summary>
    const float Open = 4;

    /// <summary>Distance of a bubble from the chip above it.</summary>
    const float OffsetBelowChip = 0.98f;

    /// <summary>Largest horizontal distance of a bubble from the middle of the screen.</summary>
    const float MaxBubbleX = 3.1f;

    /// <summary>Distance of a bubble from the player's entry in the result.</summary>
    const float OffsetBesideSeat = 1.6f;

    static readonly string[] Phrases = ["msg_good_luck", "msg_my_bad", "msg_well_played"];
    static readonly Key[] Keys = [Key.D1, Key.D2, Key.D3, Key.D4, Key.D5, Key.D6, Key.D7, Key.D8];

    public Button btnOpen = null!;
    public Button btnQuiet = null!;
    public GameObject choices = null!;
    public Button[] faces = [];
    public Button[] phrases = [];
    public TalkBubble[] bubbles = [];

    readonly Dictionary<int, int> shownMessages = [];
    MatchFlow match = null!;

    static bool AreBubblesShown => MGEncryptedData.GetInt(Setting, 1) == 1;

    protected override void Start()
    {
        choices.SetActive(false);
        Array.ForEach(bubbles, static bubble => bubble.GameObject.SetActive(false));
        if (MatchFlow.Current is not { } current)
        {
            GameObject.SetActive(false);
            return;
        }
        match = current;
        for (int i = 0; i < faces.Length; i++)
            BindButton(faces[i], i + 1);
        for (int i = 0; i < phrases.Length; i++)
        {
            BindButton(phrases[i], MatchTalk.Faces + i + 1);
            phrases[i].Get<Text>()!.Key = Phrases[i];
        }
        btnOpen.OnClick.Add(() => Show(!choices.ActiveSelf));
        btnQuiet.OnClick.Add(() =>
        {
            MGEncryptedData.SetInt(Setting, AreBubblesShown ? 0 : 1);
            MGEncryptedData.Save(false);
            SwitchLook.Show(btnQuiet, AreBubblesShown);
        });
        SwitchLook.Show(btnQuiet, AreBubblesShown);
        // Ignore messages from before this screen opened.
        foreach (MatchSeat seat in match.Seats)
            shownMessages[seat.Number] = match.LastMessageOf(seat.Number)?.n ?? 0;
        match.Changed.Add(ShowNewMessages);
    }

    protected override void OnDestroy()
    {
        if (match.IsAlive())
            match.Changed.Remove(ShowNewMessages);
    }

    void BindButton(Button button, int code) => button.OnClick.Add(() => SendAndClose(code));

    void Show(bool isOpen)
    {
        SoundManager.PlayClick();
        choices.SetActive(isOpen);
        CancelInvoke(nameof(Close));
        if (isOpen)
            Invoke(nameof(Close), Open, unscaled: true);
    }

    void Close() => choices.SetActive(false);

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder + 1;

    /// <summary>Closes the choices first. The next press leaves the match.</summary>
    bool IBackStep.GoBack()
    {
        if (!choices.ActiveSelf || PopupManager.Instance.popupStacks.Count > 0)
            return false;
        Close();
        return true;
    }

    void SendAndClose(int code)
    {
        match.SendMessage(code);
        Close();
    }

    protected override void Update()
    {
        btnOpen.Dim(!match.CanSendMessage);
        for (int i = 0; i < Keys.Length; i++)
        {
            if (Input.KeyDown(Keys[i]))
                SendAndClose(i + 1);
        }
    }

    void ShowNewMessages()
    {
        foreach (MatchSeat seat in match.Seats)
        {
            if (
                match.LastMessageOf(seat.Number) is not { } talk
                || talk.n == shownMessages.GetValueOrDefault(seat.Number)
                || !talk.IsSound()
            )
                continue;
            shownMessages[seat.Number] = talk.n;
            if (!AreBubblesShown || !CanShowMessagesOf(seat) || PositionOf(seat.Number) == null)
                continue;
            TalkBubble bubble = Array.Find(bubbles, static bubble => !bubble.GameObject.ActiveSelf) ?? bubbles[0];
            StartRoutine(Appear(bubble, talk.code, seat.Number));
        }
    }

    /// <summary>
    /// Whether to show messages of this player. The general chat setting also applies here, except to the player's own
    /// messages.
    /// </summary>
    static bool CanShowMessagesOf(MatchSeat seat) => seat.IsMe || ItemManager.GetShowChat() == 1;

    /// <summary>
    /// Returns the place of a player's bubble: below the chip, or next to the player's entry in the result.
    /// </summary>
    static Vector2? PositionOf(int seat)
    {
        if (MatchSeatView.Find(seat) is { } entry)
            return entry.Transform.Position + new Vector2(OffsetBesideSeat, 0);
        if (MatchPanel.PositionOf(seat) is not { } chip)
            return null;
        return new(Math.Clamp(chip.X, -MaxBubbleX, MaxBubbleX), chip.Y - OffsetBelowChip);
    }

    /// <summary>
    /// Shows a speech bubble for a while. It stays next to its player even if the result opens meanwhile.
    /// </summary>
    static IEnumerator Appear(TalkBubble bubble, int code, int seat)
    {
        // Phrases follow after the faces. Both are numbered from 1.
        if (code > MatchTalk.Faces)
            bubble.Show(null, Localize(Phrases[code - MatchTalk.Faces - 1]));
        else
            bubble.Show(Faces.Picture(code - 1), "");
        bubble.GameObject.SetActive(true);
        bubble.Transform.LocalScale = Vector2.Zero;
        bubble.Transform.TweenScale(1, PopSeconds).Ease(Ease.OutBack).Unscaled();
        SoundManager.Instance.PlaySoundUI("message", isOneShot: true);
        for (double end = Time.UnscaledNow + VisibleSeconds; Time.UnscaledNow < end; )
        {
            bubble.Transform.Position = PositionOf(seat) ?? bubble.Transform.Position;
            yield return null;
        }
        bubble.Transform.TweenScale(0, PopSeconds).Unscaled();
        yield return Wait.RealSeconds(PopSeconds);
        bubble.GameObject.SetActive(false);
    }
}

/// <summary>A speech bubble with a face or a phrase.</summary>
public sealed class TalkBubble : Component
{
    const float Margin = 40;
    const float FaceBubbleWidth = 96;

    public Image face = null!;
    public Text words = null!;
    public UIRect rect = null!;

    public void Show(Sprite? picture, string text)
    {
        face.GameObject.SetActive(picture != null);
        if (picture != null)
            face.Sprite = picture;
        words.Value = text;
        rect.SizeDelta = rect.SizeDelta with { X = text == "" ? FaceBubbleWidth : words.PreferredWidth + Margin };
    }
}
