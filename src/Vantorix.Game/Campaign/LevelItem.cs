/*
 * Drives one level's button on the campaign map: its look, its stretch of road and its reaction to
 * a click. Place sets the position and whether a next level exists. ScrollItem, which Start also
 * runs, then redraws the button from the map's progress, so Place must come before it for the road
 * to appear. A click checks the energy, derives the difficulty from the stars, and goes on to play
 * or shakes the button, depending on the active flag left by the last ScrollItem.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>A level button on the campaign map.</summary>
public sealed partial class LevelItem : Component
{
    const float BossSize = 1.22f;

    static readonly Color SilhouetteColor = Color.Hex("#0A0E20");

    public int level;

    /// <summary>Whether the level is open.</summary>
    public bool active = true;

    public Image img = null!;
    public Text mesh = null!;
    public Button btnLevel = null!;
    public StarOfLevel star = null!;
    public GameObject locked = null!;

    /// <summary>The path to the next level: dots until this level is won, then a solid line.</summary>
    public Image[] dots = [];
    public Image road = null!;

    /// <summary>The boss's portrait, a silhouette until it is first beaten.</summary>
    public Image boss = null!;

    /// <summary>A dark sun, shown until the boss is first beaten.</summary>
    public GameObject eclipse = null!;

    bool hasNext;

    bool IsBoss => level % BossRecord.LevelsPerBoss == 0;

    protected override void Wake() => btnLevel.OnClick.Set(ClickLevel);

    protected override void Start() => ScrollItem();

    /// <param name="nextPosition">Null for the last level.</param>
    public void Place(Vector2 position, Vector2? nextPosition)
    {
        Get<UIRect>()!.AnchoredPosition = position;
        // Zero without a next level, which collapses the road onto the button; hasNext then keeps
        // it hidden.
        Vector2 toNext = nextPosition.GetValueOrDefault(position) - position;
        // The dots are one step apart with 1.7 steps free at each end, as (n - 1) + 2 * 1.7 = n +
        // 2.4. With 5 dots, the first sits at 1.7/7.4 of the way and the last at 5.7/7.4.
        for (int i = 0; i < dots.Length; i++)
            dots[i].Rect.AnchoredPosition = toNext * (i + 1.7f) / (dots.Length + 2.4f);
        road.Rect.AnchoredPosition = toNext / 2;
        road.Rect.SizeDelta = road.Rect.SizeDelta with { Y = toNext.Length() };
        road.Transform.LocalRotation = Angles.Of(toNext) - 90;
        hasNext = nextPosition != null;
    }

    /// <summary>Updates the button to the state of its level: locked, open, next or won.</summary>
    public void ScrollItem()
    {
        UIChooseLevel map = UIChooseLevel.instance!;
        active = level <= Math.Max(map.passlevel, DecodeData.Get(SaveKeys.LEVEL, 1));
        bool isFocus = level == map.levelInFocus;
        int stars = active ? UIChooseLevel.StarsOf(level) : 0;
        img.Sprite = Sprite.Load(SpriteNameFor(isFocus, stars));
        img.Transform.LocalScale = new Vector2(IsBoss ? BossSize : 1);
        btnLevel.Get<ContinueKeyTarget>()!.Enabled = active && isFocus;
        mesh.Value = active ? level.ToString(CultureInfo.InvariantCulture) : "";
        locked.SetActive(!active);
        star.Show(stars);
        bool isWon = level < map.passlevel || CampaignEnd.IsReached;
        road.GameObject.SetActive(hasNext && isWon);
        foreach (Image dot in dots)
            dot.GameObject.SetActive(hasNext && !isWon);
        // Must run last, as it overrides the lock and number set above: a locked boss shows its
        // number and no lock.
        ShowBoss(isWon);
    }

    /// <summary>
    /// The order decides: locked beats focus, focus beats boss, and only an ordinary level's sprite
    /// depends on its stars.
    /// </summary>
    string SpriteNameFor(bool isFocus, int stars)
    {
        if (!active)
            return "ui/level-locked";
        if (isFocus)
            return "ui/level-next";
        if (IsBoss)
            return "ui/level-boss";
        return stars > 2 ? "ui/level-done" : "ui/level-open";
    }

    void ShowBoss(bool isBeaten)
    {
        boss.GameObject.SetActive(IsBoss);
        eclipse.SetActive(IsBoss && !isBeaten);
        if (!IsBoss)
            return;
        boss.Sprite = BossBook.PortraitOf(level / BossRecord.LevelsPerBoss);
        boss.Color = isBeaten ? Color.White : SilhouetteColor;
        locked.SetActive(false);
        mesh.Value = level.ToString(CultureInfo.InvariantCulture);
        mesh.Rect.AnchoredPosition = new Vector2(0, 33);
        mesh.Rect.SizeDelta = new Vector2(60, 34);
    }

    public void ClickLevel()
    {
        SoundManager.PlayClick();
        // Comes before the lock check, so without enough energy even a locked level brings the
        // popup instead of shaking.
        if (!EnergyTimeManager.CheckEnoughEnergy(ItemManager.costEnergyCampaign))
        {
            PopupBonusEnergy.Show();
            return;
        }
        int stars = UIChooseLevel.StarsOf(level);
        Log.Info("ClickLevel:" + stars);
        // 0, 1 and 2 stars give the same number as difficulty, and 3 stars stay at 2.
        GameManager.difficultLevelCampaign = Math.Min(stars, 2);
        if (active)
            GoPlayScene();
        else
            Shake();
    }

    void Shake()
    {
        // Ends a shake that is still running, so that quick clicks do not overlap.
        Tweens.KillAll(img.GameObject, complete: true);
        img.Transform.ShakeRotation(0.4f, 14, 12);
    }

    void GoPlayScene()
    {
        GameManager.levelScene = level;
        if (!ItemManager.CheckSetPaidUser(true))
            UILoadout.Instance.Show(false);
    }
}
