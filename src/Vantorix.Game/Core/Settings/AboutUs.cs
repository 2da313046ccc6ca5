namespace Vantorix.Game;

/// <summary>
/// The version of the game and the player's id, which support asks for, and a message to the developers.
/// </summary>
public sealed class AboutUs : SingletonPopup<AboutUs>
{
    const int TapsForSupport = 5;
    const float TapGap = 0.5f;

    public Text gameVersion = null!;
    public Text deviceId = null!;
    public Text txtId = null!;
    public GameObject feedback = null!;
    public InputField inputFeedback = null!;
    public Button btnSend = null!;

    int taps;
    double lastTap = double.NegativeInfinity;

    protected override void Start()
    {
        gameVersion.Value = Localize("about_version", AppVersion.Text);
        deviceId.Value = CurrentPlayer.Id;
        feedback.SetActive(Ping.gotPing);
        txtId.Key = Ping.gotPing ? "about_id" : "about_id_alone";
        btnSend.OnClick.Set(ClickSend);
        inputFeedback.OnSubmit.Set(_ => btnSend.Click());
    }

    void ClickSend()
    {
        SoundManager.PlayClick();
        if (inputFeedback.Value.Trim() is not { Length: > 0 } text)
        {
            inputFeedback.FocusAndSelect();
            return;
        }
        btnSend.Interactable = false;
        GameRequests.mPlayerFeedback.Send(
            text,
            hasArrived =>
            {
                ToastManager.instance.Show(Localize(hasArrived ? "about_word_sent" : "about_word_lost"));
                if (hasArrived)
                    inputFeedback.Clear(text);
                if (this.IsAlive())
                    btnSend.Interactable = true;
            }
        );
    }

    /// <summary>
    /// Five quick clicks hand the player's data to support. They are hard to find by chance; support tells players
    /// about them.
    /// </summary>
    public void ClickVersion()
    {
        taps = Time.UnscaledNow - lastTap > TapGap ? 1 : taps + 1;
        lastTap = Time.UnscaledNow;
        if (taps < TapsForSupport)
            return;
        taps = 0;
        GameRequests.mSupportData.SendToSupport();
    }

    public void ClickCopy()
    {
        SoundManager.PlayClick();
        Input.Clipboard = deviceId.Value;
        ToastManager.instance.Show(Localize("about_copied"));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
