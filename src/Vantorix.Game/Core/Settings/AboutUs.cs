namespace Vantorix.Game;

/// <summary>Which game this is, and who plays it: what support asks for.</summary>
public sealed class AboutUs : SingletonPopup<AboutUs>
{
    public Text gameVersion = null!, deviceId = null!;

    protected override void Start()
    {
        gameVersion.Value = Say("about_version", AppVersion.Text);
        deviceId.Value = MGEncryptedData.GetCurrentId();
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
