namespace Vantorix.Game;

/// <summary>
/// Announces a boss when its wave begins. Its name then stays next to the health bar for the whole fight.
/// </summary>
public sealed class BossNameView : Component
{
    const float SlideSeconds = 0.9f;
    const float VisibleSeconds = 3.2f;

    /// <summary>Names of the mini-bosses. They are not translated.</summary>
    static readonly string[] MiniBossNames =
    [
        "Lightshorn",
        "Thornblight",
        "Morticia",
        "Portent",
        "Typhus",
        "Corpsebreath",
        "Archlich",
        "Abolusha",
        "Craven",
        "Tempest",
        "Embergaze",
        "Deathmire",
        "Kane",
        "Tarsus",
        "Ashencroft",
        "Gluttonous",
        "Damnerstake",
        "Limper",
        "Stormbringer",
        "Extraveous",
    ];

    public static string GetMiniBossName(int boss) => MiniBossNames[(boss - 1) % MiniBossNames.Length];

    static BossNameView? instance;

    /// <summary>Number of the campaign boss that was announced last in this battle; 0 for none.</summary>
    public static int LastAnnouncedBoss;

    public Text AnnouncedNameText = null!;

    /// <summary>Background of the announced name.</summary>
    public GameObject NameBackground = null!;

    /// <summary>The name next to the health bar.</summary>
    public Text HealthBarNameText = null!;

    Vector2 hiddenPosition;

    protected override void Wake()
    {
        instance = this;
        LastAnnouncedBoss = 0;
        hiddenPosition = AnnouncedNameText.Rect.AnchoredPosition;
        NameBackground.SetActive(false);
    }

    public static void ShowCampaignBoss(int boss, int difficulty)
    {
        LastAnnouncedBoss = boss;
        if (!GameContext.Instance.IsTutorial && instance.Exists())
            instance.AnnounceCampaignBoss(Math.Max(1, boss), difficulty);
    }

    /// <param name="isOneOfMany">
    /// Whether to show only the name, because bosses follow each other so quickly that a warning for each would be
    /// pointless.
    /// </param>
    /// <param name="announcedBoss">The new <see cref="LastAnnouncedBoss"/>.</param>
    public static void ShowMiniBoss(int boss, bool isOneOfMany = false, int announcedBoss = 0)
    {
        LastAnnouncedBoss = announcedBoss;
        if (!GameContext.Instance.IsTutorial && instance.Exists())
            instance.AnnounceMiniBoss(boss, isOneOfMany);
    }

    /// <summary>Adds the name of a mini-boss that appears together with the announced one.</summary>
    public static void AddMiniBossName(int miniBoss)
    {
        if (instance.Exists())
            instance.AnnouncedNameText.Value += " & " + GetMiniBossName(miniBoss);
    }

    /// <summary>Moves the name below the health bar, for modes that need its usual place.</summary>
    public static void MoveNameBelowHealthBar()
    {
        const float BelowHealth = -136;
        if (instance.Exists())
            instance.HealthBarNameText.Rect.AnchoredPosition = instance.HealthBarNameText.Rect.AnchoredPosition with
            {
                Y = BelowHealth,
            };
    }

    void AnnounceCampaignBoss(int boss, int difficulty)
    {
        BattleManager battle = BattleManager.Instance;
        AnnouncedNameText.Value = GetCampaignName(boss, difficulty);
        battle.Boss.Number = boss;
        battle.Boss.Difficulty = difficulty;
        bool isInCampaign = boss <= GameNumbers.CampaignLevelCount / BossRecord.LevelsPerBoss;
        if (isInCampaign && PowerDisplay.HasInstance)
            PowerDisplay.Instance.UpdateBossMasteryBonus(boss);
        SlideIn();
        BossAnnouncement.Begin(BossCatalog.GetPortrait(Math.Min(boss, GameNumbers.BossCount)));
    }

    void AnnounceMiniBoss(int boss, bool isOneOfMany)
    {
        AnnouncedNameText.Value = GetMiniBossName(boss);
        BattleManager.Instance.Boss.Number = boss;
        BattleManager.Instance.Boss.Difficulty = Difficulties.Normal;
        if (isOneOfMany)
        {
            EndAnnouncement();
            return;
        }
        SlideIn();
        BossAnnouncement.Begin(portrait: null);
    }

    static string GetCampaignName(int boss, int difficulty)
    {
        string romanDifficulty = difficulty switch
        {
            1 => "I",
            2 => "II",
            _ => "III",
        };
        return BossCatalog.GetName(boss) + " - " + romanDifficulty;
    }

    void SlideIn()
    {
        NameBackground.SetActive(true);
        Tweens.StopAll(AnnouncedNameText);
        AnnouncedNameText.Rect.AnchoredPosition = hiddenPosition;
        AnnouncedNameText.Rect.TweenAnchoredPosition(hiddenPosition with { X = 0 }, SlideSeconds).Ease(Ease.OutCubic);
        CancelCalls(nameof(EndAnnouncement));
        CallLater(nameof(EndAnnouncement), VisibleSeconds);
    }

    public void EndAnnouncement()
    {
        NameBackground.SetActive(false);
        AnnouncedNameText.Rect.AnchoredPosition = hiddenPosition;
        HealthBarNameText.Value = AnnouncedNameText.Value;
        HealthBarNameText.GameObject.SetActive(true);
    }

    protected override void Update()
    {
        if (!HealthBarNameText.GameObject.IsActive)
            return;
        if (BattleManager.HasEnded || !LevelManager.Instance.CurrentWave.Exists())
            HealthBarNameText.GameObject.SetActive(false);
    }
}
