namespace Vantorix.Game;

/// <summary>
/// The gauge of a golden ship. Kills fill it, and each of its five levels gives the ship a bonus. At the top level it
/// keeps giving random ones.
/// </summary>
public sealed partial class GoldenShipGauge : Component
{
    const int TopLevel = 5;
    const float BossExperienceInterval = 1;
    const float BossExperience = 10;
    const float NoticeSeconds = 2.2f;

    static readonly float[] ExperiencePerLevel = [500, 650, 800, 1000, 1200];

    public GameObject ProgressPanel = null!;
    public Image[] LevelIcons = [];
    public Image ProgressFill = null!;
    public Text NoticeText = null!;
    public Color ReachedLevelColor = Color.White;
    public Color UnreachedLevelColor = Color.FromHex("#7C88B0");

    public int Level;
    public float Experience;

    /// <summary>Whether each ship has been golden in this battle.</summary>
    public readonly ShipTable<bool> HasShipBeenGolden = new(GameNumbers.ShipCount);

    /// <summary>
    /// The skin that is golden at the moment. The player may have changed ships by the time the effect ends.
    /// </summary>
    ShipSkin? goldenSkin;

    float secondsToBossExperience = BossExperienceInterval;

    static PlayerController Controller => PlayerController.Instance;

    BattleScreen Screen => BattleScreen.Instance!;

    protected override void Update()
    {
        secondsToBossExperience -= Time.Delta;
        if (secondsToBossExperience > 0)
            return;
        secondsToBossExperience = BossExperienceInterval;
        if (IsFightingBoss && PlayerShip.Instance is { IsDead: false })
            AddExperience(BossExperience);
    }

    /// <summary>In modes with one boss after another, the breaks between them count as well.</summary>
    bool IsFightingBoss =>
        Screen.LivingBossCount > 0 || (BattleMode.Current.BossRules.FollowEachOther && BattleManager.IsPlaying);

    /// <summary>Fills the gauge. It gains one level at most, and the rest counts towards the next.</summary>
    public void AddExperience(float amount)
    {
        if (!ProgressPanel.IsActiveSelf)
            return;
        Experience += amount;
        if (Experience >= ExperienceForNextLevel)
            ReachNextLevel();
        ProgressFill.Fill = Experience / ExperienceForNextLevel;
    }

    /// <summary>The top level can be reached again and again.</summary>
    float ExperienceForNextLevel => ExperiencePerLevel[Math.Min(Level, TopLevel - 1)];

    void ReachNextLevel()
    {
        bool isTopLevelNext = Level >= TopLevel - 1;
        Experience = isTopLevelNext ? 0 : Experience - ExperienceForNextLevel;
        if (Level < TopLevel)
        {
            LevelIcons[Level].Color = ReachedLevelColor;
            Level++;
        }
        HasShipBeenGolden[Controller.CurrentShip] = true;
        GiveAndShowLevelBonus();
    }

    /// <summary>Gives the bonus of the current level, and tells the player what it is.</summary>
    void GiveAndShowLevelBonus()
    {
        ShowNotice(GiveLevelBonus(Level));
        SoundManager.Instance.PlayEffect(Sounds.DroneSpawn);
        // At the top level, the gauge stays to give further bonuses.
        if (Level < TopLevel && Level >= GetMaxLevel(Controller.CurrentShip))
            ProgressPanel.SetActive(false);
    }

    /// <summary>Gives the bonus of a level, and returns its description.</summary>
    string GiveLevelBonus(int level)
    {
        switch (level)
        {
            case 1:
                // The extra life needs no other preparation: a golden ship that is hit only loses its golden form.
                ShowGoldenLook();
                return Localize("golden_gives_life");
            case 2:
                Screen.GoldenForm.DamageBonus = 0.1f;
                return Localize("golden_gives_damage", 10);
            case 3:
                // The ship recovers even faster than the text says.
                Screen.GoldenForm.EvolveSpeedFactor = 1.3f;
                return Localize("golden_gives_evolve", 15);
            case 4:
                Screen.GoldenForm.DamageBonus = 0.2f;
                return Localize("golden_gives_damage", 20);
            default:
                return GiveRandomBonus();
        }
    }

    static string GiveRandomBonus()
    {
        // This super mode is shorter by these seconds.
        const float SkippedSuperSeconds = 6;
        switch (GameRandom.Range(0, 3))
        {
            case 0:
                PlayerShip.Instance.SafeZone.Activate(seconds: 8);
                return Localize("golden_gives_shield");
            case 1:
                BombAndShield.ExistingInstance?.DetonateBomb(isFree: true);
                return Localize("golden_gives_bomb");
            default:
                PlayerController.Instance.SuperMode.Start(SkippedSuperSeconds);
                return Localize("golden_gives_super");
        }
    }

    void ShowNotice(string text)
    {
        NoticeText.Value = text;
        Tweens.StopAll(NoticeText);
        NoticeText.Color = Color.White;
        NoticeText.TweenAlpha(0, 0.5f).Delay(NoticeSeconds);
        NoticeText.Transform.LocalScale = Vector2.One;
        NoticeText.Transform.BounceScale(new Vector2(0.3f), 0.5f, 3);
    }

    internal void ShowGoldenLook()
    {
        RestoreSkin();
        goldenSkin = Controller.CurrentSkin;
        goldenSkin?.SetGolden(true);
        Controller.Weapons.Get<Ship13Weapon>().Blades.ShowLook(isGolden: true);
        PlayerShip.Instance.TopSkinEffect?.SetActive(true);
        PlayerShip.Instance.ShowMergeFlash();
    }

    void HideGoldenLook()
    {
        RestoreSkin();
        Controller.Weapons.Get<Ship13Weapon>().Blades.ShowLook(isGolden: false);
    }

    /// <summary>Shows the player's skin on the ship, and its usual colours on the skin that was golden last.</summary>
    void RestoreSkin()
    {
        PlayerShip player = PlayerShip.Instance;
        player.Bodies.FindSkinController(Controller.CurrentShip)?.ChangeSkin(Controller.GetCurrentShipSkin());
        goldenSkin?.SetGolden(false);
    }

    /// <summary>
    /// Returns the highest level that the player's parts for a ship allow; 0 if the ship cannot become golden.
    /// </summary>
    public static int GetMaxLevel(int ship) => GoldenShipStock.GetShipLevel(ship);

    /// <summary>Empties the gauge, and takes back what it has given.</summary>
    public void ResetGauge()
    {
        Screen.GoldenForm.DamageBonus = 0;
        Screen.GoldenForm.EvolveSpeedFactor = 1;
        bool wasGolden = Level > 0;
        Experience = 0;
        Level = 0;
        ProgressFill.Fill = 0;
        ProgressPanel.SetActive(true);
        NoticeText.Color = NoticeText.Color.WithAlpha(0);
        foreach (Image icon in LevelIcons)
            icon.Color = UnreachedLevelColor;
        if (wasGolden)
            HideGoldenLook();
    }

    public void ResetAndHide()
    {
        ResetGauge();
        GameObject.SetActive(false);
    }

    /// <summary>Raises the gauge to a level at once. The ship gets the bonuses of all levels on the way.</summary>
    public void GiveBonusesUpToLevel(int lastLevel)
    {
        for (int level = 1; level <= lastLevel; level++)
        {
            LevelIcons[level - 1].Color = ReachedLevelColor;
            Level = level;
            GiveAndShowLevelBonus();
        }
    }
}
