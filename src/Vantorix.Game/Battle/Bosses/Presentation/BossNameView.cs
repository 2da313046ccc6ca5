namespace Vantorix.Game;

/// <summary>
/// Announces a boss when its wave begins. Its name then stays next to the health bar for the whole fight.
/// </summary>
public sealed class BossNameView : Component
{
    const float SlideSeconds = 0.9f;
    const float VisibleSeconds = 3.2f;

    /// <summary>Names of the newer bosses. They are not translated.</summary>
    public static readonly string[] NewerBossNames =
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

    static BossNameView? instance;

    /// <summary>Number of the boss that was announced last in this battle.</summary>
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

    /// <summary>Announces a campaign boss, or one of the newer bosses instead.</summary>
    /// <param name="difficulty">Difficulty of the campaign boss, from 1.</param>
    /// <param name="newerBoss">Number of the newer boss, from 1; -1 to announce the campaign boss.</param>
    /// <param name="isOneOfMany">
    /// Whether to show only the name, because bosses follow each other so quickly that a warning for each would be
    /// pointless.
    /// </param>
    public static void Show(int campaignBoss, int difficulty, int newerBoss, bool isOneOfMany = false)
    {
        if (GameSession.IsMission)
            return;
        LastAnnouncedBoss = campaignBoss;
        if (!GameContext.Instance.IsTutorial && instance.IsAlive())
            instance.ShowAnnouncement(Math.Max(1, campaignBoss), difficulty, newerBoss, isOneOfMany);
    }

    /// <summary>Adds the name of a newer boss that appears together with the announced one.</summary>
    public static void AddBossName(int newerBoss)
    {
        if (instance.IsAlive())
            instance.AnnouncedNameText.Value += " & " + NewerBossNames[newerBoss - 1];
    }

    /// <summary>Moves the name below the health bar, for modes that need its usual place.</summary>
    public static void PutNameBelowHealth()
    {
        const float BelowHealth = -136;
        if (instance.IsAlive())
            instance.HealthBarNameText.Rect.AnchoredPosition = instance.HealthBarNameText.Rect.AnchoredPosition with
            {
                Y = BelowHealth,
            };
    }

    void ShowAnnouncement(int campaignBoss, int difficulty, int newerBoss, bool isOneOfMany)
    {
        BattleManager battle = BattleManager.Instance;
        if (newerBoss > 0)
        {
            AnnouncedNameText.Value = NewerBossNames[(newerBoss - 1) % NewerBossNames.Length];
            battle.CurrentBoss = newerBoss;
            battle.CurrentBossDifficulty = 0;
        }
        else
        {
            AnnouncedNameText.Value = CampaignName(battle, campaignBoss, difficulty);
            battle.CurrentBoss = campaignBoss;
            battle.CurrentBossDifficulty = difficulty - 1;
            bool isInCampaign = campaignBoss <= GameNumbers.CampaignLevelCount / BossRecord.LevelsPerBoss;
            if (isInCampaign && PowerDisplay.HasInstance)
                PowerDisplay.Instance.CheckBossCompletionBonus(campaignBoss);
        }
        if (isOneOfMany)
        {
            EndAnnouncement();
            return;
        }
        SlideIn();
        bool hasPortrait = newerBoss <= 0;
        BossAnnouncement.Begin(hasPortrait ? BossBook.PortraitOf(Math.Min(campaignBoss, GameNumbers.BossCount)) : null);
    }

    static string CampaignName(BattleManager battle, int boss, int difficulty)
    {
        // Larger numbers stand for the special boss of events.
        const int LastNamedBoss = 49;
        if (battle.IsEvent && boss > LastNamedBoss)
            return "Corrupted Gemini";
        string romanDifficulty = difficulty switch
        {
            1 => "I",
            2 => "II",
            _ => "III",
        };
        return BossBook.NameOf(boss) + " - " + romanDifficulty;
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
        if (!HealthBarNameText.GameObject.Active)
            return;
        if (BattleManager.HasEnded || !LevelManager.Instance.CurrentWave.IsAlive())
            HealthBarNameText.GameObject.SetActive(false);
    }
}
