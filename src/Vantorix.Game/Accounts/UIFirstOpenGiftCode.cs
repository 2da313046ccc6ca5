namespace Vantorix.Game;

/// <summary>Shows newcomers what gift codes are, with one to begin with.</summary>
public sealed class UIFirstOpenGiftCode : SingletonPopup<UIFirstOpenGiftCode>
{
    public const string FirstCode = "VANTOR";
    const string UsedKey = "FirtTimeGiftCode";

    /// <summary>Who has used the first code finds the dialog at once.</summary>
    public static void Open()
    {
        if (MGEncryptedData.GetInt(UsedKey) == 0)
            Instance.Show(null, true, null);
        else
            UIDialogGiftCode.Instance.Show();
    }

    public static void MarkUsed() => MGEncryptedData.SetInt(UsedKey, 1);

    public void GiftCode()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide(static () => UIDialogGiftCode.Instance.Show());
    }

    public void ClickClose()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
