namespace Vantorix.Game;

/// <summary>
/// The lessons of the very first battle: a hand shows how to fly, then a text explains each new pickup while the battle
/// runs in slow motion.
/// </summary>
public sealed class TutorialManager : Component
{
    const string Owner = "tutorial";
    internal const float SlowScale = 0.1f;
    const float LessonY = -0.5f;
    const float AttractY = -6.5f;
    const float TextOffsetY = 2;
    const float FarewellSeconds = 3;

    /// <summary>
    /// Offset and alignment of the text by the pickup's X position, so that the text stays on the screen.
    /// </summary>
    static readonly (float UpTo, float Shift, TextAnchor Anchor)[] Places =
    [
        (-2.669279f, 0.5f, TextAnchor.MiddleLeft),
        (-1.76f, -0.5f, TextAnchor.MiddleLeft),
        (-0.84f, 0.4f, TextAnchor.MiddleCenter),
        (0, 0, TextAnchor.MiddleCenter),
        (1, -0.4f, TextAnchor.MiddleCenter),
        (1.61f, 0.5f, TextAnchor.MiddleRight),
        (float.PositiveInfinity, 0.2f, TextAnchor.MiddleRight),
    ];

    static TutorialManager? instance;

    /// <summary>Null if the scene has no lessons.</summary>
    public static TutorialManager? Instance =>
        instance.IsAlive() ? instance : instance = GameObject.FindFirst<TutorialManager>();

    public GameObject? modeText;
    public GameObject? levelText;
    public GameObject? hand;
    public Transform bonusEffect = null!;
    public TextMesh tutorialTextMesh = null!;
    public Text? farewellText;

    /// <summary>Text keys in order. The last one is the farewell, the one before it explains a new ship.</summary>
    public string[] dialogMsg = [];

    public Transform? tutorialBonusTran;
    public BonusController? bonus;

    public int dialogIndex;

    /// <summary>Whether the battle still waits for the first touch.</summary>
    public bool checkFirstTouch = true;

    public bool showingMsg;
    public bool isShowFirstTutorial;

    protected override void Start()
    {
        instance = this;
        Invoke(nameof(ShowFirstTutorial), 1.6f);
    }

    protected override void OnDestroy() => TimeScale.Release(Owner);

    public void ShowText(bool active)
    {
        modeText?.SetActive(active);
        levelText?.SetActive(active);
    }

    public void ShowFirstTutorial()
    {
        if (GameContext.Instance.isPopupRestartInstall || !checkFirstTouch)
            return;
        isShowFirstTutorial = true;
        dialogIndex = 0;
        hand?.SetActive(true);
        ShowNextMessage();
    }

    public void ShowNextMessage()
    {
        bool isLesson = dialogIndex < dialogMsg.Length - 1;
        tutorialTextMesh.Value = isLesson ? Localize(dialogMsg[dialogIndex]) : "";
        tutorialTextMesh.GameObject.SetActive(true);
        bonusEffect.GameObject.SetActive(tutorialBonusTran.IsAlive() || isShowFirstTutorial);
        dialogIndex++;
    }

    /// <summary>Shows the farewell, which disappears by itself.</summary>
    public void ShowFarewellMessage()
    {
        if (farewellText is not { } farewell || dialogIndex >= dialogMsg.Length)
            return;
        farewell.Value = Localize(dialogMsg[dialogIndex]);
        farewell.GameObject.SetActive(true);
        Invoke(() => farewell.GameObject.SetActive(false), FarewellSeconds);
    }

    /// <summary>Prepares the lesson on a pickup that has just dropped.</summary>
    public void CheckShowTutorialWithItem(BonusController? bonus)
    {
        if (!bonus.IsAlive())
            return;
        this.bonus = bonus;
        // The first message explains how to fly, so pickups start with the second one.
        dialogIndex = BonusController.IsAnyShip(bonus.type) ? dialogMsg.Length - 2 : Math.Max(1, dialogIndex);
        bonus.forceAttractY = AttractY;
        tutorialBonusTran = bonus.Transform;
    }

    protected override void Update()
    {
        if (GameContext.Instance.isPopupRestartInstall)
        {
            HideTutorial();
            return;
        }
        if (!tutorialBonusTran.IsAlive() || !tutorialBonusTran.GameObject.Active)
            return;
        Vector2 pickup = tutorialBonusTran.Position;
        bonusEffect.Position = pickup;
        (float _, float shift, TextAnchor anchor) = Array.Find(Places, place => pickup.X <= place.UpTo);
        tutorialTextMesh.Transform.Position = new Vector2(pickup.X + shift, pickup.Y + TextOffsetY);
        tutorialTextMesh.Anchor = anchor;
        if (pickup.Y > LessonY || showingMsg)
            return;
        showingMsg = true;
        ShowNextMessage();
        Pause();
    }

    public void Pause()
    {
        GameContext.Instance.pauseTime = (float)Time.UnscaledNow;
        if (Player.Instance is { hasDiedOnTutorial: true } ship)
            ship.ReviveOnTutorial();
        TimeScale.Request(Owner, SlowScale);
        GameContext.Instance.isPause = true;
    }

    public void Resume()
    {
        TimeScale.Release(Owner);
        GameContext.Instance.isPause = false;
    }

    /// <summary>
    /// Starts the boss, which has waited until the player took the better ship. It has less health if the ship is still
    /// weak. The lessons end here.
    /// </summary>
    void WakeBoss()
    {
        const int ShipOfLesson = 6;
        const int StrongPower = 7;
        if (!bonus.IsAlive() || bonus!.type != ShipOfLesson || MGBossController.instances.Count == 0)
            return;
        bonus = null;
        MGBossController.instances.ForEach(static boss => boss.canTakeDamage = boss.actionsEnabled = true);
        int power = PlayerController.Instance.levelBull;
        if (power <= StrongPower)
            MGBossController.instances[0].SetHPMult(0.4f + 0.075f * power);
        dialogIndex = dialogMsg.Length - 1;
        ShowFarewellMessage();
    }

    /// <summary>Ends the current lesson.</summary>
    public void HideTutorial()
    {
        farewellText?.GameObject.SetActive(false);
        WakeBoss();
        tutorialBonusTran = null;
        isShowFirstTutorial = showingMsg = false;
        hand?.SetActive(false);
        tutorialTextMesh.GameObject.SetActive(false);
        bonusEffect.GameObject.SetActive(false);
        Resume();
    }
}
