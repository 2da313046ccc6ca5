/*
 * Shows, places and handles the two booster buttons and fades the fuel bar. UpdateBoosters decides
 * which buttons are active, and FollowShip reads that to choose their places. SetItemButtonAnchor
 * switches between fixed anchors and following the ship; call it before ShowBoosters, which takes
 * alpha, taps and auto-hiding from the docked flag. ShowBoosters also starts and ends slow motion,
 * so hiding the buttons is more than a visual change. Clicks trigger the item and note its type in
 * a list.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The bomb and shield buttons, beside the ship or docked, and the fuel bar of the slow motion. When the player
/// releases the pointer, time slows down and the buttons appear.
/// </summary>
public partial class MGCanvasHUD
{
    /// <summary>
    /// Horizontal position of the ship beyond which the outer button would leave the screen. It then moves to the
    /// middle, above the ship.
    /// </summary>
    const float MaxSideButtonX = 2.1f;

    const float AutoHideDelay = 1.25f;

    public CanvasGroup? cgBoosters;
    public CanvasGroup? cgTimeFuel;
    public CanvasGroup? cgTimeFuelBG;
    public GameObject? timeFuelContainer;
    public MGProgressBar? progTimeFuel;
    public Button? buttonShield;
    public Button? buttonBomb;
    public Transform? shieldAnchor;
    public Transform? bombAnchor;
    public Sprite?[] bombSprites = [];
    public Sprite?[] shieldSprites = [];
    public string acShield = "shield-on";

    /// <summary>Used boosters that a rewind can give back.</summary>
    public List<BoosterType> resettableBoosters = [];

    public Vector2 maxTimeFuelBGScale = new(1.4f, 1.2f);
    public bool isButtonDocked;
    public float maxMidPosX = 3.2f;
    public Vector2 midAdjustPos;

    Routine? corAutoHideBoosters;

    /// <summary>Returns the alpha and the duration of the buttons' fade, which depend on where they are.</summary>
    static (float Alpha, float Seconds) FadeOf(bool isShown, bool isDocked) =>
        (isShown, isDocked) switch
        {
            (true, true) => (0.8f, 0.1f),
            (true, false) => (0.5f, 0.05f),
            (false, true) => (0.3f, 0.15f),
            (false, false) => (0, 0.05f),
        };

    static bool isAllowed => GameManager.Instance.canShowInGameItem;

    public void UpdateBoosters()
    {
        cgBoosters?.GameObject.SetActive(isAllowed);
        timeFuelContainer?.SetActive(isAllowed && ItemManager.maxTimeFuel > 0);
        ShowButton(buttonBomb, ItemManager.activeBoom, bombSprites, ItemManager.typeActiveBomb);
        ShowButton(buttonShield, ItemManager.activeInvi, shieldSprites, ItemManager.typeActiveInvi);
    }

    /// <summary>
    /// Leaves the icon as it was when the button is hidden, the kind lies outside the sprite array
    /// or there is no child called Icon.
    /// </summary>
    static void ShowButton(Button? button, bool isShown, Sprite?[] sprites, int kind)
    {
        if (button == null)
            return;
        button.GameObject.SetActive(isShown);
        if (!isShown || kind < 0 || kind >= sprites.Length)
            return;
        if (button.Transform.Find("Icon")?.GameObject.Get<Image>() is { } icon)
            icon.Sprite = sprites[kind];
    }

    public void ShowBoosters(bool isShown)
    {
        if (!isAllowed)
            return;
        (float alpha, float seconds) = FadeOf(isShown, isButtonDocked);
        Fade(cgBoosters, alpha, seconds);
        // A pending auto-hide belongs to the previous showing; left running, it would hide the
        // buttons too early after a new one.
        if (corAutoHideBoosters != null)
            StopRoutine(corAutoHideBoosters);
        corAutoHideBoosters = null;
        // Docked buttons stay tappable even when faded to 0.3, while undocked ones at alpha 0 must
        // let taps through.
        if (cgBoosters != null)
            cgBoosters.BlocksTaps = isShown || isButtonDocked;
        if (!isShown)
        {
            GameManager.Instance.EndSlowMotion();
            return;
        }
        GameManager.Instance.ActivateSlowMotion();
        if (!isButtonDocked)
            corAutoHideBoosters = StartRoutine(AutoHideBoosters());
    }

    IEnumerator AutoHideBoosters()
    {
        yield return Wait.Seconds(AutoHideDelay);
        // Cleared first, because ShowBoosters stops whatever routine this field holds, and here
        // that would be the one making the call.
        corAutoHideBoosters = null;
        ShowBoosters(false);
    }

    /// <summary>
    /// Ends earlier tweens on the group so that two fades cannot pull its alpha in different
    /// directions. Unscaled time keeps the duration the same during slow motion.
    /// </summary>
    static void Fade(CanvasGroup? group, float alpha, float seconds)
    {
        if (group == null)
            return;
        Tweens.KillAll(group);
        group.TweenAlpha(alpha, seconds).Unscaled();
    }

    public void ShowTimeFuel(bool isShown)
    {
        if (!isAllowed)
            return;
        Fade(cgTimeFuel, isShown ? 0.8f : 0.3f, isShown ? 0.1f : 0.2f);
        Fade(cgTimeFuelBG, isShown ? 0.15f : 0, 0.3f);
        // The background shrinks to its normal size as it appears and grows to maxTimeFuelBGScale
        // as it disappears.
        cgTimeFuelBG
            ?.Transform.TweenScale(isShown ? Vector2.One : maxTimeFuelBGScale, isShown ? 0.2f : 0.3f)
            .Unscaled();
    }

    /// <summary>
    /// Docked buttons are placed once, here; undocked ones are moved again on every Update.
    /// </summary>
    public void SetItemButtonAnchor(bool docked)
    {
        isButtonDocked = docked;
        if (!docked)
        {
            FollowShip();
            return;
        }
        if (buttonBomb != null && bombAnchor != null)
            buttonBomb.Transform.Position = bombAnchor.Position;
        if (buttonShield != null && shieldAnchor != null)
            buttonShield.Transform.Position = shieldAnchor.Position;
    }

    /// <summary>
    /// The bomb sits left of the ship and the shield right; a lone button goes above. With both
    /// active and the ship at x = -2.5, the bomb is above it at -2.5 and the shield beside it at
    /// -1.35. The two limits have opposite signs, so both buttons never go above together.
    /// </summary>
    void FollowShip()
    {
        if (!PlayerController.instanceExists)
            return;
        Vector2 ship = PlayerController.Instance.Transform.Position;
        // Only the place above the ship is clamped: with the ship at x = 3.5, the button stops at
        // 3.2.
        midAdjustPos = new Vector2(Math.Clamp(ship.X, -maxMidPosX, maxMidPosX), ship.Y + AboveShip);
        bool hasBomb = buttonBomb is { GameObject.ActiveSelf: true };
        bool hasShield = buttonShield is { GameObject.ActiveSelf: true };
        if (hasBomb)
        {
            bool isAbove = !hasShield || ship.X <= -MaxSideButtonX;
            Place(buttonBomb!, isAbove ? midAdjustPos : ship - new Vector2(AsideShip, 0));
        }
        if (hasShield)
        {
            bool isAbove = !hasBomb || ship.X >= MaxSideButtonX;
            Place(buttonShield!, isAbove ? midAdjustPos : ship + new Vector2(AsideShip, 0));
        }
    }

    const float AsideShip = 1.15f;
    const float AboveShip = 1.15f;

    static void Place(Button button, Vector2 position) =>
        button.Transform.Position = Canvas.ToWorld(button.Transform, Camera.Main.ToView(position));

    static bool hasShip => Player.instanceExists && !Player.Instance.isDead;

    public void OnClickBomb()
    {
        if (!hasShip)
            return;
        ItemInGamePlay.Instance.BoomClick(false);
        MarkBoosterUsed(BoosterType.Bomb);
    }

    public void OnClickShield()
    {
        if (!hasShip)
            return;
        ItemInGamePlay.Instance.InviClick();
        SoundManager.instance.PlaySoundFx(acShield);
        MarkBoosterUsed(BoosterType.Shield);
    }

    /// <summary>
    /// Keeps each type in the list at most once, however often it is used.
    /// </summary>
    void MarkBoosterUsed(BoosterType booster)
    {
        if (!resettableBoosters.Contains(booster))
            resettableBoosters.Add(booster);
    }
}
