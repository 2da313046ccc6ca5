using System.Collections;

namespace Vantorix.Game;

// Reveals without a list, and functions that other screens use.
public partial class RewardPopup
{
    const float NoticeSeconds = 2;

    /// <summary>Reveals a reward, without a list to claim.</summary>
    public void RevealOne(RewardType reward)
    {
        Begin(canSkip: false);
        FillRevealSlot(0, reward);
        StartRoutine(PlayRevealOnly());
    }

    /// <summary>Reveals a reward and the gift beside it, without a list to claim.</summary>
    /// <param name="gift">NONE if there is no gift.</param>
    public void RevealWithGift(RewardType reward, RewardType gift, bool isPiece)
    {
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.TaskPopup);
        Begin(canSkip: false);
        IsRevealing = true;
        PieceMark.SetActive(isPiece);
        FillRevealSlot(0, reward);
        if (gift != RewardType.None)
            FillRevealSlot(1, gift);
        StartRoutine(PlayRevealOnly());
    }

    /// <summary>Shows a reward in the slot, which becomes the last one.</summary>
    void FillRevealSlot(int index, RewardType id)
    {
        RevealImages[index].Sprite = Rewards.IconOf(id);
        RevealImages[index].GameObject.SetActive(true);
        shownCount = index + 1;
    }

    IEnumerator PlayRevealOnly()
    {
        ShowReveal();
        yield return Wait.RealSeconds(RevealSeconds);
        RevealPanel.SetActive(false);
        Backdrop.SetActive(false);
        IsRevealing = false;
    }

    /// <summary>
    /// Claims the rewards and opens the event. It can only be opened from the home screen, so that is loaded first.
    /// </summary>
    public void ClickOpenEvent()
    {
        ClickClaim();
        if (Scenes.ActiveName == "Home")
        {
            PopupManager.Instance.HideAllPopups(EventScreen.Enter);
            return;
        }
        ShouldOpenEvent = true;
        if (BattleScreen.Instance.Exists())
            ResultButtons.LeaveBattle();
        else
            LoadingOverlay.LoadScene("Home");
    }

    public void ShowAchievementNotice()
    {
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.TaskReward);
        AchievementNotice.SetActive(true);
        CancelCalls(nameof(HideAchievementNotice));
        CallLater(nameof(HideAchievementNotice), NoticeSeconds, unscaled: true);
    }

    void HideAchievementNotice() => AchievementNotice.SetActive(false);
}
