using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The emotes of a match: speech bubbles next to the players, and the pictures and phrases to choose from.
/// </summary>
public sealed class MatchEmoteView : Component, IBackStep
{
    /// <summary>Setting for speech bubbles: 1 shows them, 0 hides them.</summary>
    const string BubblesSetting = "chatSetting";

    const float VisibleSeconds = 2.5f;
    const float PopSeconds = 0.2f;

    /// <summary>Seconds until the choices close by themselves.</summary>
    const float SecondsUntilChoicesClose = 4;

    /// <summary>Distance of a bubble from the panel above it.</summary>
    const float OffsetBelowPanel = 0.98f;

    /// <summary>Largest horizontal distance of a bubble from the middle of the screen.</summary>
    const float MaxBubbleX = 3.1f;

    /// <summary>Distance of a bubble from the player's entry in the result.</summary>
    const float OffsetBesideSeat = 1.6f;

    static readonly string[] PhraseTextKeys =
    [
        "match_phrase_good_luck",
        "match_phrase_sorry",
        "match_phrase_well_played",
    ];
    static readonly Key[] ChoiceKeys = [Key.D1, Key.D2, Key.D3, Key.D4, Key.D5, Key.D6, Key.D7, Key.D8];

    public Button OpenChoicesButton = null!;
    public Button MuteButton = null!;
    public GameObject ChoicesPanel = null!;
    public Button[] PictureButtons = [];
    public Button[] PhraseButtons = [];
    public EmoteBubble[] Bubbles = [];

    /// <summary>The sequence number of the last emote shown, by the number of the player's seat.</summary>
    readonly Dictionary<int, int> shownEmotes = [];
    MatchFlow match = null!;

    static bool AreBubblesShown => SaveData.GetInt(BubblesSetting, 1) == 1;

    protected override void Start()
    {
        ChoicesPanel.SetActive(false);
        Array.ForEach(Bubbles, static bubble => bubble.GameObject.SetActive(false));
        if (MatchFlow.Current is not { } current)
        {
            GameObject.SetActive(false);
            return;
        }
        match = current;
        BindChoices();
        OpenChoicesButton.Clicked.Add(() => SetChoicesOpen(!ChoicesPanel.IsActiveSelf));
        MuteButton.Clicked.Add(() =>
        {
            SaveData.SetInt(BubblesSetting, AreBubblesShown ? 0 : 1);
            SaveData.Save();
            SwitchLook.Show(MuteButton, AreBubblesShown);
        });
        SwitchLook.Show(MuteButton, AreBubblesShown);
        // Ignore emotes from before this screen opened.
        foreach (MatchSeat seat in match.Players.Seats)
            shownEmotes[seat.Number] = match.Emotes.FindLastEmote(seat.Number)?.SequenceNumber ?? 0;
        match.Changed.Add(ShowNewEmotes);
    }

    protected override void OnDestroy()
    {
        if (match.Exists())
            match.Changed.Remove(ShowNewEmotes);
    }

    /// <summary>
    /// Lets each button send its emote. Emotes are numbered from 1: first the pictures, and then the phrases.
    /// </summary>
    void BindChoices()
    {
        for (int i = 0; i < PictureButtons.Length; i++)
        {
            int picture = i + 1;
            PictureButtons[i].Clicked.Add(() => SendAndClose(picture));
        }
        for (int i = 0; i < PhraseButtons.Length; i++)
        {
            int phrase = MatchEmote.PictureCount + i + 1;
            PhraseButtons[i].Clicked.Add(() => SendAndClose(phrase));
            PhraseButtons[i].Get<Text>()!.Key = PhraseTextKeys[i];
        }
    }

    void SetChoicesOpen(bool isOpen)
    {
        SoundManager.PlayClick();
        ChoicesPanel.SetActive(isOpen);
        CancelCalls(nameof(CloseChoices));
        if (isOpen)
            CallLater(nameof(CloseChoices), SecondsUntilChoicesClose, unscaled: true);
    }

    void CloseChoices() => ChoicesPanel.SetActive(false);

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder + 1;

    /// <summary>Closes the choices first. The next press leaves the match.</summary>
    bool IBackStep.GoBack()
    {
        if (!ChoicesPanel.IsActiveSelf || PopupManager.Instance.OpenPopups.Count > 0)
            return false;
        CloseChoices();
        return true;
    }

