namespace Vantorix.Game;

/// <summary>The version of the game and the player's id, which support asks for, and a message to the developers.</summary>
public sealed class AboutUs : SingletonPopup<AboutUs>
{
    const int TapsForSupport = 5;
    const float TapGap = 0.5f;

    public Text gameVersion = null!, deviceId = null!, txtId = null!;
    public GameObject word = null!;
    public InputField inputWord = null!;
    public Button btnSend = null!;

    int taps;
    double lastTap = double.NegativeInfinity;

    protected override void Start()
    {
        gameVersion.Value = Say("about_version", AppVersion.Text);
        deviceId.Value = WhoPlays.Id;
        word.SetActive(Ping.gotPing);
        txtId.Key = Ping.gotPing ? "about_id" : "about_id_alone";
        btnSend.OnClick.Set(ClickSend);
        inputWord.OnSubmit.Set(_ => btnSend.Click());
    }

    void ClickSend()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (inputWord.Value.Trim() is not { Length: > 0 } text)
        {
            inputWord.Offer();
            return;
        }
        btnSend.Interactable = false;
        GameRequests.mSendWord.Tell(text, hasArrived =>
        {
            ToastManager.instance.Show(Say(hasArrived ? "about_word_sent" : "about_word_lost"));
            if (hasArrived)
                inputWord.Clear(text);
            if (this.IsAlive())
                btnSend.Interactable = true;
        });
    }

    /// <summary>Five quick clicks hand the player's data to support. They are hard to find by chance; support tells players about them.</summary>
    public void ClickVersion()
    {
        taps = Time.UnscaledNow - lastTap > TapGap ? 1 : taps + 1;
        lastTap = Time.UnscaledNow;
        if (taps < TapsForSupport)
            return;
        taps = 0;
        GameRequests.mSupportData.HandOver();
    }

    public void ClickCopy()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Input.Clipboard = deviceId.Value;
        ToastManager.instance.Show(Say("about_copied"));
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
