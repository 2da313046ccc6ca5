using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The power display in battle: a row of icons, and the level, "M" at the maximum, or "S" in super mode.
/// </summary>
public class PowerDisplay : Component
{
    const float IconGap = 10;

    static PowerDisplay? foundInstance;

    /// <summary>The display of the current battle; null outside a battle.</summary>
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
    public int ShownPower;

    /// <summary>Whether "M" and "S" can take the place of the level. Not where it rises beyond the usual maximum.</summary>
    public bool HasMaximum = true;
    public List<GameObject> PowerIcons = [];
    public List<Image> PowerIconImages = [];
    public GameObject? SuperIcon;
    public GameObject? BossMasteryNotice;
    public Image? ArrowImage;

    /// <summary>
    /// Whether the ship deals 5 % more damage, because the boss of this battle has already dropped all its crystals.
    /// </summary>
    public bool HasBossMasteryBonus;

    internal static float BossDamageFactor => HasInstance && Instance.HasBossMasteryBonus ? 1.05f : 1;

    Color iconColor;

    protected override void Wake()
    {
        if (!HasInstance)
            foundInstance = this;
        AddMissingIcons();
        PowerIconImages = [.. PowerIcons.Select(static icon => icon.Get<Image>()!)];
        iconColor = PowerIconImages.FirstOrDefault()?.Color ?? Color.White;
        ArrowImage ??= Transform.Find("Image")?.GameObject.Get<Image>();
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

    public void AddMissingIcons()
    {
        // The template has fewer icons than there are levels.
        const int MissingIcons = 2;
        if (Transform.Find("ListIndex") is { ChildCount: > 0 } frames)
        {
            for (int i = 0; i < MissingIcons; i++)
                CloneIconBeside(frames.GetChild(frames.ChildCount - 1).GameObject);
        }
        for (int i = 0; i < MissingIcons && PowerIcons.Count > 0; i++)
        {
            GameObject icon = CloneIconBeside(PowerIcons[^1]);
            icon.Name = $"Power ({PowerIcons.Count})";
            PowerIcons.Add(icon);
        }
    }

    static GameObject CloneIconBeside(GameObject icon)
    {
        GameObject copy = Templates.Clone(icon, icon.Transform.Parent);
        copy.Get<UIRect>()!.AnchoredPosition = icon.Get<UIRect>()!.AnchoredPosition + new Vector2(IconGap, 0);
        return copy;
    }

    public void ShowPower()
    {
        string level = UpdateIconsAndGetText();
        if (LevelText != null)
            LevelText.Value = level;
    }

    /// <summary>Updates the icons, and returns the text for the level.</summary>
    public string UpdateIconsAndGetText()
    {
        if (!PlayerController.HasInstance)
            return "";
        PlayerController controller = PlayerController.Instance;
        string number = (controller.Power.Level + 1).ToString(CultureInfo.InvariantCulture);
        ShownPower = controller.Power.Level;
        for (int i = 0; i < PowerIcons.Count; i++)
            PowerIcons[i].SetActive(controller.SuperMode.IsActive || i <= ShownPower);
        SuperIcon?.SetActive(controller.SuperMode.IsActive);
        if (!HasMaximum)
            return number;
        if (controller.SuperMode.IsActive)
            return "S";
        return ShownPower == controller.Power.Cap ? "M" : number;
    }

    /// <summary>Shows the levels beyond the cap, which only ship 10 with skin 5 can collect.</summary>
    public void ShowExtraPower(int extraPower)
    {
        if (BattleManager.Instance.Hud is not { } hud)
            return;
        int overchargedIcons = PlayerController.Instance.Weapons.Current.CanOvercharge ? extraPower : 0;
        for (int i = 0; i < PowerIconImages.Count; i++)
        {
            bool isOvercharged = i < overchargedIcons;
            PowerIconImages[i].Sprite = isOvercharged ? hud.OverchargedPowerSprite : hud.PowerSprite;
            PowerIconImages[i].Color = isOvercharged ? hud.OverchargedPowerColor : iconColor;
        }
        if (ArrowImage != null)
            ArrowImage.Color = overchargedIcons > 0 ? hud.OverchargedPowerColor : hud.PowerColor;
    }

    /// <summary>Activates the bonus if the boss has already dropped all its crystals.</summary>
    public void UpdateBossMasteryBonus(int boss)
    {
        if (CampaignRecords.HasBossDroppedAllCrystals(boss))
            StartRoutine(ActivateBossMasteryBonus());
        else
            HasBossMasteryBonus = false;
    }

    IEnumerator ActivateBossMasteryBonus()
    {
        yield return Wait.Seconds(2);
        if (BossMasteryNotice == null)
            yield break;
        BossMasteryNotice.SetActive(true);
        HasBossMasteryBonus = true;
        PlayerShip.Instance.ShowUpgradeFlash();
        yield return Wait.Seconds(2);
        BossMasteryNotice.SetActive(false);
    }

    public void EndBossMasteryBonus() => HasBossMasteryBonus = false;
}
