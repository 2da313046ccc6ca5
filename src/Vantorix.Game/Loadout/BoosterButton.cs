namespace Vantorix.Game;

/// <summary>
/// A booster button of the loadout. It shows the stock, the unlock level, and whether the booster is selected.
/// </summary>
public sealed class BoosterButton : Component
{
    const float HintScaleGrowth = 0.12f;

    public Button Button = null!;
    public Image Plate = null!;
    public Image Icon = null!;
    public Text StockText = null!;
    public Text UnlockLevelText = null!;
    public GameObject LockedCover = null!;
    public GameObject SelectedMark = null!;

    LoadoutBooster booster = null!;
    Action<LoadoutBooster> onPress = null!;

    internal void Initialize(LoadoutBooster booster, Action<LoadoutBooster> onPress)
    {
        this.booster = booster;
        this.onPress = onPress;
        Button.Clicked.SetOnlyListener(Click);
        TooltipTarget.Attach(GameObject, booster.Item);
        LockedCover.SetActive(!booster.IsUnlocked);
        UnlockLevelText.Value = Localize("level_number_short", booster.UnlockLevel);
        Refresh();
    }

    void Click()
    {
        if (!booster.IsUnlocked)
        {
            ToastManager.Instance.Show(Localize(LocalizationKey.msg_require_level, booster.UnlockLevel));
            return;
        }
        StopPulse(Transform);
        SoundManager.PlayClick();
        booster.MarkTried();
        onPress(booster);
    }

    /// <param name="areVariantsShown">Whether the panel with the booster's variants is open.</param>
    public void Refresh(bool areVariantsShown = false)
    {
        bool isSelected = booster.IsSelected();
        // The next click does the opposite, and so has another subject. The button then ignores the second click of a
        // double click, which would undo the first.
        Button.Subject = isSelected || areVariantsShown ? "deselect" : "";
        Plate.Sprite = Sprite.Load(isSelected ? "ui/panel-card-selected" : "ui/panel-card");
        SelectedMark.SetActive(isSelected);
        int variant = Math.Clamp(booster.SelectedVariant, 0, booster.Variants.Length - 1);
        Icon.Sprite = Sprite.Load(booster.Variants[variant].Sprite);
        StockText.Value = booster.IsFree && booster.SelectedVariant == 0 ? "∞" : "x" + Math.Max(0, booster.OwnedPieces);
    }

    internal bool IsFor(LoadoutBooster other) => booster == other;

    /// <summary>Highlights a booster that the player has never tried. This happens only once for each booster.</summary>
    public void Hint()
    {
        booster.MarkTried();
        StartPulse(Transform);
    }

    internal static void StartPulse(Transform button) =>
        button.TweenScale(1 + HintScaleGrowth, 0.45f).Loops(-1, pingPong: true).RunWhilePaused();

    internal static void StopPulse(Transform button)
    {
        Tweens.StopAll(button.GameObject);
        button.LocalScale = Vector2.One;
    }
}
