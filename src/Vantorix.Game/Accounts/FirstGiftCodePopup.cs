namespace Vantorix.Game;

/// <summary>Explains gift codes to new players and gives them a first one to try.</summary>
public sealed class FirstGiftCodePopup : SingletonPopup<FirstGiftCodePopup>
{
    public const string FirstCode = "VANTOR";
    const string FirstCodeUsedKey = "FirtTimeGiftCode";

    public static bool IsFirstCodeUsed => SaveData.GetInt(FirstCodeUsedKey) != 0;

    /// <summary>Opens the gift code dialog, or this introduction if the first code has not been used.</summary>
    public static void ShowOrOpenGiftCodes()
    {
        if (IsFirstCodeUsed)
            GiftCodePopup.Instance.Show();
        else
            Instance.ShowOnTop();
    }

    public static void MarkFirstCodeUsed() => SaveData.SetInt(FirstCodeUsedKey, 1);

    public void ClickTryCode()
    {
        SoundManager.PlayClick();
        Hide(static () => GiftCodePopup.Instance.Show());
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
