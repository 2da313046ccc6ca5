namespace Vantorix.Game;

/// <summary>
/// Announces a boss when its wave begins. Its name then stays next to the health bar for the whole fight.
/// </summary>
public sealed class NameBossView : Component
{
    const float SlideTime = 0.9f;
    const float VisibleSeconds = 3.2f;

    /// <summary>Names of the newer bosses. They are not translated.</summary>
    public static readonly string[] listNameNews =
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

    static NameBossView? instance;

    /// <summary>Number of the boss that was announced last in this battle.</summary>
    public static int levelBossNow;

    public Text nameBoss = null!;

    /// <summary>Background of the announced name.</summary>
    public GameObject panel = null!;

    /// <summary>The name next to the health bar.</summary>
    public Text title = null!;

    Vector2 savePos;

    protected override void Wake()
    {
        instance = this;
        levelBossNow = 0;
        savePos = nameBoss.Rect.AnchoredPosition;
        panel.SetActive(false);
    }

    /// <summary>
    /// Announces a boss. <paramref name="index"/> is the number of a campaign boss. <paramref name="newBossIndex"/>
    /// selects one of the newer bosses instead, or is -1.
    /// </summary>
    /// <param name="isOneOfMany">
    /// Whether to show only the name, because bosses follow each other so quickly that a warning for each would be
    /// pointless.
    /// </param>
    public static void Show(int index, int type, int newBossIndex, bool isOneOfMany = false)
    {
        if (ItemManager.isSpecialMode)
            return;
        levelBossNow = index;
        if (!GameContext.Instance.isTutorial && instance.IsAlive())
            instance.Present(Math.Max(1, index), type, newBossIndex, isOneOfMany);
    }

    /// <summary>Adds the name of a newer boss that appears together with the announced one.</summary>
    public static void AddBossName(int newBossIndex)
    {
        if (instance.IsAlive())
            instance.nameBoss.Value += " & " + listNameNews[newBossIndex - 1];
    }

    /// <summary>Moves the name below the health bar, for modes that need its usual place.</summary>
    public static void PutNameBelowHealth()
    {
        const float BelowHealth = -136;
        if (instance.IsAlive())
            instance.title.Rect.AnchoredPosition = instance.title.Rect.AnchoredPosition with { Y = BelowHealth };
    }

    void Present(int index, int type, int newBossIndex, bool isOneOfMany)
    {
        GameManager battle = GameManager.Instance;
        if (newBossIndex > 0)
        {
            nameBoss.Value = listNameNews[(newBossIndex - 1) % listNameNews.Length];
            battle.bossCurrent = newBossIndex;
            battle.bossDifficult = 0;
        }
        else
        {
            nameBoss.Value = CampaignName(battle, index, type);
            battle.bossCurrent = index;
            battle.bossDifficult = type - 1;
            if (index <= GameNumbers.MAX_LEVEL / 4 && PowerController.instanceExists)
                PowerController.Instance.ShowBossCrawl(index);
        }
        if (isOneOfMany)
        {
            EndShow();
            return;
        }
        SlideIn();
        BossAnnouncement.Begin(newBossIndex > 0 ? null : BossBook.PortraitOf(Math.Min(index, GameNumbers.TOTAL_BOSS)));
    }

    static string CampaignName(GameManager battle, int index, int type)
    {
        if (battle.isEvent && index > 49)
            return "Corrupted Gemini";
        string difficulty = type switch
        {
            1 => "I",
            2 => "II",
            _ => "III",
        };
        return BossBook.NameOf(index) + " - " + difficulty;
    }

    void SlideIn()
    {
        panel.SetActive(true);
        Tweens.KillAll(nameBoss);
        nameBoss.Rect.AnchoredPosition = savePos;
        nameBoss.Rect.TweenAnchored(savePos with { X = 0 }, SlideTime).Ease(Ease.OutCubic);
        CancelInvoke(nameof(EndShow));
        Invoke(nameof(EndShow), VisibleSeconds);
    }

    public void EndShow()
    {
        panel.SetActive(false);
        nameBoss.Rect.AnchoredPosition = savePos;
        title.Value = nameBoss.Value;
        title.GameObject.SetActive(true);
    }

    protected override void Update()
    {
        if (title.GameObject.Active && (GameManager.HasEnded || !LevelManager.Instance.assignedWaveObj.IsAlive()))
            title.GameObject.SetActive(false);
    }
}
