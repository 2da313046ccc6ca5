/*
 * Shows an offline gold button when the component starts, opens the reward screen on a click, and
 * lets other code hide the button through the static reference that Wake sets.
 */
namespace Vantorix.Game;

/// <summary>The home screen's side column.</summary>
[Unbuilt("the side column: only the offline gold stands")]
public partial class CardStart : Component
{
    public static CardStart? instance;

    public GameObject? btnOfflineGold;

    protected override void Wake() => instance = this;

    /// <summary>
    /// Reads both conditions once, at the start.
    /// </summary>
    protected override void Start() => btnOfflineGold?.SetActive(OfflineGold.IsDue && IronSourceManager.IsRewardVideoAvailable());

    public void ClickOfflineGold()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        UIOfflineReward.Instance.Show();
    }

    public static void HideOfflineGold()
    {
        if (instance.IsAlive())
            instance.btnOfflineGold?.SetActive(false);
    }
}