    void SendAndClose(int emoteNumber)
    {
        match.Emotes.Send(emoteNumber);
        CloseChoices();
    }

    protected override void Update()
    {
        OpenChoicesButton.Dim(!match.Emotes.CanSend);
        for (int i = 0; i < ChoiceKeys.Length; i++)
        {
            if (Input.WasKeyPressed(ChoiceKeys[i]))
                SendAndClose(i + 1);
        }
    }

    void ShowNewEmotes()
    {
        foreach (MatchSeat seat in match.Players.Seats)
        {
            MatchEmote? emote = match.Emotes.FindLastEmote(seat.Number);
            if (emote == null || !emote.IsValid())
                continue;
            bool isNew = emote.SequenceNumber != shownEmotes.GetValueOrDefault(seat.Number);
            if (!isNew)
                continue;
            shownEmotes[seat.Number] = emote.SequenceNumber;
            if (!AreBubblesShown || !CanShowEmotesOf(seat) || FindBubblePosition(seat.Number) == null)
                continue;
            EmoteBubble bubble = Array.Find(Bubbles, static bubble => !bubble.GameObject.IsActiveSelf) ?? Bubbles[0];
            StartRoutine(ShowBubble(bubble, emote.EmoteNumber, seat.Number));
        }
    }

    /// <summary>
    /// Whether to show emotes of this player. The general chat setting also applies here, except to the player's own
    /// emotes.
    /// </summary>
    static bool CanShowEmotesOf(MatchSeat seat) => seat.IsMe || GameSettings.IsChatShown();

    /// <summary>
    /// Returns the place of a player's bubble: below the panel, or next to the player's entry in the result.
    /// </summary>
    static Vector2? FindBubblePosition(int seatNumber)
    {
        if (MatchResultSeat.Find(seatNumber) is { } entry)
            return entry.Transform.Position + new Vector2(OffsetBesideSeat, 0);
        if (MatchHud.FindPanelPosition(seatNumber) is not { } panel)
            return null;
        return new(Math.Clamp(panel.X, -MaxBubbleX, MaxBubbleX), panel.Y - OffsetBelowPanel);
    }

    /// <summary>
    /// Shows a speech bubble for a while. It stays next to its player even if the result opens meanwhile.
    /// </summary>
    static IEnumerator ShowBubble(EmoteBubble bubble, int emoteNumber, int seatNumber)
    {
        int emoteIndex = emoteNumber - 1;
        bool isPicture = emoteIndex < MatchEmote.PictureCount;
        if (isPicture)
            bubble.Show(Emoticons.GetPicture(emoteIndex), text: "");
        else
            bubble.Show(picture: null, Localize(PhraseTextKeys[emoteIndex - MatchEmote.PictureCount]));
        bubble.GameObject.SetActive(true);
        bubble.Transform.LocalScale = Vector2.Zero;
        bubble.Transform.TweenScale(1, PopSeconds).Ease(Ease.OutBack).RunWhilePaused();
        SoundManager.Instance.PlayInterfaceSound("message", isOneShot: true);
        double end = Time.UnscaledNow + VisibleSeconds;
        while (Time.UnscaledNow < end)
        {
            bubble.Transform.Position = FindBubblePosition(seatNumber) ?? bubble.Transform.Position;
            yield return null;
        }
        bubble.Transform.TweenScale(0, PopSeconds).RunWhilePaused();
        yield return Wait.RealSeconds(PopSeconds);
        bubble.GameObject.SetActive(false);
    }
}

/// <summary>A speech bubble with a picture or a phrase.</summary>
public sealed class EmoteBubble : Component
{
    const float Margin = 40;
    const float PictureBubbleWidth = 96;

    public Image EmotePicture = null!;
    public Text PhraseText = null!;
    public UIRect Rect = null!;

    public void Show(Sprite? picture, string text)
    {
        EmotePicture.GameObject.SetActive(picture != null);
        if (picture != null)
            EmotePicture.Sprite = picture;
        PhraseText.Value = text;
        Rect.SizeDelta = Rect.SizeDelta with
        {
            X = text == "" ? PictureBubbleWidth : PhraseText.PreferredWidth + Margin,
        };
    }
}
