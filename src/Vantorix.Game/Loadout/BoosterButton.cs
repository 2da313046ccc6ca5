namespace Vantorix.Game;

/// <summary>
/// A booster button of the loadout. It shows the stock, the unlock level, and whether the booster is selected.
/// </summary>
public sealed class BoosterButton : Component
{
    const float HintGrowth = 0.12f;

    public Button button = null!;
    public Image plate = null!;
    public Image icon = null!;
    public Text count = null!;
    public Text fromLevel = null!;
    public GameObject disableItem = null!;
    public GameObject chosenMark = null!;

    LoadoutBooster booster = null!;
    Action<LoadoutBooster> press = null!;

    internal void Init(LoadoutBooster booster, Action<LoadoutBooster> press)
    {
        this.booster = booster;
        this.press = press;
        button.OnClick.Set(Click);
        TooltipTarget.Attach(GameObject, booster.Stock);
        disableItem.SetActive(!booster.IsUnlocked);
        fromLevel.Value = Localize("hangar_lv", booster.FromLevel);
        Refresh();
    }

    void Click()
    {
        if (!booster.IsUnlocked)
        {
            ToastManager.instance.Show(Localize(LocalizationKey.msg_require_level, booster.FromLevel));
            return;
        }
        StopPulse(Transform);
        SoundManager.PlayClick();
        booster.MarkTried();
        press(booster);
    }

    /// <param name="showsKinds">Whether the panel with the booster's variants is open.</param>
    public void Refresh(bool showsKinds = false)
    {
        bool isChosen = booster.IsChosen();
        // The subject changes with the selection, so that the second tap of a double tap does not undo the first.
        button.Subject = isChosen || showsKinds ? "take back" : "";
        plate.Sprite = Sprite.Load(isChosen ? "ui/panel-card-selected" : "ui/panel-card");
        chosenMark.SetActive(isChosen);
        icon.Sprite = Sprite.Load(booster.Kinds[Math.Clamp(booster.Kind, 0, booster.Kinds.Length - 1)].Sprite);
        count.Value = booster.IsFree && booster.Kind == 0 ? "∞" : "x" + Math.Max(0, booster.Owned);
    }

    internal bool IsFor(LoadoutBooster other) => booster == other;

    /// <summary>Highlights a booster that the player has never tried.</summary>
    public void Hint()
    {
        booster.MarkTried();
        StartPulse(Transform);
    }

    internal static void StartPulse(Transform button) =>
        button.TweenScale(1 + HintGrowth, 0.45f).Loops(-1, pingPong: true).Unscaled();

    internal static void StopPulse(Transform button)
    {
        Tweens.KillAll(button.GameObject);
        button.LocalScale = Vector2.One;
    }
}
