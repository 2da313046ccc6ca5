/*
 * Shows the player's power in battle as a row of lit icons and a short text, and holds the flag
 * for the boss-crawl damage buff. Wake lengthens the row and gathers its images, then Start
 * refreshes the display ten times a second for two seconds. After that, it changes only when its
 * update methods are called. GetPower reads the state from PlayerController, switches the icons
 * and returns the text. The buff takes its own path, from ShowBossCrawl through a delayed routine
 * to BossDamageFactor.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>The power display in battle: a row of icons, the level or "M" or "S", and the boss-crawl buff.</summary>
public class PowerController : Component
{
    const float IconGap = 10;

    static PowerController? instance;

    /// <summary>The display of the current battle; null outside a battle.</summary>
    public static PowerController Instance =>
        (instance.IsAlive() ? instance : instance = GameObject.FindFirst<PowerController>())!;

    public static bool instanceExists => instance.IsAlive();

    public Text? mesh;
    public int levelPower;
    public List<GameObject> powerIndex = [];
    public List<Image> powerImgs = [];
    public GameObject? superObj;
    public GameObject? bossCrawl;
    public Image? imgArrow;

    /// <summary>Whether the boss-crawl buff is active, which adds 5 % damage.</summary>
    public bool isBuffBossCrawl;

    /// <summary>
    /// Tests instanceExists first, so that without a display the factor is 1 and no scene search
    /// starts.
    /// </summary>
    internal static float BossDamageFactor => instanceExists && Instance.isBuffBossCrawl ? 1.05f : 1;

    Color iconColor;

    protected override void Wake()
    {
        if (!instanceExists)
            instance = this;
        Add2PowerIndexes();
        // Must follow Add2PowerIndexes, or the added icons would be missing from powerImgs and
        // SetExtraLevel would not recolour them.
        powerImgs = [.. powerIndex.Select(static icon => icon.Get<Image>()!)];
        iconColor = powerImgs.FirstOrDefault()?.Color ?? Color.White;
        imgArrow ??= Transform.Find("Image")?.GameObject.Get<Image>();
    }

    protected override void Start()
    {
        // Make sure the singleton is set, because other classes only check whether it exists.
        _ = Instance;
        UpdateText();
        InvokeRepeating(nameof(UpdateText), 0, 0.1f);
        Invoke(nameof(CancelUpdateText), 2);
    }

    public void CancelUpdateText() => CancelInvoke(nameof(UpdateText));

    /// <summary>The template has two icons fewer than there are levels.</summary>
    public void Add2PowerIndexes()
    {
        if (Transform.Find("ListIndex") is { ChildCount: > 0 } frames)
        {
            for (int i = 0; i < 2; i++)
                CloneAside(frames.Child(frames.ChildCount - 1).GameObject);
        }
        for (int i = 0; i < 2 && powerIndex.Count > 0; i++)
        {
            // The second pass copies the icon that the first one added, so the offsets add up: if
            // the last icon is at x = 70, the copies land at 80 and 90.
            GameObject icon = CloneAside(powerIndex[^1]);
            icon.Name = $"Power ({powerIndex.Count})";
            powerIndex.Add(icon);
        }
    }

    static GameObject CloneAside(GameObject icon)
    {
        GameObject copy = Templates.Clone(icon, icon.Transform.Parent);
        copy.Get<UIRect>()!.AnchoredPosition = icon.Get<UIRect>()!.AnchoredPosition + new Vector2(IconGap, 0);
        return copy;
    }

    public void UpdateText() => UpdateLevelText(GetPower());

    public void UpdateLevelText(object value)
    {
        if (mesh != null)
            mesh.Value = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    }

    /// <summary>Updates the icons and returns the text to show.</summary>
    public string GetPower()
    {
        if (!PlayerController.instanceExists)
            return "";
        PlayerController ship = PlayerController.Instance;
        string number = (ship.levelBull + 1).ToString(CultureInfo.InvariantCulture);
        levelPower = ship.levelBull;
        // Levels count from 0: level 3 lights icons 0 to 3, which makes four, and the text shows
        // 4. Super mode lights the whole row.
        for (int i = 0; i < powerIndex.Count; i++)
            powerIndex[i].SetActive(ship.super || i <= levelPower);
        superObj?.SetActive(ship.super);
        // Guardian mode returns before the letters are considered, so it shows the number even in
        // super mode or at the maximum level.
        if (GameManager.Instance.GetGameMode() == GamePlayMode.Guardian)
            return number;
        if (ship.super)
            return "S";
        return levelPower == ship.maxLevelBull ? "M" : number;
    }

    /// <summary>Shows the levels beyond the cap, which only ship 10 with skin 5 can collect.</summary>
    public void SetExtraLevel(int val)
    {
        if (GameManager.Instance.hud is not { } hud)
            return;
        // A value of 2 marks icons 0 and 1 as overcharged. For other ships the count is 0, which
        // puts the normal sprites and colours back.
        int charged = PlayerController.Instance.isShip10WithSkin5 ? val : 0;
        for (int i = 0; i < powerImgs.Count; i++)
        {
            bool isCharged = i < charged;
            powerImgs[i].Sprite = isCharged ? hud.powerSpriteOverCharge : hud.powerSpriteNormal;
            powerImgs[i].Color = isCharged ? hud.powerColorOverCharge : iconColor;
        }
        if (imgArrow != null)
            imgArrow.Color = charged >= 1 ? hud.powerColorOverCharge : hud.powerColorNormal;
    }

    public void ShowBossCrawl(int levelBoss)
    {
        if (ItemManager.CheckBossCrystalDone(levelBoss))
            StartRoutine(WaitShowFx());
        else
            isBuffBossCrawl = false;
    }

    IEnumerator WaitShowFx()
    {
        yield return Wait.Seconds(2);
        // Without a bossCrawl object the routine ends here, before the flag is set, so the damage
        // buff depends on that object too.
        if (bossCrawl == null)
            yield break;
        bossCrawl.SetActive(true);
        isBuffBossCrawl = true;
        Player.Instance.ShowUpgradeFlash();
        yield return Wait.Seconds(2);
        bossCrawl.SetActive(false);
    }

    public void HideBossCrawl() => isBuffBossCrawl = false;
}
