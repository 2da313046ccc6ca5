using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The bomb and shield buttons, beside the ship or docked, and the fuel bar of the slow motion. When the player
/// releases the pointer, time slows down and the buttons appear.
/// </summary>
public partial class BattleHud
{
    const float AutoHideDelay = 1.25f;
    static readonly Vector2 HiddenFuelGlowScale = new(1.4f, 1.2f);

    public ControlGroup? BoosterButtons;
    public ControlGroup? FuelBarGroup;
    public ControlGroup? FuelGlow;
    public GameObject? SlowMotionFuel;
    public ProgressBar? FuelBar;
    public Button? ShieldButton;
    public Button? BombButton;
    public Transform? DockedShieldPlace;
    public Transform? DockedBombPlace;
    public Sprite?[] BombSprites = [];
    public Sprite?[] ShieldSprites = [];
    public string ShieldSound = "shield-on";

    /// <summary>Used boosters that a rewind can give back.</summary>
    public List<BoosterType> RestorableBoosters = [];

    /// <summary>Whether the buttons are in the corners instead of beside the ship.</summary>
    public bool HasDockedButtons;

    Routine? autoHideRoutine;

    static bool CanUseBoosters => BattleManager.Instance.Mode.CanTakeItems;

    /// <summary>Shows the buttons and the fuel of the boosters that the player still has in this battle.</summary>
    public void RefreshBoosterButtons()
    {
        BoosterButtons?.GameObject.SetActive(CanUseBoosters);
        SlowMotionFuel?.SetActive(CanUseBoosters && ActiveBoosters.SlowMotionSeconds > 0);
        RefreshButton(BombButton, ActiveBoosters.HasBomb, BombSprites, ActiveBoosters.BombType);
        RefreshButton(ShieldButton, ActiveBoosters.HasShield, ShieldSprites, ActiveBoosters.ShieldType);
    }

    static void RefreshButton(Button? button, bool isShown, Sprite?[] sprites, int type)
    {
        if (button == null)
            return;
        button.GameObject.SetActive(isShown);
        if (!isShown || type < 0 || type >= sprites.Length)
            return;
        if (button.Transform.Find("Icon")?.GameObject.Get<Image>() is { } icon)
            icon.Sprite = sprites[type];
    }

    /// <summary>
    /// Slows time down, and shows the buttons so that the player can press them. Buttons beside the ship soon disappear
    /// again.
    /// </summary>
    public void SlowDownAndShowBoosters()
    {
        if (!CanUseBoosters)
            return;
        FadeBoosters(isShown: true);
        BattleManager.Instance.SlowMotion.Start();
        if (!HasDockedButtons)
            autoHideRoutine = StartRoutine(HideBoostersAfterDelay());
    }

    /// <summary>Returns to the normal speed, and hides the buttons. Docked ones only become fainter.</summary>
    public void SpeedUpAndHideBoosters()
    {
        if (!CanUseBoosters)
            return;
        FadeBoosters(isShown: false);
        BattleManager.Instance.SlowMotion.End();
    }

    void FadeBoosters(bool isShown)
    {
        (float alpha, float seconds) = GetButtonFade(isShown, HasDockedButtons);
        Fade(BoosterButtons, alpha, seconds);
        StopRoutine(autoHideRoutine);
        autoHideRoutine = null;
        if (BoosterButtons != null)
            BoosterButtons.BlocksClicks = isShown || HasDockedButtons;
    }

    /// <summary>Returns how the buttons fade in or out, which depends on where they are.</summary>
    static (float Alpha, float Seconds) GetButtonFade(bool isShown, bool isDocked) =>
        (isShown, isDocked) switch
        {
            (true, true) => (0.8f, 0.1f),
            (true, false) => (0.5f, 0.05f),
            (false, true) => (0.3f, 0.15f),
            (false, false) => (0, 0.05f),
        };

