/*
 * Shows one prize in a frame whose look, glow, marks and tap sound follow from the TaskState. The
 * caller decides what a tap does; StageBar, for example, claims the prize or explains how to earn
 * it.
 */
namespace Vantorix.Game;

/// <summary>A prize that can be claimed once it is reached.</summary>
public sealed class StageCell : Component
{
    public Image Frame = null!;
    public PrizeTag PrizeTag = null!;
    public Text TextBelow = null!;
    public Button Button = null!;
    public GameObject DoneMark = null!;
    public GameObject Glow = null!;
    public GameObject Padlock = null!;

    /// <param name="onClick">Claims the prize or, if it is not reached yet, explains what is missing.</param>
    public void Show(Prize content, TaskState state, Action onClick, string textBelow = "")
    {
        bool isReached = state == TaskState.Claimable;
        bool isDone = state == TaskState.Claimed;
        PrizeTag.Show(isDone ? content : content.Payout);
        // PrizeTag.Show has just reset the colour to full opacity, so the fading of a claimed
        // prize has to come after it.
        PrizeTag.Icon.Color = Color.White.WithAlpha(isDone ? 0.4f : 1);
        TextBelow.Value = textBelow;
        DoneMark.SetActive(isDone);
        Glow.SetActive(isReached);
        Padlock.SetActive(state == TaskState.Locked);
        Frame.Sprite = Sprite.Load(
            isReached ? "ui/frame-legend"
            : isDone ? "ui/frame-common"
            : "ui/frame-rare"
        );
        GameObject.GetOrAdd<Pulsing>().Enabled = isReached;
        Button.Clicked.SetOnlyListener(() =>
        {
            SoundManager.Instance.PlayInterfaceSound(isReached ? Sounds.RewardClaim : Sounds.Click);
            // A claimed cell still plays the click sound, but its callback is not run, so nothing
            // is claimed twice from here.
            if (!isDone)
                onClick();
        });
    }
}
