namespace Vantorix.Game;

/// <summary>Explains gift codes to new players and gives them a first one to try.</summary>
public sealed class UIFirstOpenGiftCode : SingletonPopup<UIFirstOpenGiftCode>
{
    public const string FirstCode = "VANTOR";
    const string UsedKey = "FirtTimeGiftCode";

    public static bool IsUsed => MGEncryptedData.GetInt(UsedKey) != 0;

    /// <summary>Opens the gift code dialog, or this introduction if the first code has not been used.</summary>
    public static void Open()
    {
        if (IsUsed)
            UIDialogGiftCode.Instance.Show();
        else
            Instance.ShowOnTop();
    }

    public static void MarkUsed() => MGEncryptedData.SetInt(UsedKey, 1);

    public void GiftCode()
    {
        SoundManager.PlayClick();
        Hide(static () => UIDialogGiftCode.Instance.Show());
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
