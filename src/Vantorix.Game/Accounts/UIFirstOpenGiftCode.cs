namespace Vantorix.Game;

/// <summary>Shows newcomers what gift codes are, with one to begin with.</summary>
public sealed class UIFirstOpenGiftCode : SingletonPopup<UIFirstOpenGiftCode>
{
    public const string FirstCode = "VANTOR";
    const string UsedKey = "FirtTimeGiftCode";

    public static bool IsUsed => MGEncryptedData.GetInt(UsedKey) != 0;

    /// <summary>Who has used the first code finds the dialog at once.</summary>
    public static void Open()
    {
        if (IsUsed)
            UIDialogGiftCode.Instance.Show();
        else
            Instance.Show(null, true, null);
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
