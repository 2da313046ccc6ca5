namespace Vantorix.Game;

/// <summary>The revives of a battle.</summary>
public partial class UIGameplay
{
    /// <summary>Revives taken in this battle.</summary>
    public int countRelife;
    public bool isShowSaveMe, isShowReviveBoss, isActiveTimeSave, isClickSaveVideo, isSaveSpecial;

    public static event Action? OnPlayerRelife;

    public void ShowSaveMe()
    {
        if (dialogSaveMe == null)
        {
            ShowInappPopup(0);
            return;
        }
        isShowSaveMe = true;
        dialogSaveMe.SetActive(true);
    }

    public void HideSaveMe()
    {
        isShowSaveMe = false;
        dialogSaveMe?.SetActive(false);
    }

    public void ClickRelifeFree()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        AnalysticManager.Instance.ClickSaveMe();
        HideSaveMe();
        countRelife++;
        GameManager.Instance.Relife();
        OnPlayerRelife?.Invoke();
    }
}
