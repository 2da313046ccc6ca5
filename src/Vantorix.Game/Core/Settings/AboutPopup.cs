/*
 * Fills the popup in Start and then reacts to clicks. The feedback part is shown only if the
 * server has answered by then. A message passes from the input field through ClickSend to
 * SupportRequests, whose callback reports the result and unlocks the button again.
 */
namespace Vantorix.Game;

/// <summary>
/// The version of the game and the player's id, which support asks for, and a message to the developers.
/// </summary>
public sealed class AboutPopup : SingletonPopup<AboutPopup>
{
    const int ClicksForSupport = 5;
    const float MaxClickGapSeconds = 0.5f;

    public Text VersionText = null!;
    public Text PlayerIdText = null!;
    public Text PlayerIdExplanationText = null!;
    public GameObject FeedbackPart = null!;
    public InputField FeedbackInput = null!;
    public Button SendButton = null!;

    int versionClickCount;
    /// <summary>
    /// Makes the gap before the first click infinite, so that click starts the count at 1.
    /// </summary>
    double lastClickTime = double.NegativeInfinity;

    protected override InputField RequestedField => FeedbackInput;

    protected override void Start()
    {
        VersionText.Value = Localize("about_version", AppVersion.Text);
        PlayerIdText.Value = CurrentPlayer.PlayerId;
        FeedbackPart.SetActive(ServerPing.HasServerAnswered);
        PlayerIdExplanationText.Key = ServerPing.HasServerAnswered ? "about_id" : "about_id_offline";
        SendButton.Clicked.SetOnlyListener(ClickSend);
        FeedbackInput.Submitted.SetOnlyListener(_ => SendButton.Click());
    }

    void ClickSend()
    {
        SoundManager.PlayClick();
        if (FeedbackInput.Value.Trim() is not { Length: > 0 } text)
        {
            FeedbackInput.Focus();
            return;
        }
        // Stays locked until the callback runs, so further clicks cannot send the same text
        // meanwhile.
        SendButton.Interactable = false;
        SupportRequests.SendFeedback(
            text,
            hasArrived =>
            {
                ToastManager.Instance.Show(Localize(hasArrived ? "about_message_sent" : "about_message_lost"));
                // A lost message stays in the field, so the player can send it again.
                if (hasArrived)
                    FeedbackInput.ClearSentText(text);
                if (this.Exists())
                    SendButton.Interactable = true;
            }
        );
    }

    /// <summary>
    /// Five quick clicks hand the player's data to support. They are hard to find by chance; support tells players
    /// about them.
    /// </summary>
    public void ClickVersion()
    {
        // The gap counts from the previous click, not the first: clicks at 0, 0.4, 0.8, 1.2 and
        // 1.6 s reach 5, but a pause of 0.6 s restarts at 1.
        versionClickCount = Time.UnscaledNow - lastClickTime > MaxClickGapSeconds ? 1 : versionClickCount + 1;
        lastClickTime = Time.UnscaledNow;
        if (versionClickCount < ClicksForSupport)
            return;
        // Without this, a sixth quick click would send the data again.
        versionClickCount = 0;
        SupportRequests.SendPlayerData();
    }

    public void ClickCopy()
    {
        SoundManager.PlayClick();
        Input.Clipboard = PlayerIdText.Value;
        ToastManager.Instance.Show(Localize("about_copied"));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
