/*
 * Reveals one or two icons without cards or a claim, and offers a way to the event, a short
 * achievement notice and the lookup of skin ids. The reveals fill their places with Slot and then
 * start WaitHideAnim, which plays the animation and closes it by itself. The skin lookups build
 * the name of an id and let ParseId turn it into the value.
 */
using System.Collections;

namespace Vantorix.Game;

// Reveals without a list, and functions that other screens use.
public partial class UIRewardAll
{
    const float NoticeSeconds = 2;

    public void ShowOnlyAnim(TypeRewardAll typeReward)
    {
        Begin(canSkip: false);
        Slot(0, typeReward);
        StartRoutine(WaitHideAnim());
    }

    /// <summary>Reveals the reward, and the gift beside it if there is one.</summary>
    public void ShowOnlyAnimNew(TypeRewardAll typeReward, TypeRewardAll typeGift, bool isShowPiece)
    {
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILYTASK_START);
        Begin(canSkip: false);
        isAnimRunning = true;
        // The parameter hides the field of the same name, which stays unchanged here.
        pieceItem.SetActive(isShowPiece);
        Slot(0, typeReward);
        if (typeGift != TypeRewardAll.NONE)
            Slot(1, typeGift);
        StartRoutine(WaitHideAnim());
    }

    /// <summary>
    /// Sets only the icon, not a card. Place 0 must come before place 1, because shown becomes the
    /// last place plus one.
    /// </summary>
    void Slot(int place, TypeRewardAll id)
    {
        imgItem[place].Sprite = Rewards.Icon(id);
        imgItem[place].GameObject.SetActive(true);
        shown = place + 1;
    }

    /// <summary>
    /// Must start after the slots are filled, since ShowReveal reads shown at once. It waits in
    /// real time, so a paused game does not keep the icons on screen.
    /// </summary>
    IEnumerator WaitHideAnim()
    {
        ShowReveal();
        yield return Wait.RealSeconds(RevealSeconds);
        uiReward.SetActive(false);
        backdrop.SetActive(false);
        isAnimRunning = false;
    }

    /// <summary>Claims the rewards and opens the event, by way of the home screen.</summary>
    public void ClickGoEvent()
    {
        ClickClaim();
        if (Scenes.Active == "Home")
        {
            PopupManager.Instance.HideAllPopup(EventScreen.Enter);
            return;
        }
        // Set before the scene changes, so that the wish to enter the event is known when the home
        // screen loads.
        isGoEvent = true;
        if (UIGameplay.instance.IsAlive())
            UIGameplay.instance.ClickHome();
        else
            WaitScene.LoadScene("Home");
    }

    public void ShowAchievementNoti()
    {
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILYTASK_SUCCESS);
        achievementNoti.SetActive(true);
        // Without this, a second notice 1.5 seconds after the first would be hidden by the first
        // timer after only half a second.
        CancelInvoke(nameof(HideAchievementNoti));
        Invoke(nameof(HideAchievementNoti), NoticeSeconds, unscaled: true);
    }

    void HideAchievementNoti() => achievementNoti.SetActive(false);

    public static TypeRewardAll GetTypeDroneSkin(int drone, int skin) => ParseId($"DRONE{drone}_SKIN{skin}");

    /// <summary>Ships 1 to 10 have skins 2 to 6, ships 11 to 13 skins 1 to 3.</summary>
    public static TypeRewardAll GetTypeShipSkin(int ship, int skin) =>
        (ship is >= 1 and <= 10 && skin is >= 2 and <= 6) || (ship is >= 11 and <= 13 && skin is >= 1 and <= 3)
            ? ParseId($"SKIN_SHIP_{ship}{skin}")
            : TypeRewardAll.NONE;

    /// <summary>
    /// Names without an id give NONE. Ship and skin numbers are joined without a separator: ship 11
    /// with skin 2 gives SKIN_SHIP_112, as would ship 1 with skin 12, which the ranges in
    /// GetTypeShipSkin rule out.
    /// </summary>
    static TypeRewardAll ParseId(string name) => Enum.TryParse(name, out TypeRewardAll id) ? id : TypeRewardAll.NONE;
}
