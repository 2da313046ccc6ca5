using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The button of a level on the campaign map, with its stars and the part of the road that leads to the next level.
/// Every fourth level has a boss, whose button shows a portrait.
/// </summary>
public sealed partial class LevelButton : Component
{
    const float BossSize = 1.22f;

    static readonly Color SilhouetteColor = Color.FromHex("#0A0E20");

    public int Level;

    public bool IsUnlocked = true;

    public Image LevelImage = null!;
    public Text NumberText = null!;
    public Button Button = null!;
    public LevelStars Stars = null!;
    public GameObject LockMark = null!;

    /// <summary>The way to the next level, until this level is won.</summary>
    public Image[] RoadDots = [];

    /// <summary>The way to the next level, once this level is won.</summary>
    public Image Road = null!;

    /// <summary>The boss's portrait, a silhouette until it is first beaten.</summary>
    public Image BossImage = null!;

    /// <summary>A dark sun, shown until the boss is first beaten.</summary>
    public GameObject BossEclipse = null!;

    bool hasNextLevel;

    bool IsBoss => Level % BossRecord.LevelsPerBoss == 0;

    protected override void Wake() => Button.Clicked.SetOnlyListener(ClickLevel);

    protected override void Start() => Refresh();

    /// <summary>Places the button, and turns its part of the road towards the next level.</summary>
    /// <param name="nextPosition">Null for the last level.</param>
    public void PlaceOnRoad(Vector2 position, Vector2? nextPosition)
    {
        Get<UIRect>()!.AnchoredPosition = position;
        Vector2 toNext = nextPosition.GetValueOrDefault(position) - position;
        // The dots are evenly spaced. The buttons at both ends take more room than a dot.
        const float StepsToFirstDot = 1.7f;
        float steps = RoadDots.Length - 1 + 2 * StepsToFirstDot;
        for (int i = 0; i < RoadDots.Length; i++)
            RoadDots[i].Rect.AnchoredPosition = toNext * (i + StepsToFirstDot) / steps;
        Road.Rect.AnchoredPosition = toNext / 2;
        Road.Rect.SizeDelta = Road.Rect.SizeDelta with { Y = toNext.Length() };
        Road.Transform.LocalRotation = Angles.FromDirection(toNext) - 90;
        hasNextLevel = nextPosition != null;
    }

    /// <summary>Updates the button to the state of its level: locked, open, next or won.</summary>
    public void Refresh()
    {
        CampaignMap map = CampaignMap.Instance!;
        IsUnlocked = Level <= Math.Max(map.HighestOpenLevel, ProtectedData.Get(SaveKeys.CampaignLevel, 1));
        bool isFocus = Level == map.FocusedLevel;
        int stars = IsUnlocked ? CampaignMap.GetStars(Level) : 0;
        LevelImage.Sprite = Sprite.Load(GetLevelSprite(isFocus, stars));
        LevelImage.Transform.LocalScale = new Vector2(IsBoss ? BossSize : 1);
        Button.Get<ContinueKeyTarget>()!.Enabled = IsUnlocked && isFocus;
        NumberText.Value = IsUnlocked ? Level.ToString(CultureInfo.InvariantCulture) : "";
        LockMark.SetActive(!IsUnlocked);
        Stars.Show(stars);
        bool isWon = Level < map.HighestOpenLevel || CampaignEnd.IsReached;
        Road.GameObject.SetActive(hasNextLevel && isWon);
        foreach (Image dot in RoadDots)
            dot.GameObject.SetActive(hasNextLevel && !isWon);
        ShowBoss(isWon);
    }

    string GetLevelSprite(bool isFocus, int stars)
    {
        if (!IsUnlocked)
            return "ui/level-locked";
        if (isFocus)
            return "ui/level-next";
        if (IsBoss)
            return "ui/level-boss";
        return stars > 2 ? "ui/level-done" : "ui/level-open";
    }

    void ShowBoss(bool isBeaten)
    {
        BossImage.GameObject.SetActive(IsBoss);
        BossEclipse.SetActive(IsBoss && !isBeaten);
        if (!IsBoss)
            return;
        BossImage.Sprite = BossCatalog.GetPortrait(Level / BossRecord.LevelsPerBoss);
        BossImage.Color = isBeaten ? Color.White : SilhouetteColor;
        LockMark.SetActive(false);
        NumberText.Value = Level.ToString(CultureInfo.InvariantCulture);
        NumberText.Rect.AnchoredPosition = new Vector2(0, 33);
        NumberText.Rect.SizeDelta = new Vector2(60, 34);
    }

    /// <summary>
    /// Opens the loadout for the level. A locked level only shakes, and without energy the player is offered some.
    /// </summary>
    public void ClickLevel()
    {
        SoundManager.PlayClick();
        if (!EnergyRegeneration.RegenerateAndCheckEnergy(PlayerEnergy.CampaignCost))
        {
            EnergyOfferPopup.Show();
            return;
        }
        int stars = CampaignMap.GetStars(Level);
        Log.Info($"Clicked level {Level}, which has {stars} stars");
        // Suggests the first difficulty that the player has not won yet.
        CurrentBattle.CampaignDifficulty = Math.Min(stars + 1, Difficulties.Crazy);
        if (IsUnlocked)
            OpenLoadout();
        else
            Shake();
    }

    void Shake()
    {
        Tweens.StopAll(LevelImage.GameObject, complete: true);
        LevelImage.Transform.ShakeRotation(0.4f, 14, 12);
    }

    void OpenLoadout()
    {
        CurrentBattle.Level = Level;
        VipStatus.GrantFirstLevel();
        LoadoutPopup.Instance.Show(isEndless: false);
    }
}
