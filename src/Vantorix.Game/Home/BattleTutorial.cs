namespace Vantorix.Game;

/// <summary>
/// The lessons of the very first battle: a hand shows how to fly, then a text explains each new pickup while the battle
/// runs in slow motion.
/// </summary>
public sealed class BattleTutorial : Component
{
    const string SlowMotionOwner = "tutorial";
    internal const float SlowMotionScale = 0.1f;
    const float PickupYForLesson = -0.5f;
    const float PickupAttractionY = -6.5f;
    const float TextOffsetY = 2;
    const float FarewellSeconds = 3;

    /// <summary>
    /// Offset and alignment of the text by the pickup's X position, so that the text stays on the screen.
    /// </summary>
    static readonly (float UpTo, float Shift, TextAnchor Anchor)[] TextPlacements =
    [
        (-2.669279f, 0.5f, TextAnchor.MiddleLeft),
        (-1.76f, -0.5f, TextAnchor.MiddleLeft),
        (-0.84f, 0.4f, TextAnchor.MiddleCenter),
        (0, 0, TextAnchor.MiddleCenter),
        (1, -0.4f, TextAnchor.MiddleCenter),
        (1.61f, 0.5f, TextAnchor.MiddleRight),
        (float.PositiveInfinity, 0.2f, TextAnchor.MiddleRight),
    ];

    static BattleTutorial? instance;

    /// <summary>Null if the scene has no lessons.</summary>
    public static BattleTutorial? Instance =>
        instance.IsAlive() ? instance : instance = GameObject.FindFirst<BattleTutorial>();

    public GameObject? ModeText;
    public GameObject? LevelText;
    public GameObject? PointingHand;
    public Transform PickupMarker = null!;
    public WorldText LessonText = null!;
    public Text? FarewellText;

    /// <summary>Text keys in order. The last one is the farewell, the one before it explains a new ship.</summary>
    public string[] LessonTextKeys = [];

    public Transform? ExplainedPickupTransform;
    public Pickup? ExplainedPickup;

    public int NextLessonIndex;

    /// <summary>Whether the battle still waits for the first touch.</summary>
    public bool IsWaitingForFirstTouch = true;

    public bool IsPickupLessonShown;
    public bool IsSteeringLessonShown;

    protected override void Start()
    {
        instance = this;
        CallLater(nameof(ShowSteeringLesson), 1.6f);
    }

    protected override void OnDestroy() => GameSpeed.Release(SlowMotionOwner);

    public void ShowLevelName(bool active)
    {
        ModeText?.SetActive(active);
        LevelText?.SetActive(active);
    }

    public void ShowSteeringLesson()
    {
        if (GameContext.Instance.IsRestartPopupOpen || !IsWaitingForFirstTouch)
            return;
        IsSteeringLessonShown = true;
        NextLessonIndex = 0;
        PointingHand?.SetActive(true);
        ShowNextLesson();
    }

    public void ShowNextLesson()
    {
        bool isLesson = NextLessonIndex < LessonTextKeys.Length - 1;
        LessonText.Value = isLesson ? Localize(LessonTextKeys[NextLessonIndex]) : "";
        LessonText.GameObject.SetActive(true);
        PickupMarker.GameObject.SetActive(ExplainedPickupTransform.IsAlive() || IsSteeringLessonShown);
        NextLessonIndex++;
    }

    /// <summary>Shows the farewell, which disappears by itself.</summary>
    public void ShowFarewell()
    {
        if (FarewellText is not { } farewell || NextLessonIndex >= LessonTextKeys.Length)
            return;
        farewell.Value = Localize(LessonTextKeys[NextLessonIndex]);
        farewell.GameObject.SetActive(true);
        CallLater(() => farewell.GameObject.SetActive(false), FarewellSeconds);
    }

    /// <summary>Prepares the lesson on a pickup that has just dropped.</summary>
    public void PreparePickupLesson(Pickup? bonus)
    {
        if (!bonus.IsAlive())
            return;
        this.ExplainedPickup = bonus;
        // The first message explains how to fly, so pickups start with the second one.
        NextLessonIndex = Pickup.IsAnyShip(bonus.Type) ? LessonTextKeys.Length - 2 : Math.Max(1, NextLessonIndex);
        bonus.AttractionStartY = PickupAttractionY;
        ExplainedPickupTransform = bonus.Transform;
    }

    protected override void Update()
    {
        if (GameContext.Instance.IsRestartPopupOpen)
        {
            HideTutorial();
            return;
        }
        if (!ExplainedPickupTransform.IsAlive() || !ExplainedPickupTransform.GameObject.Active)
            return;
        Vector2 pickup = ExplainedPickupTransform.Position;
        PickupMarker.Position = pickup;
        (float _, float shift, TextAnchor anchor) = Array.Find(TextPlacements, place => pickup.X <= place.UpTo);
        LessonText.Transform.Position = new Vector2(pickup.X + shift, pickup.Y + TextOffsetY);
        LessonText.Anchor = anchor;
        if (pickup.Y > PickupYForLesson || IsPickupLessonShown)
            return;
        IsPickupLessonShown = true;
        ShowNextLesson();
        Pause();
    }

    public void Pause()
    {
        GameContext.Instance.TutorialPauseTime = (float)Time.NowIncludingPauses;
        if (PlayerShip.Instance is { HasDiedOnTutorial: true } ship)
            ship.ReviveOnTutorial();
        GameSpeed.Request(SlowMotionOwner, SlowMotionScale);
        GameContext.Instance.IsTutorialPaused = true;
    }

    public void Resume()
    {
        GameSpeed.Release(SlowMotionOwner);
        GameContext.Instance.IsTutorialPaused = false;
    }

    /// <summary>
    /// Starts the boss, which has waited until the player took the better ship. It has less health if the ship is still
    /// weak. The lessons end here.
    /// </summary>
    void WakeBoss()
    {
        const int ShipOfLesson = 6;
        const int StrongPower = 7;
        if (!ExplainedPickup.IsAlive() || ExplainedPickup!.Type != ShipOfLesson || BossController.AllBosses.Count == 0)
            return;
        ExplainedPickup = null;
        BossController.AllBosses.ForEach(static boss => boss.CanPartsTakeDamage = boss.CanSwitchShots = true);
        int power = PlayerController.Instance.WeaponPower;
        if (power <= StrongPower)
            BossController.AllBosses[0].SetPartHealthFactor(0.4f + 0.075f * power);
        NextLessonIndex = LessonTextKeys.Length - 1;
        ShowFarewell();
    }

    /// <summary>Ends the current lesson.</summary>
    public void HideTutorial()
    {
        FarewellText?.GameObject.SetActive(false);
        WakeBoss();
        ExplainedPickupTransform = null;
        IsSteeringLessonShown = IsPickupLessonShown = false;
        PointingHand?.SetActive(false);
        LessonText.GameObject.SetActive(false);
        PickupMarker.GameObject.SetActive(false);
        Resume();
    }
}
