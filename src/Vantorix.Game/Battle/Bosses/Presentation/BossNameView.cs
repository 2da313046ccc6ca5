namespace Vantorix.Game;

/// <summary>
/// Announces a boss when its wave begins, and tells the rest of the battle which one it is. The name then stays next to
/// the health bar for the whole fight.
/// </summary>
public sealed class BossNameView : Component
{
    const float SlideSeconds = 0.9f;
    const float VisibleSeconds = 3.2f;

    static BossNameView? instance;

    /// <summary>
    /// Number of the campaign boss that was announced last; 0 if the last one was a mini-boss, or if there was none
    /// yet. A mini-boss that replaces a campaign boss counts as that boss.
    /// </summary>
    public static int LastCampaignBoss;

    public Text AnnouncedNameText = null!;

    /// <summary>Background of the announced name.</summary>
    public GameObject NameBackground = null!;

    /// <summary>The name next to the health bar.</summary>
    public Text HealthBarNameText = null!;

    Vector2 hiddenPosition;

    protected override void Wake()
    {
        instance = this;
        LastCampaignBoss = 0;
        hiddenPosition = AnnouncedNameText.Rect.AnchoredPosition;
        NameBackground.SetActive(false);
    }

    public static void ShowCampaignBoss(int boss, int difficulty)
    {
        LastCampaignBoss = boss;
        if (GameContext.Instance.IsTutorial || !instance.Exists())
            return;
        int shownBoss = Math.Max(1, boss);
        TellBattle(shownBoss, difficulty);
        StartMasteryBonus(shownBoss);
        instance.AnnouncedNameText.Value = GetCampaignName(shownBoss, difficulty);
        instance.SlideIn();
        BossAnnouncement.Begin(BossCatalog.GetPortrait(Math.Min(shownBoss, GameNumbers.BossCount)));
    }

    /// <param name="isOneOfMany">
    /// Whether to show only the name, because bosses follow each other so quickly that a warning for each would be
    /// pointless.
    /// </param>
    /// <param name="replacedBoss">
    /// In matches, a mini-boss can take the place of a campaign boss. This is the number of that boss; 0 if there is
    /// none.
    /// </param>
    public static void ShowMiniBoss(int boss, bool isOneOfMany = false, int replacedBoss = 0)
    {
        LastCampaignBoss = replacedBoss;
        if (GameContext.Instance.IsTutorial || !instance.Exists())
            return;
        TellBattle(boss, Difficulties.Normal);
        instance.AnnouncedNameText.Value = MiniBossCatalog.GetName(boss);
        if (isOneOfMany)
        {
            instance.EndAnnouncement();
            return;
        }
        instance.SlideIn();
        BossAnnouncement.Begin(portrait: null);
    }

    static void TellBattle(int boss, int difficulty)
    {
        BattleManager.Instance.Boss.Number = boss;
        BattleManager.Instance.Boss.Difficulty = difficulty;
    }

    /// <summary>Starts the bonus of players who have got all crystals from this boss.</summary>
    static void StartMasteryBonus(int boss)
    {
        bool isInCampaign = boss <= GameNumbers.CampaignLevelCount / BossRecord.LevelsPerBoss;
        if (isInCampaign)
            BossMasteryBonus.Instance?.StartIfEarned(boss);
    }

    /// <summary>Adds the name of a mini-boss that appears together with the announced one.</summary>
    public static void AddMiniBossName(int miniBoss)
    {
        if (instance.Exists())
            instance.AnnouncedNameText.Value += " & " + MiniBossCatalog.GetName(miniBoss);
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