    IEnumerator HideBoostersAfterDelay()
    {
        yield return Wait.Seconds(AutoHideDelay);
        autoHideRoutine = null;
        SpeedUpAndHideBoosters();
    }

    static void Fade(ControlGroup? group, float alpha, float seconds)
    {
        if (group == null)
            return;
        Tweens.StopAll(group);
        group.TweenAlpha(alpha, seconds).RunWhilePaused();
    }

    /// <summary>Highlights the bar with the fuel of the slow motion, or makes it fainter.</summary>
    public void SetFuelBarHighlighted(bool isHighlighted)
    {
        if (!CanUseBoosters)
            return;
        if (isHighlighted)
        {
            Fade(FuelBarGroup, 0.8f, 0.1f);
            Fade(FuelGlow, 0.15f, 0.3f);
            FuelGlow?.Transform.TweenScale(Vector2.One, 0.2f).RunWhilePaused();
        }
        else
        {
            Fade(FuelBarGroup, 0.3f, 0.2f);
            Fade(FuelGlow, 0, 0.3f);
            FuelGlow?.Transform.TweenScale(HiddenFuelGlowScale, 0.3f).RunWhilePaused();
        }
    }

    /// <summary>Puts the buttons into the corners, or else beside the ship, which they then follow.</summary>
    public void SetButtonsDocked(bool isDocked)
    {
        HasDockedButtons = isDocked;
        if (!isDocked)
        {
            MoveButtonsToShip();
            return;
        }
        if (BombButton != null && DockedBombPlace != null)
            BombButton.Transform.Position = DockedBombPlace.Position;
        if (ShieldButton != null && DockedShieldPlace != null)
            ShieldButton.Transform.Position = DockedShieldPlace.Position;
    }

    /// <summary>
    /// Puts the bomb to the left of the ship and the shield to its right. A button for which there is no room there, or
    /// which is the only one, is above the ship.
    /// </summary>
    void MoveButtonsToShip()
    {
        const float Distance = 1.15f;
        // Up to this distance from the middle, the ship has room for buttons on both sides.
        const float MaxShipXWithRoom = 2.1f;
        const float MaxButtonX = 3.2f;
        if (!PlayerController.HasInstance)
            return;
        Vector2 ship = PlayerController.Instance.Transform.Position;
        Vector2 left = ship - new Vector2(Distance, 0);
        Vector2 right = ship + new Vector2(Distance, 0);
        Vector2 above = new(Math.Clamp(ship.X, -MaxButtonX, MaxButtonX), ship.Y + Distance);
        bool hasBomb = BombButton is { GameObject.IsActiveSelf: true };
        bool hasShield = ShieldButton is { GameObject.IsActiveSelf: true };
        if (hasBomb)
            PlaceButton(BombButton!, hasShield && ship.X > -MaxShipXWithRoom ? left : above);
        if (hasShield)
            PlaceButton(ShieldButton!, hasBomb && ship.X < MaxShipXWithRoom ? right : above);
    }

    static void PlaceButton(Button button, Vector2 position) =>
        button.Transform.Position = Canvas.ToWorld(button.Transform, Camera.Main.ToView(position));

    static bool IsShipAlive => PlayerShip.HasInstance && !PlayerShip.Instance.IsDead;

    public void ClickBomb()
    {
        if (!IsShipAlive)
            return;
        ActiveBoosters.HasBomb = false;
        BombAndShield.Instance.DetonateBomb(isFree: false);
        MarkBoosterUsed(BoosterType.Bomb);
    }

    public void ClickShield()
    {
        if (!IsShipAlive)
            return;
        ActiveBoosters.HasShield = false;
        BombAndShield.Instance.ActivateShield();
        SoundManager.Instance.PlayEffect(ShieldSound);
        MarkBoosterUsed(BoosterType.Shield);
    }

    void MarkBoosterUsed(BoosterType booster)
    {
        if (!RestorableBoosters.Contains(booster))
            RestorableBoosters.Add(booster);
    }
}
