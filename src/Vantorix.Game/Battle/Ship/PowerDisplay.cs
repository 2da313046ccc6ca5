using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The power display in battle: a row of icons, and the level, "M" at the maximum, or "S" in super mode.
/// </summary>
public class PowerDisplay : Component
{
    static PowerDisplay? foundInstance;

    /// <summary>The display of the current battle. Outside a battle, there is none.</summary>
    public static PowerDisplay Instance
    {
        get
        {
            if (!foundInstance.Exists())
                foundInstance = GameObject.FindFirst<PowerDisplay>();
            return foundInstance!;
        }
    }

    public static bool HasInstance => foundInstance.Exists();

    public Text? LevelText;

    /// <summary>Whether "M" and "S" can replace the level. Not where it rises beyond the usual maximum.</summary>
    public bool HasMaximum = true;

    /// <summary>One for each power level.</summary>
    public List<GameObject> PowerIcons = [];
    public GameObject? SuperIcon;
    public Image? ArrowImage;

    List<Image> iconImages = [];
    Color iconColor;

    protected override void Wake()
    {
        if (!HasInstance)
            foundInstance = this;
        iconImages = [.. PowerIcons.Select(static icon => icon.Get<Image>()!)];
        iconColor = iconImages.FirstOrDefault()?.Color ?? Color.White;
    }

    protected override void Start()
    {
        // Make sure the singleton is set, because other classes only check whether it exists.
        _ = Instance;
        // While a battle starts, boosters and talents raise the power without calling Refresh.
        const float BattleStartSeconds = 2;
        ShowPower();
        CallRepeatedly(nameof(ShowPower), 0, 0.1f);
        CallLater(nameof(StopRepeatedUpdates), BattleStartSeconds);
    }

    /// <summary>Shows the current power level. Must be called after every change.</summary>
    internal static void Refresh()
    {
        if (HasInstance)
            Instance.ShowPower();
    }

    public void StopRepeatedUpdates() => CancelCalls(nameof(ShowPower));

    public void ShowPower()
    {
        if (!PlayerController.HasInstance)
        {
            if (LevelText != null)
                LevelText.Value = "";
            return;
        }
        PlayerController controller = PlayerController.Instance;
        bool isSuper = controller.SuperMode.IsActive;
        for (int i = 0; i < PowerIcons.Count; i++)
            PowerIcons[i].SetActive(isSuper || i <= controller.Power.Level);
        SuperIcon?.SetActive(isSuper);
        if (LevelText != null)
            LevelText.Value = GetLevelText(controller);
    }

    string GetLevelText(PlayerController controller)
    {
        if (HasMaximum && controller.SuperMode.IsActive)
            return "S";
        int level = controller.Power.Level;
        return HasMaximum && level == controller.Power.Cap ? "M" : (level + 1).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Shows how many levels were collected beyond the cap. As many icons change their colour. Only ship 10 with skin 5
    /// can use these levels.
    /// </summary>
    public void ShowLevelsBeyondCap(int levels)
    {
        if (BattleManager.Instance.Hud is not { } hud)
            return;
        int overchargedIcons = PlayerController.Instance.Weapons.Current.CanOvercharge ? levels : 0;
        for (int i = 0; i < iconImages.Count; i++)
        {
            bool isOvercharged = i < overchargedIcons;
            iconImages[i].Sprite = isOvercharged ? hud.OverchargedPowerSprite : hud.PowerSprite;
            iconImages[i].Color = isOvercharged ? hud.OverchargedPowerColor : iconColor;
        }
        if (ArrowImage != null)
            ArrowImage.Color = overchargedIcons > 0 ? hud.OverchargedPowerColor : hud.PowerColor;
    }
}
